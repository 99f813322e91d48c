#include "core/screen/ChatIntake.h"

#include <algorithm>

#include "Android/Im.h"
#include "Android/Toast.h"
#include "core/Analytics.h"
#include "core/ChatLists.h"
#include "core/Global.h"
#include "core/Utils.h"
#include "core/entries/Account.h"
#include "core/entries/Lobby.h"
#include "core/events/Social.h"
#include "core/text/IdLists.h"
#include "core/text/NorvaLanguage.h"
#include "core/threads/Timing.h"
#include "core/user/MyUser.h"
#include "core/user/SignOut.h"
#include "core/user/UserProfile.h"
#include "protocol/WebProtocol6.h"
#include "protocol/WebProtocol8.h"
#include "ui/dialog/DialogMessage.h"

using Messages = std::vector<ptc::ChatMessageEntity>;

/// Gives whether the partner is new to the list.
static bool file(int partner, const Messages& batch) {
  Messages& history = ChatLists::ChatMessageMap[partner];
  const bool isNew = history.empty() && !ChatLists::findConversation(partner);
  if (isNew) ChatLists::ConverstationEntityList.emplace_back().set_id(partner);
  history.insert(history.end(), batch.begin(), batch.end());  // messages of one second keep their order
  if (ptc::userinfo* conversation = ChatLists::findConversation(partner)) {
    const auto unread = std::ranges::count(batch, partner, [](const auto& message) { return message.get_from(); });
    conversation->set_unreadnum(std::clamp<int64_t>(conversation->get_unreadnum(), 0, INT32_MAX) + unread);
    conversation->set_lastmsgtime(batch.front().get_timestamp());
  }
  return isNew;
}

void ImChatMessageByJson(const std::string& json) {
  Messages batch = ptc::ChatMessageEntity::from_json_array(json);
  const auto strays = std::erase_if(batch, [](const auto& message) { return ChatLists::partnerOf(message) < 1; });
  LOG(INFO) << "JSONSTR==>" << batch.size() << " messages, " << strays << " skipped";
  std::map<int, Messages> byPartner;
  for (const auto& message : batch) byPartner[ChatLists::partnerOf(message)].push_back(message);
  bool anyNew = false;
  for (const auto& [partner, messages] : byPartner) anyNew |= file(partner, messages);
  ChatLists::sortConversations();
  ChatLists::ChatMessageList.insert(ChatLists::ChatMessageList.end(), batch.begin(), batch.end());

  // At once: by the next pass another batch may have taken this one's place.
  if (anyNew) emit(events::update_chat_converstation_list);
  for (const auto& [partner, messages] : byPartner) emit(events::update_chat_converstation_new_msg_unread, partner);
  ChatLists::TempChatMessageList = std::move(batch);
  emit(events::update_chat_message_list, 1);
}

void ImChaConverstationAndHistoryJsonV2(const std::string& conversationsJson, const std::string& historyJson,
                                        bool queryStatus) {
  const auto conversations = ptc::userinfo::from_json_array(conversationsJson);
  const Messages history = ptc::ChatMessageEntity::from_json_array(historyJson);
  if (!conversations.empty()) {
    const int first = conversations.front().get_id();
    if (first == MyUser::getAccountID()) return;
    ChatLists::ChatMessageMap[first] = history;
  }
  for (const ptc::userinfo& user : conversations) {
    if (auto* known = ChatLists::findConversation(user.get_id()))
      *known = user;
    else
      ChatLists::ConverstationEntityList.push_back(user);
  }
  ChatLists::sortConversations();
  ChatLists::ChatMessageList = history;
  if (!queryStatus) return;

  std::vector<int> ids;
  for (const ptc::userinfo& user : ChatLists::ConverstationEntityList) ids.push_back(user.get_id());
  const std::string idText = listOf(ids);
  if (!ids.empty()) {
    screens::queryAccountStatus(ids);
    getUserOnlineStatus(idText);
  }
  postToMainThread([count = ids.size(), idText] {
    LOG(INFO) << count << "-----UPDATE_CHAT_CONVERSTATION_LIST_ACTION............" << idText;
    emit(events::update_chat_converstation_list);
  });
}

