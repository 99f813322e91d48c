/*
 * Keeps the list of connected controllers and turns reports about them into events. A report finds
 * its controller by name and device id, or connects it first; the key then passes through the
 * hook, the status is stored, and the event goes to the dispatcher. Listeners thus already see the
 * new status.
 */
#include "event/Controller.h"

#include <algorithm>

#include "event/EventDispatcher.h"

namespace engine {

namespace {

constexpr float triggerPressed = 100;

struct Connected {
  std::vector<RefPtr<Controller>> controllers;
  Controller::KeyHook keyHook;
};

Connected& connected() {
  static auto* instance = new Connected;
  return *instance;
}

void raise(ControllerEvent::Kind kind, Controller* controller, int key = 0) {
  ControllerEvent event(kind, controller, key);
  EventDispatcher::getInstance().dispatch(event);
}

void raiseKey(bool pressed, Controller* controller, int key) {
  raise(pressed ? ControllerEvent::Kind::keyDown : ControllerEvent::Kind::keyUp, controller, key);
}

}  // namespace

// A key without a place in the table reads as a default status instead of reaching outside the
// array, whose first place belongs to JOYSTICK_LEFT_X.
const Controller::KeyStatus& Controller::statusOf(const Statuses& statuses, int key) {
  static const KeyStatus none;
  return hasKey(key) ? statuses[static_cast<size_t>(key - JOYSTICK_LEFT_X)] : none;
}

const Controller::KeyStatus& Controller::getKeyStatus(int key) const {
  return statusOf(status_, key);
}
const Controller::KeyStatus& Controller::getPreviousKeyStatus(int key) const {
  return statusOf(previous_, key);
}

void Controller::setKeyStatus(int key, bool pressed, float value, bool analog) {
  if (!hasKey(key)) return;  // a key that the map leaves out
  const auto i = static_cast<size_t>(key - JOYSTICK_LEFT_X);
  // The status before the latest report of this key, even if that report changed nothing.
  previous_[i] = status_[i];
  status_[i] = {pressed, value, analog};
}

void Controller::shock(int left, int right) {
  if (rumble_) rumble_(std::clamp(left, 0, 65535), std::clamp(right, 0, 65535));
}

const std::vector<RefPtr<Controller>>& Controller::getAll() {
  return connected().controllers;
}

void Controller::setKeyHook(KeyHook hook) {
  connected().keyHook = std::move(hook);
}

// Both must match. The result is a counted pointer, so it outlives a removal from the list.
RefPtr<Controller> Controller::find(const std::string& name, int deviceId) {
  for (const auto& controller : getAll())
    if (controller->deviceId_ == deviceId && controller->name_ == name) return controller;
  return nullptr;
}

RefPtr<Controller> Controller::findOrConnect(const std::string& name, int deviceId, const std::string& fingerprint) {
  auto controller = find(name, deviceId);
  if (controller) {
    controller->fingerprint_ = fingerprint;
    return controller;
  }
  // Takes over the count that the new object starts with; a plain RefPtr would add a second one
  // that nobody releases.
  controller = RefPtr<Controller>::adopt(new Controller(name, deviceId));
  controller->fingerprint_ = fingerprint;
  // Listed before the event, so that a listener finds it in getAll().
  connected().controllers.push_back(controller);
  raise(ControllerEvent::Kind::connected, controller.get());
  return controller;
}

// Raises nothing for a controller that is already known; only its fingerprint is renewed.
void Controller::triggerConnectEvent(const std::string& name, int deviceId, const std::string& fingerprint) {
  findOrConnect(name, deviceId, fingerprint);
}

void Controller::triggerDisconnectEvent(const std::string& name, int deviceId, const std::string& fingerprint) {
  const auto controller = find(name, deviceId);
  if (!controller) return;
  controller->fingerprint_ = fingerprint;
  // Out of the list before listeners hear of it, while `controller` keeps the object alive for
  // them.
  std::erase(connected().controllers, controller);
  raise(ControllerEvent::Kind::disconnected, controller.get());
}

// The hook may exchange the key; its answer is what gets stored and reported. Without a hook the
// key stays.
int Controller::reportedKey(int key, float value, bool isAxis) {
  const KeyHook hook = connected().keyHook;  // copied: it may be replaced while it runs
  return hook ? hook(*this, key, value, isAxis) : key;
}

void Controller::triggerButtonEvent(const std::string& name, int deviceId, int key, bool pressed,
                                    const std::string& fingerprint, float value, bool analog) {
  // A button of an unknown controller connects it, so its connected event precedes the key event.
  const auto controller = findOrConnect(name, deviceId, fingerprint);
  key = controller->reportedKey(key, pressed ? 1 : 0, false);
  controller->setKeyStatus(key, pressed, value, analog);
  raiseKey(pressed, controller.get(), key);
}

void Controller::triggerAxisEvent(const std::string& name, int deviceId, int key, float value,
                                  const std::string& fingerprint, bool analog) {
  const auto controller = findOrConnect(name, deviceId, fingerprint);
  key = controller->reportedKey(key, value, true);
  const bool isTrigger = key == AXIS_LEFT_TRIGGER || key == AXIS_RIGHT_TRIGGER;
  // Read before setKeyStatus() overwrites it, or no change would ever be seen below.
  const bool wasPressed = controller->getKeyStatus(key).pressed;
  // Triggers also act as keys, other axes never count as pressed. Values 40, 150, 180, 100 give a
  // key down at 150 and a key up at 100, because exactly 100 isn't pressed.
  const bool pressed = isTrigger && value > triggerPressed;
  controller->setKeyStatus(key, pressed, value, analog);
  raise(ControllerEvent::Kind::axis, controller.get(), key);
  if (isTrigger && pressed != wasPressed) raiseKey(pressed, controller.get(), key);
}

}  // namespace engine
