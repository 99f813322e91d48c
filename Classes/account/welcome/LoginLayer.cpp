#include "account/welcome/LoginLayer.h"

#include "Android/Apps.h"
#include "account/welcome/WxQrCodeDialog.h"
#include "core/Analytics.h"
#include "core/Utils.h"
#include "core/entries/Account.h"
#include "core/events/Account.h"
#include "core/text/NorvaLanguage.h"
#include "core/user/MyUser.h"
#include "core/user/UserProfile.h"
#include "core/user/Visitor.h"
#include "net/http/Secrets.h"
#include "ui/Build.h"
#include "ui/controls/TextInput.h"
#include "ui/dialog/DialogMessage.h"
#include "ui/hints/JoystickTipsWidget.h"

static constexpr float middle = 960;

bool LoginLayer::init() {
  if (!WelcomLayer::init()) return false;
  const bool withAreas = IsTibrexo() || IsEnglishClient() || IsDorix();
  addPicture(this, "image/aboutus_bg.webp", {0, 0, anchor::bottomLeft, Director::designSize});
  addHintBar(this, {BUTTON_A, BUTTON_B});
  if (withAreas)
    addPicture(this, "login_norva_icon.png", {middle, 797, anchor::bottom, {792, 139}});
  else
    addPicture(this, "login_norva_icon.png", {middle, 910, anchor::center, {422, 74}});
  addInputs(withAreas);
  addButtons(withAreas ? 376 : 510);
  if (hasWeChatLogin()) addWeChat();
  listenToWeChat();
  return true;
}

void LoginLayer::addInputs(bool withAreas) {
  const auto addAccount = [this](const Place& place, const Rect& text = {}) {
    account_ = addInput(this, tr("login_account_hit"), place, {.type = TextField::InputType::email, .textArea = text});
  };
  const auto addPassword = [this](const Place& place, const Rect& text = {}) {
    password_ = addInput(this, tr("login_pwd_hint"), place, {.maxLength = 18, .password = true, .textArea = text});
  };
  if (withAreas) {
    addAccount({1359, 621, anchor::bottomRight, {468, 75}});
    addPassword({middle, 506, anchor::bottom, {797, 75}});
    auto* button = add(this, RegisterConfigButton::create(), {562, 621, anchor::bottomLeft});
    button->SetButtonWidth(300);
    areas_ = std::make_unique<PhoneAreaPicker>(this, button, account_, PhoneAreaPicker::EMAIL_OR_ID);
  } else {
    addAccount({middle, 770, anchor::center, {650, 75}}, {82, 0, 560, 75});
    addPassword({middle, 640, anchor::center, {650, 75}}, {82, 0, 560, 75});
    // Inside, so that they stay lit with the field while the user types.
    addPicture(account_, "login_account_etx_icon.png", {50, 37.5, anchor::center});
    addPicture(password_, "login_pwd_etx_icon.png", {50, 37.5, anchor::center});
  }
  account_->setFocused(true);
}

void LoginLayer::addButtons(float y) {
  const float left = middle - 200, right = middle + 200;
  addButton(this, plainButton, tr("welcom_login"), {left, y, anchor::center},
            [this] { UserLoginForPasswd(account_, password_); });
  addButton(this, plainButton, tr("visitor_login"), {right, y, anchor::center}, [this] { visitorClicked(); });
  addButton(this, {"newuser_register_normal.png", "newuser_register_select.png", ""}, "",
            {left, y - 110, anchor::center}, [this] { registerClicked(); });
  addButton(this, {"forget_pwd_normal.png", "forget_pwd_select.png", ""}, "", {right, y - 110, anchor::center},
            [] { screens::openRegistration(screens::Registration::forgottenPassword); });
}

void LoginLayer::visitorClicked() {
  const auto logIn = [this] { UserLoginForVisitor(true); };
  if (account_->getText().empty() || password_->getText().empty()) return logIn();
  askUser(this, tr("visitor_login_tips"), {{tr("common_cancel")}, {tr("common_sure"), logIn, true}});
}

void LoginLayer::registerClicked() {
  using enum screens::Registration;
  screens::openRegistration(bindMode_ ? bindVisitorAtLogin : newAccount);
}

// --- WeChat

void LoginLayer::addWeChat() {
  addPicture(this, "welcome_login_3party.png", {middle, 270, anchor::center, {650, 30}});
  weChat_ = addButton(this, {"welcome_login_wechat.png", "welcome_login_wechat_select.png", "welcome_login_wechat.png"},
                      "", {middle, 170, anchor::center}, [this] { weChatClicked(); });
}

void LoginLayer::listenToWeChat() {
  on(this, events::wechat_qrcode_login, [this](const ptc::WxLoginInfo& login) {
    if (login.get_code() != 0) return askToBind({login.get_unionid(), "website"});
    WxQrCodeLogin(login.get_unionid(), "website", login.get_state());
  });
  // The app answers by either, or by both.
  for (const auto& event : {events::wechat_app_login, events::NorvaWxLogin})
    on(this, event, [this](const std::string& code) {
      if (code.empty() || code == weChatCode_) return;
      weChatCode_ = code;
      WeChatAppLogin(code);
    });
}

void LoginLayer::weChatClicked() {
  constexpr float pause = 3;  // the other app takes its time
  LOG(INFO) << "Login with WeChat";
  weChat_->setEnabled(false);
  scheduleOnce("wechat", pause, [this](float) { WeChatAppBtnEnable(); });
  if (Utils::ISPHONE) return openWechat(events::NorvaWxLogin);
  const std::string page =
      sf(tr("wx_long_url"), UserProfile::getHttpsWebURL(), UserProfile::getDeviceID(), localServerPort.load());
  LOG(INFO) << maskSecrets(page);
  WxQrCodeDialog::create(this, page)->show();
}

void LoginLayer::WeChatAppBtnEnable() {
  weChat_->setEnabled(true);
}

// --- On stage

void LoginLayer::onEnter() {
  constexpr int loginPageShown = 18;
  WelcomLayer::onEnter();
  NorvaAnalytics(loginPageShown);
  if (!_account.empty())
    fillIn(_account);
  else if (!isVisitor() && account_->getText().empty())
    fillIn(std::to_string(MyUser::getAccountID()));
}

void LoginLayer::fillIn(const std::string& account) {
  account_->setText(account);
  if (areas_) areas_->chooseEmail();
}

void LoginLayer::onExit() {
  _account.clear();
  WelcomLayer::onExit();
}
