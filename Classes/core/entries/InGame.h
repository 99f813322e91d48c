#pragma once

// What others ask of the menus inside a game.

#include "core/Screens.h"

namespace screens {}  // namespace screens
