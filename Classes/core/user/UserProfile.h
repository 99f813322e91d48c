#pragma once

#include "base/Lifetime.h"
#include "core/Base.h"

// A setting of the class below: type, key, setter, getter and what it is until it is set. An option also has a name for
// its key, which events::UserProfile_EventCuscomName brings after each change. One with a setting for each game takes
// the game's id first.
#define SETTING(type, key, setter, getter, fallback) \
  static type getter() {                             \
    return read(key, type(fallback));                \
  }                                                  \
  static void setter(const type& value) {            \
    write(key, value);                               \
  }
#define OPTION(type, name, key, setter, getter, fallback) \
  static constexpr char name[] = key;                     \
  static type getter() {                                  \
    return read(name, type(fallback));                    \
  }                                                       \
  static void setter(const type& value) {                 \
    write(name, value), changed(name);                    \
  }
#define GAME_SETTING(type, key, setter, getter, fallback) \
  static type getter(int game) {                          \
    return read(keyOf(key, game), type(fallback));        \
  }                                                       \
  static void setter(int game, const type& value) {       \
    write(keyOf(key, game), value);                       \
  }

/// The settings, and what else of the session outlives the process. What a setter stores is read at once and on the
/// disk a moment later; the texts of the keys are the stored format. Any thread reads, the main thread writes.
class UserProfile {
 public:
  // How the numbers are stored.
  enum DisplaySize { DISPLAY_OF_GAME, DISPLAY_480P, DISPLAY_576P, DISPLAY_720P, DISPLAY_OF_DEVICE, DISPLAY_900P };
  enum VideoQuality { QUALITY_AUTOMATIC, QUALITY_LOW, QUALITY_MEDIUM, QUALITY_HIGH };
  enum GamePadMode { GAMEPAD_AUTOMATIC, GAMEPAD_ANDROID, GAMEPAD_XBOX, GAMEPAD_PC, GAMEPAD_PLAYSTATION };
  /// Not the streaming library's numbers.
  enum DecoderType { DECODER_AUTOMATIC, DECODER_HARDWARE, DECODER_SOFTWARE, DECODER_HEVC };
  enum VRMode { VR_UNDECIDED, VR_OFF, VR_ON };
  enum SaveVideoTime { SAVE_VIDEO_SHORT, SAVE_VIDEO_LONG };
  // Chosen by the screens that set them.
  using VRTypeMode = int;
  using DanmuSwitch = int;
  using ProtocolType = int;

  static UserProfile* getInstance();
  /// Finds out whether this version runs for the first time.
  void Start();
  static void Destroy();
  ~UserProfile();

  // --- Account, regions, device

  static constexpr char AccountLoginToken[] = "UserProfile_AccountLoginToken";
  static std::string getLoginToken() { return read(AccountLoginToken, std::string()); }
  static void setLoginToken(const std::string& token);  ///< tells the Java side, too
  static constexpr char AccountSelectServer[] = "UserProfile_AccountSelectServer";
  static int getSelectServer() { return read(AccountSelectServer, -1); }
  /// Also tells the service when asked to.
  static void setSelectServer(int region, bool report);
  OPTION(std::string, AccountArenaSelectServer, "UserProfile_AccountArenaSelectServer", setSelectArenaServer,
         getSelectArenaServer, "");
  OPTION(std::string, AccountArenaUnSelectServer, "UserProfile_AccountArenaUnSelectServer", setUnSelectArenaServer,
         getUnSelectArenaServer, "");
  OPTION(int, AccountExclusiveSelectServer, "UserProfile_AccountExclusiveSelectServer", setSelectExclusiveServer,
         getSelectExclusiveServer, -1);
  static std::string getDeviceID();  ///< the device's own until the service gave another
  static void setDeviceId(const std::string& id) { write(DeviceId, id); }
  /// Keeps device id and token of who logged in last until they are forgotten, which the next login does: a start may
  /// end before it. Meanwhile it keeps no others.
  static void putLoginAside();
  static void restoreLogin();
  static void forgetLoginAside();
  OPTION(std::string, NetEnvISPID, "UserProfile_NetEnvISPID", setISPID, getISPID, "");
  OPTION(std::string, NetEnvRegionID, "UserProfile_NetEnvRegionID", setRegionID, getRegionID, "");

