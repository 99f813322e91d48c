/*
 * Draws a check box with its label and flips the tick on each click. All drawing is in
 * onFocusStateChanged(), which the click handler also calls, so focus and tick can't show
 * different states.
 */
#include "launch/start/GameVRConfim.h"

#include "core/Analytics.h"
#include "core/text/NorvaLanguage.h"
#include "ui/Build.h"

bool GameVRConfim::init() {
  if (!Layout::init()) return false;
  box_ = addPicture(this, "game_hackmagic_noconfim_select.png", {0, 18, anchor::left});
  label_ = addText(this, tr("nls_vr_open_tips"), 36, {std::trunc(box_->getContentSize().width + 10), 18, anchor::left},
                   colors::grey);
  setContentSize(label_->getBoundingBox().right(), 36);
  setTouchEnabled(true);
  setFocusEnabled(true);
  addClickEventListener([this](Widget*) {
    checked_ = !checked_;
    NorvaAnalytics(183, checked_ ? "Open" : "Close");
    onFocusStateChanged(true);
  });
  return true;
}

void GameVRConfim::onFocusStateChanged(bool focused) {
  // The tick outranks the focus: a ticked box has the same picture with or without focus, and only
  // the label's colour tells them apart.
  box_->loadTexture(checked_  ? "game_hackmagic_noconfim_select.png"
                    : focused ? "game_hackmagic_noconfim_focus.png"
                              : "game_hackmagic_noconfim_normal.png");
  label_->setTextColor(focused ? Color{49, 237, 77, 255} : colors::grey);
}
