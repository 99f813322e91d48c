#pragma once

#include "core/Events.h"

namespace events {

inline constexpr EventOf<> account_convert_video{"account_convert_video"};

}  // namespace events
