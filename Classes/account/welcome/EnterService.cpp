/*
 * Carries the user from a login or registration reply into the service. The account's record goes
 * to MyUser, the chat lists and the contacts, the device's id and token go to UserProfile, and
 * then the lobby connection starts. enterService takes the reply to a login as a whole record,
 * while enterServiceRegistered copes with partial ones and reads the full record afterwards.
 * Tokens have to be stored before ConnectNLS runs, because its attempts stop when there is none.
 */
#include "account/welcome/EnterService.h"

#include "Android/Advertisements.h"
#include "Android/Device.h"
#include "account/welcome/OwnRecord.h"
#include "account/welcome/WeChatIdentity.h"
#include "account/welcome/WelcomScene.h"
#include "core/Analytics.h"
#include "core/ChatLists.h"
#include "core/Global.h"
#include "core/Screens.h"
#include "core/Utils.h"
#include "core/screen/ChatIntake.h"
#include "core/text/Encoding.h"
#include "core/user/DeviceRequest.h"
#include "core/user/MyUser.h"
#include "core/user/SignOut.h"
#include "core/user/UserContacts.h"
#include "core/user/UserProfile.h"
#include "lobby/NLS.h"
#include "lobby/Server.h"
#include "protocol/Send.h"
#include "protocol/WebProtocol2.h"
#include "streaming/Library.h"
#include "ui/player/NameRow.h"

void takeDevice(const ptc::get_device_info::response::user_info& info) {
  MyUser::setVideoTestUrl(info.get_h264_testload_idx(), info.get_h264_testload_file(), info.get_h265_testload_idx(),
                          info.get_h265_testload_file());
  MyUser::setFrameCount(info.get_h264_frame_count(), info.get_h265_frame_count());
  takeLobbyAddress(info);
  // The service says what is supported, the flags what is not: a 0 sets them.
  Utils::NotSupportChat = info.get_chat() == 0;
  Utils::NotSupportShare = info.get_share() == 0;
  Utils::BuyRateStr = info.get_game_buy_ratio();
  // A rate of 0 or less leaves the present default in place.
  if (info.get_fluxer_default_fps() > 0) Global::_FluxerDefaultFps = info.get_fluxer_default_fps();
  Global::HevcOmxList = info.get_h265_whitelist();
  Global::AvcOmxList = info.get_h264_whitelist();
  Global::CanUseEmailRegister = info.get_can_register_by_email() != 0;
  DiriziDara::_AvcList = info.get_h264_whitelist();
  Global::SetSupportHevc();
  // Any type but 1 and 2 starts no advertisements.
  if (info.get_advert_type() == 1) InitVideoAd();
  if (info.get_advert_type() == 2) InitAdMobVideoAd();
  Global::setDeviceRecordID(info.get_device_info().get_id());
}

ptc::user_login loginRequest() {
  ptc::user_login request;
  request.set_m(Global::WEB_M_USER);
  request.set_a(Global::WEB_A_USER_LOGIN);
  request.set_deviceid(UserProfile::getDeviceID());
  request.set_pid(Global::getChannelName());
  request.set_version(Global::getVersionCode());
  request.set_type(UrlEncode(GetDeviceType()));
  request.set_ver(Global::getVersionCode());
  return request;
}

ptc::user_login tokenLoginRequest() {
  ptc::user_login request = loginRequest();
  request.set_logintoken(UserProfile::getLoginToken());
  return request;
}

static constexpr char lastAccount[] = "UserProfile_PlayersSeenBy";  // whose remarks the players' records hold

void enterService(const ptc::userinfo& user, const std::string& kind, bool forOneGame) {
  constexpr int loggedIn = 85;
  // A newer token of the same account may have ended the older one.
  const bool isRenewed =
      UserProfile::getStrByKey(lastAccount) == std::to_string(user.get_id()) && !UserProfile::getLoginToken().empty();
  // isRenewed had to be worked out above: SaveUserInfo writes this user's id under lastAccount,
  // after which the ids would match for anyone.
  if (!forOneGame) {
    UserProfile::forgetLoginAside();
    // Or the device would still be made known for the partner's account.
    singleGameStart = {.gameId = singleGameStart.gameId};
  } else if (!isRenewed) {
    // Must happen before the new id and token overwrite the stored ones. When the same account is
    // merely renewed, nothing is put aside, so a login put aside earlier isn't replaced by the
    // partner's own older token.
    UserProfile::putLoginAside();
  }
  weChatToBind = {};
  weChatLoginAwaited = false;
  SaveUserInfo(user);
  UserProfile::setDeviceId(user.get_device_info().get_device_uuid());
  UserProfile::setLoginToken(user.get_device_info().get_login_token());
  GetFriendPermission();
  NorvaAnalytics(loggedIn, kind);
  // Comes last, since connecting needs the token stored just above.
  ConnectNLS();
}

static void setAdvertPartner(const ptc::AdvertQxInformation& partner) {
  // A reply without an app id leaves all the partner's settings as they were.
  if (partner.get_app_id().empty()) return;
  Global::setAdvertNlsAddr(partner.get_nls_addr());
  Global::setAdvertNlsPort(partner.get_nls_port());
  Global::setAdvertQxAppID(partner.get_app_id());
  Global::setAdvertQxAppKey(partner.get_app_key());
  Global::setAdvertQxThirdAppID(partner.get_third_app_id());
  Global::setAdvertQxThirdAppName(partner.get_third_app_name());
  Global::setAdvertQxThirdAppPkgName(partner.get_third_app_pkg_name());
  Global::setAdvertQxNotifyURL(partner.get_notify_url());
}

