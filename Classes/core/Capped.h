#pragma once

// Sums of figures that come from outside, and so may be anything: they stop at the ends of their type.

#include <algorithm>
#include <climits>
#include <cstdint>

constexpr int capped(int64_t number) {
  return static_cast<int>(std::clamp<int64_t>(number, INT_MIN, INT_MAX));
}
constexpr int cappedSum(int64_t a, int b) {
  return capped(a + b);
}
constexpr int cappedDifference(int64_t a, int b) {
  return capped(a - b);
}
