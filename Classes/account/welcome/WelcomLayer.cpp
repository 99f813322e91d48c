#include "account/welcome/WelcomLayer.h"

#include <limits>

#include "Android/Device.h"
#include "Android/Toast.h"
#include "account/welcome/EnterService.h"
#include "account/welcome/LoginLayer.h"
#include "core/Global.h"
#include "core/Screens.h"
#include "core/text/NorvaLanguage.h"
#include "core/user/DeviceRequest.h"
#include "core/user/MyUser.h"
#include "core/user/UserProfile.h"
#include "core/user/Visitor.h"
#include "lobby/NLS.h"
#include "protocol/Send.h"
#include "protocol/WebProtocol1.h"
#include "protocol/WebProtocol4.h"
#include "ui/Build.h"
#include "ui/ServerRequest.h"
#include "ui/dialog/DialogMessage.h"
#include "ui/picture/AnyImageView.h"

bool WelcomLayer::init() {
  if (!Layer::init()) return false;
  logo_ = add(this, AnyImageView::create(false),
              {960, 540, anchor::center, Director::designSize, std::numeric_limits<int>::max()});
  logo_->setVisible(false);
  return true;
}

void WelcomLayer::onEnter() {
  Layer::onEnter();
  // Unasked: asking whether the link runs would restart one that doesn't.
  NLS::getInstance()->Stop();
}

// --- A start: the device is made known, the channel's logo shows, and the user gets in

static void takeUser(const ptc::get_device_info::response::user_info& info) {
  // The reply tells of the user in the words of their record, and some more. What it leaves out is unset.
  ptc::userinfo user;
  user.from_json(info.to_json());
  MyUser::BeginSet();
  MyUser::update(user);
  MyUser::setBindWechat(info.get_bind_wechat());
  MyUser::setLastLoginDevice(info.get_device_info().get_byname());
  MyUser::setLastLoginDeviceModel(info.get_model());
  MyUser::EndSet();
}

void WelcomLayer::GetDeviceInfo() {
  constexpr int unknownDevice = -106;
  ptc::send(lifetime(), deviceRequest(), [this](int code, const std::string&, const auto* reply) {
    const auto retry = [this] { GetDeviceInfo(); };
    if (code != 0) return PopupDialogMessage(sf(tr("welcom_http_error"), code), retry, code == ptc::REPLY_UNREADABLE);
    const int ret = reply->get_ret();
    // Asked again the service would say the same; another login leads on.
    const bool needsLogin = ret == unknownDevice || ret == ptc::LOGIN_EXPIRED || ret == ptc::ACCOUNT_BANNED;
    if (ret == ptc::ACCOUNT_BANNED) toastFailure({0, ret, reply->get_msg()});
    if (ret == ptc::LOGIN_EXPIRED) PopToast(reply->get_msg());  // no dialog says so on this screen
    if (ret != 0 && !needsLogin)
      return PopupDialogMessage(failedWith("welcom_web_error", ret, reply->get_msg()), retry, true);
    if (ret == 0) {
      takeUser(reply->get_user_info());
      takeDevice(reply->get_user_info());
    }
    const bool known = ret == 0 && reply->get_user_info().has_id();
    GetChannelPic([this, known] { ChannelPicGone(known); });
  });
}

void WelcomLayer::GetChannelPic(std::function<void()> then) {
  constexpr float standardSeconds = 2;
  ptc::getChannelPic request;
  request.set_pid(Global::getChannelName());
  request.set_client_type(GetClientType());
  request.set_product(0);
  ptc::send(lifetime(), request, [this, then = std::move(then)](int, const std::string&, const auto* reply) {
    if (!reply || reply->get_ret() != 0 || reply->get_pid_logo().get_logo_url().empty()) return then();
    const std::string url = reply->get_pid_logo().get_logo_url();
    const auto milliseconds = static_cast<float>(reply->get_pid_logo().get_display_time());
    const float seconds = _actionisFinish && milliseconds > 0 ? milliseconds / 1000 : standardSeconds;
    ActionEndFunc([=, this] { showLogo(url, seconds, then); });
  });
}

void WelcomLayer::showLogo(const std::string& url, float seconds, std::function<void()> then) {
  constexpr float patience = 10;  // a download may take any time
  const auto end = [this, then = std::move(then)](float) {
    logo_->setVisible(false);
    then();
  };
  logo_->setVisible(true);
  scheduleOnce("no logo", patience, end);
  logo_->setImageURL(url, [this, seconds, end](int, const std::string&) {
    if (!logo_->isVisible()) return;
    unschedule("no logo");
    scheduleOnce("logo", seconds, end);
  });
}

void WelcomLayer::ChannelPicGone(bool deviceKnown) {
  const int game = singleGameStart.gameId;
  LOG(INFO) << "CHANNELPICGONE=" << game;
  const std::string lastVersion = UserProfile::getPreVersionName();
  if (lastVersion.empty() || lastVersion != Global::getVersionName()) {
    constexpr int guidePage = 1;
    if (game != -1) return UserLoginForVisitor();
    return ActionEndFunc([this] { pages_->switchTo(guidePage); });
  }
  if (!deviceKnown) return openLoginPage();
  if (game != -1 || isVisitor()) return UserLoginForVisitor();
  if (UserProfile::getLoginToken().empty()) return openLoginPage();
  UserLoginForLoginToken();
}

// --- What the steps and the logins lead to

void WelcomLayer::ActionEndFunc(std::function<void()> action) {
  if (_actionisFinish)
    action();
  else
    pendingAction_ = std::move(action);
}

void WelcomLayer::openLoginPage() {
  ActionEndFunc([this] {
    constexpr int loginPage = 2;
    if (pages_->getCurrentIndex() == loginPage) return;
    pages_->addLayer(LoginLayer::create(pages_));
    pages_->switchTo(loginPage);
  });
}

void WelcomLayer::PopupDialogMessage(const std::string& message, std::function<void()> retry, bool isAnswered) {
  pendingAction_ = nullptr;
  std::vector<Choice> choices{{tr("common_retry"), std::move(retry), true}};
  if (isAnswered) choices.push_back({tr("welcom_login"), [this] { openLoginPage(); }});
  choices.push_back({tr("common_exit"), [] { Director::getInstance().end(); }});
  DialogMessage* dialog = askUser(this, message, choices);
  dialog->setTitle(tr("common_error"));
  dialog->setDismissOnBackKey(false)->setDismissOnTouchOutside(false);
}
