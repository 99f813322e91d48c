#pragma once

// What others ask of the cloud saves.

#include "core/Screens.h"

namespace screens {}  // namespace screens
