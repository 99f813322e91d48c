/*
 * Keeps listeners in their order, remembers which keys and fingers are down, and brings events to
 * whoever should hear them. Most events take one path: dispatch picks a list, and forEach sorts it
 * if needed and walks a snapshot of it, with presses and releases also recorded on the way.
 * Fingers go first to the single-finger listeners, whose claims decide who hears the later moves
 * and the end; what nobody keeps is then dispatched as one event for all fingers. Registration
 * numbers tie this together: removal sets a listener's number to 0 and adding gives a new one, so
 * old claims and presses no longer match it.
 */
#include "event/EventDispatcher.h"

#include <algorithm>
#include <array>
#include <map>
#include <unordered_map>

#include "event/Presses.h"
#include "scene/Node.h"

namespace engine {

namespace {

/// Where a node is drawn: z-order and place among its siblings, from the top of the tree down. What is drawn later
/// compares greater, children greater than their parents.
using DrawingPath = std::vector<std::pair<int, ptrdiff_t>>;

// A child with z-order 0 at index 2, in a parent with z-order 5 at index 1 below the root, gets
// {(5,1), (0,2)}. Its parent gets {(5,1)}, which is a prefix and so compares less. The root itself
// has an empty path.
DrawingPath drawingPath(const Node* node) {
  DrawingPath path;
  for (const Node* parent = node->getParent(); parent; node = parent, parent = node->getParent()) {
    // Not the virtual getChildren(): scrolling views show those of their container.
    const auto& siblings = parent->Node::getChildren();
    path.emplace_back(node->getLocalZOrder(), std::find(siblings.begin(), siblings.end(), node) - siblings.begin());
  }
  std::reverse(path.begin(), path.end());
  return path;
}

}  // namespace

struct EventDispatcher::State {
  using Listeners = std::vector<RefPtr<EventListener>>;

  /// All listeners of one kind of event, or of one custom event.
  struct List {
    /// Shared with the dispatches under way, which go on with what they started with.
    std::shared_ptr<Listeners> listeners = std::make_shared<Listeners>();
    // Only adding clears this; removing an element leaves the others in order.
    bool sorted = true;
    uint64_t stageOrder = 0;  // the drawing order that it was sorted by

    // Copies the vector if a dispatch still holds it, and changes it in place otherwise. Every
    // change to the listeners has to go through here, or it would disturb a running loop.
    Listeners& edit() {
      if (listeners.use_count() > 1) listeners = std::make_shared<Listeners>(*listeners);
      return *listeners;
    }
  };

  /// A finger that is down, and who hears it.
  struct Finger {
    struct Claim {
      RefPtr<TouchListener> listener;
      // The listener's number when it claimed. If the listener is removed or added anew, the
      // numbers differ and the claim is void.
      uint64_t number;
    };
    Touch touch;
    std::vector<Claim> claims;
    // A registration number; 0 means nobody, which works because numbers start at 1.
    uint64_t keeper = 0;  // who hides it from those below, and from the listeners for all fingers
    // Set when the finger ends or is cancelled, so that handlers further up the call stack, which
    // share this object, notice it.
    bool lifted = false;
  };

  // Indexed by the event type. This needs custom to stay the last of the types, as it gives the
  // size and has its own map.
  std::array<List, static_cast<size_t>(Event::Type::custom)> lists;
  std::unordered_map<std::string, List> customLists;
  // Plain pointers: the lists own the listeners, and remove takes a listener out of both.
  std::unordered_map<const Node*, std::vector<EventListener*>> bound;
  std::map<int, std::shared_ptr<Finger>> fingers;
  Presses presses;
  uint64_t lastNumber = 0;
  uint64_t stageOrder = 0;

  List& listOf(const EventListener& listener) {
    if (listener.type_ == Event::Type::custom) return customLists[static_cast<const CustomListener&>(listener).name];
    return lists[static_cast<size_t>(listener.type_)];
  }

  void add(EventListener* listener, Node* node, int priority) {
    // The old list may hold the only reference, which the removal on the next line would drop.
    const RefPtr<EventListener> keep(listener);
    remove(listener);
    listener->number_ = ++lastNumber;
    listener->node_ = node;
    listener->priority_ = priority;
    if (node) bound[node].push_back(listener);
    List& list = listOf(*listener);
    list.edit().push_back(keep);
    list.sorted = false;
  }

