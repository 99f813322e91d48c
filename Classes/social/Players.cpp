/*
 * Helpers that turn player records into what is shown: the best record, the order of friends and
 * the lines of text. The askFor functions only send requests, and their results come later by way
 * of the caches and events.
 */
#include "social/Players.h"

#include "core/ChatLists.h"
#include "core/SortRecords.h"
#include "core/screen/ChatIntake.h"
#include "core/text/IdLists.h"
#include "core/text/NorvaLanguage.h"
#include "core/text/Texts.h"
#include "core/user/MyUser.h"
#include "lobby/NLS.h"

ptc::userinfo bestRecordOf(const ptc::userinfo& user) {
  ptc::userinfo record = ChatLists::getUserinfoById(user.get_id());
  // An id below 1 marks a record that the cache doesn't have.
  if (record.get_id() < 1) record = user;
  if (record.get_id() == MyUser::getAccountID()) record.set_avatar(MyUser::getAvatar());  // the cache has the login's
  return record;
}

void sortFriends(std::vector<ptc::userinfo>& users) {
  sortRecords(users, [](const ptc::userinfo& user) {
    const ChatMessageStatus& status = ChatLists::statusOf(user.get_id());
    // For those in a game the state is replaced by 0, so that it can't outweigh membership. Of two
    // players in games, with VIP levels 3 and 5, the second comes first whatever their states are.
    const bool inGame = !status.gamestatus.empty();
    return std::tuple(inGame, inGame ? 0 : status.state, user.get_vip_level(), user.get_svip_level());
  });
}

void askForStates(const std::vector<int>& accounts) {
  if (accounts.empty()) return;
  NLS::getInstance()->QueryAccountStatus(accounts);
  getUserOnlineStatus(listOf(accounts));
}

void askForRecords(const std::vector<int>& accounts) {
  if (!accounts.empty()) getUserSInfo(listOf(accounts));
}

std::vector<int> accountsOf(const std::vector<ptc::userinfo>& users) {
  std::vector<int> accounts;
  for (const ptc::userinfo& user : users) accounts.push_back(user.get_id());
  return accounts;
}

std::string nameWithRemark(const ptc::userinfo& user) {
  const std::string name = shownName(user.get_nickname());
  // Nickname "Ann" with the remark "Sis" gives "Ann(Sis)".
  return user.get_remark_name().empty() ? name : sf("%s(%s)", name, shownName(user.get_remark_name()));
}

std::string contactLineOf(const ptc::userinfo& user) {
  // A switch of 0 hides the contact altogether. A value that is empty or "0" counts as not filled
  // in, and then the line says that there is none.
  if (user.get_swich() != 0)
    for (const ptc::ContactEntity& way : user.get_contact_way())
      if (way.get_params() == user.get_show_contact_way() && !way.get_value().empty() && way.get_value() != "0")
        return sf("%s:%s", way.get_title(), way.get_value());
  return tr("userprofile_contact_empty");
}

std::string mottoOf(const ptc::userinfo& user) {
  return user.get_motto().empty() ? tr("userprofile_motto_empty_tips") : user.get_motto();
}
