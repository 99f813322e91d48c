#pragma once

#include "core/Events.h"

namespace events {}  // namespace events
