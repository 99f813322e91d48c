#pragma once

#include "core/events/Stream.h"
#include "streaming/GameServerRecords.h"

class Dialog;
class GameLayer;
class GameSceneParam;
class RoomVoice;

/// All ways in which a session ends: the user leaves, the server kicks, the start fails, a lost link doesn't come back.
/// The first of them holds; after it the user can only leave.
class SessionEnding {
 public:
  /// Dialogs lie on the screen; `close` takes it off the stack.
  SessionEnding(Node& screen, GameSceneParam& session, GameLayer& layer, RoomVoice& voice, std::function<void()> close)
      : screen_(screen), session_(session), layer_(layer), voice_(voice), close_(std::move(close)) {}

  /// Stops the stream while the user waits, runs the function, and closes the screen.
  void leave(bool stepsAway, const events::AfterGame& after);
  void kicked(const DiriziDara::KickedReason& reason);
  void startFailed(const StartFailure& failure);
  void online();
  /// The user can only leave, or is leaving.
  bool isOver() const { return phase_ == Phase::over || phase_ == Phase::leaving; }

 private:
  enum class Phase { running, reconnecting, over, leaving };

  void enter(Phase phase);
  void wait(const std::string& text);
  void reconnect();
  /// True once there is nothing to wait for any more.
  bool watchReconnect();
  /// Says why, and offers to leave; after a battle also another one.
  void endWith(const std::string& message);

  Node& screen_;
  GameSceneParam& session_;
  GameLayer& layer_;
  RoomVoice& voice_;
  const std::function<void()> close_;
  Phase phase_ = Phase::running;
  double reconnectEnd_ = 0;  // by the clock: a timer of the screen would stand still below another one
  double watched_ = 0;       // when it was last looked at
  Dialog* waiting_ = nullptr;
  std::vector<events::AfterGame> after_;
};
