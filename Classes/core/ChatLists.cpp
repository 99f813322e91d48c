#include "core/ChatLists.h"

#include "core/DBUtil.h"
#include "core/user/MyUser.h"

void ChatLists::clear() {
  ConverstationEntityList.clear();
  ChatMessageList.clear();
  TempChatMessageList.clear();
  ChatMessageMap.clear();
}

void ChatLists::forgetAccount() {
  clear();
  Unconfirmed.clear();
  // Together: a list that counts as asked for would stay one of strangers.
  UserOnlineStatusMap.clear();
  RequestTimeMap.clear();
}

std::vector<ptc::userinfo> ChatLists::partners() {
  std::vector<ptc::userinfo> others = ConverstationEntityList;
  std::erase_if(others,
                [](const ptc::userinfo& user) { return user.get_id() < 1 || user.get_id() == MyUser::getAccountID(); });
  return others;
}

ptc::userinfo* ChatLists::findConversation(int account) {
  const auto found =
      std::ranges::find(ConverstationEntityList, account, [](const auto& user) { return user.get_id(); });
  return found == ConverstationEntityList.end() ? nullptr : &*found;
}

void ChatLists::removeConversation(int account) {
  std::erase_if(ConverstationEntityList, [=](const ptc::userinfo& user) { return user.get_id() == account; });
}

void ChatLists::sortConversations() {
  std::ranges::stable_sort(ConverstationEntityList, std::greater(),
                           [](const auto& user) { return user.get_lastmsgtime(); });
}

int ChatLists::partnerOf(const ptc::ChatMessageEntity& message) {
  const int user = MyUser::getAccountID(), from = message.get_from(), to = message.get_to();
  if (from == user) return to == user ? -1 : to;
  return to > 0 && to != user ? -1 : from;
}

void ChatLists::confirm(const std::string& id, bool delivered) {
  auto sent = Unconfirmed.extract(id);
  if (!sent || !delivered) return;
  ptc::ChatMessageEntity& message = sent.mapped();
  const int partner = partnerOf(message);
  if (partner < 1) return;
  message.set_send_status(0);
  ChatMessageMap[partner].push_back(message);
  ptc::userinfo* conversation = findConversation(partner);
  if (!conversation) conversation = &ConverstationEntityList.emplace_back();
  conversation->set_id(partner);
  conversation->set_lastmsgtime(std::max(conversation->get_lastmsgtime(), message.get_timestamp()));
  sortConversations();
}

ChatMessageStatus ChatLists::statusOf(int account) {
  const auto found = UserOnlineStatusMap.find(account);
  return found == UserOnlineStatusMap.end() ? ChatMessageStatus() : found->second;
}

void ChatLists::SaveUserinfo(const ptc::userinfo& user) {
  DBUtil::getInstance()->InsertUserInfo(user.get_id(), user.to_json());
}

ptc::userinfo ChatLists::getUserinfoById(int account) {
  ptc::userinfo user;
  const std::string json = DBUtil::getInstance()->GetUserInfoJson(account);
  return !json.empty() && user.from_json(json) ? user : ptc::userinfo();
}

int64_t ChatLists::unreadCount() {
  int64_t sum = 0;
  for (const ptc::userinfo& partner : ConverstationEntityList) sum += std::max<int64_t>(partner.get_unreadnum(), 0);
  return sum;
}
