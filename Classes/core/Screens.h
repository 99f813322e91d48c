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
/// what WeChat's page brings; it arrives as the event wechat_qrcode_login.
inline std::atomic<bool> weChatLoginAwaited{false};
