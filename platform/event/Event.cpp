/*
 * Turns an event into a call of the listener's matching function object. Each hear casts the event
 * to the struct of the listener's own type without a check, so a listener may be given only events
 * of the type it was constructed with; the dispatcher sees to that by keeping its lists apart by
 * type. The phase or kind then picks the function, and one that is not set is passed over.
 */
#include "event/Event.h"

namespace engine {

namespace {
template <class Function, class... Args>
void callIfSet(const Function& function, Args&&... args) {
  if (function) function(std::forward<Args>(args)...);
}
}  // namespace

void TouchesListener::hear(Event& event) {
  auto& touches = static_cast<TouchesEvent&>(event);
  switch (touches.phase) {
    case TouchPhase::began:
      return callIfSet(onTouchesBegan, touches.touches, touches);
    case TouchPhase::moved:
      return callIfSet(onTouchesMoved, touches.touches, touches);
    case TouchPhase::ended:
      return callIfSet(onTouchesEnded, touches.touches, touches);
    // Both reach one function, so a listener that must tell them apart has to look at the event's
    // phase.
    case TouchPhase::cancelled:
    case TouchPhase::dropped:
      return callIfSet(onTouchesCancelled, touches.touches, touches);
  }
}

void KeyListener::hear(Event& event) {
  const auto& key = static_cast<KeyEvent&>(event);
  // Cancelled is tested first: a cancelling event comes with pressed false and would otherwise be
  // heard as a release.
  callIfSet(key.cancelled ? onKeyCancelled : key.pressed ? onKeyPressed : onKeyReleased, key.key, event);
}

void MouseListener::hear(Event& event) {
  auto& mouse = static_cast<MouseEvent&>(event);
  switch (mouse.kind) {
    case MouseEvent::Kind::down:
      return callIfSet(onMouseDown, mouse);
    case MouseEvent::Kind::up:
      return callIfSet(onMouseUp, mouse);
    case MouseEvent::Kind::move:
      return callIfSet(onMouseMove, mouse);
    case MouseEvent::Kind::scroll:
      return callIfSet(onMouseScroll, mouse);
  }
}

void ControllerListener::hear(Event& event) {
  const auto& controller = static_cast<ControllerEvent&>(event);
  switch (controller.kind) {
    case ControllerEvent::Kind::connected:
      return callIfSet(onConnected, controller.controller, event);
    case ControllerEvent::Kind::disconnected:
      return callIfSet(onDisconnected, controller.controller, event);
    case ControllerEvent::Kind::keyDown:
      return callIfSet(onKeyDown, controller.controller, controller.key, event);
    case ControllerEvent::Kind::keyUp:
      return callIfSet(onKeyUp, controller.controller, controller.key, event);
    case ControllerEvent::Kind::keyCancelled:
      return callIfSet(onKeyCancelled, controller.controller, controller.key, event);
    case ControllerEvent::Kind::keyRepeat:
      return callIfSet(onKeyRepeat, controller.controller, controller.key, event);
    case ControllerEvent::Kind::axis:
      return callIfSet(onAxis, controller.controller, controller.key, event);
  }
}

void FocusListener::hear(Event& event) {
  const auto& focus = static_cast<FocusEvent&>(event);
  callIfSet(onFocusChanged, focus.lost, focus.gained);
}

void CustomListener::hear(Event& event) {
  // The name is not compared here; dispatch has already picked the list by the event's name.
  callIfSet(onEvent, static_cast<CustomEvent&>(event));
}

}  // namespace engine