  void remove(EventListener* listener) {
    if (!listener->number_) return;
    const RefPtr<EventListener> keep(listener);
    if (auto found = bound.find(listener->node_); found != bound.end()) {
      std::erase(found->second, listener);
      if (found->second.empty()) bound.erase(found);
    }
    // Dispatches under way still have the listener in their snapshot; the 0 makes isAwake turn it
    // down there.
    listener->number_ = 0;
    listener->node_ = nullptr;
    Listeners& listeners = listOf(*listener).edit();
    listeners.erase(std::find(listeners.begin(), listeners.end(), listener));
    // The list may go even while its own event is being dispatched, because forEach does not touch
    // it again once it has taken its snapshot.
    if (listeners.empty() && listener->type_ == Event::Type::custom)
      customLists.erase(static_cast<CustomListener*>(listener)->name);
  }

  void sort(List& list) {
    if (list.sorted && list.stageOrder == stageOrder) return;
    list.stageOrder = stageOrder;
    const auto isBound = [](const auto& listener) { return listener->node_ != nullptr; };
    // A change on the stage matters only between two listeners bound to nodes. Fixed priorities
    // are not 0, so they are told apart from a bound listener by priority alone.
    if (list.listeners->size() < 2 ||
        (list.sorted && std::count_if(list.listeners->begin(), list.listeners->end(), isBound) < 2))
      return;
    list.sorted = true;

    struct Place {
      RefPtr<EventListener> listener;
      DrawingPath path;
    };
    std::vector<Place> places;
    places.reserve(list.listeners->size());
    for (const auto& listener : *list.listeners) {
      const Node* node = listener->node_;
      // Paths are worked out once per listener, not in each comparison. A node off stage gets an
      // empty path and sorts behind the drawn ones; isAwake skips it anyway.
      places.push_back({listener, node && node->isRunning() ? drawingPath(node) : DrawingPath()});
    }
    std::sort(places.begin(), places.end(), [](const Place& a, const Place& b) {
      if (a.listener->priority_ != b.listener->priority_) return a.listener->priority_ < b.listener->priority_;
      // The greater path comes first, so {(5,1), (0,2)} is asked before {(5,1)}, and that before
      // {(3,4)}. The number settles what is left, which is why an unstable sort will do.
      if (a.path != b.path) return a.path > b.path;
      return a.listener->number_ < b.listener->number_;
    });
    Listeners& listeners = list.edit();
    for (size_t i = 0; i < places.size(); ++i) listeners[i] = std::move(places[i].listener);
  }

  /// Whether the listener may be called, and still holds the place that it had when the event came.
  static bool isAwake(const EventListener& listener, uint64_t lastNumber) {
    // Checked right before each call, so what earlier handlers did counts. If the last number was
    // 7 when the event came, a listener that a handler adds gets 8 and waits for the next event.
    return listener.number_ && listener.number_ <= lastNumber && listener.enabled_ &&
           (!listener.node_ || listener.node_->isRunning());
  }

  /// Whether the listener with this number lies over the node, and not in it.
  bool isAbove(Event::Type type, uint64_t number, const Node* node) const {
    const Listeners& all = *lists[static_cast<size_t>(type)].listeners;
    const auto found = std::ranges::find(all, number, [](const auto& listener) { return listener->number_; });
    // Stays null if nobody keeps the press or finger, if the keeper has been removed, or if it has
    // a fixed priority. In all three cases the answer is false.
    const Node* keeper = number && found != all.end() ? (*found)->node_ : nullptr;
    for (const Node* above = keeper; above; above = above->getParent())
      if (above == node) return false;
    return keeper && keeper->isRunning() && drawingPath(keeper) > drawingPath(node);
  }

  // Walks the current list and not the recorded hearers, so today's order and isAwake apply. A
  // hearer that was added anew since the press has another number and is left out.
  void tellHearers(const Presses::Press& press, Event& event) {
    event.source = press.source;
    forEach(lists[static_cast<size_t>(press.type)], event, [&](EventListener& listener) {
      if (press.wasHeardBy(listener.number_)) listener.hear(event);
    });
  }

  void cancel(Presses::Press& press) {
    presses.end(press);
    if (press.type == Event::Type::key) {
      KeyEvent event(press.key, false);
      event.cancelled = true;
      tellHearers(press, event);
    } else {
      ControllerEvent event(ControllerEvent::Kind::keyCancelled, press.controller.get(), press.key);
      tellHearers(press, event);
    }
  }

