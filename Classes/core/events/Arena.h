#pragma once

#include "core/Events.h"

namespace events {

inline constexpr EventOf<> GAME_BATTLE_ROLE_CHOOSE_FINISH_CLOSE{"GAME_BATTLE_ROLE_CHOOSE_FINISH_CLOSE"};
/// A battle's result is about to show: nobody needs to be asked any more how to go on without one.
inline constexpr EventOf<> battleResultKnown{"battle result known"};
/// The arena's page of videos asks for all of them.
inline constexpr EventOf<> arena_video_list_scene_action{"arena_video_list_scene_action"};
// What was clicked, and is to have the focus when the user comes back.
inline constexpr EventOf<Widget*> last_focuse_widge{"last_focuse_widge"};
inline constexpr EventOf<Widget*> ENTER_ITEM{"ENTER_ITEM"};

}  // namespace events
