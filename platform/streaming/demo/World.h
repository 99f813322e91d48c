#pragma once

#include <map>
#include <random>
#include <string>
#include <vector>

#include "streaming/LobbyRecords.h"
#include "streaming/LobbyRequests.h"
#include "streaming/demo/Scenery.h"
#include "streaming/demo/game/Venue.h"

namespace DiriziDara::demo {

enum Refusal : int {
  kAlreadyWaiting = 1,
  kAlreadyPlaying,
  kNoSuchRoom,
  kWrongPassword,
  kSeatTaken,
  kNotAllowed,
  kNoRegion
};

/// What the lobby knows: who waits, plays and watches where. Everything that it tells comes from here, so all of
/// its answers agree. Beside the users, made-up people keep queues and servers busy.
///
/// Time passes in advance() only. Not for several threads at once.
class World {
 public:
  /// What happened to a user while time passed.
  struct Change {
    enum Kind { kQueueMoved, kGotServer, kLostSeat };
    int accountId;
    Kind kind;
  };

  explicit World(Scenery scenery = {}, unsigned seed = 1);

  void enter(int accountId, const std::string& nickname);
  /// How others see a user.
  void describe(const Scenery::Player& user);
  std::vector<Change> advance(double seconds);
  /// Brings the queues' next turns nearer, and nothing else.
  void shortenWaits(double seconds);
  void holdSeatsLonger(double seconds);

  // Each result is 0 when done; else the request changes nothing, but that watch() has given up the old seat.
  int joinQueue(int accountId, const lobby::JoinQueue& request);
  void leaveQueue(int accountId, const std::vector<int>& regionIds);
  /// The user's start on the server that was held; without a connection the server is free again.
  void startResult(int accountId, int gsId, bool connected);
  int joinRoom(int accountId, const lobby::JoinRoom& request);
  int changeRoom(int accountId, int roomId, const std::string* name, const std::string* password);
  int watch(int accountId, int gsId);
  /// The user plays this game on another device.
  void playElsewhere(int accountId, int gameId);
  /// True when there was something to give up.
  bool abandonGame(int accountId);
  bool abandonWatching(int accountId);

  // For the game servers, as Venue tells.
  /// The server on which the user has a seat; without one he gets the last one back, or a new server.
  int arrive(int accountId, int gameId, Game_Mode mode, bool watching);
  std::vector<Occupant> occupants(int gsId) const;
  bool changeSeat(const Visit& visit, int seat);
  Venue::Refusal kick(const Visit& visit, int accountId);
  void admitGuest(const Visit& visit);
  void depart(const Visit& visit);

  NlsAllRegionStatus regions() const;
  NlsOneRegionDetail regionDetail(int regionId);
  NlsUserQueueInfo queueInfo(int accountId) const;
  /// The server that is held for the user, or that runs the user's game.
  NlsConnectGSInfo server(int accountId) const;
  NlsRunningGames runningGames(int accountId) const;
  NlsRoomList rooms(int regionId, int gameId) const;
  NlsRoomInfo room(int accountId, int roomId) const;
  /// The users in the room.
  std::vector<int> members(int roomId) const;
  NlsObservableGameList observableGames(int regionId, int gameId) const;
  NLSAccountStatus status(const std::vector<int>& accountIds) const;
  NlsArenaHallStatus arenaHall() const;

 private:
  struct Person {
    std::string nickname;
    int level = 1, vipLevel = 0, svipLevel = 0;
    bool user = false;
    std::string avatar = {}, motto = {};
    void describe(const Scenery::Player& now);
    int membership() const { return svipLevel > 0 ? 2 : vipLevel > 0; }
  };
  struct Waiting {
    int accountId;
    lobby::JoinQueue request;
  };
  struct Region {
    std::string name;
    std::vector<Waiting> queue;
    double nextTurn = 0;
  };
  /// A seat is held for its account up to a time, and taken once that is 0.
  struct Seat {
    int accountId = -1;
    double heldUntil = 0;
  };
  struct Server {
    int gsId;
    int regionId;
    lobby::JoinQueue game;
    double since, until;
    std::vector<Seat> players, watchers;
  };

  Scenery::Game game(int gameId) const;
  std::string gameName(int gameId) const { return game(gameId).name; }
  size_t seatCount(int gameId, int mode) const;
  /// Those who play the same room game or battle share a server; who watches finds a player of the game.
  void seatPlayers();
  int makePerson();
  lobby::JoinQueue makeGame();
  Region& region(int regionId);
  Server& start(int regionId, const lobby::JoinQueue& game, Seat first);
  std::vector<Change> takeTurn(int regionId, Region& region);
  /// Members come before the others.
  void order(Region& region);

  const Server* find(int gsId) const;
  Server* find(int gsId) { return const_cast<Server*>(std::as_const(*this).find(gsId)); }
  /// Where the account plays or watches.
  const Server* find(int accountId, std::vector<Seat> Server::*seats) const;
  bool leave(int accountId, std::vector<Seat> Server::*seats);
  /// Takes a free seat, the wanted one if there is such a one.
  bool sit(int accountId, std::vector<Seat>& seats, int wanted = -1);
  void closeEmptyServers();

  int random(int from, int to);
  int playSeconds(const Server& server) const { return static_cast<int>(now_ - server.since); }
  template <class User>
  std::vector<User> people(const std::vector<Seat>& seats) const;
  std::string livePicture(const Server& server) const;
  NlsRoomList::Room describeRoom(const Server& server) const;
  NlsObservableGameList::ObservableGame describeGame(const Server& server) const;
  NLSAccountStatus::GameStatus describeStatus(const Server* server) const;

  Scenery scenery_;
  double now_ = 0;
  std::minstd_rand random_;
  std::map<int, Person> people_;
  std::map<int, Region> regions_;
  std::vector<Server> servers_;
  std::map<int, Server> departed_;  // by account: the server as it was left, since a lost link is made anew
  int lastGsId_ = 1000;
  int lastPerson_ = 900000000;
};

}  // namespace DiriziDara::demo
