#pragma once

// Other players as the lists, cards and the chat show them.

#include "core/NodeTools.h"
#include "protocol/WebProtocol1.h"
#include "ui/player/Avatar.h"
#include "ui/player/NameRow.h"

/// The service's own account in the chat.
constexpr int assistantAccount = 10000;

/// The cached record if there is one, else this one.
ptc::userinfo bestRecordOf(const ptc::userinfo& user);
/// What the player does, or whether they are online.
std::string stateTextOf(int account);
/// Those in a game, then those online, then the higher members.
void sortFriends(std::vector<ptc::userinfo>& users);

// Both wait for their turn when another look-up is under way.
/// States and relations arrive with "update_friend_online_status".
void askForStates(Node* owner, const std::vector<int>& accounts);
/// Records arrive in the cache with "update_chat_avatar_action".
void askForRecords(Node* owner, const std::vector<int>& accounts);
std::vector<int> accountsOf(const std::vector<ptc::userinfo>& users);

/// The nickname, with the user's remark in parentheses.
std::string nameWithRemark(const ptc::userinfo& user);
/// The way of contact that the player chose to show, or that there is none.
std::string contactLineOf(const ptc::userinfo& user);
std::string mottoOf(const ptc::userinfo& user);

template <class Record>
Membership membershipOf(const Record& player) {
  return membershipOf(player.get_vip_level(), player.get_svip_level());
}

/// Without a still picture there is no title.
template <class Record>
std::string titleImageOf(const Record& player) {
  const std::string& still = player.get_account_title_image();
  return still.empty() ? "" : GetUserTitleImage(still, player.get_account_title_gif_image());
}

template <class Record>
void showPlayer(Avatar* avatar, const Record& player) {
  avatar->show(membershipOf(player), player.get_avatar(), titleImageOf(player));
}

/// No name is longer, whatever a peer sends.
std::string shownName(const std::string& name);

template <class Record>
void showPlayer(NameRow* row, const Record& player, const std::string& name) {
  row->show(shownName(name), membershipOf(player), player.get_faith_level(), player.get_faith_icon());
}
