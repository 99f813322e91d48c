/*
 * Gives the steps their common look and carries out the two requests around a verification code.
 * getVerifyCode() has a code sent; setVerifyCode() hands it in, stores the login where needed and
 * enters the service before the step's callback runs. Failures of a binding pass through
 * tellUnlessBound(), which finds out whether the account has been bound in the meantime, and a
 * lost answer goes to goOnIfDone(). Both rely on the contacts in MyUser and on whether a login
 * token is stored.
 */
#include "account/register/RegisterBaseLayer.h"

#include "Android/Toast.h"
#include "account/AccountRequests.h"
#include "account/welcome/EnterService.h"
#include "account/welcome/WeChatIdentity.h"
#include "account/welcome/WelcomScene.h"
#include "account/widgets/ResendButton.h"
#include "account/widgets/StepMarks.h"
#include "core/Global.h"
#include "core/NumberedActions.h"
#include "core/entries/Account.h"
#include "core/text/Encoding.h"
#include "core/text/NorvaLanguage.h"
#include "core/user/MyUser.h"
#include "core/user/UserProfile.h"
#include "protocol/WebProtocol2.h"
#include "protocol/WebProtocol4.h"
#include "ui/ServerRequest.h"
#include "ui/WhileAlive.h"
#include "ui/dialog/DialogMessage.h"
#include "ui/focus/FocusManager.h"

namespace {

/// A visitor who went to the login page is signed out, and still the one whose account is bound from there.
std::string tokenToBind() {
  // The stored token comes first; the one kept by the login page serves only when that is empty.
  // Without such a page the result is empty.
  const std::string token = UserProfile::getLoginToken();
  const WelcomScene* welcome = findScreen<WelcomScene>();
  return token.empty() && welcome ? welcome->visitorToken() : token;
}

template <class Request>
Request userRequest(const std::string& action, int type, const std::string& account) {
  Request request;
  request.set_m(Global::WEB_M_USER);
  request.set_a(action);
  request.set_deviceid(UserProfile::getDeviceID());
  request.set_type(type);
  request.set_username(UrlEncode(account));
  return request;
}

void enter(Node* page, const ptc::userinfo& user, std::function<void()> onDone) {
  // The waiting lasts until the service has been entered. onDone may replace the page, so finish
  // is held by value in the callback and called after it.
  const auto finish = serverRequest::wait(page, page);
  enterServiceRegistered(user, whileAlive(page, [onDone, finish] {
                           onDone();
                           finish();
                         }));
}

}  // namespace

bool RegisterBaseLayer::init() {
  if (!Layer::init()) return false;
  addPicture(this, "scene_back_icon.png", {92, 974, anchor::bottomLeft, {32, 35}});
  title_ = addText(this, tr("register_scene_title"), 36, {136, 991.5, anchor::left});
  return true;
}

void RegisterBaseLayer::onEnter() {
  Layer::onEnter();
  // A page that is shown again gets its focus back here, which is why a step may change
  // firstFocus_ later on.
  FocusManager::ChangeFocus(firstFocus_);
}

// --- Widgets

void RegisterBaseLayer::addStepRow(size_t current) {
  const std::string account = tr("register_bind_account_lab"), password = tr("register_setpwd_lab");
  using Steps = std::vector<StepMarks::Step>;
  // Index 0 is the account, 1 the password, 2 the question and 3 the other contact. With current
  // at 1 there are two marks; from 2 on all four stand closer together.
  const Steps steps =
      current < 2
          ? Steps{{account, 715}, {password, 986}}
          : Steps{
                {account, 437}, {password, 710}, {tr("setquestion_title"), 987}, {tr("bindother_account_title"), 1264}};
  add(this, make<StepMarks>(steps, 34.f), {0, 808})->setCurrent(current);
}

Text* RegisterBaseLayer::addTip(const std::string& text, float y) {
  return addText(this, text, 26, {middle, y, anchor::bottom}, colors::grey)
      ->setOneLine(Director::designSize.width - 100);
}

ResendButton* RegisterBaseLayer::addResend(const Place& place, OnClick onClick) {
  constexpr int seconds = 180;
  // With 180 seconds left the title carries the number; at 0 it is the plain one that offers
  // sending again.
  const auto title = [](int left) {
    return left > 0 ? sf(tr("register_resend_btn_title"), left) : tr("register_resend_btn_title2");
  };
  return addResendButton(this, place, stepButton.fontSize, seconds, title, std::move(onClick));
}

void RegisterBaseLayer::addSkipButton(const std::string& goHome) {
  const auto ask = [this, goHome] {
    askUser(this, tr("register_bind_skip_tips"),
            {{goHome, [this] { scene_->enterMain(); }}, {tr("register_continue_set_btn_title"), nullptr, true}});
  };
  addButton(this, {"skip_set_btn_normal.png", "skip_set_btn_select.png", "skip_set_btn_normal.png"}, "",
            {middle, 195, anchor::bottom}, ask);
}

// --- Requests

