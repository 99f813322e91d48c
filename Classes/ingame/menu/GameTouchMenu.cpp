/*
 * Runs the touch menu's button as a small state machine. Touches and controller events end in
 * setMenuMode, which sets visibility, opacity, timer and picture together, so a change of mode has
 * to go through it. A touch shows the button for 5 seconds, then OnDismiss fades it out within 1
 * second and hides it. A tap opens the dialog, whose end brings back the earlier mode unless
 * another was set meanwhile.
 */
#include "ingame/menu/GameTouchMenu.h"

#include "core/events/Input.h"
#include "core/user/UserProfile.h"
#include "ingame/InGame.h"
#include "ingame/menu/GameTouchMenuDialog.h"
#include "input/virtual/DeviceWatch.h"
#include "input/virtual/StoredLayouts.h"

static constexpr char fadeTimer[] = "fade";

bool GameTouchMenu::init() {
  if (!Layout::init()) return false;
  if (!currentLayout()) return false;
  setContentSize(Size{100, 100});
  const Place place{50, 50, anchor::center, {135, 135}};
  button_ = addPicture(this, "game_touch_menu_normal.png", place);
  highlighted_ = addPicture(this, "game_touch_menu_select.png", place);
  // One area for both pictures: a tap counts while they blink, too.
  addTouchArea(this, place, [this] { openDialog(); })->setFocusEnabled(false);
  setOpacityPercent(controllerOpacity());
  setMenuMode(hidden);

  watchDevices(
      this, [this] { touched(); }, [this] { setMenuMode(hidden); });
  on(this, events::VIRTUAL_GAME_CONTROLLER_CHANGE_TO_OPACITY, [this](float percent) { setOpacityPercent(percent); });
  on(this, events::VirtualJoystickVisible,
     [this] { setMenuMode(session_->getVirtualJoystickVisible() && !controllerEditing_ ? besideController : hidden); });
  on(this, events::VIRTUAL_GAME_CONTROLLER_CHANGE_TO_NORMAL, [this] {
    controllerEditing_ = false;
    setMenuMode(besideController);
  });
  on(this, events::VIRTUAL_GAME_CONTROLLER_CHANGE_TO_WAITING_EDIT, [this] {
    controllerEditing_ = true;
    setMenuMode(hidden);
  });
  return true;
}

void GameTouchMenu::touched() {
  if (UserProfile::getVRMode() == UserProfile::VR_ON) return setMenuMode(hidden);
  // Beside the controller, or with the dialog open, a touch changes nothing.
  if (mode_ != briefly && mode_ != hidden) return;
  setMenuMode(session_->WhetherObserveGame() || controllerEditing_ ? hidden
              : session_->getVirtualJoystickVisible()              ? besideController
                                                                   : briefly);
}

void GameTouchMenu::openDialog() {
  const MenuMode before = mode_;
  setMenuMode(dialogOpen);
  Dialog* dialog = GameTouchMenuDialog::create(session_, [this] { setMenuMode(hidden); });
  // A key or gamepad sets hidden before it dismisses the dialog, so the mode is no longer
  // dialogOpen here and the earlier one does not return.
  dialog->setOnDismissListener([this, before](Dialog*) {
    if (mode_ == dialogOpen) setMenuMode(before);
    return true;
  });
  dialog->show();
}

void GameTouchMenu::setOpacityPercent(float percent) {
  // The lower bound keeps the button from vanishing: 0 percent counts as 10 and gives 25 of 255,
  // while 50 gives 127.
  opacity_ = static_cast<uint8_t>(std::clamp(percent, 10.f, 100.f) / 100 * 255);
  button_->setOpacity(opacity_);
}

void GameTouchMenu::setMenuMode(MenuMode mode) {
  const bool touchedAgain = mode == briefly && mode_ == briefly;
  mode_ = mode;
  setVisible(mode != hidden);
  // A fade-out may be under way. Left running, it would hide the button in spite of the new mode.
  button_->stopAllActions();
  button_->setOpacity(opacity_);
  unschedule(fadeTimer);
  if (mode == briefly) scheduleOnce(fadeTimer, 5, [this](float) { OnDismiss(); });
  // The 5 seconds have started anew by now; a blink that is still running must not be cut short by
  // the stop below.
  if (touchedAgain) return blink();
  stopAllActions();
  highlight(mode == dialogOpen);
}

void GameTouchMenu::highlight(bool on) {
  button_->setVisible(!on);
  highlighted_->setVisible(on);
}

void GameTouchMenu::blink() {
  // Three rounds of 0.25 seconds on and 0.25 off take 1.5 seconds; touches within that time do not
  // start a second run.
  if (isRunningAction()) return;
  const auto phase = [this](bool on) {
    return action::sequence({action::call([this, on] { highlight(on); }), action::delay(0.25f)});
  };
  runAction(action::repeat(action::sequence({phase(true), phase(false)}), 3));
}

void GameTouchMenu::OnDismiss() {
  button_->runAction(action::sequence({action::fadeOut(1), action::call([this] { setMenuMode(hidden); })}));
}
