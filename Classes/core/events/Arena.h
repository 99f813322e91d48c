#pragma once

#include "core/Events.h"

namespace events {

inline constexpr EventOf<> GAME_BATTLE_ROLE_CHOOSE_FINISH_CLOSE{"GAME_BATTLE_ROLE_CHOOSE_FINISH_CLOSE"};

}  // namespace events
