/*
 * Holds one VirtualGameController at a time as a tagged child and decides from events and device
 * input when it shows. After init, each change of visibility here goes through setVisible, which
 * also tells the session; the session's own stack event leads back to it only when the two differ.
 * useLayout builds a new controller whenever the layout in use or the list changes, so nothing
 * unsaved in the old one survives. While a layout is edited, editing_ holds off both the hiding by
 * a gamepad and the rebuilding for a new list.
 */
#include "input/virtual/GameVirtualController.h"

#include "core/Global.h"
#include "core/events/Core.h"
#include "core/events/Input.h"
#include "core/events/Stream.h"
#include "core/user/UserProfile.h"
#include "input/editor/SettingDialogs.h"
#include "input/virtual/DeviceWatch.h"
#include "input/virtual/StoredLayouts.h"
#include "input/virtual/VirtualGameController.h"
#include "stream/GameSceneParam.h"

constexpr int controllerTag = 101;

bool GameVirtualController::init() {
  if (!Layout::init()) return false;
  setContentSize(Director::designSize);
  // Calls the base class, so the session isn't told of this first hiding.
  Layout::setVisible(false);
  // In a frame of its own: the one that opens the game's screen is long enough without all its pictures.
  scheduleOnce("layout", 0, [this](float) { useLayout({}); });
  watchDevices(
      this, [this] { touched(); }, [this] { putAway(); });
  listenToEvents();
  return true;
}

void GameVirtualController::setVisible(bool visible) {
  Layout::setVisible(visible);
  session_->setVirtualJoystickVisible(visible);
}

void GameVirtualController::useLayout(const std::optional<std::string>& name) {
  auto* controller = VirtualGameController::create(GameControllerDef::Entrance::game, name);
  // Set again for each new controller. Text that doesn't begin with a number gives 0.
  controller->setThreshold(std::atoi(session_->game().get_right_rocker_percent().c_str()));
  removeChild(getChildByTag(controllerTag));
  addChild(controller, 0, controllerTag);
}

void GameVirtualController::touched() {
  if (isVisible() || !Global::isPlaying() || !UserProfile::IsShowSoftGamePad()) return;
  for (const auto view : {GameSceneParam::GLOBAL_MENU, GameSceneParam::VIRTUAL_KEYBOARD})
    if (session_->getInputViewVisible(view)) return;
  if (!currentLayout()) return;
  suggestTouchMode();
  setVisible(true);
}

void GameVirtualController::suggestTouchMode() {
  const auto layout = currentLayout();
  if (!layout || layout->settings.isTouchMode || session_->WhetherBattleGame()) return;
  if (!UserProfile::getForceRightJoyTouchModeTip()) ForceTouchModeTipDialog::create()->ownedBy(this)->show();
}

void GameVirtualController::putAway() {
  if (isVisible() && !editing_ && (Global::isPlaying() || Global::isWatching())) setVisible(false);
}

void GameVirtualController::listenToEvents() {
  on(this, events::VGC_MANAGEMENT_CHANGE_USE,
     [this](const std::string* name) { useLayout(name ? std::optional(*name) : std::nullopt); });
  // The service's list may come after the game.
  on(this, events::VGC_MANAGEMENT_UPDATE_LIST, [this] {
    // A new controller now would replace the one being edited, with its unsaved changes.
    if (!editing_) useLayout({});
  });
  on(this, events::UserProfile_EventCuscomName, [this](std::string_view key) {
    if (key == UserProfile::CustomVRMode && UserProfile::getVRMode() == UserProfile::VR_ON) setVisible(false);
  });
  on(this, events::GAMESCENE_STANDARD_SOFTJOYSTICK, [this](bool visible) {
    setVisible(visible);
    if (visible) suggestTouchMode();
  });
  on(this, events::InputViewStackVisible, [this] {
    const bool isOnTop = session_->getInputViewVisible(GameSceneParam::VIRTUAL_JOYSTICK);
    // Without this test setVisible would tell the session again of what it has just announced.
    if (isOnTop != isVisible()) setVisible(isOnTop);
  });

  on(this, events::VIRTUAL_GAME_CONTROLLER_ENTER_EDIT, [this] { visibleBeforeEditing_ = isVisible(); });
  on(this, events::VIRTUAL_GAME_CONTROLLER_CHANGE_TO_WAITING_EDIT, [this] {
    editing_ = true;
    setVisible(true);
  });
  on(this, events::VIRTUAL_GAME_CONTROLLER_CHANGE_TO_NORMAL, [this] {
    editing_ = false;
    // The exchange empties the note, so a return to normal without an earlier ENTER_EDIT leaves
    // the visibility alone.
    if (const auto visible = std::exchange(visibleBeforeEditing_, std::nullopt)) setVisible(*visible);
  });
}
