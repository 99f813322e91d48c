#pragma once

#include <map>
#include <memory>
#include <set>

#include "core/Screens.h"
#include "protocol/WebProtocol1.h"

/// The chats' store: conversations, messages, and how others stand to the user. Everybody may read the lists; only the
/// functions change them. Main thread.
class ChatLists {
  using Messages = std::vector<ptc::ChatMessageEntity>;
  inline static std::vector<ptc::userinfo> conversations_;
  inline static Messages latest_, fresh_;
  inline static std::map<int, Messages> messages_;
  inline static std::map<int, std::string> drafts_;
  inline static std::map<int, ChatMessageStatus> statuses_;
  inline static std::map<std::string, ChatMessageStatus> requests_;
  inline static std::map<std::string, ptc::ChatMessageEntity> unconfirmed_;
  inline static std::vector<std::string> phrases_;
  inline static std::vector<ptc::NLSType11> relationChanges_;
  inline static std::set<int> knownRelations_;
  inline static std::map<int, std::shared_ptr<const ptc::userinfo>> players_;  // saved or asked for lately
  inline static int64_t startTime_ = 0, lastSentTime_ = 0;

 public:
  inline static const auto& ConverstationEntityList = conversations_;  ///< the partners, the latest first
  inline static const auto& ChatMessageList = latest_;                 ///< the last history, and what came since
  inline static const auto& TempChatMessageList = fresh_;              ///< the last that arrived, not shown yet
  inline static const auto& ChatMessageMap = messages_;                ///< by partner
  inline static const auto& UserOnlineStatusMap = statuses_;           ///< by account
  inline static const auto& RequestTimeMap = requests_;                ///< by the accounts that were asked for
  inline static const auto& Unconfirmed = unconfirmed_;     ///< sent: on their way, or failed; by messageIdOf()
  inline static const auto& _commonSentence = phrases_;     ///< the service's ready phrases
  inline static const auto& _NlsType11 = relationChanges_;  ///< what has changed elsewhere, for the friends page
  inline static const auto& s_StartTime = startTime_;       ///< of the notice of new messages, in seconds; 0: not yet

  /// Forgets the conversations and their messages.
  static void clear();
  /// Also the relations and what is on its way, when an account begins or ends.
  static void forgetAccount();

  // --- What arrives

  struct Delivery {
    std::vector<int> partners, newPartners;
  };
  /// Each message goes to its conversation, which comes back when the user has closed it, but not that of somebody on
  /// the black list. Those that belong to none are dropped, and those that come again.
  static Delivery takeMessages(Messages batch);
  /// The history is that of the first conversation. What has come while both were on their way stays.
  static void takeConversations(const std::vector<ptc::userinfo>& conversations, Messages history);
  /// What has arrived for this partner since the last call; the rest is dropped, it isn't shown now.
  static Messages takeFresh(int partner);
  static void setPhrases(std::vector<std::string> phrases) { phrases_ = std::move(phrases); }
  /// Older messages aren't announced.
  static void announceFrom(int64_t time) { startTime_ = time; }

  // --- Conversations

  /// The conversations, but for one with the user; the latest if there are more.
  static std::vector<ptc::userinfo> partners(size_t most = SIZE_MAX);
  /// Null when there is none.
  static const ptc::userinfo* findConversation(int account);
  /// Its messages stay.
  static void removeConversation(int account);
  static void markRead(int account);
  /// In all conversations.
  static int64_t unreadCount();
  /// The oldest first.
  static const Messages& messagesOf(int account);
  /// Whose conversation it belongs to; below 1 for a message without a sender, or for another account.
  static int partnerOf(const ptc::ChatMessageEntity& message);

  // --- What the user sends

  /// What they have typed to this partner, and not sent yet.
  static std::string draftTo(int partner) { return drafts_[partner]; }
  static void keepDraft(int partner, std::string text) { drafts_[partner] = std::move(text); }
  /// Gives the message as it is kept until its result is known, with a time of its own.
  static ptc::ChatMessageEntity addSent(ptc::ChatMessageEntity message);
  /// The result, 0 for a message that has arrived: it joins its conversation, once. Any other stays as failed.
  static void confirm(const std::string& id, int result);

  // --- Other accounts

  /// Of an unknown account: a stranger, offline.
  static const ChatMessageStatus& statusOf(int account);
  /// Whether the service has said how the account stands to the user.
  static bool isRelationKnown(int account) { return knownRelations_.contains(account); }
  static void setRelation(int account, int relation);
  static void setActivity(int account, const std::string& game, bool isOnline);
  /// For the friends page, until it has closed.
  static void takeRelationChange(const ptc::NLSType11& change);
  static void forgetRelationChange() { relationChanges_.clear(); }
  /// Notes that these accounts are asked for. False when they have been, less than `interval` seconds ago.
  static bool beginRequest(const std::string& accounts, int interval);
  static void forgetRequest(const std::string& accounts) { requests_.erase(accounts); }
  // Players' records, kept on the device. One that isn't there has an id below 0.
  static void SaveUserinfo(const ptc::userinfo& user);
  static ptc::userinfo getUserinfoById(int account);
  /// They hold the remarks of the user who saw them.
  static void forgetPlayers();

 private:
  static void takeHistory(int partner, Messages history);
  static bool isKnown(const ptc::ChatMessageEntity& message);
  static ptc::userinfo* find(int account);
  /// Null for somebody on the black list.
  static ptc::userinfo* findOrBegin(int account);
  static void sort();
  /// Null when it has yet to be read.
  static std::shared_ptr<const ptc::userinfo>& playerInMemory(int account);
};

/// By which "update_chat_send_msg_status" names a message that was sent.
std::string messageIdOf(const ptc::ChatMessageEntity& sent);