  // --- Streaming and display

  static constexpr char OptionDisplaySize[] = "UserProfile_OptionDisplaySize";
  static int getDisplaySize() { return displaySize(read(OptionDisplaySize, int(DISPLAY_OF_DEVICE))); }
  static void setDisplaySize(int size) { write(OptionDisplaySize, size), changed(OptionDisplaySize); }
  OPTION(int, OptionVideoQuality, "UserProfile_OptionVideoQuality", setVideoQuality, getVideoQuality, 0);
  OPTION(int, OptionGamePadMode, "UserProfile_OptionGamePadMode", setGamePadMode, getGamePadMode, 0);
  OPTION(bool, OptionBFMSwitch, "UserProfile_OptionBFMSwitch", setBFMOn, getBFMOn, false);
  static constexpr char OptionSoftGamePadSwitch[] = "UserProfile_OptionSoftGamePadSwitch";
  static bool IsShowSoftGamePad() { return !isVROn() && read(OptionSoftGamePadSwitch, true); }
  static void setShowSoftGamePad(bool show) { write(OptionSoftGamePadSwitch, show), changed(OptionSoftGamePadSwitch); }
  OPTION(bool, OptionAutoDropRate, "UserProfile_OptionAutoDropRate", setAutoDropRate, IsAutoDropRate, true);
  static constexpr char OptionDecoderType[] = "UserProfile_OptionDecoderType";
  static int getDecoderType() { return isVROn() ? DECODER_SOFTWARE : read(OptionDecoderType, 0); }
  static void setDecoderType(int type) { write(OptionDecoderType, type), changed(OptionDecoderType); }
  OPTION(int, OptionProtocolType, "UserProfile_OptionProtocolType", setProtocolType, getProtocolType, 1);
  /// Scheme and host of the web API, without a trailing slash.
  static constexpr char OptionWebURL[] = "UserProfile_OptionWebURL";
  static std::string getWebURL();
  static void setWebURL(const std::string& url) { write(OptionWebURL, url), changed(OptionWebURL); }
  static std::string getHttpsWebURL();
  OPTION(int, OptionGameVideoFPS, "UserProfile_OptionGameVideoFPS", setGameVideoFPS, getGameVideoFPS, 30);
  OPTION(bool, OptionDebugLogPrint, "UserProfile_OptionDebugLogPrint", setDebugLogPrint, getDebugLogPrint, false);
  OPTION(bool, OptionDebugDetailLogPrint, "UserProfile_OptionDebugDetailLogPrint", setDebugDetailLogPrint,
         getDebugDetailLogPrint, false);
  static constexpr char AutoScreenOrientation[] = "UserProfile_AutoScreenOrientation";
  static bool isScreenAutoOrientation() { return read(AutoScreenOrientation, true); }
  static void setScreenAutoOrientation(bool automatic);

  // --- A game server without the lobby, for tests

  OPTION(int, OptionDirectGSGameID, "UserProfile_OptionDirectGSGameID", setDirectGSGameID, getDirectGSGameID, 0);
  OPTION(std::string, OptionDirectGSIP, "UserProfile_OptionDirectGSIP", setDirectGSIP, getDirectGSIP, "");
  OPTION(int, OptionDirectGSTCPPort, "UserProfile_OptionDirectGSTCPPort", setDirectGSTCPPort, getDirectGSTCPPort, 0);
  OPTION(int, OptionDirectGSUDPPort, "UserProfile_OptionDirectGSUDPPort", setDirectGSUDPPort, getDirectGSUDPPort, 0);
  OPTION(int, OptionDirectGSBitrate, "UserProfile_OptionDirectGSBitrate", setDirectGSBitrate, getDirectGSBitrate, 8000);
  OPTION(int, OptionDirectGSWidth, "UserProfile_OptionDirectGSWidth", setDirectGSWidth, getDirectGSWidth, 1280);
  OPTION(int, OptionDirectGSHeight, "UserProfile_OptionDirectGSHeight", setDirectGSHeight, getDirectGSHeight, 720);
  OPTION(std::string, OptionDirectGSOPToken, "UserProfile_OptionDirectGSOPToken", setDirectGSOPToken,
         getDirectGSOPToken, "");
  static constexpr char OptionDirectGSEnable[] = "UserProfile_OptionDirectGSEnable";
  static bool getDirectGSEnable();  ///< only with all that a connection needs
  static void setDirectGSEnable(bool enable) { write(OptionDirectGSEnable, enable), changed(OptionDirectGSEnable); }

