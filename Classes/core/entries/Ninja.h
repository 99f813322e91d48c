#pragma once

// What others ask of the ninja cards and their store.

#include "core/Screens.h"

namespace screens {}  // namespace screens
