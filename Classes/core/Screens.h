#pragma once

// What lower code asks of the screens above it, without knowing any of them.

#include <atomic>
#include <optional>
#include <type_traits>

#include "core/Base.h"

/// A function that a subsystem further up provides.
class ScreenEntry {
 public:
  ScreenEntry(const ScreenEntry&) = delete;
  ScreenEntry& operator=(const ScreenEntry&) = delete;

  virtual bool isEmpty() const = 0;
  const std::string& name() const { return name_; }
  /// The names of all entries that nobody has filled.
  static std::vector<std::string> emptyOnes();

  enum Kind {
    silent,
    tellsUser,
    clicked,  ///< the user asks for it, and hears when it isn't there
  };

 protected:
  explicit ScreenEntry(std::string name);
  ~ScreenEntry();
  /// Warns once. The text, if there is one, is for a user who waits: it is shown as a plain message.
  void reportEmpty(Kind kind, const std::string* text) const;

 private:
  const std::string name_;
  mutable std::atomic<bool> reported_{false};
};

/// Called like the function itself. While it is empty, a call gives the result type's default value; the text of an
/// entry that tells the user something is shown as a plain message then.
///
/// Filled at start-up on the main thread; called from wherever the function allows.
template <class Signature>
class Entry;

template <class Result, class... Arguments>
class Entry<Result(Arguments...)> final : public ScreenEntry {
 public:
  explicit Entry(std::string name, Kind kind = silent) : ScreenEntry(std::move(name)), kind_(kind) {}

  Entry& operator=(std::function<Result(Arguments...)> function) {
    function_ = std::move(function);
    return *this;
  }
  bool isEmpty() const override { return !function_; }

  Result operator()(Arguments... arguments) const {
    if (function_) return function_(std::forward<Arguments>(arguments)...);
    const std::string* text = nullptr;
    if (kind_ == tellsUser) (takeText(text, arguments), ...);
    reportEmpty(kind_, text);
    return Result();
  }

 private:
  template <class T>
  static void takeText(const std::string*& text, const T& argument) {
    if constexpr (std::is_same_v<T, std::string>) text = text ? text : &argument;
  }

  std::function<Result(Arguments...)> function_;
  const Kind kind_;
};

namespace DiriziDara {
struct NlsConnectGSInfo;
struct NlsRunningGames;
}  // namespace DiriziDara
namespace ptc {
class ArenaVideoListItemEntity;
class BalanceAction;
class GameShortVideoEntity;
class HomePageAd;
class InfoListItem;
class Region;
}  // namespace ptc

class Dialog;

