#include "core/screen/ChatIntake.h"

#include <algorithm>

#include "Android/Im.h"
#include "Android/Toast.h"
#include "core/Analytics.h"
#include "core/ChatLists.h"
#include "core/DBUtil.h"
#include "core/Global.h"
#include "core/Utils.h"
#include "core/entries/Account.h"
#include "core/entries/Lobby.h"
#include "core/events/Social.h"
#include "core/text/NorvaLanguage.h"
#include "core/threads/Timing.h"
#include "core/threads/WorkThread.h"
#include "core/user/MyUser.h"
#include "core/user/SignOut.h"
#include "core/user/UserProfile.h"
#include "protocol/WebProtocol6.h"
#include "protocol/WebProtocol8.h"
#include "ui/dialog/DialogMessage.h"

namespace {

using Messages = std::vector<ptc::ChatMessageEntity>;

ptc::userinfo* findConversation(int account) {
  auto& all = ChatLists::ConverstationEntityList;
  const auto found = std::find_if(all.begin(), all.end(), [=](const auto& user) { return user.get_id() == account; });
  return found == all.end() ? nullptr : &*found;
}

void sortConversations() {
  auto& all = ChatLists::ConverstationEntityList;
  std::stable_sort(all.begin(), all.end(),
                   [](const auto& a, const auto& b) { return a.get_lastmsgtime() > b.get_lastmsgtime(); });
}

}  // namespace

void ImChatMessageByJson(const std::string& json) {
  const Messages batch = ptc::ChatMessageEntity::from_json_array(json);
  LOG(INFO) << "JSONSTR==>" << batch.size() << " messages";
  ChatLists::TempChatMessageList = batch;
  ChatLists::ChatMessageList.insert(ChatLists::ChatMessageList.end(), batch.begin(), batch.end());
  if (!batch.empty()) {
    const int sender = batch.front().get_from();
    Messages& history = ChatLists::ChatMessageMap[sender];
    if (history.empty() && !findConversation(sender)) {
      ChatLists::ConverstationEntityList.emplace_back().set_id(sender);
      postToMainThread([] { emit(events::update_chat_converstation_list); });
    }
    if (auto* conversation = findConversation(sender)) conversation->set_lastmsgtime(batch.front().get_timestamp());
    sortConversations();
    postToMainThread([sender] { emit(events::update_chat_converstation_new_msg_unread, sender); });
    history.insert(history.begin(), batch.begin(), batch.end());
  }
  postToMainThread([] { emit(events::update_chat_message_list); });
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
    if (auto* known = findConversation(user.get_id()))
      *known = user;
    else
      ChatLists::ConverstationEntityList.push_back(user);
  }
  sortConversations();
  ChatLists::ChatMessageList = history;
  if (!queryStatus) return;

  std::vector<int> ids;
  std::string idText;
  for (const ptc::userinfo& user : ChatLists::ConverstationEntityList) {
    ids.push_back(user.get_id());
    idText += (idText.empty() ? "" : ",") + std::to_string(user.get_id());
  }
  if (!ids.empty()) {
    screens::queryAccountStatus(ids);
    getUserOnlineStatus(idText);
  }
  postToMainThread([count = ids.size(), idText] {
    LOG(INFO) << count << "-----UPDATE_CHAT_CONVERSTATION_LIST_ACTION............" << idText;
    emit(events::update_chat_converstation_list);
  });
}

static void loginToIm() {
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

/// Holds the flag until the request has ended, in whatever way. The function gets a good reply only.
template <class Request, class F>
static void lookUp(std::atomic<bool>& underWay, const ptc::WebAction& action, const std::string& accounts, F take) {
  Request request;
  request.set_account_ids(accounts);
  underWay = true;
  const Lifetime::Id release = clientRequests().atEnd([&underWay] { underWay = false; });
  ptc::send(clientRequests(), action, request,
            [&underWay, release, take](int code, const std::string&, const auto* reply) {
              clientRequests().forget(release);
              underWay = false;
              if (code == 0 && reply->get_ret() == 0) take(*reply);
            });
}

void getUserOnlineStatus(const std::string& accounts) {
  constexpr int interval = 45'000;  // seconds
  if (accounts.empty() || Utils::_Mutex2) return;
  const int now = getCurrentTime();
  const auto [last, isNew] = ChatLists::RequestTimeMap.try_emplace(accounts);
  if (!isNew && now - last->second.time < interval) return;
  last->second.time = now;

  const auto take = [](const ptc::GetUserOnlineStatus::response& reply) {
    for (const auto& user : reply.get_content())
      ChatLists::UserOnlineStatusMap[user.get_id()].relation = user.get_rel();
    emit(events::update_friend_online_status, nullptr);
  };
  lookUp<ptc::GetUserOnlineStatus>(Utils::_Mutex2, {Global::WEB_M_FRIEND, Global::WEB_A_GET_USERONLINE_STATUS},
                                   accounts, take);
}

void getUserSInfo(const std::string& accounts) {
  if (Utils::_Mutex) return;
  const auto take = [](const ptc::GetUserInfo::response& reply) {
    for (const ptc::userinfo& user : reply.get_users_info())
      DBUtil::getInstance()->InsertUserInfo(user.get_id(), user.to_json());
    // The worker stores them, and whoever hears this reads them.
    WorkThread::post([] { emit(events::update_chat_avatar_action); });
  };
  lookUp<ptc::GetUserInfo>(Utils::_Mutex, {Global::WEB_M_USER, Global::WEB_A_GET_USERINFO}, accounts, take);
}

void GetFriendPermission() {
  if (UserProfile::getLoginToken().empty()) return;
  ptc::send(loginRequests(), {Global::WEB_M_FRIEND, "get_friend_privacy"}, ptc::GetFriendPermisstion(),
            [](int code, const std::string&, const auto* reply) {
              if (code != 0 || reply->get_ret() != 0) return;
              UserProfile::setFriendMsgPermission(reply->get_content().get_new_message_remind());
              UserProfile::setFriendPagePermission(reply->get_content().get_personal_info_lookup());
            });
}
