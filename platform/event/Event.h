#pragma once

#include <functional>
#include <string>
#include <vector>

#include "base/Geometry.h"
#include "base/Ref.h"

namespace engine {

class Controller;
class Node;

/// What every event has in common. Events live on the stack of whoever dispatches them.
class Event {
 public:
  enum class Type { touch, touches, key, mouse, controller, focus, custom };

  explicit Event(Type type) : type(type) {}

  const Type type;
  /// Tells events made by a part of the client from the devices' own; compared by address, null for devices.
  const void* source = nullptr;

  /// Later listeners do not get the event.
  void stop() { stopped_ = true; }
  bool isStopped() const { return stopped_; }

 private:
  bool stopped_ = false;
};

/// One finger, from landing to lifting. On a desktop the left mouse button is finger 0.
/// Copyable; may be made by hand from an id and a point.
struct Touch {
  int id = 0;
  Point point;
  Point previous;
  Point start;
  float force = 0;

  Touch() = default;
  Touch(int id, Point point) : id(id), point(point), previous(point), start(point) {}
};

class Widget;

/// What one finger did.
struct TouchEvent : Event {
  TouchEvent() : Event(Type::touch) {}
  /// The widgets that were offered the finger already, and the one that scrolls with it (see Widget::interceptTouch).
  std::vector<const Widget*> offered;
  Widget* scroller = nullptr;
};

enum class TouchPhase {
  began = 0,
  moved = 1,
  ended = 2,
  cancelled = 3,
  dropped = 4,  ///< for a widget: the finger was taken away, and what it has begun is not to be finished
};

/// All fingers that did the same in one frame.
struct TouchesEvent : Event {
  explicit TouchesEvent(TouchPhase phase = TouchPhase::moved) : Event(Type::touches), phase(phase) {}
  TouchPhase phase;
  std::vector<Touch> touches;
  /// Which of them changed. Nothing sets it so far.
  const int* changedIndex = nullptr;
};

struct KeyEvent : Event {
  KeyEvent(int key, bool pressed) : Event(Type::key), key(key), pressed(pressed) {}
  int key;  ///< see KeyCodes.h
  bool pressed;
  bool cancelled = false;
};

struct MouseEvent : Event {
  enum class Kind { down, up, move, scroll };

  MouseEvent(Kind kind, Point point) : Event(Type::mouse), kind(kind), point(point) {}
  Kind kind;
  Point point;
  int button = 0;  ///< 0 left, 1 right, 2 middle
  /// Turns of the wheel, above 0 when turned towards the end of a page.
  float scrollY = 0;
};

struct ControllerEvent : Event {
  enum class Kind { connected, disconnected, keyDown, keyUp, keyCancelled, keyRepeat, axis };

  ControllerEvent(Kind kind, Controller* controller, int key)
      : Event(Type::controller), kind(kind), controller(controller), key(key) {}
  Kind kind;
  Controller* controller;
  int key;  ///< 1000 to 1023; an axis event's value is the controller's status of this key
};

struct FocusEvent : Event {
  FocusEvent(Widget* lost, Widget* gained) : Event(Type::focus), lost(lost), gained(gained) {}
  Widget* lost;
  Widget* gained;
};

/// An event with a name and one word of the sender's choosing: null, a pointer that is valid during the
/// dispatch, the address of a shared constant, or a small integer.
struct CustomEvent : Event {
  explicit CustomEvent(std::string name, void* data = nullptr)
      : Event(Type::custom), name(std::move(name)), data(data) {}
  std::string name;
  void* data;

  template <class T>
  T* as() const {
    return static_cast<T*>(data);
  }
};

// --- Listeners: objects with a function for each thing that may happen. Empty functions are skipped. Others may
// --- call the functions without registering the listener.

class EventListener : public Ref {
 public:
  /// A listener that is switched off keeps its place.
  void setEnabled(bool enabled) { enabled_ = enabled; }
  bool init() { return true; }

 protected:
  explicit EventListener(Event::Type type) : type_(type) {}
  /// Calls the function for what happened.
  virtual void hear(Event& event) = 0;

 private:
  friend class EventDispatcher;
  const Event::Type type_;
  bool enabled_ = true;
  // Where it is registered; the number is 0 while it is nowhere, and grows with each adding.
  uint64_t number_ = 0;
  Node* node_ = nullptr;
  int priority_ = 0;
};

/// One finger at a time. A finger that onTouchBegan claims is heard until it lifts.
class TouchListener : public EventListener {
 public:
  static TouchListener* create() { return make<TouchListener>(); }
  TouchListener() : EventListener(Event::Type::touch) {}

  std::function<bool(const Touch&, Event&)> onTouchBegan;
  std::function<void(const Touch&, Event&)> onTouchMoved, onTouchEnded, onTouchCancelled;
  /// Hides claimed fingers from later listeners.
  bool swallowTouches = false;

 protected:
  /// Fingers come one by one, each with its own claims.
  void hear(Event&) override {}
};

/// All fingers at once, after the listeners for single fingers: those that changed and were not swallowed.
class TouchesListener : public EventListener {
 public:
  static TouchesListener* create() { return make<TouchesListener>(); }
  TouchesListener() : EventListener(Event::Type::touches) {}

  std::function<void(const std::vector<Touch>&, TouchesEvent&)> onTouchesBegan, onTouchesMoved, onTouchesEnded,
      onTouchesCancelled;

 protected:
  void hear(Event& event) override;
};

/// A release goes to those who heard the press, unless that was cancelled: see EventDispatcher::endPresses.
class KeyListener : public EventListener {
 public:
  static KeyListener* create() { return make<KeyListener>(); }
  KeyListener() : EventListener(Event::Type::key) {}

  std::function<void(int key, Event&)> onKeyPressed, onKeyReleased, onKeyCancelled;

 protected:
  void hear(Event& event) override;
};

class MouseListener : public EventListener {
 public:
  static MouseListener* create() { return make<MouseListener>(); }
  MouseListener() : EventListener(Event::Type::mouse) {}

  std::function<void(MouseEvent&)> onMouseDown, onMouseUp, onMouseMove, onMouseScroll;

 protected:
  void hear(Event& event) override;
};

/// Releases are as a KeyListener's; a pad that is gone cancels what it held.
class ControllerListener : public EventListener {
 public:
  static ControllerListener* create() { return make<ControllerListener>(); }
  ControllerListener() : EventListener(Event::Type::controller) {}

  std::function<void(Controller*, Event&)> onConnected, onDisconnected;
  std::function<void(Controller*, int key, Event&)> onKeyDown, onKeyUp, onKeyCancelled, onKeyRepeat, onAxis;

 protected:
  void hear(Event& event) override;
};

class FocusListener : public EventListener {
 public:
  static FocusListener* create() { return make<FocusListener>(); }
  FocusListener() : EventListener(Event::Type::focus) {}

  std::function<void(Widget* lost, Widget* gained)> onFocusChanged;

 protected:
  void hear(Event& event) override;
};

class CustomListener : public EventListener {
 public:
  static CustomListener* create(std::string name, std::function<void(CustomEvent&)> function) {
    return make<CustomListener>(std::move(name), std::move(function));
  }
  CustomListener(std::string name, std::function<void(CustomEvent&)> function)
      : EventListener(Event::Type::custom), name(std::move(name)), onEvent(std::move(function)) {}

  const std::string name;
  std::function<void(CustomEvent&)> onEvent;

 protected:
  void hear(Event& event) override;
};

}  // namespace engine