  /// Calls the function with each listener whose turn it is, until the event is stopped. Listener and node stay valid
  /// while it runs, whatever it removes.
  template <class Function>
  void forEach(List& list, Event& event, Function call) {
    sort(list);
    // Holding this second reference is what makes edit() copy, so handlers may add, remove or
    // dispatch again during the loop.
    const auto listeners = list.listeners;
    const uint64_t last = lastNumber;
    for (const auto& listener : *listeners) {
      if (event.isStopped()) break;
      if (!isAwake(*listener, last)) continue;
      const RefPtr<Node> keep(listener->node_);
      call(*listener);
    }
  }
};

EventDispatcher::EventDispatcher() : state_(std::make_unique<State>()) {}
EventDispatcher::~EventDispatcher() = default;

EventDispatcher& EventDispatcher::getInstance() {
  // Never destroyed: nodes may outlive everything else.
  static auto* instance = new EventDispatcher;
  return *instance;
}

void EventDispatcher::addListener(EventListener* listener, Node* node) {
  CHECK(listener && node);
  state_->add(listener, node, 0);
}

void EventDispatcher::addListener(EventListener* listener, int fixedPriority) {
  CHECK(listener && fixedPriority != 0);
  state_->add(listener, nullptr, fixedPriority);
}

void EventDispatcher::removeListener(EventListener* listener) {
  if (listener) state_->remove(listener);
}

void EventDispatcher::removeCustomListeners(const std::string& name) {
  const auto found = state_->customLists.find(name);
  if (found == state_->customLists.end()) return;
  // Keeps the vector alive: removing the last listener erases the map entry that was found.
  const auto listeners = found->second.listeners;
  for (const auto& listener : *listeners) state_->remove(listener.get());
}

void EventDispatcher::removeAllListeners() {
  // Collected first, because each removal changes the lists and may erase entries of the map being
  // walked.
  State::Listeners all;
  for (const auto& list : state_->lists) all.insert(all.end(), list.listeners->begin(), list.listeners->end());
  for (const auto& [name, list] : state_->customLists)
    all.insert(all.end(), list.listeners->begin(), list.listeners->end());
  for (const auto& listener : all) state_->remove(listener.get());
  // Fingers go without a cancelling event, as no listener is left to hear one.
  state_->fingers.clear();
  state_->presses.clear();
}

void EventDispatcher::dispatch(Event& event) {
  if (Presses::isPress(event)) return press(event);
  if (Presses::isRelease(event)) return release(event);
  // Done before the disconnection itself is brought round, so listeners hear their keys cancelled
  // first.
  if (event.type == Event::Type::controller) cancelIfGone(static_cast<ControllerEvent&>(event));
  const auto hear = [&](EventListener& listener) { listener.hear(event); };
  if (event.type != Event::Type::custom) {
    state_->forEach(state_->lists[static_cast<size_t>(event.type)], event, hear);
    return;
  }
  // Looks the name up without creating an entry, so events that nobody listens to leave nothing
  // behind.
  const auto found = state_->customLists.find(static_cast<CustomEvent&>(event).name);
  if (found != state_->customLists.end()) state_->forEach(found->second, event, hear);
}

void EventDispatcher::press(Event& event) {
  state_->presses.end(event);  // its release got lost
  const auto press = state_->presses.begin(event);
  state_->forEach(state_->lists[static_cast<size_t>(event.type)], event, [&](EventListener& listener) {
    // Read before the call, since the handler may remove its listener and so reset the number.
    const uint64_t number = listener.number_;
    // Recorded before the call, so that a release or cancellation raised inside the handler
    // reaches this listener too.
    press->hearers.push_back(number);
    listener.hear(event);
    if (event.isStopped()) press->keeper = number;
    // The press ended while the handler ran. Those further down must not hear it now, as its
    // release has already gone out. This comes after the keeper is noted, so this stop makes
    // nobody a keeper.
    if (press->ended) event.stop();
  });
}

void EventDispatcher::release(Event& event) {
  // A release without a recorded press reaches nobody, which is also how releases after a
  // cancellation disappear.
  if (const auto press = state_->presses.end(event)) state_->tellHearers(*press, event);
}

void EventDispatcher::cancelIfGone(const ControllerEvent& event) {
  if (event.kind != ControllerEvent::Kind::disconnected) return;
  for (const auto& press : state_->presses.all())
    if (!press->ended && press->controller == event.controller) state_->cancel(*press);
}

void EventDispatcher::endPresses(const Node* node) {
  for (const auto& press : state_->presses.all())
    if (!press->ended && !state_->isAbove(press->type, press->keeper, node)) state_->cancel(*press);
  // Walks a copy, because touchCancelled erases from the original. A finger that was claimed but
  // not kept is cancelled even if the claiming listener lies above the node.
  for (const auto& [id, finger] : std::map(state_->fingers))
    if (!state_->isAbove(Event::Type::touch, finger->keeper, node)) touchCancelled({finger->touch});
}

std::set<int> EventDispatcher::heldKeys(const EventListener& listener) const {
  return state_->presses.heldFor(listener.number_);
}

// Each finger goes round the single-finger listeners by itself. Those that nobody stopped are
// gathered and go out together at the end.
void EventDispatcher::touchBegan(const std::vector<Touch>& touches) {
  TouchesEvent open(TouchPhase::began);
  for (Touch touch : touches) {
    if (state_->fingers.contains(touch.id)) touchCancelled({touch});  // its lifting got lost
    touch.start = touch.previous = touch.point;
    const auto finger = std::make_shared<State::Finger>();
    finger->touch = touch;
    state_->fingers[touch.id] = finger;

    TouchEvent event;
    state_->forEach(state_->lists[static_cast<size_t>(Event::Type::touch)], event, [&](EventListener& heard) {
      auto& listener = static_cast<TouchListener&>(heard);
      const uint64_t number = listener.number_;
      const bool claims = listener.onTouchBegan && listener.onTouchBegan(touch, event);
      if (claims) finger->claims.push_back({&listener, number});
      // The finger was lifted inside onTouchBegan, before this claim was recorded, so
      // followTouches could not tell the listener. It hears the cancellation here instead.
      if (claims && finger->lifted && listener.onTouchCancelled) listener.onTouchCancelled(touch, event);
      if ((claims && listener.swallowTouches) || finger->lifted) event.stop();
      // Whoever stops the event keeps the finger, whether by swallowing a claimed one or by
      // calling stop() without a claim.
      if (event.isStopped()) finger->keeper = number;
    });
    if (!event.isStopped()) open.touches.push_back(touch);
  }
  if (!open.touches.empty()) dispatch(open);
}

void EventDispatcher::touchMoved(const std::vector<Touch>& touches) {
  followTouches(TouchPhase::moved, touches);
}
void EventDispatcher::touchEnded(const std::vector<Touch>& touches) {
  followTouches(TouchPhase::ended, touches);
}
void EventDispatcher::touchCancelled(const std::vector<Touch>& touches) {
  followTouches(TouchPhase::cancelled, touches);
}

void EventDispatcher::followTouches(TouchPhase phase, const std::vector<Touch>& touches) {
  TouchesEvent open(phase);
  for (Touch touch : touches) {
    const auto found = state_->fingers.find(touch.id);
    if (found == state_->fingers.end()) continue;
    const auto finger = found->second;
    if (phase != TouchPhase::moved) {
      finger->lifted = true;
      // Taken out before any handler runs: a nested end or cancellation of the same id then finds
      // nothing and is not told twice. The shared pointer above keeps the finger usable.
      state_->fingers.erase(found);
    }
    touch.start = finger->touch.start;
    // The position stored last becomes the previous one. A finger that lands at (10,10) and moves
    // to (14,10) and then (20,10) reports start (10,10) and previous (14,10) on the second move.
    touch.previous = finger->touch.point;
    finger->touch = touch;

    TouchEvent event;
    // If a handler of a move ends the finger, the remaining claimers have already been told of the
    // end and must not get the move after it. When ending, lifted is true from the outset, so only
    // stop() counts.
    const auto isOver = [&] { return event.isStopped() || (phase == TouchPhase::moved && finger->lifted); };
    // The size is read anew each round, so a claim added by a handler already hears this event.
    for (size_t i = 0; i < finger->claims.size() && !isOver(); ++i) {
      const auto [listener, number] = finger->claims[i];  // copied: a handler may add claims
      // With equal numbers, isAwake comes down to being registered, enabled and on stage. A
      // listener that is off at that moment misses even the end of its finger.
      if (listener->number_ != number || !State::isAwake(*listener, number)) continue;
      const RefPtr<Node> keep(listener->node_);
      const auto& function = phase == TouchPhase::moved   ? listener->onTouchMoved
                             : phase == TouchPhase::ended ? listener->onTouchEnded
                                                          : listener->onTouchCancelled;
      if (function) function(touch, event);
    }
    if (!finger->keeper && !isOver()) open.touches.push_back(touch);
  }
  if (!open.touches.empty()) dispatch(open);
}

void EventDispatcher::claimTouch(int id, TouchListener* listener) {
  const auto found = state_->fingers.find(id);
  // The listener must be registered by now: a claim with number 0 would never be served. The
  // keeper stays as it was, so this alone hides the finger from nobody.
  if (found != state_->fingers.end()) found->second->claims.push_back({listener, listener->number_});
}

void EventDispatcher::orderChanged() {
  // Only counts. Each list compares the number at its next dispatch, so many changes in between
  // cost it one sorting at most.
  ++state_->stageOrder;
}

void EventDispatcher::nodeDestroyed(Node* node) {
  const auto found = state_->bound.find(node);
  if (found == state_->bound.end()) return;
  // A copy that also holds references, since each removal shortens the vector in the map and the
  // last one erases it.
  const State::Listeners listeners(found->second.begin(), found->second.end());
  for (const auto& listener : listeners) state_->remove(listener.get());
}

}  // namespace engine
