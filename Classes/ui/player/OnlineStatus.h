#pragma once

#include "core/ChatLists.h"
#include "core/text/NorvaLanguage.h"

/// The service's own account in the chat.
constexpr int assistantAccount = 10000;

/// What the player is doing, or else whether they are online, as far as the client has heard.
inline std::string onlineStatusText(int account) {
  const ChatMessageStatus status = ChatLists::statusOf(account);
  if (!status.gamestatus.empty()) return status.gamestatus;
  return tr(status.state == 1 ? "friend_is_online" : "friend_is_not_online");
}

/// The same in lists that may hold the service's own account.
inline std::string stateTextOf(int account) {
  return account == assistantAccount ? tr("chat_assistant_lab") : onlineStatusText(account);
}
