#pragma once

// Hearing the messages of the lobby and of a game server.
//
//   on<I_NlsNotify::kRunningGames>(this, [this](const NlsRunningGames& games) { show(games); });
//   on<I_NlsNotify::kRunningGames>(lifetime(), ...);  // also while another screen covers this one

#include "core/Events.h"
#include "streaming/GameServer.h"
#include "streaming/Lobby.h"

using DiriziDara::I_GsNotify;
using DiriziDara::I_NlsNotify;

/// A message of the lobby or of a game server on its way through the screens. The record lives as long as the dispatch.
template <class Type>
struct MessageData {
  MessageData(Type type, const void* data) : type(type), data(data) {}
  MessageData(const MessageData&) = delete;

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
  static constexpr EventOf<NLSEventData> event{"NLS_EventCuscomName"};
  using Records = DiriziDara::NlsRecords;
};
template <>
struct Messages<I_GsNotify::MSG_DATA_TYPE> {
  static constexpr EventOf<GSEventData> event{"GAMELAYER_NOTIFYCUSCOMNAME"};
  using Records = DiriziDara::GsRecords;
};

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

template <auto type, class F>
void on(Lifetime& lifetime, F function) {
  using Type = decltype(type);
  on(lifetime, Messages<Type>::event,
     [function = std::move(function)](const MessageData<Type>& message) mutable { when<type>(message, function); });
}
