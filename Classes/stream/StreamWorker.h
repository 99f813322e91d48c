#pragma once

#include <memory>
#include <mutex>
#include <thread>

#include "Android/MediaDevices.h"
#include "core/events/Stream.h"
#include "core/threads/LockQueue.h"
#include "stream/StreamDescription.h"

/// The thread that starts a session's connections, one attempt after another, and keeps Global's game state or observe
/// state. Jobs of the background worker share it, and may outlive whoever started it.
class StreamWorker : public std::enable_shared_from_this<StreamWorker> {
 public:
  using Connection = std::shared_ptr<DiriziDara::GsConnect>;

  enum Command {
    formatKnown = 4683648,
    reconnect = 6541654,
    quit = 8282272,
    decodeError = 64987648,
    recreateVideo = 77665544,
  };

  /// Called on the main thread, and not after end().
  class Listener {
   public:
    virtual void onAttempt() = 0;
    virtual void onStartFailure(const StartFailure& failure) = 0;
    /// For the commands that concern the picture, unless their attempt is over by now.
    virtual void onVideoCommand(Command command, const Connection& connection) = 0;

   protected:
    ~Listener() = default;
  };

  StreamWorker(DiriziDara::I_GsNotify& notify, Listener& listener, I_Audio audio)
      : notify_(notify), listener_(&listener), audio_(std::move(audio)) {}

  // --- Main thread

  void start(const StreamDescription& description);
  /// Neither waits for the library. A quit holds whatever follows it.
  void restartSoon(const StreamDescription& description);
  void quitSoon(bool stopFlag);
  /// The lobby then gives the server away, unless the game ran there before.
  static void tellOfFailure(const StreamDescription& description, int code);
  /// Stops and waits; neither the notify nor the listener is called any more.
  void end();

  // --- Any thread

  /// Null before the first attempt and after end().
  Connection connection() const;
  void push(Command command) { queue_.push(command); }
  /// The last attempt is over.
  bool hasEnded() const { return ended_; }
  /// The game server has let the user in.
  void setOnline();
  /// The watcher has become a player.
  void takeSeat();

 private:
  void run();
  /// False after the last one.
  bool attempt();
  void fail(const StreamDescription& description, const DiriziDara::GsConnect::Result& result);
  /// Unless another attempt begins before.
  void tryAgainSoon(const Connection& failed);
  bool serveCommands(const Connection& connection);
  void stopConnection(bool flag, Command next);
  void setState(int state);
  void setStateLocked(int state);
  void tell(std::function<void(Listener&)> call);

  DiriziDara::I_GsNotify& notify_;
  Listener* listener_;  // main thread
  const I_Audio audio_;
  LockQueue<Command> queue_;
  std::thread thread_;
  std::atomic<bool> ended_ = false, stepsAway_ = false;

  mutable std::mutex mutex_;  // of all below
  Connection connection_;
  StreamDescription next_;
  bool quitting_ = false;
  bool watching_ = false;
  bool wasOnline_ = false;
  int state_ = 0;
};
