#include "core/screen/ChatIntake.h"

#include <algorithm>
#include <deque>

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
#include "core/user/MyUser.h"
#include "core/user/SignOut.h"
#include "core/user/UserProfile.h"
#include "net/http/ServiceTime.h"
#include "protocol/WebProtocol6.h"
#include "protocol/WebProtocol8.h"
#include "ui/ServerRequest.h"
#include "ui/dialog/DialogMessage.h"
#include "ui/focus/PressRules.h"

static void askForStates(const std::vector<int>& accounts) {
  screens::queryAccountStatus(accounts);
  getUserOnlineStatus(listOf(accounts));
}

void ImChatMessageByJson(const std::string& json) {
  const ChatLists::Delivery delivery = ChatLists::takeMessages(ptc::ChatMessageEntity::from_json_array(json));
  LOG(INFO) << "JSONSTR==>" << ChatLists::TempChatMessageList.size() << " messages";
  // At once: by the next pass another batch may have taken this one's place.
  if (!delivery.newPartners.empty()) {
    askForStates(delivery.newPartners);
    emit(events::update_chat_converstation_list);
  }
  for (const int partner : delivery.partners) emit(events::update_chat_converstation_new_msg_unread, partner);
  emit(events::update_chat_message_list, 1);
}

void ImChaConverstationAndHistoryJsonV2(const std::string& conversationsJson, const std::string& historyJson,
                                        bool queryStatus) {
  takeConversations(ptc::userinfo::from_json_array(conversationsJson),
                    ptc::ChatMessageEntity::from_json_array(historyJson), queryStatus);
}

void takeConversations(const std::vector<ptc::userinfo>& conversations, std::vector<ptc::ChatMessageEntity> history,
                       bool queryStatus) {
  const int first = conversations.empty() ? -1 : conversations.front().get_id();
  if (first > 0 && first == MyUser::getAccountID()) return;
  const bool isEmpty = history.empty();
  std::erase_if(history, [](const auto& message) { return ChatLists::partnerOf(message) < 1; });
  if (history.empty() && !isEmpty) return;  // of the account that was logged in before
  ChatLists::takeConversations(conversations, std::move(history));
  if (first > 0) emit(events::chat_history_arrived, first);
  if (!queryStatus) return;

  std::vector<int> ids;
  for (const ptc::userinfo& user : ChatLists::ConverstationEntityList) ids.push_back(user.get_id());
  const std::string idText = listOf(ids);
  if (!ids.empty()) askForStates(ids);
  postToMainThread([count = ids.size(), idText] {
    LOG(INFO) << count << "-----UPDATE_CHAT_CONVERSTATION_LIST_ACTION............" << idText;
    emit(events::update_chat_converstation_list);
  });
}

// --- The login

void loginToIm() {
  ImLogin(Global::getTimAppID(), Global::getTimAccountType(), std::to_string(MyUser::getAccountID()),
          MyUser::getImLoginSign());
}

namespace {

/// Slots among what ends with the user's login: one says that the chat is wanted, the other holds the request for a
/// signature or the wait for the next one.
constexpr char wanted[] = "chat", attempt[] = "chat login";
constexpr float firstPause = 5, longestPause = 300;  // seconds
/// The tries up to the next success.
struct Series {
  float nextPause = firstPause;
  bool isRefusalTold = false;
} series;

void stopWaiting() {
  if (Node* root = Director::getInstance().getRunningScene()) root->unschedule(attempt);
}

/// Who plays isn't kept from the game.
void tellUnasked(const std::string& text) {
  runningScreenKind() == ScreenKind::game ? PopToast(text) : void(tellUser(aboveAll(), text));
}

void askForSignature() {
  const auto take = [](int, const std::string&, const ptc::GetImToken::response* reply) {
    if (!reply) return chatLoginFailed();
    const int refusal = reply->get_ret();
    if (refusal == ptc::LOGIN_EXPIRED) return;  // the user reads of that already
    if (refusal != 0) {
      if (!std::exchange(series.isRefusalTold, true)) tellUnasked(failureText(serverRequest::endOf(0, reply)));
      return refusal == ptc::ACCOUNT_BANNED ? void() : chatLoginFailed();
    }
    MyUser::BeginSet();
    MyUser::setImLoginSign(reply->get_result().get_user_sig());
    MyUser::EndSet();
    if (ChatLists::s_StartTime == 0) ChatLists::announceFrom(serviceTime());
    loginToIm();
  };
  ptc::GetImToken request;
  request.set_identifier(MyUser::getAccountID());
  ptc::send(loginRequests(), request, take, attempt);
}

}  // namespace

void loginToChat() {
  loginRequests().take(wanted);
  series = {};
  askForSignature();
}

void chatLoginSucceeded() {
  series = {};
  stopWaiting();
}

void chatLoginFailed() {
  Node* root = Director::getInstance().getRunningScene();
  if (!root || !loginRequests().isTaken(wanted)) return;
  loginRequests().atEnd(stopWaiting, attempt);
  root->scheduleOnce(attempt, series.nextPause, [](float) { askForSignature(); });
  series.nextPause = std::min(series.nextPause * 2, longestPause);
}

void ImUserStatusOnUserSigExpired() {
  if (loginRequests().isTaken(wanted)) askForSignature();
}

void ImChatClearConverstation() {
  LOG(INFO) << "ImChatClearConverstation---";
  ChatLists::clear();
  emit(events::update_chat_converstation_list);
}

