#include "core/ControllerKeyButtons.h"

std::set<int> controllerKeys(std::initializer_list<int> keys) {
  std::set<int> taken;
  for (const int key : keys) {
    if (!taken.empty() && (key < JOYSTICK_LEFT_X || key >= CONTROLLER_KEY_END)) break;
    taken.insert(key);
  }
  return taken;
}

bool ControllerKeyButtonsWidget::init() {
  if (!Layout::init()) return false;
  setContentSize(Director::designSize);
  listen(this, "DIALOG_ENTER_EVENT", [this](CustomEvent&) { buttons_.Clear(); });

  auto* pads = ControllerListener::create();
  pads->onKeyDown = [this](Controller*, int key, Event&) {
    buttons_.KeyDown(key);
    tell(true);
  };
  pads->onKeyUp = [this](Controller*, int key, Event&) {
    tell(false);
    buttons_.KeyUp(key);
  };
  EventDispatcher::getInstance().addListener(pads, this);
  return true;
}

void ControllerKeyButtonsWidget::onEnter() {
  Layout::onEnter();
  buttons_.Clear();
}

void ControllerKeyButtonsWidget::tell(bool pressed) {
  if (const KeyListener listener = listener_) listener(buttons_, pressed);
}
