#pragma once

#include "core/Events.h"

namespace events {

/// The tab's id.
inline constexpr EventOf<int> TO_HOME_TAB_ACTION{"TO_HOME_TAB_ACTION"};
inline constexpr EventOf<> HOMEPAGESCENE_UPDATE_INDEX_CONTENT{"HOMEPAGESCENE_UPDATE_INDEX_CONTENT"};
inline constexpr EventOf<> HOMEPAGE_REDDOT_UPDATE{"HOMEPAGE_REDDOT_UPDATE"};
inline constexpr EventOf<> HOMEPAGE_TAB_REDDOT_UPDATE{"HOMEPAGE_TAB_REDDOT_UPDATE"};
inline constexpr EventOf<> update_red_point{"update_red_point"};
inline constexpr EventOf<> infolist_update{"infolist_update"};

}  // namespace events
