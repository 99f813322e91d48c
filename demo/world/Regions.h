#pragma once

#include <map>
#include <memory>
#include <span>

#include "demo/SpeedServer.h"
#include "demo/State.h"

namespace ptc {
class Region;
}

namespace demo {

/// The games of the arena and of the card arena. The known regions host their battles.
constexpr int kFightingGame = 10, kNinjaGame = 19;

struct RegionSite {
  const char* name;
  Line line;
  enum { kKnown, kNew, kClosed } kind = kKnown;  ///< the user has measured the known ones before
};
/// Their ids count from 1.
std::span<const RegionSite> regionSites();
/// The members' games run in the first so many only.
constexpr int kMembersRegions = 2;

/// The part of the state that knows what the user has measured, and runs the servers for that.
struct Measurements {
  struct Result {
    int kbps, ping;
  };
  std::map<int, Result> reported;
  /// Each starts when its region is first named; a test may put its own here before that.
  std::map<int, std::shared_ptr<SpeedServer>> servers;
};

ptc::Region regionOf(int id, const State& state);

}  // namespace demo
