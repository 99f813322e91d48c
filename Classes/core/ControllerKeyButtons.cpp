#include "core/ControllerKeyButtons.h"

std::set<int> controllerKeys(std::initializer_list<int> keys) {
  std::set<int> taken;
  for (const int key : keys) {
    if (!taken.empty() && (key < JOYSTICK_LEFT_X || key >= CONTROLLER_KEY_END)) break;
    taken.insert(key);
  }
  return taken;
}

ControllerKeyButtons::ControllerKeyButtons(const EventListener& listener, int key)
    : held_(EventDispatcher::getInstance().heldKeys(listener)) {
  held_.insert(key);
}

/// What another player holds makes no combination with it.
static ControllerKeyButtons heldOn(const Controller& pad, const EventListener& listener, int key) {
  ControllerKeyButtons buttons(listener, key);
  for (const int other : std::set(buttons.held()))
    if (other != key && !pad.getKeyStatus(other).pressed) buttons.KeyUp(other);
  return buttons;
}

bool ControllerKeyButtonsWidget::init() {
  if (!Layout::init()) return false;
  setContentSize(Director::designSize);
  auto* pads = ControllerListener::create();
  const auto tell = [this, pads](bool pressed) {
    return [this, pads, pressed](Controller* pad, int key, Event&) {
      if (const KeyListener listener = listener_) listener(heldOn(*pad, *pads, key), pressed);
    };
  };
  pads->onKeyDown = tell(true);
  pads->onKeyUp = tell(false);
  EventDispatcher::getInstance().addListener(pads, this);
  return true;
}
