#pragma once

#include "core/Events.h"

/// What a speed test has measured, in milliseconds and kbit/s.
struct RegionResult {
  int region, ping, kbps;
};

enum class JoinOutcome { gameServer = 0, failed = 1, stillWaiting = 2 };

namespace events {

inline constexpr EventOf<JoinOutcome> NLS_JOINQUEUE_EVENTNAME{"NLS_JOINQUEUE_EVENTNAME"};

inline constexpr EventOf<RegionResult> SPEEDSCENE_SPEEDEVENTNAME{"SPEEDSCENE_SPEEDEVENTNAME"};
/// A speed test has ended.
inline constexpr EventOf<> SPEEDSCENE_UPDATE_LIST{"SPEEDSCENE_UPDATE_LIST"};

// The tooltip that tells what the account does.
inline constexpr EventOf<> GAMETOOLTIP_CLICKED{"GAMETOOLTIP_CLICKED"};
inline constexpr EventOf<> ACCOUNTSTATUSLAYER_MOVEGAME_DIALOG{"ACCOUNTSTATUSLAYER_MOVEGAME_DIALOG"};
inline constexpr EventOf<> ACCOUNTSTATUSLAYER_BATTLEMATCH_DIALOG{"ACCOUNTSTATUSLAYER_BATTLEMATCH_DIALOG"};

}  // namespace events
