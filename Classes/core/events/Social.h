#pragma once

#include "core/Events.h"

struct ChatMessageStatus;
namespace DiriziDara {
struct NLSAccountStatus;
}

namespace ptc {
class CommentEntity;
}

namespace events {

inline constexpr EventOf<> update_chat_converstation_list{"update_chat_converstation_list"};
/// The sender's account.
inline constexpr EventOf<int> update_chat_converstation_new_msg_unread{"update_chat_converstation_new_msg_unread"};
inline constexpr EventOf<> update_chat_message_list{"update_chat_message_list"};
inline constexpr EventOf<ChatMessageStatus> update_chat_send_msg_status{"update_chat_send_msg_status"};
inline constexpr EventOf<> update_chat_avatar_action{"update_chat_avatar_action"};
/// Null unless the lobby's answer is the cause.
inline constexpr EventOf<const DiriziDara::NLSAccountStatus*> update_friend_online_status{
    "update_friend_online_status"};

/// The user has liked the comment, or taken that back: `is_laud` says which.
inline constexpr EventOf<ptc::CommentEntity> update_comment_list{"update_comment_list"};

/// The chat has given the voice engine back.
inline constexpr EventOf<> CHAT_VOICE_RELEASED{"CHAT_VOICE_RELEASED"};

}  // namespace events
