#pragma once

#include "core/Events.h"

namespace events {

/// How far the building of a team is, for the guide of the first visit.
inline constexpr EventOf<int> firest_enter_step_action{"firest_enter_step_action"};
/// The large stars begin to gleam.
inline constexpr EventOf<> light_start_action{"light_start_action"};

/// Another playground or substitute was chosen.
inline constexpr EventOf<> update_playgroud_config{"update_playgroud_config"};
// The lists have come anew, in the place of the old ones.
inline constexpr EventOf<> refresh_playgroud_list{"refresh_playgroud_list"};
inline constexpr EventOf<> refresh_sub_list{"refresh_sub_list"};

/// The service refuses what the store offers: another device may have taken it.
inline constexpr EventOf<> ninjaStoreOutdated{"ninjaStoreOutdated"};

}  // namespace events