void loginToIm() {
  ImLogin(Global::getTimAppID(), Global::getTimAccountType(), std::to_string(MyUser::getAccountID()),
          MyUser::getImLoginSign());
}

void ImChatClearConverstation() {
  LOG(INFO) << "ImChatClearConverstation---";
  ChatLists::clear();
  emit(events::update_chat_converstation_list);
}

void ImUserStatusOnForceOffline() {
  NorvaAnalytics(168);
  const auto relogin = [] {
    NorvaAnalytics(169);
    loginToIm();
  };
  const auto changePassword = [] {
    NorvaAnalytics(170);
    loginToIm();
    screens::openChangePassword();
  };
  askUser(aboveAll(), tr("im_forceoffline_tips"),
          {{tr("chat_relogin_lab"), relogin}, {tr("safety_changepassword"), changePassword}})
      ->setDismissOnBackKey(false)
      ->setDismissOnTouchOutside(false);
}

void ImSendMessageError(int code, const std::string& error) {
  if (code >= 6012 && code <= 6014) loginToIm();
  const std::string text = code == 6011 ? tr("chat_user_invalid_tips") : sf(tr("chat_message_send_faile_tips1"), error);
  PopToast(text);
}

// --- Partners

/// Holds the flag until the request has ended, in whatever way. The function gets a good reply only, and
/// none that was meant for another account.
template <class Request, class F>
static void lookUp(
    std::atomic<bool>& underWay, const std::string& accounts, F take, std::function<void()> onFailure = [] {}) {
  Request request;
  request.set_account_ids(accounts);
  underWay = true;
  const Lifetime::Id release = clientRequests().atEnd([&underWay] { underWay = false; });
  ptc::send(clientRequests(), request,
            [&underWay, release, take, onFailure, user = MyUser::getAccountID()](int code, const std::string&,
                                                                                 const auto* reply) {
              clientRequests().forget(release);
              underWay = false;
              if (user != MyUser::getAccountID()) return;
              code == 0 && reply->get_ret() == 0 ? take(*reply) : onFailure();
            });
}

void getUserOnlineStatus(const std::string& accounts) {
  constexpr int interval = 45'000;  // seconds
  if (accounts.empty() || Utils::_Mutex2) return;
  const int now = getCurrentTime();
  const auto [last, isNew] = ChatLists::RequestTimeMap.try_emplace(accounts);
  if (!isNew && now - last->second.time < interval) return;
  last->second.time = now;

  const auto take = [before = ChatLists::UserOnlineStatusMap](const ptc::GetUserOnlineStatus::response& reply) {
    for (const auto& user : reply.get_content()) {
      const int id = user.get_id(), asked = before.contains(id) ? before.at(id).relation : 0;
      const auto [status, isNew] = ChatLists::UserOnlineStatusMap.try_emplace(id);
      // What has changed since the question is newer than the answer.
      if (isNew || status->second.relation == asked) status->second.relation = user.get_rel();
    }
    emit(events::update_friend_online_status, nullptr);
  };
  lookUp<ptc::GetUserOnlineStatus>(Utils::_Mutex2, accounts, take,
                                   [accounts] { ChatLists::RequestTimeMap.erase(accounts); });
}

void getUserSInfo(const std::string& accounts) {
  if (Utils::_Mutex) return;
  const auto take = [](const ptc::GetUserInfo::response& reply) {
    for (const ptc::userinfo& user : reply.get_users_info()) ChatLists::SaveUserinfo(user);
    emit(events::update_chat_avatar_action);
  };
  lookUp<ptc::GetUserInfo>(Utils::_Mutex, accounts, take);
}

void GetFriendPermission() {
  if (UserProfile::getLoginToken().empty()) return;
  ptc::send(loginRequests(), ptc::GetFriendPermisstion(), [](int code, const std::string&, const auto* reply) {
    if (code != 0 || reply->get_ret() != 0) return;
    UserProfile::setFriendMsgPermission(reply->get_content().get_new_message_remind());
    UserProfile::setFriendPagePermission(reply->get_content().get_personal_info_lookup());
  });
}