void RegisterBaseLayer::getVerifyCode(CodeFor purpose, const std::string& account, std::function<void()> onSent,
                                      std::function<bool(const Refusal&)> onRefused) {
  auto request = userRequest<ptc::GetVerifyCode>(Global::WEB_A_GET_VERIFY_CODE, static_cast<int>(purpose), account);
  // A binding may have to use the visitor's token from the login page; the other purposes send the
  // stored one, even if it is empty.
  request.set_logintoken(purpose == CodeFor::binding ? tokenToBind() : UserProfile::getLoginToken());
  const auto take = [=, this](int code, const std::string&, const ptc::GetVerifyCode::response* reply) {
    if (reply && reply->get_ret() == 0) return onSent();
    const ServerFailure failure = serverRequest::endOf(code, reply);
    const Refusal refusal{failure.ret, failure.message, reply ? reply->get_account_id() : ""};
    // Everything is captured by value, since for a signed-in user the telling may wait until the
    // account's record has been read again.
    tellUnlessBound(purpose, failure, [=] {
      // onRefused is asked only when code is 0. In RegisterBindLayer, for instance, ret -107 opens
      // a dialog and returns true, so no toast follows; any other ret returns false and gets one.
      if (failure.code != 0 || !onRefused || !onRefused(refusal)) toastFailure(failure);
    });
  };
  // Silent, because the callback reports failures itself and the user would otherwise be told
  // twice.
  PerformHttpRequestInDialogWaiting(request, take, FAILURE_SILENT, this);
}

void RegisterBaseLayer::setVerifyCode(const Submission& submission, std::function<void()> onDone) {
  const CodeFor purpose = submission.purpose;
  // The purpose picks the action, while the type sent along is its number in CodeFor: recovery
  // goes out as WEB_A_SETPWD with type 3.
  const char* action = purpose == CodeFor::registration ? Global::WEB_A_REGISTER
                       : purpose == CodeFor::recovery   ? Global::WEB_A_SETPWD
                                                        : Global::WEB_A_BIND;
  auto request = userRequest<ptc::VerifyVerifyCode>(action, static_cast<int>(purpose), submission.account);
  request.set_ver(Global::getVersionCode());
  request.set_verify_code(UrlEncode(submission.code));
  request.set_is_login(purpose == CodeFor::recovery ? 1 : 0);
  if (purpose == CodeFor::binding) request.set_logintoken(tokenToBind());
  // A WeChat identity waiting to be bound goes along with a new registration only. It stays set
  // until RegisterScene is destroyed.
  if (purpose == CodeFor::registration && hasWeChatToBind()) {
    request.set_unionid(UrlEncode(weChatToBind.unionId));
    request.set_unionid_type(weChatToBind.type);
  }
  if (!submission.inviteCode.empty()) request.set_invite_code(UrlEncode(submission.inviteCode));
  if (!submission.password.empty()) request.set_password(MD5(submission.password));

  // The token is kept as it was sent, because the reply may bring none and the visitor's may have
  // to be stored below.
  const auto take = [=, this, token = request.get_logintoken()](int, const std::string&,
                                                                const ptc::VerifyVerifyCode::response* reply) {
    // Without an answer the server may still have done the work, so that is looked up before the
    // user has to try again.
    if (!reply) return goOnIfDone(submission, onDone);
    const ServerFailure failure = serverRequest::endOf(0, reply);
    if (failure.ret != 0) return tellUnlessBound(purpose, failure, [failure] { toastFailure(failure); });
    ptc::userinfo user;
    // The reply has its own type for the user, so the fields are carried over by way of JSON;
    // unset ones are left out and stay unset in the copy.
    user.from_json(reply->get_user_info().to_json(ptc::Unset::LeaveOut));
    // Unless a new one comes, the visitor's holds good, which is signed out on the login page.
    if (user.get_device_info().get_login_token().empty() && UserProfile::getLoginToken().empty()) storeLogin("", token);
    enter(this, user, onDone);
  };
  PerformHttpRequestInDialogWaiting(request, take, FAILURE_MESSAGE, this);
}

void RegisterBaseLayer::tellUnlessBound(CodeFor purpose, const ServerFailure& failure, std::function<void()> tell) {
  // The visitor's token, which is no login's any more, has expired: only a new login leads on.
  const bool saysNothing = failure.ret == ptc::NO_RESULT && failure.message.empty();
  if (purpose == CodeFor::binding && UserProfile::getLoginToken().empty() && saysNothing)
    return screens::showRelogin(tr("game_start_error_2"));
  if (purpose != CodeFor::binding || UserProfile::getLoginToken().empty()) return tell();
  readAnewIfRefused(failure, whileAlive(this, [this, tell = std::move(tell)] {
                      // before_ was taken when the page was made. If it holds two empty strings
                      // and a phone is there now, the account was bound elsewhere: the failure is
                      // dropped and the user goes home.
                      if (boundContacts() == before_) return tell();
                      PopToast(tr("register_bound_elsewhere"));
                      scene_->enterMain();
                    }));
}

void RegisterBaseLayer::goOnIfDone(const Submission& submission, std::function<void()> onDone) {
  const std::string& account = submission.account;
  // A signed-in user's own record shows whether the binding went through: it did if the phone or
  // the address equals the submitted account. If not, the page stays as it is.
  if (submission.purpose == CodeFor::binding && !UserProfile::getLoginToken().empty())
    return screens::readOwnRecord(whileAlive(this, [account, onDone](bool) {
      if (MyUser::getBindPhone() == account || MyUser::getBindEmail() == account) onDone();
    }));
  if (submission.password.empty()) return;
  // For the rest, logging in with the submitted password is the test: it succeeds if the account
  // has that password now, and the user then enters as after a normal answer. Without a password
  // there is nothing to try.
  ptc::user_login login = loginRequest();
  login.set_username(UrlEncode(account));
  login.set_password(MD5(submission.password));
  const auto take = [this, onDone](int, const std::string&, const ptc::user_login::response* reply) {
    if (reply && reply->get_ret() == 0) enter(this, reply->get_user_info(), onDone);
  };
  PerformHttpRequestInDialogWaiting(login, take, FAILURE_SILENT, this);
}
