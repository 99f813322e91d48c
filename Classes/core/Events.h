#pragma once

// Telling whoever cares that something has happened. An event is a constant in `core/events/<Subsystem>.h` that says
// what it brings; a value or a function for another type doesn't compile.
//
//   inline constexpr EventOf<int> TO_HOME_TAB_ACTION{"TO_HOME_TAB_ACTION"};
//
//   emit(events::TO_HOME_TAB_ACTION, 2);
//   on(this, events::TO_HOME_TAB_ACTION, [this](int tab) { select(tab); });
//   on(this, events::TO_HOME_TAB_ACTION, [this] { close(); });
//   on(this, events::TO_HOME_TAB_ACTION, [](int, Event& event) { event.stop(); });

#include <string_view>

#include "core/Base.h"

/// What an event brings that brings nothing.
struct Nothing {};

/// The name that a family of events travels under; each of them is a NorvaEventData with a name of its own.
struct EventChannel {
  std::string_view name;
};

/// The texts are not copied: they must live as long as the event.
struct EventName {
  std::string_view channel;
  std::string_view name;  ///< empty when the event has the channel to itself
};

/// T may be declared only. A pointer says that the thing is a node, or that it may be missing.
template <class T = Nothing>
struct EventOf : EventName {
  constexpr explicit EventOf(std::string_view name) : EventName{name, {}} {}
  constexpr EventOf(EventChannel channel, std::string_view name) : EventName{channel.name, name} {}
};

/// An event on its way through the dispatcher.
struct NorvaEventData {
  std::string_view name;
  const void* data;
};

namespace eventing {

using Receiver = std::function<void(const void* value, Event& event)>;

void dispatch(const EventName& event, const void* value);
CustomListener* receive(Node* node, const EventName& event, Receiver receiver);
void receive(Lifetime& lifetime, const EventName& event, Receiver receiver, int priority);

/// Between numbers, only where nothing is lost.
template <class V, class T>
concept Fits = std::is_convertible_v<const V&, T> &&(!std::is_arithmetic_v<T> || requires(const V& v) { T{v}; });

template <class T, class A, class... Rest>
constexpr bool isFor(std::function<void(A, Rest...)>*) {
  using Argument = std::remove_cvref_t<A>;
  return std::is_same_v<Argument, T> || (std::is_pointer_v<Argument> && std::is_pointer_v<T>);
}

/// The function's first argument is a T, not something that a T converts to.
template <class F, class T>
concept Takes = (std::is_invocable_v<F&, const T&> || std::is_invocable_v<F&, const T&, Event&>)&&isFor<T>(
    static_cast<decltype(std::function(std::declval<F>()))*>(nullptr));

template <class F, class T>
concept Hears = std::is_invocable_v<F&> || std::is_invocable_v<F&, Event&> || Takes<F, T>;

template <class T, class F>
Receiver receiverOf(F function) {
  return [function = std::move(function)](const void* value, Event& event) mutable {
    if constexpr (std::is_invocable_v<F&>)
      function();
    else if constexpr (std::is_invocable_v<F&, Event&>)
      function(event);
    else if constexpr (std::is_invocable_v<F&, const T&>)
      function(*static_cast<const T*>(value));
    else
      function(*static_cast<const T*>(value), event);
  };
}

}  // namespace eventing

/// On the main thread all listeners have heard it when this returns. From any other, a copy of the value arrives in
/// the next pass of the main loop; what can't be copied or is a pointer is for the main thread only.
template <class T, class V = T>
requires eventing::Fits<V, T> || std::is_same_v<V, T>
void emit(const EventOf<T>& event, const V& given) {
  const T& value = given;
  if constexpr (std::is_copy_constructible_v<T>) {
    if (!isMainThread()) return postToMainThread([event, value] { eventing::dispatch(event, &value); });
  }
  eventing::dispatch(event, &value);
}
inline void emit(const EventOf<>& event) {
  emit(event, Nothing{});
}

/// Hears the event while the node is on stage, so not while another screen covers its own; the top-most node first.
/// The function returns nothing. It takes the value, the Event in order to stop it, both or neither.
template <class T, eventing::Hears<T> F>
CustomListener* on(Node* node, const EventOf<T>& event, F function) {
  return eventing::receive(node, event, eventing::receiverOf<T>(std::move(function)));
}

/// Hears it wherever the user is, until the lifetime ends: after the nodes, or with a priority below 0 before them.
template <class T, eventing::Hears<T> F>
void on(Lifetime& lifetime, const EventOf<T>& event, F function, int priority = 1) {
  eventing::receive(lifetime, event, eventing::receiverOf<T>(std::move(function)), priority);
}
