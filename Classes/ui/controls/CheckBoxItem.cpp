/*
 * A click turns the tick over, redraws the box and then tells the listener, while setCheck only
 * redraws. The item also remembers where the focus came from, as the target of its up key.
 */
#include "ui/controls/CheckBoxItem.h"

#include <cmath>

#include "ui/dialog/Dialog.h"
#include "ui/focus/FocusSearch.h"

namespace {
constexpr float height = 36;
enum Tag { BOX = 3001, LABEL = 3002 };
}  // namespace

bool CheckBoxItem::init() {
  if (!Layout::init()) return false;
  setTouchEnabled(true);
  setFocusEnabled(true);

  box_ = addPicture(this, "game_hackmagic_noconfim_normal.png", {0, height / 2, anchor::left});
  box_->setTag(BOX);
  // Cut to a whole number: a box 36 wide puts the label at 46.
  const float x = std::trunc(box_->getContentSize().width + 10);
  label_ = addText(this, text_, static_cast<float>(fontSize_), {x, height / 2, anchor::left}, colors::grey);
  label_->setTag(LABEL);
  setContentSize(Size{x + label_->getContentSize().width, height});

  addClickEventListener([this](Widget*) {
    ticked_ = !ticked_;
    onFocusStateChanged(true);
    if (const auto listener = onChange_) listener(ticked_);
  });
  // Up leads back to where the focus came from, though not out of a dialog, nor in a circle that keeps the user from
  // all that lies above.
  setFocusChangedCallback([this](Widget* lost, Widget* gained) {
    if (gained != this || !lost || GetParentWithType<Dialog>(lost) != GetParentWithType<Dialog>(this)) return;
    // World y grows upwards. A widget whose middle lies under this item's lower edge is no way up,
    // and one whose own up key leads here would close a circle.
    const bool isBelow = lost->getWorldBoundingBox().center().y < getWorldBoundingBox().y;
    if (!isBelow && lost->getNextFocus(Direction::up) != this) setUpFocusWidget(lost);
  });
  return true;
}

void CheckBoxItem::setCheck(bool ticked, bool focused) {
  ticked_ = ticked;
  onFocusStateChanged(focused);
}

void CheckBoxItem::onFocusStateChanged(bool focused) {
  // The tick outweighs the focus, so on a ticked box only the colour of the label shows the focus.
  box_->loadTexture(ticked_   ? "game_hackmagic_noconfim_select.png"
                    : focused ? "game_hackmagic_noconfim_focus.png"
                              : "game_hackmagic_noconfim_normal.png");
  label_->setTextColor(focused ? colors::green : colors::grey);
}
