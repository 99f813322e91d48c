#pragma once

#include <array>

#include "demo/State.h"

namespace ptc {
class Region;
}

namespace demo {

constexpr std::array kRegionNames = {"华北", "华东", "华南", "西部"};

/// One of the service's regions, which count from 1.
ptc::Region regionOf(int id, const State& state);

}  // namespace demo