/// What comes with the account's record and isn't about the account.
static void takeSettings(const ptc::userinfo& user) {
  WelcomScene::_BalanceAction = user.get_balance_action();
  // Sizes are added or overwritten by icon; icons the reply doesn't name keep theirs.
  for (const ptc::FaithIconInfo& icon : user.get_faith_icon_array())
    FaithInfoMap[icon.get_faith_icon()] = {static_cast<float>(icon.get_width()), static_cast<float>(icon.get_height())};
  Global::setTimAppID(user.get_tim_information().get_app_id());
  Global::setTimAccountType(user.get_tim_information().get_account_type());
  setAdvertPartner(user.get_advert_qx_information());
}

void takeRecord(const ptc::userinfo& user) {
  // `before` has to be read ahead of the write to lastAccount below, since both tests for a change
  // of account depend on it.
  const std::string id = std::to_string(user.get_id()), before = UserProfile::getStrByKey(lastAccount);
  if (before != id) ChatLists::forgetPlayers();
  // If 12 was stored and 15 logs in, the players are forgotten and the settings exchanged. If
  // nothing was stored, the players are forgotten too, but there are no settings to exchange.
  if (before != id && !before.empty()) UserProfile::exchangeSettings(before, id);
  UserProfile::SaveKeyValueStr(lastAccount, id);
  ChatLists::SaveUserinfo(user);

  UserContacts::_ContactList = user.get_contact_way();
  UserContacts::_ShowContactTypeName = user.get_show_contact_way();
  UserContacts::_ShowContactSwitch = user.get_swich();
  // What the reply leaves out must not stay from another account.
  ptc::userinfo whole;
  whole.from_json(user.to_json());
  MyUser::BeginSet();
  // Has to be compared before the update brings in the new id, or the device names of the previous
  // account would stay.
  if (user.get_id() != MyUser::getAccountID()) {  // only the start tells of these
    MyUser::setLastLoginDevice("");
    MyUser::setLastLoginDeviceModel("");
  }
  MyUser::update(whole);
  MyUser::EndSet();

  takeSettings(user);
}

void storeLogin(const std::string& deviceId, const std::string& token) {
  if (!deviceId.empty()) UserProfile::setDeviceId(deviceId);
  if (!token.empty()) UserProfile::setLoginToken(token);
}

void enterServiceRegistered(const ptc::userinfo& user, std::function<void()> then) {
  // An id of 0, as when the reply leaves it out, counts as the same account.
  if (user.get_id() > 0 && user.get_id() != MyUser::getAccountID()) {
    // Goes before SaveUserInfo, while MyUser still holds the account that is to be ended.
    if (MyUser::getAccountID() > 0) endLogin();  // a visitor's
    SaveUserInfo(user);
  } else {
    // The same account: what this shorter record leaves out stays.
    MyUser::BeginSet();
    MyUser::update(user);
    MyUser::EndSet();
    // Without this test, a reply that lacks these settings would put empty ones over those in use.
    if (user.has_tim_information()) takeSettings(user);
  }
  weChatLoginAwaited = false;
  UserProfile::forgetLoginAside();
  // Everything but the game's id goes back to its default.
  singleGameStart = {.gameId = singleGameStart.gameId};
  const auto& device = user.get_device_info();
  // An empty id or token leaves the stored one, so a partial reply can't log the user out.
  renewLogin(device.get_device_uuid(), device.get_login_token());
  // The lobby gets the token that the record may renew.
  readOwnRecord([connects = !device.get_device_uuid().empty(), then = std::move(then)](bool) {
    if (connects) ConnectNLS();
    then();
  });
}

void renewLogin(const std::string& deviceId, const std::string& token) {
  storeLogin(deviceId, token);
  GetFriendPermission();
}

void SaveUserInfo(const ptc::userinfo& user) {
  // Goes first, because takeRecord fills the chat lists again.
  ChatLists::forgetAccount();
  takeRecord(user);
}

static void askAfterLogin() {
  Server::getInstance()->load();
  NLS::getInstance()->RequestRunningGame();  // the home page may have asked before the link was up
}

static void connect() {
  NLS::post([] {
    constexpr int tries = 5;
    for (int i = 0; i < tries && !UserProfile::getLoginToken().empty(); ++i) {  // the user may sign out meanwhile
      // Precedes each Start, the first included, so that no earlier link is left running beside
      // the new one.
      NLS::getInstance()->Stop();
      // 0 means success, which ends the loop and moves the follow-up requests to the main thread.
      // After five failures they aren't made.
      if (NLS::getInstance()->Start() == 0) return postToMainThread(askAfterLogin);
    }
  });
}

void ConnectNLS() {
  if (!Global::getNLSAddress().empty()) return connect();
  // The service didn't know the device at the start, and has told it of no lobby. It does since the login.
  ptc::send(loginRequests(), deviceRequest(), [](int, const std::string&, const auto* reply) {
    constexpr float pause = 10;  // seconds
    const auto again = [](float) {
      // Signing out during the pause ends the retries.
      if (!UserProfile::getLoginToken().empty()) ConnectNLS();
    };
    // No reply and a refusal are treated alike: the whole of ConnectNLS runs again after the
    // pause.
    if (!reply || reply->get_ret() != 0)
      return Director::getInstance().getRunningScene()->scheduleOnce("lobby address", pause, again);
    takeDevice(reply->get_user_info());
    if (!NotSuportChat()) loginToChat();
    // Called directly instead of through ConnectNLS, so an address that is still empty can't set
    // off another device request.
    connect();
  });
}
