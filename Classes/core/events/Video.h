#pragma once

#include "core/Events.h"

namespace events {

inline constexpr EventOf<> account_convert_video{"account_convert_video"};
/// The user wants the bullet comment with this id deleted.
inline constexpr EventOf<int> del_danmaku{"del_danmaku"};
inline constexpr EventOf<> show_hide_danmuview_action{"show_hide_danmuview_action"};
/// One of the user's battle videos was renamed or deleted.
inline constexpr EventOf<> MY_ARENA_VIDEO_RELOAD{"MY_ARENA_VIDEO_RELOAD"};
/// The cell of the video centre that was clicked.
inline constexpr EventOf<Widget*> share_video_center{"share_video_center"};

}  // namespace events