  // --- What the user has seen already

  static bool isFirestRunApp();
  static void setFirestRunApp(int version) { write("UserProfile_CustomFirstRunApp", version); }
  SETTING(bool, "UserProfile_CustomIsFirestShowBuyGameDialog", setFirestShowBuyGameDialog, isFirestShowBuyGameDialog,
          true);
  SETTING(bool, "UserProfile_Custom_Is_Not_Show_GameMenu_Dialog", setNotShowGameMenuDialog, isNotShowGameMenuDialog,
          true);
  SETTING(bool, "UserProfile_CustomIsFirestEnterSaveDialog", setFirestEnterSaveDialog, isFirestEnterSaveDialog, true);
  SETTING(bool, "UserProfile_CustomIsFirestEnterMyNinjaDialog", setFirestEnterMyNinjaDialog, isFirestEnterMyNinjaDialog,
          true);
  SETTING(bool, "UserProfile_CustomIsFirestEnterSelectNinjaDialog", setFirestEnterSelectNinjaDialog,
          isFirestEnterSelectNinjaDialog, true);
  static bool isNoSelectedNinja() { return !read("UserProfile_CustomIsSelectedNinaj", false); }
  static void setSelectedNinja(bool selected) { write("UserProfile_CustomIsSelectedNinaj", selected); }
  SETTING(bool, "UserProfile_CustomIsFirestEnterNinjaStoreDialog", setFirestEnterNinjaStroeDialog,
          isFirestEnterNinjaStoreDialog, true);
  SETTING(bool, "UserProfile_CustomIsFirestEnterPlayVideoSceneDialog", setFirestEnterPlayVideoSceneDialog,
          isFirestEnterPlayVideoSceneDialog, true);
  SETTING(bool, "UserProfile_CustomIsFirestEnterSaveMarketDialog", setFirestEnterSaveMarketSceneDialog,
          isFirestEnterSaveMarketSceneDialog, true);
  SETTING(bool, "UserPreFile_CustomIsFirstEnterVirtualGameControllerCustom", setFirstEnterVirtualGameControllerCustom,
          isFirstEnterVirtualGameControllerCustom, true);
  SETTING(std::string, "UserPreFile_CustomPreVersionName", setPreVersionName, getPreVersionName, "");
  SETTING(bool, "UserProfile_ReportHardInfo", SetReportHardInfoSuccess, getReportHardInfoSuccess, false);
  SETTING(bool, "UserProfile_CustomNewMessageRBLook", setNewMessageRBLook, getNewMessageRBLook, false);
  SETTING(bool, "UserProfile_CustomNewMessageTouchLook", setNewMessageTouchLook, getNewMessageTouchLook, false);
  SETTING(bool, "UserProfile_CustomNewMessageInGameLook", setNewMessageInGameLook, getNewMessageInGameLook, false);
  SETTING(bool, "UserProfile_CustomAccountStatusStartLook", setAccountStatusStartLook, getAccountStatusStartLook,
          false);
  SETTING(bool, "UserProfile_CustomAccountStatusTouchLook", setAccountStatusTouchLook, getAccountStatusTouchLook,
          false);
  SETTING(bool, "UserProfile_CustomVideoAdRedPointTips", setVideoAdRedPointShow, getVideoAdRedPointShow, false);
  SETTING(bool, "UserProfile_CustomH265TipsNotTips", setH265TipsNotTips, getH265TipsNotTips, false);
  SETTING(bool, "UserProfile_CustomRightJoystickTip", setRightJoystickTip, getRightJoystickTip, false);
  SETTING(bool, "UserProfile_CustomRightJoystickForceTip", setForceRightJoyTouchModeTip, getForceRightJoyTouchModeTip,
          false);
  SETTING(bool, "UserProfile_CustomUserprofileGaming", setUserProfileGaming, getUserProfileGaming, false);
  SETTING(bool, "UserProfile_CustomUserprofileFighting", setUserProfileFighting, getUserProfileFighting, false);
  SETTING(int, "Userprofile_CustomTouchPadGuideTimes", setTouchPadGuideTimes, getTouchPadGuideTimes, 0);

