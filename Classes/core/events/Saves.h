/*
 * Declares the event that hands a save's record to listeners.
 */
#pragma once

#include "core/Events.h"

namespace ptc {
class saveinfo;
}

namespace events {

inline constexpr EventOf<ptc::saveinfo> update_save_remark_action{"update_save_remark_action"};

}  // namespace events
