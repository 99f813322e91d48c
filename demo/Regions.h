#pragma once

#include <array>

#include "demo/State.h"

namespace ptc {
class Region;
}

namespace demo {

constexpr std::array kRegionNames = {"华北", "华东", "华南", "西部"};

/// The games of the arena and of the card arena. All regions host their battles.
constexpr int kFightingGame = 10, kNinjaGame = 19;

/// One of the service's regions, which count from 1.
ptc::Region regionOf(int id, const State& state);

}  // namespace demo
