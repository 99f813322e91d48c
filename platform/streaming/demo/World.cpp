/*
 * Simulates the lobby's people, its regions with their queues, and servers with seats for players
 * and watchers, on a clock of its own. advance() frees seats whose time is over, closes servers
 * without players and then gives the regions their turns, in which the head of a queue is served;
 * it returns what users have to be told. Requests change queues and seats between these steps, and
 * the later methods turn the state into the lobby's records. Nothing here locks, so callers must
 * serialize their calls.
 */
#include "streaming/demo/World.h"

#include <algorithm>
#include <array>
#include <cmath>

namespace DiriziDara::demo {
namespace {

constexpr double kTurnSeconds = 3;   // a server becomes free in each region
constexpr double kHoldSeconds = 30;  // and waits so long for its user
constexpr double kGraceSeconds = 3;  // and a little longer than it says, for the way
// Also the mark of a server opened from the scenery: seatPlayers() and takeTurn() compare with it
// for equality.
constexpr double kForEver = 1e9;
constexpr int kWatchers = 20;
constexpr int kServers = 10;  // for made-up people, in each region

constexpr std::array kNames = {"Maple", "Otter", "Pixel", "Comet", "Willow", "Badger", "Echo", "Juniper"};

bool isRoom(int mode) {
  return mode == kModeRoom || mode == kModeRoomSaves;
}

constexpr const char* kHost = "demo";
constexpr int kPort = 7000;

}  // namespace

World::World(Scenery scenery, unsigned seed) : scenery_(std::move(scenery)), random_(seed) {
  for (int id = 1; id <= static_cast<int>(scenery_.regions.size()); ++id) region(id);
  seatPlayers();
}

void World::seatPlayers() {
  const auto open = [this](int gameId, int mode, int accountId) -> Server& {
    lobby::JoinQueue request;
    request.gameId = gameId;
    request.gameMode = static_cast<Game_Mode>(mode);
    // Creates region 1 even if the scenery names none, because the descriptions of a server look
    // its region up with at().
    region(1);
    Server& server = start(1, request, {accountId});
    // Set back by 10 to 100 minutes, so the game seems to have been running for a while.
    server.since -= random(600, 6000);
    server.until = kForEver;
    return server;
  };
  // Looks among the scenery's own servers and passes over the random ones that region() has
  // started.
  const auto find = [this](int gameId, int mode) {
    return std::ranges::find_if(servers_, [=](const Server& server) {
      return server.until == kForEver && server.game.gameId == gameId && server.game.gameMode == mode;
    });
  };
  // Takes the first free seat, which is one with account -1. When all are taken the account gets
  // none.
  const auto join = [](std::vector<Seat>& seats, int accountId) {
    if (const auto free = std::ranges::find(seats, -1, &Seat::accountId); free != seats.end()) *free = {accountId};
  };

  // Players are seated before any watcher, so a watcher finds his game wherever the two stand in
  // the list.
  for (const Scenery::Player& player : scenery_.players) {
    describe(player);
    if (player.gameId < 0 || player.watches) continue;
    // A mode with one seat gets a server for each player; in the others, players of the same game
    // and mode meet on one.
    const auto shared =
        seatCount(player.gameId, player.gameMode) > 1 ? find(player.gameId, player.gameMode) : servers_.end();
    shared != servers_.end() ? join(shared->players, player.id) : void(open(player.gameId, player.gameMode, player.id));
  }
  for (const Scenery::Player& player : scenery_.players)
    if (const auto server = find(player.gameId, kModeSingle); player.watches && server != servers_.end())
      join(server->watchers, player.id);
  for (const Scenery::Room& room : scenery_.rooms) {
    // The first person gets the first seat and so owns the room.
    Server& server = open(room.gameId, kModeRoom, makePerson());
    server.game.text1 = room.name;
    server.game.text2 = room.password;
    // Counts from 1, since open() has already seated the owner.
    for (int i = 1; i < room.players; ++i) join(server.players, makePerson());
  }
}

void World::playElsewhere(int accountId, int gameId) {
  lobby::JoinQueue request;
  request.gameId = gameId;
  start(1, request, {accountId});
}

// An id that the scenery lacks still gets a title, such as "Game 7", with one player and no
// membership needed.
Scenery::Game World::game(int id) const {
  const auto game = std::ranges::find(scenery_.games, id, &Scenery::Game::id);
  return game != scenery_.games.end() ? *game : Scenery::Game{id, "Game " + std::to_string(id), ""};
}

size_t World::seatCount(int gameId, int mode) const {
  // A room has two seats at least, even for a title with one player; a title with four gives four.
  return isRoom(mode) ? std::max(2, game(gameId).players) : mode == kModeBattle ? 2 : 1;
}

int World::random(int from, int to) {
  return std::uniform_int_distribution(from, to)(random_);
}

int World::makePerson() {
  const int id = ++lastPerson_;
  // One roll decides the membership, so nobody gets both: 0 gives an SVIP level, 1 a VIP level,
  // and 2 to 5 none.
  const int member = random(0, 5);
  people_[id] = {kNames[random(0, kNames.size() - 1)] + std::to_string(id % 1000), random(1, 60),
                 member == 1 ? random(1, 5) : 0, member == 0 ? random(1, 5) : 0};
  if (scenery_.stranger) people_[id].describe(scenery_.stranger(id));
  return id;
}

lobby::JoinQueue World::makeGame() {
  lobby::JoinQueue game;
  // The index is drawn from 0 to size - 1, so the scenery needs at least one game.
  const Scenery::Game& title = scenery_.games[random(0, scenery_.games.size() - 1)];
  game.gameId = title.id;
  // A title for several players that needs no VIP level becomes a room one time in three; the rest
  // are single games.
  game.gameMode = title.players > 1 && title.vipLevel == 0 && random(0, 2) == 0 ? kModeRoom : kModeSingle;
  return game;
}

// Creates a region when it is first asked for, with two to five people waiting and three games
// running. Later calls return the same one.
World::Region& World::region(int id) {
  auto [entry, isNew] = regions_.try_emplace(id);
  Region& region = entry->second;
  if (!isNew) return region;
  // Scenery ids count from 1, so id 1 has the name at index 0. An id outside the list is called by
  // its number.
  region.name = id > 0 && id <= static_cast<int>(scenery_.regions.size()) ? scenery_.regions[id - 1]
                                                                          : "Region " + std::to_string(id);
  // Counted from now, so a region that is created late doesn't catch up on turns from before.
  region.nextTurn = now_ + kTurnSeconds;
  for (int i = random(2, 5); i > 0; --i) region.queue.push_back({makePerson(), makeGame()});
  order(region);
  for (int i = 0; i < 3; ++i) {
    Server& server = start(id, makeGame(), {makePerson()});
    server.since -= random(60, 3000);
  }
  return region;
}

void World::enter(int accountId, const std::string& nickname) {
  // Someone who enters again keeps level and membership; the name alone is replaced.
  Person& person = people_[accountId];
  person.nickname = nickname;
  // Marks whom changes are reported to, and whose game runs on after its time.
  person.user = true;
}

// Replaces the whole person but carries the user mark over, so being described makes nobody a user
// and no user a made-up person.
void World::Person::describe(const Scenery::Player& now) {
  *this = {now.nickname, now.level, now.vipLevel, now.svipLevel, user, now.avatar, now.motto};
}

void World::describe(const Scenery::Player& user) {
  people_[user.id].describe(user);
  // The membership may have changed, and with it the place in the queues.
  for (auto& [id, region] : regions_) order(region);
}

void World::order(Region& region) {
  // Higher membership comes first. The sort has to be stable: equals keep the order in which they
  // came, and the crowd in joinQueue() relies on that.
  std::ranges::stable_sort(region.queue, std::greater(),
                           [this](const Waiting& waiting) { return people_[waiting.accountId].membership(); });
}

// Opens a server that ends in 10 to 60 minutes, with the given seat as its first.
World::Server& World::start(int regionId, const lobby::JoinQueue& game, Seat first) {
  Server server{++lastGsId_, regionId, game, now_, now_ + random(600, 3600), {first}, {}};
  // Fills up with free seats behind the first one; from here on the size is the number of seats.
  server.players.resize(seatCount(game.gameId, game.gameMode));
  server.watchers.resize(kWatchers);
  return servers_.emplace_back(std::move(server));
}

std::vector<World::Change> World::advance(double seconds) {
  now_ += seconds;
  std::vector<Change> changes;
  for (Server& server : servers_) {
    const auto isUser = [&](const Seat& seat) { return seat.accountId >= 0 && people_[seat.accountId].user; };
    // A game with a user among its players goes on after its time, until he leaves or loses the
    // seat.
    const bool over = server.until <= now_ && std::ranges::none_of(server.players, isUser);
    for (auto* seats : {&server.players, &server.watchers}) {
      for (Seat& seat : *seats) {
        // A deadline of 0 means that the seat isn't merely held. With a server that is over,
        // everybody goes, whatever the deadline.
        if (seat.accountId < 0 || (!over && (seat.heldUntil == 0 || seat.heldUntil > now_))) continue;
        if (isUser(seat)) {
          changes.push_back({seat.accountId, Change::kLostSeat});
        } else {
          // A made-up person is forgotten together with the seat. Whoever still sits or waits must
          // stay in people_, because the descriptions use at().
          people_.erase(seat.accountId);
        }
        seat = {};
      }
    }
  }
  // Before the turns, so closed servers no longer count against a region's limit.
  closeEmptyServers();

  for (auto& [id, region] : regions_) {
    // Catches up after a long step: with the next turn at 3, a step to 10 takes the turns of 3, 6
    // and 9.
    while (region.nextTurn <= now_) {
      region.nextTurn += kTurnSeconds;
      std::ranges::move(takeTurn(id, region), std::back_inserter(changes));
    }
  }
  return changes;
}

// Brings the turns closer without moving the clock, so deadlines and playing times stay as they
// are. Turns that become due are taken by the next advance().
void World::shortenWaits(double seconds) {
  for (auto& [id, region] : regions_) region.nextTurn -= seconds;
}

// Passes over deadlines of 0, which would otherwise turn a seat in use into a held one.
void World::holdSeatsLonger(double seconds) {
  for (Server& server : servers_)
    for (auto* seats : {&server.players, &server.watchers})
      for (Seat& seat : *seats)
        if (seat.heldUntil > 0) seat.heldUntil += seconds;
}

std::vector<World::Change> World::takeTurn(int regionId, Region& region) {
  // Keeps the queue from running empty, so front() below has somebody. Under six, one comes for
  // the one who goes: five become six and then five again. A longer queue shrinks by one.
  if (region.queue.size() < 6) region.queue.push_back({makePerson(), makeGame()});
  order(region);
  const Waiting next = std::move(region.queue.front());
  region.queue.erase(region.queue.begin());

  std::vector<Change> changes;
  if (people_[next.accountId].user) {
    // A user may wait in several regions; the first server that he gets ends his waiting in all of
    // them.
    for (auto& [id, other] : regions_)
      std::erase_if(other.queue, [&](const Waiting& waiting) { return waiting.accountId == next.accountId; });
    // Held for 33 s, while server() announces the 30 without the grace.
    start(regionId, next.request, {next.accountId, now_ + kHoldSeconds + kGraceSeconds});
    changes.push_back({next.accountId, Change::kGotServer});
  } else if (std::ranges::count_if(servers_, [=](const Server& server) {
               // Scenery servers don't count towards the ten, but those of users do. The limit
               // stops made-up people alone; a user gets his server above in any case.
               return server.regionId == regionId && server.until != kForEver;
             }) < kServers) {
    start(regionId, next.request, {next.accountId});
  } else {
    people_.erase(next.accountId);  // tired of waiting
  }
  // One has left the front, so the users who still wait here have a new place.
  for (const Waiting& waiting : region.queue)
    if (people_[waiting.accountId].user) changes.push_back({waiting.accountId, Change::kQueueMoved});
  return changes;
}

int World::joinQueue(int accountId, const lobby::JoinQueue& request) {
  if (const Server* held = find(accountId, &Server::players)) {
    const double until = std::ranges::find(held->players, accountId, &Seat::accountId)->heldUntil;
    // A seat in use, or held for more than one announced second longer, refuses the request. Held
    // until 133, it was announced until 130; from 129 on it is given up for the new request.
    if (until == 0 || until > now_ + kGraceSeconds + 1) return kAlreadyPlaying;
    leave(accountId, &Server::players);  // whose time is over has let it go, and this clock may run late
  }
  // One request at a time, though it may name several regions.
  const NlsUserQueueInfo info = queueInfo(accountId);
  if (!info.queues.empty() || !info.arenaQueues.empty()) return kAlreadyWaiting;
  const Person& user = people_[accountId];
  int queues = 0;
  for (int id : request.regionIds) {
    // Ids of 0 or less are skipped. If no other remains, the request ends in kNoRegion.
    if (id <= 0) continue;
    for (int i = game(request.gameId).crowd; i > 0; --i) {
      region(id).queue.push_back({makePerson(), request});
      Person& other = people_[lastPerson_];
      // Raised to the user's membership where it is lower. Since the crowd is pushed before him,
      // the stable sort then keeps all of it ahead, also of a member.
      if (other.membership() < user.membership()) other.vipLevel = user.vipLevel, other.svipLevel = user.svipLevel;
    }
    region(id).queue.push_back({accountId, request});
    order(region(id));
    ++queues;
  }
  return queues > 0 ? 0 : kNoRegion;
}

void World::leaveQueue(int accountId, const std::vector<int>& regionIds) {
  for (auto& [id, region] : regions_)
    if (std::ranges::find(regionIds, id) != regionIds.end())
      std::erase_if(region.queue, [&](const Waiting& waiting) {
        // The crowd leaves with the user. It is told by its title: made-up people who wait for a
        // game with a crowd count as such.
        const bool isCrowd = game(waiting.request.gameId).crowd > 0 && !people_[waiting.accountId].user;
        return waiting.accountId == accountId || isCrowd;
      });
}

void World::startResult(int accountId, int gsId, bool connected) {
  Server* server = find(gsId);
  if (!server) return;
  const auto seat = std::ranges::find(server->players, accountId, &Seat::accountId);
  // A result for a server that has closed, or a seat that is already gone, changes nothing.
  if (seat == server->players.end()) return;
  if (connected) {
    // Ends the holding: advance() takes back no seat without a deadline while the server runs.
    seat->heldUntil = 0;
  } else {
    leave(accountId, &Server::players);
  }
}

int World::joinRoom(int accountId, const lobby::JoinRoom& request) {
  Server* server = find(request.roomId);
  if (!server || !isRoom(server->game.gameMode)) return kNoSuchRoom;
  if (find(accountId, &Server::players)) return kAlreadyPlaying;
  // An open room has an empty password, and the request's has to be empty too.
  if (server->game.text2 != request.password) return kWrongPassword;
  return sit(accountId, server->players, request.seat) ? 0 : kSeatTaken;
}

// A null name or password leaves that one unchanged.
int World::changeRoom(int accountId, int roomId, const std::string* name, const std::string* password) {
  Server* server = find(roomId);
  if (!server || !isRoom(server->game.gameMode)) return kNoSuchRoom;
  if (server->players.front().accountId != accountId) return kNotAllowed;  // the first seat is the owner's
  if (name) server->game.text1 = *name;
  if (password) server->game.text2 = *password;
  return 0;
}

int World::watch(int accountId, int gsId) {
  Server* server = find(gsId);
  if (!server) return kNoSuchRoom;
  // An account watches one game at a time. The old place goes first, so it is lost even if the new
  // game has no room for another watcher.
  leave(accountId, &Server::watchers);
  return sit(accountId, server->watchers) ? 0 : kSeatTaken;
}

bool World::abandonGame(int accountId) {
  return leave(accountId, &Server::players);
}
bool World::abandonWatching(int accountId) {
  return leave(accountId, &Server::watchers);
}

const World::Server* World::find(int gsId) const {
  const auto server = std::ranges::find(servers_, gsId, &Server::gsId);
  return server != servers_.end() ? &*server : nullptr;
}

// The member pointer chooses between players and watchers, so one search serves both.
const World::Server* World::find(int accountId, std::vector<Seat> Server::*seats) const {
  const auto server = std::ranges::find_if(servers_, [&](const Server& server) {
    return std::ranges::find(server.*seats, accountId, &Seat::accountId) != (server.*seats).end();
  });
  return server != servers_.end() ? &*server : nullptr;
}

// Gives up the account's seat in the first server that has one, and closes the server if no player
// is left. False if there was no seat.
bool World::leave(int accountId, std::vector<Seat> Server::*seats) {
  const auto* server = find(accountId, seats);
  if (!server) return false;
  // The const search is reused for a change; servers_ itself isn't const in this method, so the
  // cast is allowed.
  auto& all = const_cast<Server*>(server)->*seats;
  *std::ranges::find(all, accountId, &Seat::accountId) = {};
  closeEmptyServers();
  return true;
}

bool World::sit(int accountId, std::vector<Seat>& seats, int wanted) {
  // A seat that exists is taken as wished or refused, without a substitute. Of four seats, 2 means
  // that very one, while -1 or 4 means the first free one.
  const bool exists = wanted >= 0 && wanted < static_cast<int>(seats.size());
  const auto seat = exists ? seats.begin() + wanted : std::ranges::find(seats, -1, &Seat::accountId);
  if (seat == seats.end() || seat->accountId >= 0) return false;
  *seat = {accountId, now_ + kHoldSeconds};
  return true;
}

// Players alone keep a server open; remaining watchers go with it. describeGame() depends on this,
// as it needs a player.
void World::closeEmptyServers() {
  std::erase_if(servers_, [](const Server& server) {
    return std::ranges::all_of(server.players, [](const Seat& seat) { return seat.accountId < 0; });
  });
}

NlsAllRegionStatus World::regions() const {
  NlsAllRegionStatus status;
  for (const auto& [id, region] : regions_) {
    NlsRegionStatus& one = status.regions.emplace_back();
    one.regionId = id;
    one.regionName = region.name;
    one.queueLength = static_cast<int>(region.queue.size());
    one.vipQueued = one.svipQueued = 0;
    for (const Waiting& waiting : region.queue) {
      const Person& person = people_.at(waiting.accountId);
      one.svipQueued += person.svipLevel > 0;
      // Somebody with both levels counts as SVIP alone, so the two numbers can be added.
      one.vipQueued += person.svipLevel == 0 && person.vipLevel > 0;
    }
  }
  return status;
}

// Not const, because a region that nobody has asked for yet is created here. Ids of 0 or less
// create nothing and get the default record.
NlsOneRegionDetail World::regionDetail(int regionId) {
  NlsOneRegionDetail detail;
  if (regionId <= 0) return detail;
  const Region& region = this->region(regionId);
  detail.code = 0;
  detail.regionId = regionId;
  detail.regionName = region.name;
  for (const Waiting& waiting : region.queue) {
    const Person& person = people_.at(waiting.accountId);
    auto& user = detail.first.emplace_back();
    user.accountId = waiting.accountId;
    user.nickname = person.nickname;
    user.avatar = person.avatar;
    user.motto = person.motto;
    user.gamePic = game(waiting.request.gameId).picture;
    user.vipLevel = person.vipLevel;
    user.svipLevel = person.svipLevel;
    user.gameMode = waiting.request.gameMode;
  }
  return detail;
}

NlsUserQueueInfo World::queueInfo(int accountId) const {
  NlsUserQueueInfo info;
  for (const auto& [id, region] : regions_) {
    const auto place = std::ranges::find(region.queue, accountId, &Waiting::accountId);
    if (place == region.queue.end()) continue;
    const lobby::JoinQueue& request = place->request;
    // Written again for each region in which the account waits; joinQueue() puts the same request
    // into all of them.
    info.gameInfo = {request.regionIds,
                     request.gameId,
                     gameName(request.gameId),
                     gameName(request.gameId),
                     request.gameMode,
                     request.payment,
                     request.saveId,
                     request.serialId,
                     request.flag,
                     request.packId,
                     request.inputDevice,
                     request.text1,
                     request.text2,
                     request.fightGameId,
                     request.text3,
                     request.roomType,
                     request.modId,
                     -1,
                     request.premiumLevel};
    // A battle's queue is reported by region alone, without a place or a length.
    if (request.gameMode == kModeBattle) {
      auto& queue = info.arenaQueues.emplace_back();
      queue.regionId = id;
      queue.regionName = region.name;
      continue;
    }
    auto& queue = info.queues.emplace_back();
    queue.regionId = id;
    queue.regionName = region.name;
    // The number of people ahead, so the first has 0. Third of five: position 2, and a queue
    // length of 4.
    queue.position = static_cast<int>(place - region.queue.begin());
    queue.queueLength = static_cast<int>(region.queue.size()) - 1;  // of the others
    queue.svipAhead = queue.vipAhead = 0;
    for (auto ahead = region.queue.begin(); ahead != place; ++ahead) {
      const Person& person = people_.at(ahead->accountId);
      queue.svipAhead += person.svipLevel > 0;
      queue.vipAhead += person.svipLevel == 0 && person.vipLevel > 0;
    }
  }
  return info;
}

// Describes the server on which the account has a player's seat, or gives the default record if
// there is none.
NlsConnectGSInfo World::server(int accountId) const {
  NlsConnectGSInfo info;
  const Server* server = find(accountId, &Server::players);
  if (!server) return info;
  const double heldUntil = std::ranges::find(server->players, accountId, &Seat::accountId)->heldUntil;
  const lobby::JoinQueue& game = server->game;
  info.regionId = server->regionId;
  info.gsId = server->gsId;
  info.gsHost = kHost;
  info.tcpPort = info.udpPort = kPort;
  // The wait leaves out the grace: held until 133, at 100 it says 30. During the grace it stays at
  // 1, since 0 stands for a seat without a deadline.
  info.svipWaitSeconds = info.vipWaitSeconds = info.waitSeconds =
      heldUntil > 0 ? std::max(1, static_cast<int>(std::lround(heldUntil - now_ - kGraceSeconds))) : 0;
  info.gameId = game.gameId;
  info.fightGameId = game.fightGameId;
  info.battleRoomType = game.roomType;
  info.gameMode = game.gameMode;
  info.payment = game.payment;
  info.inputDevice = game.inputDevice;
  info.saveId = game.saveId;
  info.serialId = game.serialId;
  info.flag = game.flag;
  info.roomName = game.text1;
  info.roomPassword = game.text2;
  info.c5 = game.text3;
  info.trialSerialId = game.modId;
  return info;
}

NlsRunningGames World::runningGames(int accountId) const {
  NlsRunningGames games;
  games.code = 0;
  games.runningGame = server(accountId);
  games.queueInfo = queueInfo(accountId);
  games.moveOffered = true;
  games.starting = games.stopping = games.moveResult = 0;
  // Without a watched game both fields keep their defaults.
  if (const Server* watched = find(accountId, &Server::watchers)) {
    games.watchedGame = describeGame(*watched);
    games.watchGs = {watched->gsId, kHost, kPort, kPort};
  }
  return games;
}

// Builds the users of different records that share the fields seat and nickname.
template <class User>
std::vector<User> World::people(const std::vector<Seat>& seats) const {
  std::vector<User> users;
  for (size_t i = 0; i < seats.size(); ++i) {
    if (seats[i].accountId < 0) continue;
    User& user = users.emplace_back();
    // The place on the server, not in this list: with seats 0 and 2 taken, the second entry says
    // 2.
    user.seat = static_cast<int>(i);
    user.nickname = people_.at(seats[i].accountId).nickname;
  }
  return users;
}

std::string World::livePicture(const Server& server) const {
  // The scenery's text is a prefix: server 12 appends "12.png" to it. If it is empty, there is no
  // picture.
  return scenery_.livePictures.empty() ? "" : scenery_.livePictures + std::to_string(server.gsId) + ".png";
}

NlsRoomList::Room World::describeRoom(const Server& server) const {
  NlsRoomList::Room room;
  room.roomId = server.gsId;
  room.game.gameId = server.game.gameId;
  room.game.gameName = gameName(server.game.gameId);
  const Scenery::Game title = game(server.game.gameId);
  room.game.titlePic = title.picture;
  room.game.livePic = livePicture(server);
  room.game.category = title.category;
  room.game.level = 0;
  room.game.vipLevel = title.vipLevel;
  room.game.svipLevel = title.svipLevel;
  // The seats that the server really has, which may be more than the title's players.
  room.game.maxPlayer = static_cast<int>(server.players.size());
  room.regionId = server.regionId;
  room.regionName = regions_.at(server.regionId).name;
  room.users = people<NlsRoomList::RoomUser>(server.players);
  room.roomName = server.game.text1;
  // Tells that there is a password, not which; room() gives it to the room's own players.
  room.hasPassword = !server.game.text2.empty();
  room.playSeconds = playSeconds(server);
  return room;
}

// A region or game of 0 or less stands for all of them.
NlsRoomList World::rooms(int regionId, int gameId) const {
  NlsRoomList list;
  list.code = 0;
  for (const Server& server : servers_)
    if (isRoom(server.game.gameMode) && (regionId <= 0 || server.regionId == regionId) &&
        (gameId <= 0 || server.game.gameId == gameId))
      list.rooms.push_back(describeRoom(server));
  return list;
}

NlsRoomInfo World::room(int accountId, int roomId) const {
  NlsRoomInfo info;
  info.roomId = roomId;
  const Server* server = find(roomId);
  if (!server || !isRoom(server->game.gameMode)) {
    info.code = kNoSuchRoom;
    return info;
  }
  info.code = 0;
  info.room = describeRoom(*server);
  // Watchers and strangers get the room without its password.
  if (find(accountId, &Server::players) == server) info.roomPassword = server->game.text2;
  return info;
}

// Players come first, then watchers; an unknown room has no members. Chat uses this both to admit
// the sender and to find the receivers.
std::vector<int> World::members(int roomId) const {
  std::vector<int> accounts;
  if (const Server* server = find(roomId))
    for (const auto* seats : {&server->players, &server->watchers})
      for (const Seat& seat : *seats)
        if (seat.accountId >= 0) accounts.push_back(seat.accountId);
  return accounts;
}

NlsObservableGameList::ObservableGame World::describeGame(const Server& server) const {
  NlsObservableGameList::ObservableGame game;
  // Used without a check below, so the server must have a player. The game goes by the name and
  // membership of the first one in seat order.
  const auto player = std::ranges::find_if(server.players, [](const Seat& seat) { return seat.accountId >= 0; });
  const Person& person = people_.at(player->accountId);
  game.gsId = server.gsId;
  game.gameId = server.game.gameId;
  game.nickname = person.nickname;
  game.gameName = gameName(server.game.gameId);
  game.gamePic = this->game(server.game.gameId).picture;
  game.livePic = livePicture(server);
  game.vipLevel = person.vipLevel;
  game.svipLevel = person.svipLevel;
  game.regionId = server.regionId;
  if (const auto region = regions_.find(server.regionId); region != regions_.end()) game.c4 = region->second.name;
  game.players = people<NlsRoomList::RoomUser>(server.players);
  game.watchers = people<NlsRoomList::RoomUser>(server.watchers);
  game.playSeconds = playSeconds(server);
  game.gameMode = server.game.gameMode;
  game.maxWatchers = kWatchers;
  return game;
}

// Negative numbers stand for all here, while 0 is compared like any other; rooms() takes 0 for all
// as well.
NlsObservableGameList World::observableGames(int regionId, int gameId) const {
  NlsObservableGameList list;
  list.code = 0;
  for (const Server& server : servers_)
    if ((regionId < 0 || server.regionId == regionId) && (gameId < 0 || server.game.gameId == gameId))
      list.games.push_back(describeGame(server));
  return list;
}

NLSAccountStatus::GameStatus World::describeStatus(const Server* server) const {
  NLSAccountStatus::GameStatus status;
  // Someone who plays or watches nothing gets the default record.
  if (!server) return status;
  const auto game = describeGame(*server);
  status.gameId = game.gameId;
  status.gameName = game.gameName;
  status.gamePic = game.gamePic;
  status.regions = {{server->regionId, regions_.at(server->regionId).name}};
  status.gameMode = game.gameMode;
  status.gsId = game.gsId;
  status.nickname = game.nickname;
  status.vipLevel = game.vipLevel;
  status.svipLevel = game.svipLevel;
  status.playSeconds = game.playSeconds;
  status.maxWatchers = game.maxWatchers;
  status.players = people<NLSAccountStatus::UserInfo>(server->players);
  status.watchers = people<NLSAccountStatus::UserInfo>(server->watchers);
  return status;
}

NLSAccountStatus World::status(const std::vector<int>& accountIds) const {
  NLSAccountStatus status;
  status.code = 0;
  for (int id : accountIds) {
    auto& account = status.accounts.emplace_back();
    account.accountId = id;
    // Being known is enough: made-up people are online until they are forgotten, and users from
    // the time they enter.
    account.online = people_.contains(id);
    account.playing = describeStatus(find(id, &Server::players));
    account.watching = describeStatus(find(id, &Server::watchers));
    const NlsUserQueueInfo queue = queueInfo(id);
    account.queuing.gameId = queue.gameInfo.gameId;
    account.queuing.gameName = queue.gameInfo.gameName;
    account.queuing.gameMode = queue.gameInfo.gameMode;
    for (const auto& one : queue.queues) account.queuing.regions.push_back({one.regionId, one.regionName});
    // Battle queues join the ordinary ones in one list, told apart by the game mode.
    for (const auto& one : queue.arenaQueues) account.queuing.regions.push_back({one.regionId, one.regionName});
  }
  return status;
}

NlsArenaHallStatus World::arenaHall() const {
  NlsArenaHallStatus hall;
  for (const auto& [id, region] : regions_) {
    // Five people waiting are enough: such a region gets 5, a quieter one 1.
    const bool hot = region.queue.size() > 4;
    hall.regions.push_back({id, -1, -1, hot ? 5 : 1});
  }
  return hall;
}

}  // namespace DiriziDara::demo
