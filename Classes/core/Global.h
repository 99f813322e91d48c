#pragma once

#include <atomic>
#include <cstdint>
#include <map>

#include "core/Base.h"
#include "core/WebNames.h"
#include "core/threads/Guarded.h"

/// What the whole process shares and no user sets: the build, the device, the states of network and game, and addresses
/// that subsystems hand to one another.
class Global : public WebNames {
 public:
  static constexpr int HTTP_REQUEST_TIMEOUT = 10'000;  ///< in milliseconds
  // Bandwidths that the speed test asks of a region for the premium streaming mode and for the normal one.
  static constexpr int FLUXER_BAND_TEST_WIDTH = 40;
  static constexpr int NORMAL_BAND_TEST_WIDTH = 16;

  // The names under which the on-screen controller and keyboard raise events.
  static constexpr char NORVAJOYSTICK_NAME[] = "NORVAJOYSTICK_DEFAULTNAME";
  static constexpr char NORVAKEYBOARD_NAME[] = "NORVAKEYBOARD_DEFAULTNAME";

  /// Reads the version file and asks the device who it is. Once, at start-up.
  static void init();
  /// By the Java side before init(); the version file's own values don't count then.
  static void setVersionInfo(int code, const std::string& name, const std::string& channel,
                             const std::string& buildTime);
  static int getVersionCode() { return _VersionCode; }
  static std::string getVersionName() { return _VersionName; }
  static std::string getChannelName() { return _ChannelName; }
  static std::string getBuildTime() { return _BuildTime; }
  /// What else the version file says of the build: addresses, keys of partners and the like. Empty when it doesn't.
  static std::string getBuildSetting(const std::string& name);
  /// For hosts, before init(). The version file's own value replaces it.
  static void setBuildSetting(const std::string& name, const std::string& value) { _BuildSettings[name] = value; }

  static std::string getDeviceID() { return _DeviceID; }
  static std::string getNewDeviceID() { return _NewDeviceID; }
  static std::string getDeviceName() { return _DeviceName; }
  /// The service's number for this device.
  static int getDeviceRecordID() { return _DeviceRecordID; }
  static void setDeviceRecordID(int id) { _DeviceRecordID = id; }

  enum NetworkState { NETWORK_NONE, NETWORK_WIRED, NETWORK_WIFI, NETWORK_MOBILE };
  /// Of the own game, and of one that is watched.
  enum GameState { GAME_NONE, GAME_CONNECTING, GAME_PLAYING, GAME_ENDED };
  using ObserveState = GameState;
  static int getNetworkState() { return _NetworkState; }
  static void setNetworkState(int state);  ///< main thread
  static int getGameState() { return _GameState; }
  static void setGameState(int state);  ///< any thread
  static int getObserveState() { return _ObserveState; }
  static void setObserveState(int state);  ///< any thread
  static bool isPlaying() { return _GameState == GAME_PLAYING; }
  static bool isWatching() { return _ObserveState == GAME_PLAYING; }

  static std::string getNLSAddress() { return _NLSAddress; }
  static void setNLSAddress(const std::string& address) { _NLSAddress = address; }
  static int getNLSPort() { return _NLSPort; }
  static void setNLSPort(int port) { _NLSPort = port; }
  static std::string getHelperAddress() { return _HelperAddress; }
  static void setHelperAddress(const std::string& address) { _HelperAddress = address; }
  static int getHelperPort() { return _HelperPort; }
  static void setHelperPort(int port) { _HelperPort = port; }
  static int getTimAppID() { return _TimAppID; }
  static void setTimAppID(int id) { _TimAppID = id; }
  static std::string getTimAccountType() { return _TimAccountType; }
  static void setTimAccountType(const std::string& type) { _TimAccountType = type; }

  inline static Guarded<std::vector<std::string>> OmxList;  ///< the device's hardware video decoders
  inline static std::vector<std::string> HevcOmxList;       ///< those that may decode HEVC
  inline static std::vector<std::string> AvcOmxList;
  /// Compares the two lists.
  static void SetSupportHevc();
  static bool IsSupportHevc() { return _SupportHevc; }
  /// For the present session.
  static bool IsUseHevc() { return _UseHevc; }
  static void SetUseHevc(bool use) { _UseHevc = use; }
  /// The session starts again because its HEVC decoder failed.
  inline static std::atomic<bool> _HevcErrorWithRestart = false;
  inline static std::atomic<int> _FluxerDefaultFps = 45;

  static bool getShowNetTips() { return _ShowNetTips; }
  static void setShowNetTips(bool show) { _ShowNetTips = show; }
  /// Whether the device shows the queue in a window of its own. None does: a click on it, and X on a gamepad, lead
  /// nowhere.
  static bool getQueueTipsVisible() { return false; }
  static int getGSMID() { return 1; }

  // What is being shared.
  inline static std::string _ShareContentType;
  inline static std::string _shareContentId;

  /// Where the user is, for the service's statistics.
  static void SetActionScene(const std::string& scene) { _ActionScene = scene; }
  static std::string GetOdditionalInfo();

  inline static uint32_t _GameEndTime = 0;  ///< the server's time when an advertisement was last shown between games
  inline static bool CanUseEmailRegister = false;
  inline static std::atomic<bool> HaveMic = false;

  // The advertisement platform, as the service names it. Nothing here reads it.
  static void setAdvertNlsAddr(const std::string& address) { _Advert["NlsAddr"] = address; }
  static void setAdvertNlsPort(int port) { _Advert["NlsPort"] = std::to_string(port); }
  static void setAdvertQxAppID(const std::string& id) { _Advert["QxAppID"] = id; }
  static void setAdvertQxAppKey(const std::string& key) { _Advert["QxAppKey"] = key; }
  static void setAdvertQxThirdAppID(const std::string& id) { _Advert["QxThirdAppID"] = id; }
  static void setAdvertQxThirdAppName(const std::string& name) { _Advert["QxThirdAppName"] = name; }
  static void setAdvertQxThirdAppPkgName(const std::string& name) { _Advert["QxThirdAppPkgName"] = name; }
  static void setAdvertQxNotifyURL(const std::string& url) { _Advert["QxNotifyURL"] = url; }

 private:
  // Fixed after init().
  inline static int _VersionCode = 0;
  inline static std::string _VersionName, _ChannelName, _BuildTime;
  inline static std::map<std::string, std::string> _BuildSettings;
  inline static std::string _DeviceID, _NewDeviceID, _DeviceName;

  inline static std::atomic<int> _DeviceRecordID = 0;
  inline static std::atomic<int> _NetworkState = NETWORK_NONE, _GameState = GAME_NONE, _ObserveState = GAME_NONE;
  inline static Guarded<std::string> _NLSAddress, _HelperAddress, _TimAccountType;
  inline static std::atomic<int> _NLSPort = 0, _HelperPort = 0, _TimAppID = 0;
  inline static std::atomic<bool> _SupportHevc = false, _UseHevc = false;
  inline static bool _ShowNetTips = true;
  inline static Guarded<std::string> _ActionScene{"others"};
  inline static std::map<std::string, std::string> _Advert;
};
