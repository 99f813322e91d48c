#pragma once

// Other players as the lists, cards and the chat show them.

#include "protocol/WebProtocol1.h"
#include "ui/player/OnlineStatus.h"
#include "ui/player/PlayerMarks.h"

/// The cached record if there is one, else this one.
ptc::userinfo bestRecordOf(const ptc::userinfo& user);
/// Those in a game, then those online, then the higher members.
void sortFriends(std::vector<ptc::userinfo>& users);

/// States and relations arrive with "update_friend_online_status".
void askForStates(const std::vector<int>& accounts);
/// Records arrive in the cache with "update_chat_avatar_action".
void askForRecords(const std::vector<int>& accounts);
std::vector<int> accountsOf(const std::vector<ptc::userinfo>& users);

/// The nickname, with the user's remark in parentheses.
std::string nameWithRemark(const ptc::userinfo& user);
/// The way of contact that the player chose to show, or that there is none.
std::string contactLineOf(const ptc::userinfo& user);
std::string mottoOf(const ptc::userinfo& user);
