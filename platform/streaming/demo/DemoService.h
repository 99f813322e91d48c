#pragma once

#include <condition_variable>
#include <map>
#include <memory>
#include <mutex>
#include <thread>

#include "streaming/Service.h"
#include "streaming/demo/GameServers.h"
#include "streaming/demo/World.h"

namespace DiriziDara {

/// Stands behind a desktop run: a lobby with queues that move and games that others play, and its game servers.
class DemoService : public Service {
 public:
  /// How time passes, beside advance().
  enum class Pace {
    kStill,
    kReal,
    kHurried,  ///< queues move and later notices come 30 times as fast; seats are held longer, for a slow machine's
               ///< tests
  };

  explicit DemoService(demo::Scenery scenery = {}, Pace pace = Pace::kReal);
  ~DemoService() override;

  void start(std::shared_ptr<LobbyLink> link, const NlsConnect::Description& description) override;
  int request(LobbyLink& link, const LobbyRequest& request) override;
  void start(std::shared_ptr<GameLink> link, const GsConnect::Description& description) override {
    gameServers_.start(std::move(link), description);
  }
  void request(GameLink& link, const GameRequest& request) override { gameServers_.request(link, request); }
  demo::GameServers& gameServers() { return gameServers_; }

  /// The room in which somebody plays; a refusal when there is none.
  NlsRoomInfo roomOf(int accountId) {
    const std::lock_guard lock(mutex_);
    const NLSAccountStatus status = world_.status({accountId});
    return world_.room(accountId, status.accounts.empty() ? -1 : status.accounts.front().playing.gsId);
  }

  void setPace(Pace pace);
  void advance(double seconds);
  /// How others see a user from now on.
  void introduce(const demo::Scenery::Player& user);
  /// The user starts a game on another device, from where he may send it here.
  void playElsewhere(int accountId, int gameId, bool offerMove);
  /// Sends the notice to a user, if he is linked then.
  void push(int accountId, NlsNotify notice, double afterSeconds = 0);
  /// How battles end from now on, whatever the score.
  void setBattleResult(demo::Referee::Result result);
  /// Makes what is pushed when a battle ends. It is called under the service's lock.
  void describeBattles(std::function<std::string(demo::Referee::Result)> describe);
  /// Of the latest battle; one that was left is lost. Told once.
  demo::Referee::Result takeBattleResult();
  /// The teams that came with requests for a battle since the last call.
  std::vector<std::string> takeBattleTeams();

 private:
  class Desk;
  struct Notice {
    double secondsLeft;
    int accountId;
    NlsNotify notice;
  };

  // Under the lock.
  void pass(double seconds);
  void sendNotices(double secondsPassed);

  std::mutex mutex_;
  demo::World world_;
  std::map<int, std::shared_ptr<LobbyLink>> users_;  // by account
  std::vector<Notice> notices_;
  std::vector<std::string> battleTeams_;
  Pace pace_;
  std::condition_variable ended_;
  bool end_ = false;
  std::thread ticker_;
  demo::GameServers gameServers_{mutex_, world_, users_};  // last: its threads use the others
};

}  // namespace DiriziDara
