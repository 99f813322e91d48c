/*
 * Lines up choices on a common ground and slides them in from the right end of a row, of which the
 * popup becomes a child. Choices must be added before slideInto(), which measures them and whose
 * add leads to onEnter(), where the focus moves in. close() takes the popup away and gives the
 * focus back to the row; removeFrom() leaves the focus alone.
 */
#include "ui/list/RowPopup.h"

#include "ui/Keys.h"
#include "ui/focus/FocusManager.h"
#include "ui/focus/PressRules.h"

static constexpr Size popupSize{849, 118};
static constexpr char popupName[] = "popup";

// Found by its name alone, so no other child of a row may be called this.
RowPopup* RowPopup::in(const Widget* row) {
  return static_cast<RowPopup*>(row->getChildByName(popupName));
}

void RowPopup::removeFrom(Widget* row) {
  if (RowPopup* popup = in(row)) popup->removeFromParent();
}

bool RowPopup::init() {
  if (!Layout::init()) return false;
  setName(popupName);
  setContentSize(popupSize);
  setTouchEnabled(true);  // the row below isn't clicked again
  ground_ = addNineSlice(this, "speed_operator_background.png", {0, 0, anchor::bottomLeft, popupSize});
  onKey(this, keys::back | keys::touchOutside, [this] { close(); });
  return true;
}

void RowPopup::onEnter() {
  Layout::onEnter();
  noteNewView();
  FocusManager::ChangeFocus(focused_);
}

void RowPopup::slideInto(Widget* row) {
  removeFrom(row);
  // No wider than its choices need: the row's data stay in sight.
  constexpr float glow = 10, overlap = 28;  // the focus of a choice glows beyond its face
  // Two choices 200 wide: the sum starts at 18, they are centred at 90 and 262, and it ends at
  // 362. Less the glow, the ground is 352 wide, and each outer choice reaches 10 beyond it.
  float width = overlap - glow;
  for (const auto& child : getChildren()) {
    if (child.get() == ground_) continue;
    const float choice = child->getContentSize().width;
    child->setPositionX(width - overlap + choice / 2);
    width += choice - overlap;
  }
  width -= glow;
  ground_->setContentSize(width, popupSize.height);
  setContentSize(width, popupSize.height);
  add(row, this, {row->getContentSize().width, 0, anchor::bottomLeft});
  // It starts just outside the row's right edge and comes to rest 33 short of it.
  runAction(action::moveBy(0.1f, {-width - 33, 0}));
}

Button* RowPopup::addChoice(const std::string& title, float width, OnClick onClick) {
  Button* button = addButton(this, {"seachscene_hotsearch_normal.png", "seachscene_hotsearch_press.png", ""}, title,
                             {0, popupSize.height / 2, anchor::center, {width, 128}}, std::move(onClick));
  // The chain of choices is closed at both ends, so left and right don't lead out of the popup.
  // The right end moves on with each new choice.
  button->setLeftFocusWidget(last_ ? last_ : INVALIDP);
  button->setRightFocusWidget(INVALIDP);
  if (last_) last_->setRightFocusWidget(button);
  onFocusedKey(button, keys::up | keys::down, [this] { close(); });
  if (!focused_) focused_ = button;
  return last_ = button;
}

void RowPopup::close() {
  noteNewView();
  // Read before the removal, which clears the parent and may end this object; after it only the
  // local is used.
  auto* row = static_cast<Widget*>(getParent());
  removeFromParent();
  FocusManager::ChangeFocus(row);
}
