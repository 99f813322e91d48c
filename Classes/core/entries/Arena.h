#pragma once

// What others ask of the arena.

#include "core/Screens.h"

namespace screens {

inline Entry<void(int region, int regions)> showArenaWait("showArenaWait");

}  // namespace screens