  // --- Test values of the hidden menu; below 0 they don't count

  SETTING(int, "UserPreFile_CustomHackTestSpeed", setHackTestSpeed, getHackTestSpeed, -1);
  static int getHackTestBitrate() { return read("UserPreFile_CustomHackTestBitrate", -1); }
  static void setHackTestBitrate(int bitrate);  ///< the running game takes it at once
  SETTING(int, "UserPreFile_CustomHackTestFPS", setHackTestFPS, getHackTestFPS, -1);
  SETTING(int, "UserPreFile_CustomHackTestEncodeType", setHackTestEncodeType, getHackTestEncodeType, -1);
  SETTING(int, "UserPreFile_CustomHackTestClientFPS", setHackTestClientFPS, getHackTestClientFPS, -1);
  SETTING(int, "UserPreFile_CustomHackTestWidth", setHackTestWidth, getHackTestWidth, -1);
  SETTING(int, "UserPreFile_CustomHackTestHeight", setHackTestHeight, getHackTestHeight, -1);

  // --- Counters, chat, voice, VR

  SETTING(std::string, "UserPreFile_ClientStartTime", SetClientStartTime, GetClientStartTime, "");
  SETTING(int, "UserPreFile_ClientStartCount", SetClientStartCount, GetClientStartCount, 1);
  // Of the account that is logged in; without one nothing is stored.
  static int GetLimitStepCount();
  static void SetLimitStepCount(int count);
  SETTING(std::string, "OptionCurrentVirtualGameControllerConfig", setCurrentVirtualGameControllerConfigName,
          getCurrentVirtualGameControllerConfigName, "");
  SETTING(int, "UserProfile_DanmuSwitch", setDanmuSwitch, getDanmuSwitch, 0);
  static bool isStartGameTipsOn(int game) { return read(keyOf("UserProfile_StartGameTipsSwitch_%d", game), 1) == 1; }
  static void setStartGameTipsSwitch(int game, int value) {
    write(keyOf("UserProfile_StartGameTipsSwitch_%d", game), value);
  }
  SETTING(int, "UserProfile_ConnectGsTipsSwitch", setConnectGsTipsSwitch, getConnectGsTipsPostion, 0);
  static constexpr char CustomVRMode[] = "UserPreFile_CustomVRMode";
  static int getVRMode() { return read(CustomVRMode, int(VR_UNDECIDED)); }
  static void setVRMode(int mode);  ///< changes the display, too
  static int getVRTypeMode() { return read("UserProfile_CustomVRTypeMode", 0); }
  static void setVRTypeMode(int type);
  OPTION(bool, CustomRemindQuitVR, "UserPreFile_CustomRemindQuitVR", setRemindQuitVR, getRemindQuitVR, true);
  OPTION(bool, CustomDefaultOpenMic, "UserProfile_CustomDefaultOpenMic", setDefaultOpenMic, getDefaultOpenMic, true);
  OPTION(bool, CustomDefaultOpenSpeaker, "UserProfile_CustomDefaultOpenSpeaker", setDefaultOpenSpeaker,
         getDefaultOpenSpeaker, true);
  OPTION(int, CustomDefaultReceiveMsgType, "UserProfile_CustomDefaultReceiveMsgType", setDefaultReceiveMsgType,
         getDefaultReceiveMsgType, 0);
  SETTING(std::string, "Chat_CommonSentence", setCustomCommonSentence, getCustomCommonSentence, "");
  /// Up to the first empty one. A shorter list leaves the rest of the old one behind it.
  static std::vector<std::string> getGameRoomChatLocal();
  static void setGameRoomChatLocal(const std::vector<std::string>& sentences);
  SETTING(std::string, "UserProfile_CustomFriendMsgPermission", setFriendMsgPermission, getFriendMsgPermission, "");
  /// Whether the service has ever said it: an empty list means nobody.
  static bool hasFriendMsgPermission() {
    return read("UserProfile_CustomFriendMsgPermission", std::string("?")) != "?";
  }
  SETTING(std::string, "UserProfile_CustomFriendPagePermission", setFriendPagePermission, getFriendPagePermission, "");
  /// For when another account logs in: the phrases that each has written, and what each has chosen for playing and
  /// talking, are put aside and taken back. Who may write to the user and see his page comes with the login.
  static void exchangeSettings(const std::string& oldAccount, const std::string& newAccount);
  SETTING(bool, "UserProfile_CustomDevicesSupportHevc", SetDeviceSupportHevc, GetDeviceSupportHevc, true);
  static int GetVideoSaveTime() { return std::min(read("UserProfile_CustomSaveVideoTime", 0), int(SAVE_VIDEO_LONG)); }
  static void SetVideoSaveTime(int time) { write("UserProfile_CustomSaveVideoTime", time); }
  SETTING(int, "Userprofile_CustomHevcVideoError", SetHevcVideoErrorCount, GetHevcVideoErrorCount, 0);
  /// Who waited in a queue when the client was left, until it is taken up again: the system may end it meanwhile.
  SETTING(int, "UserProfile_WaitingAccount", SetWaitingAccount, GetWaitingAccount, 0);
  static std::string getStrByKey(const std::string& key) { return read(key, std::string()); }
  static void SaveKeyValueStr(const std::string& key, const std::string& value) { write(key, value); }

