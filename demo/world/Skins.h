#pragma once

#include <optional>
#include <set>

#include "demo/State.h"
#include "protocol/WebProtocol1.h"

namespace demo {

class Actions;

struct OwnSkins {
  std::set<int> owned = {1};
  std::string inUse = "default";
};

/// All that there are; their ids count from 1.
std::vector<ptc::skin> skins(const State& state);
/// Nothing for the built-in look.
std::optional<ptc::skin> skinInUse(const State& state);
ptc::chargepoint_entity skinOffer(int id, const State& state);
void addSkinActions(Actions& actions);

}  // namespace demo
