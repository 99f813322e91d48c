// The ways into the service.

#include "Android/Toast.h"
#include "account/AccountRules.h"
#include "account/welcome/EnterService.h"
#include "account/welcome/WelcomLayer.h"
#include "core/Global.h"
#include "core/entries/Account.h"
#include "core/entries/Catalog.h"
#include "core/text/Encoding.h"
#include "core/text/NorvaLanguage.h"
#include "net/http/Secrets.h"
#include "protocol/WebProtocol2.h"
#include "protocol/WebProtocol5.h"
#include "ui/ServerRequest.h"
#include "ui/controls/TextInput.h"
#include "ui/dialog/DialogMessage.h"
#include "ui/focus/PressRules.h"

namespace {

template <class Reply>
void tellFailure(const Reply& reply) {
  if (reply.get_ret() != 0 && reply.get_ret() != ptc::ACCOUNT_BANNED) toastFailure(serverRequest::endOf(0, &reply));
}

}  // namespace

template <class Reply>
bool WelcomLayer::takeReply(const Reply& reply, const std::string& kind, bool forOneGame) {
  if (reply.get_ret() == ptc::ACCOUNT_BANNED) screens::showBanned(reply.get_msg(), reply.get_account_id());
  if (reply.get_ret() == ptc::LOGIN_EXPIRED) PopToast(reply.get_msg());  // no dialog says so on this screen
  if (reply.get_ret() != 0) return false;
  const ptc::userinfo& user = reply.get_user_info();
  // An answer without an account or its token lets nobody in, and the stored token may still do.
  if (user.get_id() <= 0 || user.get_device_info().get_login_token().empty()) {
    toastFailure({ptc::REPLY_UNREADABLE});
    return false;
  }
  enterService(user, kind, forOneGame);
  return true;
}

void WelcomLayer::openGameOrHome() {
  if (singleGameStart.gameId == -1) return ActionEndFunc(std::ref(screens::openHome));
  NorvaVirtualScene* page = screens::createGameScreen(singleGameStart.gameId);
  screens::startBesideScreens(page);
  Director::getInstance().replaceScene(page);
}

void WelcomLayer::UserLoginForLoginToken(bool waiting) {
  const std::function<void()> finish = waiting ? serverRequest::wait(this, this) : [] {};
  ptc::send(lifetime(), tokenLoginRequest(), [=, this](int code, const std::string&, const auto* reply) {
    finish();
    if (!reply)
      return PopupDialogMessage(
          sf(tr("welcom_http_error"), code), [=, this] { UserLoginForLoginToken(waiting); },
          code == ptc::REPLY_UNREADABLE);
    if (takeReply(*reply, "AutoLogin"))
      _actionisFinish ? openGameOrHome() : ActionEndFunc(std::ref(screens::openHome));
    else
      openLoginPage();  // also below the notice of a ban, from which nothing else leads on
  });
}

void WelcomLayer::UserLoginForVisitor(bool waiting) {
  ptc::user_login request = loginRequest();
  request.set_deviceid(Global::getDeviceID());  // the account belongs to the device itself
  const auto take = [this, waiting](int, const std::string&, const ptc::user_login::response* reply) {
    if (reply && takeReply(*reply, "Visitor", singleGameStart.gameId != -1))
      openGameOrHome();
    else if (!waiting)
      openLoginPage();
  };
  if (waiting)
    PerformHttpRequestInDialogWaiting(request, take, FAILURE_RETRY, this);
  else
    ptc::send(lifetime(), request, take);
}

void WelcomLayer::UserLoginForPasswd(TextInput* account, TextInput* password) {
  constexpr int wrongPassword = -107;
  const std::string name = withoutSpaces(account->getText());
  const std::string secret = withoutSpaces(password->getText());
  if (name.empty() || secret.empty()) {
    PopToast(tr("login_account_pwd_empty_tips"));
    return;
  }
  ptc::user_login request = loginRequest();
  request.set_username(UrlEncode(withAreaCode(phoneArea(), name)));
  request.set_password(MD5(secret));
  if (hasWeChatToBind()) {
    request.set_unionid(UrlEncode(weChatToBind.unionId));
    request.set_unionid_type(weChatToBind.type);
  }
  const auto take = [this, password](int, const std::string&, const ptc::user_login::response* reply) {
    if (!reply) return;
    if (takeReply(*reply, "Pwd")) openGameOrHome();
    if (reply->get_ret() == wrongPassword) password->setText("");
  };
  PerformHttpRequestInDialogWaiting(request, take, FAILURE_MESSAGE, this);
}

// --- WeChat

void WelcomLayer::WxQrCodeLogin(const std::string& unionId, const std::string& type, const std::string& state) {
  ptc::WxQrLogin request;
  request.set_unionid(UrlEncode(unionId));
  request.set_unionid_type(type);
  request.set_state_code(UrlEncode(state));
  const auto take = [this](int code, const std::string&, const ptc::WxQrLogin::response* reply) {
    if (!reply) return toastFailure({code});
    if (reply->get_ret() == 0) LOG(INFO) << maskSecrets(reply->to_json());
    if (takeReply(*reply, "WeiXin")) return openGameOrHome();
    tellFailure(*reply);
  };
  PerformHttpRequestInDialogWaiting(request, take, FAILURE_SILENT, this);
}

void WelcomLayer::WeChatAppLogin(const std::string& code) {
  constexpr int notBound = -120;
  ptc::WXappLogin request;
  request.set_code(UrlEncode(code));
  const auto take = [this](int code, const std::string&, const ptc::WXappLogin::response* reply) {
    if (!reply) return toastFailure({code});
    if (takeReply(*reply, "WeiXinApp")) return ActionEndFunc(std::ref(screens::openHome));
    if (reply->get_ret() == notBound) return askToBind({reply->get_unionid(), "app"});
    tellFailure(*reply);
  };
  PerformHttpRequestInDialogWaiting(request, take, FAILURE_SILENT, this);
}

void WelcomLayer::askToBind(const WeChatIdentity& stranger) {
  weChatToBind = {};  // of whoever was asked before
  const auto bindNext = [stranger] {
    weChatToBind = stranger;
    weChatToBind.chosen.restart();
  };
  const auto registerAccount = [bindNext] {
    bindNext();
    screens::openRegistration(screens::Registration::newAccount);
  };
  askUser(this, tr("wx_not_bind_tips"),
          {{tr("login_and_bind"), bindNext, true}, {tr("register_and_bind"), registerAccount}});
  noteUnaskedOffer();  // or an early press would let a stranger's WeChat in from then on
}
