#pragma once

// What others ask of the ninja cards and their store.

#include "core/Screens.h"

namespace ptc {
class gameentity;
class NinjaTeamConfig;
}  // namespace ptc
class Dialog;

namespace screens {

/// `NinjaStoreScene`
inline Entry<void(int game)> openNinjaStore("openNinjaStore");
/// `MyNinjaScene`
inline Entry<void(int game, int arena)> openMyNinjas("openMyNinjas");
/// `NinjaSelectRoleScene`. `team` 1: to build team A; 2: team B; 0: neither.
inline Entry<void(const ptc::gameentity& game, int team)> openNinjaTeamBuilding("openNinjaTeamBuilding");
/// Shows `NinjaTeamDialog`, which stays open after a choice: 0 the last team, 1 team A, 2 team B. `teams`
/// outlives it, and gets the playground and substitute that are chosen there.
inline Entry<void(Node* parent, ptc::NinjaTeamConfig& teams, const ptc::gameentity& game, int gameId,
                  std::function<void(int team, Dialog* dialog)> onChoice)>
    showNinjaTeams("showNinjaTeams");

}  // namespace screens
