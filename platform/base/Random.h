#pragma once

#include <random>

namespace engine {

/// The generator that everybody shares. Main thread only.
std::mt19937& randomGenerator();

/// Both ends included.
int randomInt(int low, int high);
float randomFloat(float low, float high);

}  // namespace engine
