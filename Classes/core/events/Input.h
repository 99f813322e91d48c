#pragma once

#include "core/Events.h"

namespace events {

/// A gamepad has come, gone or changed its place.
inline constexpr EventOf<> JOYSTICKMANAGER_EVENTCUSCOMNAME{"JOYSTICKMANAGER::EVENTCUSCOMNAME"};

}  // namespace events
