#pragma once

// What others ask of the running game.

#include "core/Screens.h"

namespace screens {}  // namespace screens
