#pragma once

#include <memory>
#include <set>

#include "event/Event.h"

namespace engine {

/// Brings events to listeners: first those with a fixed priority below 0, ascending; then those bound to a node,
/// the top-most drawn node first and children before parents; then fixed priorities above 0. Equals in order of
/// adding. A widget's own touches take its node's place in this order.
///
/// Dispatching is synchronous and nests. During a dispatch, added listeners wait for the next one and removed ones
/// are not called any more. Main thread only.
class EventDispatcher {
 public:
  static EventDispatcher& getInstance();

  /// Binds to the node: silent while the node is off stage, and ends with it. A listener bound in onEnter is
  /// removed in onExit, or it hears double after a return.
  void addListener(EventListener* listener, Node* node);
  /// Not 0: that place belongs to the bound listeners. A listener has one place; adding it again moves it there.
  void addListener(EventListener* listener, int fixedPriority);
  void removeListener(EventListener* listener);
  /// All listeners of a custom event, whoever added them.
  void removeCustomListeners(const std::string& name);
  void removeAllListeners();

  void dispatch(Event& event);

  // --- What is held. A key's release goes to those who heard its press.

  /// A dialog or screen has come or gone: what is held from here down counts no longer. Keys and fingers are cancelled,
  /// and their releases reach nobody. What was taken by something above the node stays.
  void endPresses(const Node* node);
  /// The keys that are down and whose press this listener heard; one that is being released is not among them.
  std::set<int> heldKeys(const EventListener& listener) const;

  // --- Fingers as the host sees them, in design points. Also the way in for tests and for made-up input. A touch needs
  // --- its id, point and force; where it started and was before is kept here. Fingers that are not down are ignored.
  void touchBegan(const std::vector<Touch>& touches);
  /// All fingers' moves of a frame in one call.
  void touchMoved(const std::vector<Touch>& touches);
  void touchEnded(const std::vector<Touch>& touches);
  void touchCancelled(const std::vector<Touch>& touches);

  // --- For the engine itself.
  /// This listener hears the finger too from now on, as if it had claimed it.
  void claimTouch(int id, TouchListener* listener);
  /// The drawing order of the stage may have changed.
  void orderChanged();
  void nodeDestroyed(Node* node);

  EventDispatcher(const EventDispatcher&) = delete;
  EventDispatcher& operator=(const EventDispatcher&) = delete;

 private:
  EventDispatcher();
  ~EventDispatcher();
  void followTouches(TouchPhase phase, const std::vector<Touch>& touches);
  void press(Event& event);
  void release(Event& event);
  void cancelIfGone(const ControllerEvent& event);

  struct State;
  std::unique_ptr<State> state_;
};

}  // namespace engine
