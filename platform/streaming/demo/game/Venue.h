#pragma once

#include <string>
#include <vector>

namespace DiriziDara::demo {

struct Occupant {
  int seat;  ///< -1 for who watches
  int accountId;
  std::string nickname;
  int level, vipLevel, svipLevel;
  int playSeconds;
};

/// One user's place on one server.
struct Visit {
  int accountId, gsId;
  int number;  ///< a user who comes back makes another visit
};

/// What a game server asks of the lobby, which keeps the seats. From the game's thread.
class Venue {
 public:
  enum Refusal { kDone, kNotOwner, kNobodyThere, kSelf };

  virtual ~Venue() = default;
  virtual std::vector<Occupant> occupants(const Visit& visit) = 0;
  /// The owner may change places with anybody, all others take free seats only.
  virtual bool changeSeat(const Visit& visit, int seat) = 0;
  virtual Refusal kick(const Visit& visit, int accountId) = 0;
  /// A made-up player takes a seat, if the room is the user's, is open, and has one to spare.
  virtual void admitGuest(const Visit& visit) = 0;
  virtual void tellTrialOver(const Visit& visit) = 0;
  /// Hears by how many points the user leads in his battle. False while points don't count.
  virtual bool judgeBattle(const Visit& visit, int lead) = 0;
  virtual void depart(const Visit& visit) = 0;
};

}  // namespace DiriziDara::demo
