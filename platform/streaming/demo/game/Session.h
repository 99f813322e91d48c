#pragma once

#include <atomic>
#include <condition_variable>
#include <map>
#include <mutex>
#include <optional>
#include <thread>

#include "streaming/demo/game/Broadcast.h"
#include "streaming/demo/game/Till.h"
#include "streaming/demo/game/Venue.h"

namespace DiriziDara::demo {

/// A game server as one client sees it. It runs on a thread of its own until the link is over.
///
/// Frames follow the real time; trial and idle times follow engine::Clock.
class Session {
 public:
  /// Of paid items, the categories up to this one can be used. The next one never can.
  static constexpr int kUsableCategories = 2;
  static constexpr int kItemSeconds = 60;
  /// From the end of a trial to the end of the game.
  static constexpr int kSecondsToBuy = 120;

  /// The link has been answered.
  Session(std::shared_ptr<GameLink> link, const GsConnect::Description& description, Visit visit, Venue& venue,
          Till till);
  ~Session();

  const std::shared_ptr<GameLink> link;
  const Visit visit;

  /// Any thread; returns at once.
  void post(const GameRequest& request);
  /// Any thread; returns at once. The client is not kicked any more.
  void stop();
  /// Its thread asks nothing of the venue any more.
  bool hasEnded() const { return ended_; }

 private:
  void run();
  /// Nothing when the session is to end.
  std::optional<std::vector<GameRequest>> awaitFrame(Broadcast::Clock::time_point due);
  void noteEnd();
  void seatShips();
  void grant(Space::Power power, float seconds);
  void playFrame(float seconds);
  void everySecond();
  void watchTrial();
  void endItems();
  void followSeats();
  void sendPlayers();
  void announce(BroadcastPlayerChanged::Kind kind, const Occupant& who);
  const Occupant* find(int Occupant::*field, int value) const;
  int ownSeat() const;
  void end(KickedReason::Code code);

  void serve(const game::InsertCoin& request);
  void serve(const game::Kick& request);
  void serve(const game::ChangePos& request);
  void serve(const game::QueryBusiness& request);
  void serve(const game::UseBusiness& request);
  void serve(const game::SaveVideo& request);
  void serve(const game::VolumeChange& request);
  void serve(const game::QueryPlayers& request);

  const GsConnect::Description description_;
  Venue& venue_;
  const Till till_;

  // The thread's own
  Broadcast broadcast_;
  Space space_;
  Controls controls_;
  std::vector<Occupant> occupants_;
  int framesGone_ = 0;  // since a watcher has lost his seat
  Volume volume_{0, 0};
  const double since_;
  double lastInput_;
  std::optional<double> trialEnd_;
  bool trialOver_ = false;
  int guests_ = 0;
  std::map<int, double> itemEnds_;  // by the item, in the Clock's seconds
  int bytesFromClient_ = 0;

  std::mutex mutex_;
  std::condition_variable wake_;
  std::vector<GameRequest> requests_;
  bool stopping_ = false;
  std::atomic<bool> ended_ = false;
  std::thread thread_;
};

}  // namespace DiriziDara::demo
