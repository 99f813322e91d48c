/*
 * Tells which gamepad keys are held together whenever one of them is pressed or released. The
 * dispatcher's held keys are narrowed down to the pad concerned.
 */
#include "core/ControllerKeyButtons.h"

std::set<int> controllerKeys(std::initializer_list<int> keys) {
  std::set<int> taken;
  for (const int key : keys) {
    // The first value is taken unchecked, so a list never ends up empty.
    if (!taken.empty() && (key < JOYSTICK_LEFT_X || key >= CONTROLLER_KEY_END)) break;
    taken.insert(key);
  }
  return taken;
}

ControllerKeyButtons::ControllerKeyButtons(const Controller& pad, const EventListener& listener, int key)
    : held_(EventDispatcher::getInstance().heldKeys(listener)) {
  std::erase_if(held_, [&](int other) { return !pad.getKeyStatus(other).pressed; });
  // On a release the pad no longer reports this key as pressed, so the filter above has dropped
  // it.
  held_.insert(key);
}

bool ControllerKeyButtonsWidget::init() {
  if (!Layout::init()) return false;
  setContentSize(Director::designSize);
  auto* pads = ControllerListener::create();
  const auto tell = [this, pads](bool pressed) {
    return [this, pads, pressed](Controller* pad, int key, Event&) {
      // Calls a copy, so that the listener may be replaced during the call.
      if (const KeyListener listener = listener_) listener({*pad, *pads, key}, pressed);
    };
  };
  pads->onKeyDown = tell(true);
  pads->onKeyUp = tell(false);
  EventDispatcher::getInstance().addListener(pads, this);
  return true;
}
