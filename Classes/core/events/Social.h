#pragma once

#include "core/Events.h"

class ConversationItem;
class SkinDialogItem;
struct ChatMessageStatus;
namespace DiriziDara {
struct NLSAccountStatus;
}

namespace ptc {
class ChatMessageEntity;
class CommentEntity;
class NLSType11;
class skin;
}  // namespace ptc

/// As the service counts.
enum class RelationChangeAction { follow = 1, unfollow = -1, removeFan = 0, block = 2, unblock = -2 };
struct RelationChange {
  RelationChangeAction action;
  int account;
};
struct NamedAccount {
  std::string name;
  int account;
};
/// What a click on a player's state asks for.
enum class StateClick { watch = 1, join = 2 };

namespace events {

inline constexpr EventOf<> update_chat_converstation_list{"update_chat_converstation_list"};
/// The partner's account.
inline constexpr EventOf<int> update_chat_converstation_new_msg_unread{"update_chat_converstation_new_msg_unread"};
/// The partner whose history has been loaded.
inline constexpr EventOf<int> chat_history_arrived{"chat_history_arrived"};
/// 1: the last batch is new.
inline constexpr EventOf<int> update_chat_message_list{"update_chat_message_list"};
inline constexpr EventOf<ChatMessageStatus> update_chat_send_msg_status{"update_chat_send_msg_status"};
inline constexpr EventOf<> update_chat_avatar_action{"update_chat_avatar_action"};
/// Null unless the lobby's answer is the cause.
inline constexpr EventOf<const DiriziDara::NLSAccountStatus*> update_friend_online_status{
    "update_friend_online_status"};

/// The user has liked the comment, or taken that back: `is_laud` says which.
inline constexpr EventOf<ptc::CommentEntity> update_comment_list{"update_comment_list"};
/// That was refused, or its answer got lost: it may have counted or not. The comment's id.
inline constexpr EventOf<int> comment_like_unknown{"comment_like_unknown"};
/// The service has taken the user's report of the comment with this id.
inline constexpr EventOf<int> comment_reported{"comment_reported"};

// --- Inside the chat

/// Whether the column of partners has the focus.
inline constexpr EventOf<bool> update_foucse_bk{"update_foucse_bk"};
/// The one that is pressed.
inline constexpr EventOf<const ConversationItem*> update_foucse_bk_by_point{"update_foucse_bk_by_point"};
/// A message has led to another screen.
inline constexpr EventOf<> DIALOG_CLICK_ACTION{"DIALOG_CLICK_ACTION"};
inline constexpr EventOf<std::string> COMMON_LANGUAGE_SEND_MSG{"COMMON_LANGUAGE_SEND_MSG"};
inline constexpr EventOf<> OPEN_SEND_COMMON_SENTENCE{"OPEN_SEND_COMMON_SENTENCE"};
inline constexpr EventOf<ptc::ChatMessageEntity> friend_invite_join_room{"friend_invite_join_room"};
inline constexpr EventOf<> INVITE_FRIEND_TO_ROOM_GAME_ACTION{"INVITE_FRIEND_TO_ROOM_GAME_ACTION"};
/// The file that has begun to play.
inline constexpr EventOf<std::string> update_chat_voice_msg_playing_run_action{
    "update_chat_voice_msg_playing_run_action"};
/// The file that has ended.
inline constexpr EventOf<std::string> update_chat_voice_msg_playing_status{"update_chat_voice_msg_playing_status"};
/// Nothing plays any more.
inline constexpr EventOf<> update_chat_voice_msg_playing_status_by_fileid{
    "update_chat_voice_msg_playing_status_by_fileid"};

// --- What menus and dialogs ask of the screen that deals with a player

inline constexpr EventOf<RelationChange> USER_PROFILE_CHANGE_RELATION{"USER_PROFILE_CHANGE_RELATION"};
inline constexpr EventOf<NamedAccount> USER_PROFILE_REMARK_DIALOG{"USER_PROFILE_REMARK_DIALOG"};
inline constexpr EventOf<std::string> USER_PROFILE_SEND_MSG{"USER_PROFILE_SEND_MSG"};
inline constexpr EventOf<std::string> USER_PROFILE_SEND_MSG_ON_CHATTING{"USER_PROFILE_SEND_MSG_ON_CHATTING\t"};
inline constexpr EventOf<> USER_PROFILE_CHAT{"USER_PROFILE_CHAT"};
inline constexpr EventOf<> USER_PROFILE_INFO_IN_GAME{"USER_PROFILE_INFO_IN_GAME"};
inline constexpr EventOf<> USER_PROFILE_PUSH_NEW{"USER_PROFILE_PUSH_NEW"};
inline constexpr EventOf<> USER_PROFILE_CLOSE{"USER_PROFILE_CLOSE"};
inline constexpr EventOf<StateClick> USER_PROFILE_CLICK_COUNT_INFO_ITEM{"USER_PROFILE_CLICK_COUNT_INFO_ITEM"};
/// The service has agreed; the store has the new relation.
inline constexpr EventOf<RelationChange> CHAT_RELATION_UPDATE_SUCCESS{"CHAT_RELATION_UPDATE_SUCCESS"};
/// A change that came while the lists were covered.
inline constexpr EventOf<ptc::NLSType11> user_relation_change_action{"user_relation_change_action"};
inline constexpr EventOf<const SkinDialogItem*> USER_PROFILE_CLICK_SKIN{"USER_PROFILE_CLICK_SKIN"};
inline constexpr EventOf<> USER_PROFILE_GOTO_SKIN_SHOP{"USER_PROFILE_GOTO_SKIN_SHOP"};
/// Its frames are loaded.
inline constexpr EventOf<ptc::skin> USER_PROFILE_UPDATE_SKIN{"USER_PROFILE_UPDATE_SKIN"};
/// The file that the user has picked.
inline constexpr EventOf<std::string> set_custom_backggroud{"set_custom_backggroud"};
inline constexpr EventOf<> share_video{"share_video"};

/// A voice message is being recorded, or no longer.
inline constexpr EventOf<bool> CHAT_VOICE_RECORDING{"CHAT_VOICE_RECORDING"};
/// The chat has given the voice engine back.
inline constexpr EventOf<> CHAT_VOICE_RELEASED{"CHAT_VOICE_RELEASED"};

}  // namespace events
