#pragma once

#include "core/Events.h"

namespace events {

/// Whose rewarded video may be played: 1 the service's, 2 AdMob's, else none.
inline constexpr EventOf<int> encourage_video_rules{"encourage_video_rules"};
inline constexpr EventOf<> get_video_ad_award_success{"get_video_ad_award_success"};
inline constexpr EventOf<> no_video_ad{"no_video_ad"};

inline constexpr EventOf<> tasks_event_refreshtasklist{"tasks_event_refreshtasklist"};

}  // namespace events
