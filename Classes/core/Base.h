#pragma once

// The precompiled header puts it before every file of the target "client".

#include <glog/logging.h>

#include <functional>
#include <string>
#include <vector>

#include "Engine.h"

using namespace engine;
