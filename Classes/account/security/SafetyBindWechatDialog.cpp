#include "account/security/SafetyBindWechatDialog.h"

#include "Android/Apps.h"
#include "Android/Toast.h"
#include "account/AccountRequests.h"
#include "core/events/Account.h"
#include "core/text/Encoding.h"
#include "core/text/NorvaLanguage.h"
#include "core/user/MyUser.h"
#include "protocol/WebProtocol5.h"
#include "ui/Build.h"
#include "ui/WhenShown.h"
#include "ui/controls/ScreenFrame.h"
#include "ui/picture/AnyImageView.h"
#include "ui/player/Avatar.h"

namespace {

void takeBinding(const ptc::get_bind_wx_result::response& reply) {
  const auto& result = reply.get_data();
  PopToast(tr("bind_wx_success_tips"));
  if (result.has_wechat_bind_res()) PopToast(result.get_wechat_bind_res());
  MyUser::BeginSet();
  if (result.has_wechat_nickname()) MyUser::setWeChatNick(result.get_wechat_nickname());
  MyUser::setBindWechat("isbind");
  MyUser::EndSet();
  emit(events::safetybindwechat_event_getwechatbindresultok);
}

}  // namespace

bool SafetyBindWechatDialog::init() {
  if (!Dialog::init()) return false;
  setDismissOnControllerKey(BUTTON_B);
  ImageView* page = addPicture(nullptr, "image/aboutus_bg.webp", {0, 0, {}, Director::designSize});
  setContentNode(page);
  // It fills the screen, so there is no outside to touch.
  addTouchArea(page, {60, 944, anchor::bottomLeft, {400, 100}}, [this] { dismiss(); });
  addScreenTitle(page, tr("safety_safetybindwechatdialog_title"));
  add(page, Avatar::create(164), {420, 680, anchor::center})->show(ownMembership(), MyUser::getAvatar(), "");
  addText(page, tr("safety_safetybindwechatdialog_idtitle") + std::to_string(MyUser::getAccountID()), 36,
          {520, 725, anchor::left});
  addText(page, tr("safety_safetybindwechatdialog_nicknametitle") + MyUser::getNickname(), 36,
          {520, 635, anchor::left});
  addText(page, tr("safety_safetybindwechatdialog_tipscan"), 26, {610, 490, anchor::center, {570, 120}});
  addText(page, tr("safety_safetybindwechatdialog_tipclick"), 26, {610, 350, anchor::center, {570, 120}});
  qrCode_ = add(page, AnyImageView::create(), {1245, 417, anchor::bottomLeft, {350, 350}});
  qrCode_->setTouchEnabled(true);
  qrCode_->addClickEventListener([this](Widget*) {
    hasAsked_ = true;
    openWechat(events::safetybindwechat_event_openwechatcallback);
  });

  // The app answers by either, or by both. The first also brings what nobody here has asked for: another app may send
  // it, to bind a WeChat of its own.
  on(this, events::wechat_app_login, [this](const std::string& code) {
    if (hasAsked_) bindWechat(code);
  });
  on(this, events::safetybindwechat_event_openwechatcallback, [this](const std::string& code) { bindWechat(code); });
  // An answer that is missed below another screen would be the last.
  on(lifetime(), events::safetybindwechat_event_bindwechatok, [this] { askAgainSoon(); });
  on(lifetime(), events::safetybindwechat_event_getwechatbindresultfailed, [this] { askAgainSoon(); });
  on(lifetime(), events::safetybindwechat_event_getwechatbindresultok,
     [this] { whenShown(this, "bound", [this] { dismiss(); }); });
  getWechatQrImg();
  return true;
}

void SafetyBindWechatDialog::getWechatQrImg() {
  ptc::get_bind_wxcode request;
  request.set_account_id(MyUser::getAccountID());
  const auto show = [this](const ptc::get_bind_wxcode::response& reply) {
    qrCode_->setImageURL(reply.get_qrcode_info().get_qrcode_image_url());
    getBindResult();
  };
  askOn(this, request, show, FAILURE_RETRY);
}

void SafetyBindWechatDialog::bindWechat(const std::string& code) {
  if (code.empty() || code == weChatCode_) return;
  weChatCode_ = code;
  ptc::bind_wechat request;
  request.set_account_id(MyUser::getAccountID());
  request.set_code(UrlEncode(code));
  askInBackground(loginRequests(), request, [](const auto&) { emit(events::safetybindwechat_event_bindwechatok); });
}

void SafetyBindWechatDialog::getBindResult() {
  constexpr char slot[] = "get_bind_wx_result";
  if (loginRequests().isTaken(slot)) return;
  const auto answered = [](int code, const std::string&, const ptc::get_bind_wx_result::response* reply) {
    if (reply && reply->get_ret() == 0) return takeBinding(*reply);
    const ServerFailure failure = serverRequest::endOf(code, reply);
    if (failure.ret == ptc::LOGIN_EXPIRED) return;
    PopToast(failure.message);  // "not yet" may have no words
    emit(events::safetybindwechat_event_getwechatbindresultfailed);
  };
  ptc::send(loginRequests(), ptc::get_bind_wx_result(), answered, slot);
}

void SafetyBindWechatDialog::askAgainSoon() {
  constexpr char timer[] = "safetybindwechat_timer_getwechatbindresult";
  unschedule(timer);
  scheduleOnce(timer, 2, [this](float) { getBindResult(); });
}
