/*
 * Keeps the settings in the key-value store. Static getters and setters go through the typed read
 * and write overloads, and setters that call changed() then announce their key by event. The
 * single instance carries the listener for the log switch, the lifetime of requests and the
 * version read by Start, which has to run before isFirestRunApp is asked. Two procedures serve
 * changes of account: one puts device id and token aside and back, the other exchanges personal
 * settings.
 */
#include "core/user/UserProfile.h"

#include <boost/algorithm/string/replace.hpp>
#include <memory>

#include "Android/Apps.h"
#include "Android/Device.h"
#include "Android/Toast.h"
#include "core/Global.h"
#include "core/Logging.h"
#include "core/events/Core.h"
#include "core/events/Stream.h"
#include "core/text/NorvaLanguage.h"
#include "core/user/MyUser.h"
#include "protocol/Send.h"
#include "protocol/WebProtocol6.h"

namespace {
std::unique_ptr<UserProfile> instance;
}

UserProfile* UserProfile::getInstance() {
  if (!instance) instance.reset(new UserProfile);
  return instance.get();
}

void UserProfile::Destroy() {
  instance.reset();
}

UserProfile::UserProfile() {
  // Switches the log when the option's event arrives, so its setter stays a plain OPTION; this
  // works only once getInstance has created the object.
  const auto switchLog = [](std::string_view key) {
    if (key != OptionDebugLogPrint) return;
    const bool on = getDebugLogPrint();
    Director::getInstance().setDisplayStats(on);
    on ? Logging::getInstance()->Start() : Logging::getInstance()->Close();
  };
  on(listening_, events::UserProfile_EventCuscomName, switchLog, -1);
}

UserProfile::~UserProfile() {
  listening_.end();
}

void UserProfile::Start() {
  // Read once, so that storing the new version later doesn't change the answer during this run; -1
  // if none has been stored.
  firstRunVersion_ = read("UserProfile_CustomFirstRunApp", -1);
}
bool UserProfile::isFirestRunApp() {
  return getInstance()->firstRunVersion_ != Global::getVersionCode();
}

void UserProfile::setLoginToken(const std::string& token) {
  write(AccountLoginToken, token);
  KeyValueStore::getInstance().flush();  // others may read the file
  UpdateOtherClientToken();
  changed(AccountLoginToken);
}

void UserProfile::setSelectServer(int region, bool report) {
  write(AccountSelectServer, region);
  changed(AccountSelectServer);
  // The choice is stored and announced even when it isn't reported or the service refuses it.
  if (region <= 0 || !report) return;
  ptc::ReportSelectServer request;
  request.set_region_ids(std::to_string(region));
  request.set_isp_id(getISPID());
  request.set_province_id(getRegionID());
  ptc::send(getInstance()->requests_, request,
            [](int code, const std::string&, const ptc::ReportSelectServer::response* reply) {
              const bool isRefused = code == 0 && reply->get_ret() != 0;
              if (isRefused && reply->get_ret() != ptc::LOGIN_EXPIRED) PopToast(reply->get_msg());
            });
}

std::string UserProfile::getDeviceID() {
  const std::string id = read(DeviceId, std::string());
  return id.empty() ? Global::getDeviceID() : id;
}

// --- The login that another one replaces for a while

static constexpr char deviceAside[] = "UserProfile_DeviceIdAside", tokenAside[] = "UserProfile_LoginTokenAside";

void UserProfile::putLoginAside() {
  // The mark tells a key that was never written from a stored empty id, so a second call can't
  // replace the first login.
  constexpr char nothing[] = "?";
  if (read(deviceAside, std::string(nothing)) != nothing) return;
  write(deviceAside, getStrByKey(DeviceId));  // empty if nobody has ever logged in
  write(tokenAside, getLoginToken());
}

void UserProfile::restoreLogin() {
  // Empty when nothing is aside, or when nobody had logged in before; then the present login
  // stays. The copy remains until forgetLoginAside.
  const std::string id = getStrByKey(deviceAside);
  if (id.empty()) return;
  setDeviceId(id);
  setLoginToken(getStrByKey(tokenAside));
}

void UserProfile::forgetLoginAside() {
  for (const char* key : {deviceAside, tokenAside}) KeyValueStore::getInstance().remove(key);
}

std::string UserProfile::getWebURL() {
  const bool tibrexo = Global::getChannelName() == "tibrexo";
  return read(OptionWebURL, Global::getBuildSetting(tibrexo ? "TibrexoWebURL" : "WebURL"));
}

std::string UserProfile::getHttpsWebURL() {
  const std::string plain = Global::getBuildSetting("HttpWebURL");
  const std::string url = getWebURL();
  return plain.empty() ? url : boost::replace_all_copy(url, plain, Global::getBuildSetting("HttpsWebURL"));
}

void UserProfile::setScreenAutoOrientation(bool automatic) {
  write(AutoScreenOrientation, automatic);
  SetScreenAutoOrientation(automatic);
  changed(AutoScreenOrientation);
}

bool UserProfile::getDirectGSEnable() {
  // Bitrate, width and height have usable defaults, so besides the switch it takes the IP, the
  // token and the TCP port to make this true.
  return read(OptionDirectGSEnable, false) && !getDirectGSIP().empty() && getDirectGSBitrate() > 0 &&
         getDirectGSHeight() > 0 && getDirectGSWidth() > 0 && !getDirectGSOPToken().empty() && getDirectGSTCPPort() > 0;
}