  // --- Premium streaming mode

  static int GetFluxerDisplaySize(int game) {
    return displaySize(read(keyOf("Userprofile_Custom900pSwitch_%d", game), int(DISPLAY_900P)));
  }
  static void SetFluxerDisplaySize(int game, int size) { write(keyOf("Userprofile_Custom900pSwitch_%d", game), size); }
  GAME_SETTING(int, "Userprofile_CustomFluxVideoQuality_%d", SetFluxerVideoQuality, GetFluxerVideoQuality, 0);
  static int GetFluxerDecoderType(int game) {
    return isVROn() ? DECODER_SOFTWARE : read(keyOf("Userprofile_FluxerDecoderType_%d", game), 0);
  }
  static void SetFluxerDecoderType(int game, int type) { write(keyOf("Userprofile_FluxerDecoderType_%d", game), type); }
  GAME_SETTING(int, "Userprofile_Custom900pFps_%d", SetFluxerFps, GetFluxerFps, defaultFluxerFps());
  static bool GetFluxerIsOpen(int game) {
    return GetFluxerLevel(game) > 0 && read(keyOf("Userprofile_CustomFluxerSwitch_%d", game), true);
  }
  static void SetFluxerOpen(int game, bool open) { write(keyOf("Userprofile_CustomFluxerSwitch_%d", game), open); }
  GAME_SETTING(int, "Userprofile_CustomFluxerLevel_%d", SetFluxerLevel, GetFluxerLevel, 0);
  SETTING(bool, "Userprofile_CustomFluxerIsTest", SetFluxerIsTest, FluxerIsTest, false);
  SETTING(bool, "Userprofile_CustomFluxerExpired", SetFluxerExpired, GetFluxerExpired, false);
  SETTING(bool, "Userprofile_CustomFluxFreeTips", SetFluxerFreeTips, GetFluxerFreeTips, true);

 private:
  UserProfile();

  static constexpr char DeviceId[] = "UserPreFile_DeviceId";
  static bool read(const std::string& key, bool fallback);
  static int read(const std::string& key, int fallback);
  static std::string read(const std::string& key, const std::string& fallback);
  static void write(const std::string& key, bool value);
  static void write(const std::string& key, int value);
  static void write(const std::string& key, const std::string& value);
  static void changed(const char* key);
  static std::string keyOf(const char* pattern, int id);
  static bool isVROn() { return getVRMode() == VR_ON; }
  static int displaySize(int stored);
  static int defaultFluxerFps();

  Lifetime requests_, listening_;
  int firstRunVersion_ = -1;
};

#undef SETTING
#undef OPTION
#undef GAME_SETTING
