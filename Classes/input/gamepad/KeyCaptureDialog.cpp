/*
 * Asks for one control, or for a stick's controls one after the other, and hands what the pad
 * sends to assignKey. The listener passes on events of pad_ alone: axis events go to axisMoved and
 * released buttons to keyReleased, and the key of the current step decides which of the two may
 * answer. While the dialog is on screen, captureRaw keeps the manager from translating keys, so
 * the raw ones arrive here.
 */
#include "input/gamepad/KeyCaptureDialog.h"

#include "input/gamepad/GamepadKeys.h"
#include "input/gamepad/KeyCodeMap.h"
#include "input/gamepad/TestIndicators.h"
#include "ui/focus/FocusManager.h"

bool KeyCaptureDialog::init() {
  if (!DialogMessage::init()) return false;
  setAddDefaultButton(false);
  setDismissOnTouchOutside(false);
  setDismissOnControllerKey(std::set<int>());
  FocusManager::getInstance()->leaveKeysTo(this);
  add(this, picture_.get(), {960, 590, anchor::center});
  tip_ = addText(this, "", 36, {960, 385});
  showStep();

  auto* pads = ControllerListener::create();
  const auto own = [this](auto function) {
    return [this, function](Controller* pad, int key, Event&) { pad == pad_.get() ? function(key) : void(); };
  };
  pads->onKeyUp = own([this](int key) { keyReleased(key); });
  pads->onAxis = own([this](int axis) { axisMoved(axis); });
  setOnControllerListener(pads);
  return true;
}

void KeyCaptureDialog::onEnter() {
  DialogMessage::onEnter();
  KeyCodeMapManager::getInstance()->captureRaw = true;
}

void KeyCaptureDialog::onExit() {
  // Left on, this would switch off the repair for every pad.
  KeyCodeMapManager::getInstance()->captureRaw = false;
  DialogMessage::onExit();
}

void KeyCaptureDialog::showStep() {
  tip_->setString(askFor(step_));
  if (auto* stick = dynamic_cast<TestControllerJoystick*>(picture_.get())) {
    stick->setMovePosition(repairSteps[step_].push * (2.f / 3));
    stick->setHighlighted(!isStickAxis(repairSteps[step_].key));
  }
}

void KeyCaptureDialog::axisMoved(int axis) {
  const int asked = repairSteps[step_].key;
  const bool isPulled = isTrigger(axis) ? axisValue(*pad_, axis) > 77 : isAxisHeld(*pad_, axis);
  if (isTrigger(asked) && isPulled) {
    assignKey(*pad_, step_, axis, true);
    return dismiss();
  }
  // The axis just taken must come back to rest before the next direction counts; otherwise one
  // long push would answer several steps.
  if (heldAxis_ == axis && !isAxisHeld(*pad_, axis)) heldAxis_.reset();
  if (!isStickAxis(asked) || heldAxis_ || !isAxisHeld(*pad_, axis)) return;
  heldAxis_ = axis;
  // assignKey gets the step just answered, showStep the next one.
  assignKey(*pad_, step_++, axis);
  showStep();
}

void KeyCaptureDialog::keyReleased(int key) {
  const int asked = repairSteps[step_].key;
  if (isStickAxis(asked) || isTrigger(asked)) return;
  assignKey(*pad_, step_, key);
  dismiss();
}