void UserProfile::setHackTestBitrate(int bitrate) {
  write("UserPreFile_CustomHackTestBitrate", bitrate);
  if (bitrate > 0)
    emit(events::GAME_STANDARD_CHANGE_BITRATE, bitrate);
  else
    emit(events::GAMESCENE_STANDARD_VIDEO_QUALITY, getVideoQuality());
}

int UserProfile::GetLimitStepCount() {
  const int account = MyUser::getAccountID();
  return account < 1 ? 100 : read(keyOf("UserPreFile_LimitStepCount_%d", account), 1);
}

void UserProfile::SetLimitStepCount(int count) {
  const int account = MyUser::getAccountID();
  if (account >= 1) write(keyOf("UserPreFile_LimitStepCount_%d", account), count);
}

void UserProfile::setVRMode(int mode) {
  // Stored first, because the getters for decoder and soft gamepad depend on it and have to answer
  // for the new mode by the time the display changes.
  write(CustomVRMode, mode);
  const bool on = mode == VR_ON;
  SetQuitVRButtonVisible(on);
  Director::getInstance().setVRMode(on);
  if (on && getRemindQuitVR()) ShowRemindQuitVRDialog();
  changed(CustomVRMode);
}

void UserProfile::setVRTypeMode(int type) {
  write("UserProfile_CustomVRTypeMode", type);
}

std::vector<std::string> UserProfile::getGameRoomChatLocal() {
  std::vector<std::string> sentences;
  for (int i = 0;; ++i) {
    const std::string sentence = getStrByKey(keyOf("UserProfile_CustomGameRoomChatName%d", i));
    if (sentence.empty()) return sentences;
    sentences.push_back(sentence);
  }
}

void UserProfile::setGameRoomChatLocal(const std::vector<std::string>& sentences) {
  KeyValueStore& store = KeyValueStore::getInstance();
  // An empty sentence would end the list for getGameRoomChatLocal, hiding those behind it.
  for (size_t i = 0; i < sentences.size(); ++i)
    store.setString(keyOf("UserProfile_CustomGameRoomChatName%d", static_cast<int>(i)), sentences[i]);
}

void UserProfile::exchangeSettings(const std::string& oldAccount, const std::string& newAccount) {
  KeyValueStore& store = KeyValueStore::getInstance();
  // From account 7 to 9, the value of a key moves to key_7 and that of key_9 to the key itself,
  // which becomes empty if 9 had none. The two accounts have to differ, or the present value would
  // go aside and leave the key empty.
  const auto exchange = [&](const std::string& key) {
    const std::string before = store.getString(key), now = store.getString(key + '_' + newAccount);
    store.remove(key + '_' + newAccount);
    if (!before.empty()) store.setString(key + '_' + oldAccount, before);
    store.setString(key, now);
    return !before.empty() || !now.empty();
  };
  exchange("Chat_CommonSentence");
  exchange("OptionCurrentVirtualGameControllerConfig");
  // Goes on until both lists are empty at an index. With 3 old phrases and 1 new one it exchanges
  // 0 to 2 and stops at 3; the emptied 1 ends the new list.
  for (int i = 0; exchange(keyOf("UserProfile_CustomGameRoomChatName%d", i));) ++i;
  for (const char* key : {"UserProfile_CustomFriendMsgPermission", "UserProfile_CustomFriendPagePermission"})
    store.remove(key);

  // Who has chosen nothing here keeps what they find: a visitor who registers gets another account.
  const auto exchangeOption = [&](const std::string& key, auto chosen, auto set) {
    // The getter's type picks the overload of read and write. getDisplaySize has already resolved
    // DISPLAY_OF_DEVICE, so its result is what goes aside.
    write(key + '_' + oldAccount, chosen);
    set(read(key + '_' + newAccount, chosen));
  };
  exchangeOption(OptionDisplaySize, getDisplaySize(), setDisplaySize);
  exchangeOption(OptionVideoQuality, getVideoQuality(), setVideoQuality);
  exchangeOption(CustomDefaultOpenMic, getDefaultOpenMic(), setDefaultOpenMic);
  exchangeOption(CustomDefaultOpenSpeaker, getDefaultOpenSpeaker(), setDefaultOpenSpeaker);
  exchangeOption(CustomDefaultReceiveMsgType, getDefaultReceiveMsgType(), setDefaultReceiveMsgType);
}

// A string literal as fallback would land here, since a pointer turns into bool more readily than
// into std::string; texts therefore need an explicit std::string. The same holds for write.
bool UserProfile::read(const std::string& key, bool fallback) {
  return KeyValueStore::getInstance().getBool(key, fallback);
}
int UserProfile::read(const std::string& key, int fallback) {
  return KeyValueStore::getInstance().getInt(key, fallback);
}
std::string UserProfile::read(const std::string& key, const std::string& fallback) {
  return KeyValueStore::getInstance().getString(key, fallback);
}

void UserProfile::write(const std::string& key, bool value) {
  KeyValueStore::getInstance().setBool(key, value);
}
void UserProfile::write(const std::string& key, int value) {
  KeyValueStore::getInstance().setInt(key, value);
}
void UserProfile::write(const std::string& key, const std::string& value) {
  KeyValueStore::getInstance().setString(key, value);
}

void UserProfile::changed(const char* key) {
  emit(events::UserProfile_EventCuscomName, key);
}
std::string UserProfile::keyOf(const char* pattern, int id) {
  return sf(pattern, id);
}
int UserProfile::displaySize(int stored) {
  // Resolved on reading, not on storing.
  return stored == DISPLAY_OF_DEVICE ? GetDefaultDisplaySize() : stored;
}
int UserProfile::defaultFluxerFps() {
  return Global::_FluxerDefaultFps;
}
