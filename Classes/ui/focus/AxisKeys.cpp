#include "ui/focus/AxisKeys.h"

#include "ui/focus/FocusManager.h"

namespace {
int directionOf(int key, bool vertical) {
  const auto isOneOf = [key](auto... keys) { return ((key == keys) || ...); };
  if (vertical)
    return isOneOf(KEY_UP_ARROW, KEY_DPAD_UP, BUTTON_DPAD_UP) -
           isOneOf(KEY_DOWN_ARROW, KEY_DPAD_DOWN, BUTTON_DPAD_DOWN);
  return isOneOf(KEY_RIGHT_ARROW, KEY_DPAD_RIGHT, BUTTON_DPAD_RIGHT) -
         isOneOf(KEY_LEFT_ARROW, KEY_DPAD_LEFT, BUTTON_DPAD_LEFT);
}
}  // namespace

void takeAxisKeys(Widget* widget, ScrollView::Axis axis, std::function<void(int direction)> step) {
  const bool vertical = axis == ScrollView::Axis::vertical;
  // As its own neighbour it keeps the focus, and the keys need not be kept from anybody.
  if (vertical) {
    widget->setUpFocusWidget(widget);
    widget->setDownFocusWidget(widget);
  } else {
    widget->setLeftFocusWidget(widget);
    widget->setRightFocusWidget(widget);
  }
  const auto released = [vertical, step = std::move(step)](int key, Event&) {
    if (const int direction = directionOf(key, vertical)) step(direction);
  };
  auto* keys = KeyListener::create();
  keys->onKeyReleased = released;
  FocusManager::getInstance()->RegisteEventFilter(widget, keys);
  auto* pads = ControllerListener::create();
  pads->onKeyUp = [released](Controller*, int key, Event& event) { released(key, event); };
  FocusManager::getInstance()->RegisteEventFilter(widget, pads);
}
