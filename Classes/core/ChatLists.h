#pragma once

#include <map>

#include "core/Screens.h"
#include "protocol/WebProtocol1.h"

/// What the chat has received, for the dialog that shows it. Main thread.
struct ChatLists {
  inline static std::vector<ptc::userinfo> ConverstationEntityList;       ///< the partners, the latest first
  inline static std::vector<ptc::ChatMessageEntity> ChatMessageList;      ///< the last history, and what came since
  inline static std::vector<ptc::ChatMessageEntity> TempChatMessageList;  ///< the last that arrived, not shown yet
  inline static std::map<int, std::vector<ptc::ChatMessageEntity>> ChatMessageMap;  ///< by partner
  inline static std::map<int, ChatMessageStatus> UserOnlineStatusMap;               ///< by account
  inline static std::map<std::string, ChatMessageStatus> RequestTimeMap;  ///< by the accounts that were asked for
  inline static ptc::NLSType11 _NlsType11;  ///< the last change of a relation, for the friends page
  inline static int64_t s_StartTime = 0;    ///< when the notice of new messages began to count, in seconds
  inline static std::vector<std::string> _commonSentence;                   ///< the service's ready phrases
  inline static std::map<std::string, ptc::ChatMessageEntity> Unconfirmed;  ///< sent and without a result, by id
  inline static int64_t lastSentTime = 0;

  /// Forgets the conversations and their messages.
  static void clear();
  /// Also the relations and what is on its way, when an account begins or ends.
  static void forgetAccount();

  /// The conversations, but for one with the user.
  static std::vector<ptc::userinfo> partners();
  static ptc::userinfo* findConversation(int account);
  /// Its messages stay, and a new one doesn't bring it back.
  static void removeConversation(int account);
  static void sortConversations();
  /// In all conversations.
  static int64_t unreadCount();
  /// Whose conversation it belongs to; below 1 for a message without a sender, or for another account.
  static int partnerOf(const ptc::ChatMessageEntity& message);
  /// The result of a message that was sent. One that has arrived joins its conversation, once.
  static void confirm(const std::string& id, bool delivered);

  /// Of an unknown account: a stranger, offline.
  static ChatMessageStatus statusOf(int account);
  // Players' records, kept on the device. One that isn't there has an id below 0.
  static void SaveUserinfo(const ptc::userinfo& user);
  static ptc::userinfo getUserinfoById(int account);
};
