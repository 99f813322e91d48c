#pragma once

#include "core/Base.h"
#include "protocol/WebProtocol1.h"

// What the messaging service on the Java side reports, in JSON, and what the web API adds to it. It ends up in
// ChatLists. Main thread.

/// New messages, whoever sent them.
void ImChatMessageByJson(const std::string& json);
/// The conversations, and what was said in the first of them.
void ImChaConverstationAndHistoryJsonV2(const std::string& conversations, const std::string& history, bool queryStatus);
/// The same, already read.
void takeConversations(const std::vector<ptc::userinfo>& conversations, std::vector<ptc::ChatMessageEntity> history,
                       bool queryStatus);
/// Gets a signature for the messaging service and signs in. While the user's login lasts it tries again, later and
/// later, until that has succeeded, another device takes the chat over or the account is banned. The first refusal is
/// told.
void loginToChat();
/// With the signature that MyUser holds.
void loginToIm();
void chatLoginSucceeded();
void chatLoginFailed();
void ImChatClearConverstation();
/// Another device has taken the chat over.
void ImUserStatusOnForceOffline();
void ImUserStatusOnUserSigExpired();
void ImSendMessageError(int code, const std::string& error);

// --- The partners: account ids, joined by ",". A question that meets another waits for its turn.

/// For the same accounts at most once in half a day.
void getUserOnlineStatus(const std::string& accounts);
/// Stores their profiles in the local database.
void getUserSInfo(const std::string& accounts);
/// Who may write to the user and see their page.
void GetFriendPermission();
