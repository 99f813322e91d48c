#pragma once

// What others ask of the arena.

#include "core/Screens.h"

namespace ptc {
class gameentity;
}

namespace screens {

/// `ArenaVideoScene`
inline Entry<void(int game)> openArenaVideos("openArenaVideos");
/// `GameChallengeVideoScene`
inline Entry<void(const std::string& type, int stage, const std::string& title)> openChallengeVideos(
    "openChallengeVideos");

/// `ArenaWaitDialog`, unless one stands. It names the first region, how many there are, and the game that is waited
/// for.
inline Entry<void(int region, int regions)> showArenaWait("showArenaWait");
/// The same for a game that the lobby has named.
inline Entry<void(int region, int regions, const std::string& gameShortName)> showArenaWaitFor("showArenaWaitFor");
/// `ArenaServerDialog` with the regions that host the game and are fast enough. It only stores the choice.
inline Entry<void(const ptc::gameentity& game)> showArenaRegions("showArenaRegions");

}  // namespace screens

/// From a battle's result until the next battle's layer is made. The game server's farewell is no news then.
inline bool gGameBattleResultOpend = false;
