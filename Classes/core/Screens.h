#pragma once

// What lower code asks of the screens above it, without knowing any of them.

#include <atomic>
#include <optional>

#include "core/Base.h"

/// A function that a subsystem further up provides.
class ScreenEntry {
 public:
  ScreenEntry(const ScreenEntry&) = delete;
  ScreenEntry& operator=(const ScreenEntry&) = delete;

  /// The names of all entries that nobody has filled.
  static std::vector<std::string> emptyOnes();

 protected:
  explicit ScreenEntry(const char* name);
  ~ScreenEntry();
  void reportEmpty() const;

 private:
  virtual bool isEmpty() const = 0;

  const char* const name_;
};

/// Called like the function itself, from wherever that allows. All are filled at start-up, on the main thread; a call
/// before that (Java may report early, a test may build one floor alone) is logged and gives the default value.
template <class Signature>
class Entry;

template <class Result, class... Arguments>
class Entry<Result(Arguments...)> final : public ScreenEntry {
 public:
  explicit Entry(const char* name) : ScreenEntry(name) {}

  Entry& operator=(std::function<Result(Arguments...)> function) {
    function_ = std::move(function);
    return *this;
  }

  Result operator()(Arguments... arguments) const {
    if (function_) return function_(std::forward<Arguments>(arguments)...);
    reportEmpty();
    return Result();
  }

 private:
  bool isEmpty() const override { return !function_; }

  std::function<Result(Arguments...)> function_;
};

// The entries stand in core/entries/, a header for each subsystem that fills them.
namespace screens {
/// Opens what has this number in the service's data, with its parameters in JSON.
inline Entry<void(int action, const std::string& parameters)> GoAnyWhere("GoAnyWhere");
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
  gamePage,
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
/// Closes the screen on show, but neither the home page nor the last one: nothing leads on from what may lie below.
void leaveScreen();

// --- What belongs to a screen but is written from below.

/// The app was started for one game of a partner's account.
struct SingleGameStart {
  int gameId = -1;
  std::string account;
  std::string nickname;
};
inline SingleGameStart singleGameStart;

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
/// what WeChat's page brings; it arrives as the event wechat_qrcode_login.
inline std::atomic<bool> weChatLoginAwaited{false};
