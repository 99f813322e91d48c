#pragma once

#include <map>
#include <memory>
#include <mutex>
#include <set>
#include <vector>

#include "streaming/Service.h"
#include "streaming/demo/Referee.h"
#include "streaming/demo/game/Till.h"
#include "streaming/demo/game/Venue.h"

namespace DiriziDara::demo {

class Session;
class World;

/// Runs a session for each link, and keeps the lobby's seats as they use them. Any thread.
class GameServers : Venue {
 public:
  /// The mutex guards the world and the users' links to the lobby.
  GameServers(std::mutex& mutex, World& world, const std::map<int, std::shared_ptr<LobbyLink>>& users);
  ~GameServers() override;

  void start(std::shared_ptr<GameLink> link, const GsConnect::Description& description);
  void request(GameLink& link, const GameRequest& request);

  /// For the sessions to come.
  void setTill(Till till);
  /// Ends all sessions and forgets the till; on return it is called no more.
  void close();

  Referee referee;  ///< under the lock

 private:
  std::vector<Occupant> occupants(const Visit& visit) override;
  bool changeSeat(const Visit& visit, int seat) override;
  Refusal kick(const Visit& visit, int accountId) override;
  void admitGuest(const Visit& visit) override;
  void tellTrialOver(const Visit& visit) override;
  bool judgeBattle(const Visit& visit, int lead) override;
  void depart(const Visit& visit) override;

  // Under the lock.
  void freeSeat(const Visit& visit);
  LobbyLink* lobbyOf(const Visit& visit) const;

  std::mutex& mutex_;
  World& world_;
  const std::map<int, std::shared_ptr<LobbyLink>>& users_;
  Till till_;
  std::vector<std::unique_ptr<Session>> sessions_;
  std::set<int> seated_;  // the numbers of the visits that hold their seat
  int visits_ = 0;
};

}  // namespace DiriziDara::demo
