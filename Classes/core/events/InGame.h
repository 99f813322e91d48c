#pragma once

#include "core/Events.h"

namespace events {

/// The in-game menu has opened.
inline constexpr EventOf<> gamescene_show_game_menu_action{"gamescene_show_game_menu_action"};
/// The strip of a room's players was clicked.
inline constexpr EventOf<> GAME_USER_STATUS_CLICK{"GAME_USER_STATUS_CLICK"};

}  // namespace events
