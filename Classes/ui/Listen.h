#pragma once

// Hearing what happens elsewhere while a node is on stage. The function's argument says what the event brings; the
// listener ends with the node.
//
//   on(this, "update_red_point", [this] { updateDots(); });
//   on(this, "user_relation_change_action", [this](const ptc::NLSType11& change) { reload(change); });
//   on<I_NlsNotify::kRunningGames>(this, [this](const NlsRunningGames& games) { show(games); });

#include "core/Base.h"
#include "streaming/GameServer.h"
#include "streaming/Lobby.h"

using DiriziDara::I_GsNotify;
using DiriziDara::I_NlsNotify;

/// A message of the lobby or of a game server on its way through the screens. The record lives as long as the dispatch.
template <class Type>
class MessageData : public Ref {
 public:
  static MessageData* create(Type type, const void* data) { return make<MessageData>(type, data); }
  MessageData(Type type, const void* data) : type(type), data(data) {}
  bool init() { return true; }

  const Type type;
  const void* const data;
};
using NLSEventData = MessageData<I_NlsNotify::MSG_DATA_TYPE>;
using GSEventData = MessageData<I_GsNotify::MSG_DATA_TYPE>;

/// Which event brings them, and their records by type.
template <class Type>
struct Messages;
template <>
struct Messages<I_NlsNotify::MSG_DATA_TYPE> {
  static constexpr char event[] = "NLS_EventCuscomName";
  using Records = DiriziDara::NlsRecords;
};
template <>
struct Messages<I_GsNotify::MSG_DATA_TYPE> {
  static constexpr char event[] = "GAMELAYER_NOTIFYCUSCOMNAME";
  using Records = DiriziDara::GsRecords;
};

namespace listening {
template <class Function>
struct Argument;
template <class T>
struct Argument<std::function<void(const T&)>> {
  using Type = T;
};
/// What a function of one argument wants to get.
template <class F>
using ArgumentOf = typename Argument<decltype(std::function(std::declval<F>()))>::Type;

/// Calls the function with what the data points to, if it wants that.
template <class F>
void call(F& function, const void* data) {
  if constexpr (std::is_invocable_v<F&>)
    function();
  else if (data)
    function(*static_cast<const ArgumentOf<F>*>(data));
}
}  // namespace listening

template <class F>
CustomListener* on(Node* node, const std::string& event, F function) {
  return listen(node, event, [function = std::move(function)](CustomEvent& event) mutable {
    if constexpr (std::is_invocable_v<F&, CustomEvent&>)
      function(event);
    else
      listening::call(function, event.data);
  });
}

/// Calls the function if the message has this type.
template <auto type, class F>
void when(const MessageData<decltype(type)>& message, F&& function) {
  using Record = DiriziDara::RecordOf<typename Messages<decltype(type)>::Records, type>;
  static_assert(std::is_invocable_v<F&> || std::is_invocable_v<F&, const Record&>, "the message brings another record");
  if (message.type != type) return;
  if constexpr (std::is_invocable_v<F&>)
    function();
  else if (message.data)
    function(*static_cast<const Record*>(message.data));
}

template <auto type, class F>
CustomListener* on(Node* node, F function) {
  using Type = decltype(type);
  return on(node, Messages<Type>::event, [function = std::move(function)](const MessageData<Type>& message) mutable {
    when<type>(message, function);
  });
}