/// The entries, one line each, by the subsystem that fills them.
namespace screens {

/// Opens what has this number in the service's data, with its parameters in JSON.
inline Entry<void(int action, const std::string& parameters)> GoAnyWhere("GoAnyWhere");

// Lobby
inline Entry<int()> requestRunningGame("requestRunningGame");
inline Entry<void(std::function<void()> done)> updateRegions("updateRegions");
/// The last measured speed in kbit/s; nothing for a region that isn't in the list.
inline Entry<std::optional<int>(int region)> regionSpeed("regionSpeed");
/// Asks what the account plays, watches and waits for.
inline Entry<void(std::function<void(const DiriziDara::NlsRunningGames&)> answer)> whetherAtQueue("whetherAtQueue");
/// Asks what these accounts play.
inline Entry<void(const std::vector<int>& accounts)> queryAccountStatus("queryAccountStatus");
/// The game server that was last held for the user.
inline Entry<DiriziDara::NlsConnectGSInfo()> lastConnectGSInfo("lastConnectGSInfo");
/// Asks the user whether to play there now.
inline Entry<void(Node* parent, const DiriziDara::NlsConnectGSInfo& server)> showConnectGS("showConnectGS");
/// Goes on here with what the account plays or watches on another device.
inline Entry<void(const DiriziDara::NlsRunningGames& games)> moveGameHere("moveGameHere");
/// Tells the user why they don't wait for the game now, and what can be done.
inline Entry<void(const DiriziDara::NlsRunningGames& games, int code, const std::string& message)> joinQueueFailed(
    "joinQueueFailed", ScreenEntry::tellsUser);
/// Reports a region's speed and keeps it; -1 for one that isn't known any more.
inline Entry<void(ptc::Region& region, int ping, int kbps)> sendTestResult("sendTestResult");

// Queues for a game, and for a battle in the arena's present game
inline Entry<void()> openQueue("openQueue");
inline Entry<void(int region, int regions)> showArenaWait("showArenaWait");

// On-screen controller
/// The service's default layout; empty until it has come.
inline Entry<std::string()> serviceControllerLayout("serviceControllerLayout");
/// The account has changed: its layouts are others.
inline Entry<void()> reloadControllerLayouts("reloadControllerLayouts");

// Welcome and login
/// The first screen of the client.
inline Entry<NorvaVirtualScene*()> createWelcomeScreen("createWelcomeScreen");
inline Entry<void(const std::string& message)> showRelogin("showRelogin", ScreenEntry::tellsUser);

enum class Registration { newAccount = 0, forgottenPassword = 3, bindVisitor = 4, bindVisitorAtLogin = 6 };
inline Entry<void(Registration)> openRegistration("openRegistration");

// Home page and games
inline Entry<NorvaVirtualScene*()> createHomeScreen("createHomeScreen");
inline Entry<NorvaVirtualScene*(int game)> createGameScreen("createGameScreen");
/// Asks whether to play it alone or with others, and joins its queue.
inline Entry<void(int game)> startArcadeGame("startArcadeGame", ScreenEntry::clicked);
inline Entry<void()> openSearch("openSearch", ScreenEntry::clicked);
// What runs and lies beside the home page from then on
inline Entry<void()> startPhoneHelper("startPhoneHelper");
/// Once for each start.
inline Entry<void()> stopPhoneHelper("stopPhoneHelper");
/// Tells above every screen what the account plays.
inline Entry<Node*()> createAccountStatus("createAccountStatus");
/// Tells above every screen of new messages.
inline Entry<Node*()> createChatNotice("createChatNotice");
inline Entry<Dialog*(const ptc::HomePageAd& advert)> createAdvert("createAdvert");

// Account, chat, sharing
/// The service has banned the account that wants in. From here the user can ask for the ban to be lifted.
inline Entry<void(const std::string& reason, const std::string& account)> showBanned("showBanned",
                                                                                     ScreenEntry::tellsUser);
inline Entry<void()> openChangePassword("openChangePassword");
inline Entry<void()> showChat("showChat", ScreenEntry::clicked);
inline Entry<bool(const Dialog* dialog)> isChat("isChat");
inline Entry<void(Node* parent, const std::string& title, const std::string& text, const std::string& picture,
                  const std::string& link)>
    showShare("showShare");

// Videos
inline Entry<void()> openMyShortVideos("openMyShortVideos");
inline Entry<void(const ptc::ArenaVideoListItemEntity& video)> playArenaVideo("playArenaVideo");
/// `type` 0: a video of its own; 1: of a competition.
inline Entry<void(const ptc::GameShortVideoEntity& video, int type)> playShortVideo("playShortVideo");

// Purchases
inline Entry<void(bool svipFirst)> showBuyVip("showBuyVip");

// Advertisements
/// What the service itself promotes.
inline Entry<void(const ptc::BalanceAction& promotion)> showPromotion("showPromotion");
inline Entry<void(int advertType, const std::string& picture, const std::string& text)> showVideoAdOffer(
    "showVideoAdOffer");
inline Entry<void(const std::string& json)> SetInfoListAdJson("SetInfoListAdJson");
/// The next advert for a place in a list; an empty one when there is none.
inline Entry<ptc::InfoListItem()> GetInfoAd("GetInfoAd");
inline Entry<void()> ShowVideoAd("ShowVideoAd");
inline Entry<void(int subType)> VideoAdAward("VideoAdAward");
inline Entry<void()> DownVideoAdApk("DownVideoAdApk");
inline Entry<void()> CloseVideoAd("CloseVideoAd");
inline Entry<void()> NoVideoAd("NoVideoAd");

// Settings
inline Entry<void()> showHideMenu("showHideMenu");
/// Takes the place of the screen on show.
inline Entry<void()> replaceWithCheckUpdate("replaceWithCheckUpdate");

}  // namespace screens

/// The screens that others ask about.
enum class ScreenKind {
  other,
  welcome,
  home,
  queue,
  rooms,
  observeList,
  game,
  saves,
  video,  ///< plays short videos
  webPage,
  checkUpdate,
  arena,
};

/// A screen of a kind of its own derives from this, too.
class ScreenOfKind {
 public:
  const ScreenKind kind;

 protected:
  explicit ScreenOfKind(ScreenKind kind) : kind(kind) {}
  virtual ~ScreenOfKind() = default;
};

ScreenKind kindOf(const NorvaVirtualScene* screen);
/// `other` while none is on show.
ScreenKind runningScreenKind();

// --- What belongs to a screen but is written from below.

/// The app was started for one game of a partner's account.
struct SingleGameStart {
  int gameId = -1;
  std::string account;
  std::string nickname;
};
inline SingleGameStart singleGameStart;

/// The user was asked whether to play on the game server that is held for them, and hasn't answered.
inline std::atomic<bool> gameServerOffered = false;

/// The account has changed so that the home page needs other tabs.
inline bool homeTabsOutdated = false;

/// What the chat knows of a partner, of a request or of a message that was sent: only some of it each time.
struct ChatMessageStatus {
  std::string name;        ///< the message's id
  std::string gamestatus;  ///< what the account plays
  int time = 0;            ///< of the last request, in seconds
  int extra = 0;
  int relation = 0;  ///< 0 none, 1 followed, 2 on the black list, 3 a fan, 4 friends
  int state = 0;     ///< of the account, 1: online; of the message, 0: sent, else why not
};

/// Port of the local HTTP server, which web pages call.
inline std::atomic<int> localServerPort{0};
/// A login with WeChat is under way: its dialog is open, and nobody has logged in. Only then does the local server take
/// what WeChat's page brings; it arrives as the event Global::WEB_A_GETWX_CODE_LOGIN.
inline std::atomic<bool> weChatLoginAwaited{false};
