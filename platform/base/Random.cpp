/*
 * Draws numbers from one generator, seeded from the system's random device at first use.
 */
#include "base/Random.h"

namespace engine {

std::mt19937& randomGenerator() {
  static std::mt19937 generator{std::random_device{}()};
  return generator;
}

// `low` must not exceed `high`.
int randomInt(int low, int high) {
  return std::uniform_int_distribution(low, high)(randomGenerator());
}
float randomFloat(float low, float high) {
  return std::uniform_real_distribution(low, high)(randomGenerator());
}

}  // namespace engine
