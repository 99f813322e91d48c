/*
 * Repeats a held key or pad button by sending press and release events from a timer on the running
 * scene. Starting one stops the other, so key_ and controllerKey_ are never both set. The events
 * carry repeatName as their source, which tells them from real presses.
 */
#include "ui/focus/SceneInfo.h"
#include "core/events/Ui.h"

namespace {

const std::string turboTimer = "FOCUSMANAGER-SCENEINFO-KEYTURBO";
constexpr float tickLength = 0.1f;

void dispatchMarked(Event&& event) {
  event.source = SceneInfo::repeatName;
  EventDispatcher::getInstance().dispatch(event);
}

}  // namespace

void SceneInfo::setFocusMode(FocusManager::FocusMode mode) {
  if (mode == mode_) return;
  mode_ = mode;
  emit(events::USER_CONTROLLER_CHANGE_ACTION);
  FocusManager::ChangeFocus(FocusManager::GetFocusWidget());
  if (mode == FocusManager::FOCUS_MODE_KEY) skipNextMove_ = true;
}

void SceneInfo::start(int key, int controllerKey) {
  if (key == key_ && controllerKey == controllerKey_) return;
  // Must come before the new keys are stored, as it clears both.
  StopAllTurbos();
  key_ = key;
  controllerKey_ = controllerKey;
  StartTurboImpl();
}

void SceneInfo::StartTurboImpl() {
  ticks_ = 0;
  if (Node* root = Director::getInstance().getRunningScene())
    root->schedule(
        turboTimer, [this](float) { tick(); }, tickLength);
}

void SceneInfo::StopKeyTurbo(int key) {
  // Zero stands for none, so it must not match key_ while a pad button repeats.
  if (key && key == key_) StopAllTurbos();
}

void SceneInfo::StopControllerTurbo(int key) {
  if (key && key == controllerKey_) StopAllTurbos();
}

void SceneInfo::StopAllTurbos() {
  key_ = controllerKey_ = 0;
  if (Node* root = Director::getInstance().getRunningScene()) root->unschedule(turboTimer);
}

void SceneInfo::tick() {
  ++ticks_;
  // Goes on at ticks 4, 7, 9, 11 and so on, that is after 0.4, 0.7, 0.9 and 1.1 seconds: the
  // repeats speed up.
  if (ticks_ != 4 && ticks_ != 7 && (ticks_ <= 8 || ticks_ % 2 == 0)) return;
  // A copy, since a handler of the press may stop the repeat, and the release must still name the
  // same key.
  if (const int key = key_) {
    dispatchMarked(KeyEvent(key, true));
    dispatchMarked(KeyEvent(key, false));
  } else if (const int button = controllerKey_) {
    const auto pad = RefPtr<Controller>::adopt(new Controller(repeatName, 0));
    pad->setKeyStatus(button, true, 1, false);
    dispatchMarked(ControllerEvent(ControllerEvent::Kind::keyDown, pad.get(), button));
    pad->setKeyStatus(button, false, 0, false);
    dispatchMarked(ControllerEvent(ControllerEvent::Kind::keyUp, pad.get(), button));
  }
}
