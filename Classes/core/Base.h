#pragma once

// Comes first in every file of the client.

#include <glog/logging.h>

#include <functional>
#include <string>
#include <vector>

#include "Engine.h"

using namespace engine;
