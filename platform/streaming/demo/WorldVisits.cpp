// What the game servers do to the lobby's seats.

#include <algorithm>

#include "streaming/demo/World.h"

namespace DiriziDara::demo {

int World::arrive(int accountId, int gameId, Game_Mode mode, bool watching) {
  const auto seats = watching ? &Server::watchers : &Server::players;
  const auto seatIn = [&](Server& server) { return std::ranges::find(server.*seats, accountId, &Seat::accountId); };
  people_[accountId].user = true;

  // Extracting forgets the old server whatever follows, so one departure can be undone once at
  // most.
  auto last = departed_.extract(accountId);
  if (last && !find(accountId, seats) && last.mapped().game.gameId == gameId) {
    Server& left = last.mapped();
    const auto seat = seatIn(left);
    if (Server* running = find(left.gsId)) {
      sit(accountId, running->*seats, seat - (left.*seats).begin());
    } else if (seat != (left.*seats).end() && !watching) {
      // The copy from depart() still holds the seats as they were, so the server resumes under its
      // old gsId. A watcher can't bring back a closed server.
      servers_.push_back(std::move(left));
    }
  }
  if (!find(accountId, seats)) {
    lobby::JoinQueue game;
    game.gameId = gameId;
    game.gameMode = mode;
    // A watcher needs somebody to watch, so a made-up person gets the first seat.
    Server& server = start(1, game, {watching ? makePerson() : accountId});
    if (watching) sit(accountId, server.watchers);
  }

  Server& server = *find(find(accountId, seats)->gsId);
  seatIn(server)->heldUntil = 0;
  if (server.game.gameMode == kModeBattle)
    for (Seat& seat : server.players)
      if (seat.accountId < 0) seat = {makePerson()};
  return server.gsId;
}

std::vector<Occupant> World::occupants(int gsId) const {
  std::vector<Occupant> occupants;
  const Server* server = find(gsId);
  if (!server) return occupants;
  // Watchers are told with seat -1. Free seats match no person and are left out.
  for (const auto* seats : {&server->players, &server->watchers}) {
    for (int i = 0; i < std::ssize(*seats); ++i) {
      const auto entry = people_.find((*seats)[i].accountId);
      if (entry == people_.end()) continue;
      const auto& [id, person] = *entry;
      occupants.push_back({seats == &server->players ? i : -1, id, person.nickname, person.level, person.vipLevel,
                           person.svipLevel, playSeconds(*server)});
    }
  }
  return occupants;
}

// Whoever sits in seat 0 is the owner, and places are swapped: when the owner moves from seat 0 to
// a taken seat 2, the other player lands in seat 0 and becomes the owner. Others can pick free
// seats only.
bool World::changeSeat(const Visit& visit, int seat) {
  Server* server = find(visit.gsId);
  if (!server || seat < 0 || seat >= std::ssize(server->players)) return false;
  const bool owner = server->players.front().accountId == visit.accountId;
  if (server->players[seat].accountId >= 0 && !owner) return false;
  for (auto* seats : {&server->players, &server->watchers}) {
    const auto own = std::ranges::find(*seats, visit.accountId, &Seat::accountId);
    if (own == seats->end()) continue;
    if (seats == &server->watchers && !server->game.text2.empty()) return false;  // locked
    std::swap(*own, server->players[seat]);
    return true;
  }
  return false;
}

Venue::Refusal World::kick(const Visit& visit, int accountId) {
  Server* server = find(visit.gsId);
  if (!server || server->players.front().accountId != visit.accountId) return Venue::kNotOwner;
  if (accountId == visit.accountId) return Venue::kSelf;
  const auto seat = std::ranges::find(server->players, accountId, &Seat::accountId);
  // Free seats carry account -1, so a negative id would otherwise match one of them.
  if (accountId < 0 || seat == server->players.end()) return Venue::kNobodyThere;
  *seat = {};
  return Venue::kDone;
}

void World::admitGuest(const Visit& visit) {
  Server* server = find(visit.gsId);
  if (!server || server->players.front().accountId != visit.accountId || !server->game.text2.empty()) return;
  // A lone owner gets company whenever a seat is free; after that the last free seat stays open.
  // With four seats, free goes from 3 to 2 to 1, and then nobody else is let in.
  const auto free = std::ranges::count(server->players, -1, &Seat::accountId);
  const bool alone = free + 1 == std::ssize(server->players);
  if (free > (alone ? 0 : 1)) *std::ranges::find(server->players, -1, &Seat::accountId) = {makePerson()};
}

void World::depart(const Visit& visit) {
  Server* server = find(visit.gsId);
  if (!server) return;
  // The copy must be made before the seats are cleared, since arrive() looks up the user's old
  // seat in it.
  departed_.insert_or_assign(visit.accountId, *server);
  for (auto* seats : {&server->players, &server->watchers})
    for (Seat& seat : *seats)
      if (seat.accountId == visit.accountId) seat = {};
  closeEmptyServers();
}

}  // namespace DiriziDara::demo