void ImUserStatusOnForceOffline() {
  static const std::string name = "chat taken over";
  loginRequests().stop(attempt);  // or the devices would throw each other out without end
  // The service may say it again, also when the user has left.
  if (MyUser::getAccountID() < 0 || Director::getInstance().getRunningScene()->getChildByName(name)) return;
  NorvaAnalytics(168);
  // Who plays here and chats on the phone isn't kept from the game. Writing here takes the chat back.
  if (runningScreenKind() == ScreenKind::game) return PopToast(tr("im_forceoffline_tips"));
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
      ->setName(name);
  noteUnaskedDialog();
}

void ImSendMessageError(int code, const std::string& error) {
  if (MyUser::getAccountID() < 1) return;  // signed out meanwhile: the kit would be logged in as nobody
  if (code >= 6012 && code <= 6014) loginToIm();
  const std::string text = code == 6011 ? tr("chat_user_invalid_tips") : sf(tr("chat_message_send_faile_tips1"), error);
  PopToast(text);
}

// --- Partners

namespace {

/// Asks about accounts, one request at a time. The flag says that one is under way; what comes meanwhile waits.
class LookUps {
 public:
  /// Gives whether it has sent a request. That calls `ended` in the end, whatever comes of it.
  using Send = bool (*)(const std::string& accounts);

  LookUps(std::atomic<bool>& underWay, Send send) : underWay_(underWay), send_(send) {}

  void ask(const std::string& accounts) {
    if (!underWay_)
      underWay_ = send_(accounts);
    else if (std::ranges::count(waiting_, accounts) == 0)
      waiting_.push_back(accounts);
  }
  void ended() {
    underWay_ = false;
    while (!underWay_ && !waiting_.empty()) {
      const std::string next = std::move(waiting_.front());
      waiting_.pop_front();
      underWay_ = send_(next);
    }
  }
  void forget() {
    underWay_ = false;
    waiting_.clear();
  }

 private:
  std::atomic<bool>& underWay_;
  const Send send_;
  std::deque<std::string> waiting_;
};

bool sendForStates(const std::string& accounts);
bool sendForRecords(const std::string& accounts);
LookUps states(Utils::_Mutex2, sendForStates), records(Utils::_Mutex, sendForRecords);

/// `take` gets a good reply only.
template <class Request, class F>
void send(
    LookUps& lookUps, const std::string& accounts, F take, std::function<void()> onFailure = [] {}) {
  Request request;
  request.set_account_ids(accounts);
  const Lifetime::Id stop = loginRequests().atEnd([&lookUps] { lookUps.forget(); });
  ptc::send(loginRequests(), request,
            [&lookUps, stop, take, onFailure](int code, const std::string&, const auto* reply) {
              loginRequests().forget(stop);
              code == 0 && reply->get_ret() == 0 ? take(*reply) : onFailure();
              lookUps.ended();
            });
}

bool sendForStates(const std::string& accounts) {
  constexpr int interval = 45'000;  // seconds
  if (!ChatLists::beginRequest(accounts, interval)) return false;
  const auto take = [accounts,
                     before = ChatLists::UserOnlineStatusMap](const ptc::GetUserOnlineStatus::response& reply) {
    std::map<int, int> relations;
    // The answer may say nothing of some.
    for (const int id : idsIn(accounts)) relations[id] = ChatLists::statusOf(id).relation;
    for (const auto& user : reply.get_content()) relations[user.get_id()] = user.get_rel();
    for (const auto& [id, relation] : relations) {
      const auto asked = before.find(id);
      // What has changed since the question is newer than the answer.
      if (ChatLists::statusOf(id).relation == (asked == before.end() ? 0 : asked->second.relation))
        ChatLists::setRelation(id, relation);
    }
    emit(events::update_friend_online_status, nullptr);
  };
  send<ptc::GetUserOnlineStatus>(states, accounts, take, [accounts] { ChatLists::forgetRequest(accounts); });
  return true;
}

bool sendForRecords(const std::string& accounts) {
  const auto take = [](const ptc::GetUserInfo::response& reply) {
    for (const ptc::userinfo& user : reply.get_users_info()) ChatLists::SaveUserinfo(user);
    emit(events::update_chat_avatar_action);
  };
  send<ptc::GetUserInfo>(records, accounts, take);
  return true;
}

}  // namespace

void getUserOnlineStatus(const std::string& accounts) {
  if (!accounts.empty()) states.ask(accounts);
}

void getUserSInfo(const std::string& accounts) {
  records.ask(accounts);
}

void GetFriendPermission() {
  if (UserProfile::getLoginToken().empty()) return;
  const auto known = [] {
    return std::pair(UserProfile::getFriendMsgPermission(), UserProfile::getFriendPagePermission());
  };
  const auto take = [known, before = known()](int code, const std::string&, const auto* reply) {
    if (code != 0 || reply->get_ret() != 0) return;
    // What the user has chosen since the question is newer than the answer.
    const auto& [messages, page] = known();
    if (messages == before.first) UserProfile::setFriendMsgPermission(reply->get_content().get_new_message_remind());
    if (page == before.second) UserProfile::setFriendPagePermission(reply->get_content().get_personal_info_lookup());
  };
  ptc::send(loginRequests(), ptc::GetFriendPermisstion(), take);
}
