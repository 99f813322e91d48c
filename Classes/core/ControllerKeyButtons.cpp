#include "core/ControllerKeyButtons.h"

#include <algorithm>

#include "core/events/Ui.h"

std::set<int> controllerKeys(std::initializer_list<int> keys) {
  std::set<int> taken;
  for (const int key : keys) {
    if (!taken.empty() && (key < JOYSTICK_LEFT_X || key >= CONTROLLER_KEY_END)) break;
    taken.insert(key);
  }
  return taken;
}

/// On any pad, or on this one, which may be made up for one event.
static bool isDown(int key, const Controller* pad) {
  const auto holds = [key](const auto& controller) { return controller->getKeyStatus(key).pressed; };
  return holds(pad) || std::ranges::any_of(Controller::getAll(), holds);
}

bool ControllerKeyButtonsWidget::init() {
  if (!Layout::init()) return false;
  setContentSize(Director::designSize);
  on(this, events::DIALOG_ENTER_EVENT, [this] { buttons_.Clear(); });

  auto* pads = ControllerListener::create();
  pads->onKeyDown = [this](Controller* pad, int key, Event&) {
    // A release that somebody kept from us would spoil every combination from then on.
    for (const int held : std::set(buttons_.held()))
      if (!isDown(held, pad)) buttons_.KeyUp(held);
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
