/*
 * Turns slot numbers into distances along a rectangular loop, and distances into points on the
 * page, with slots 0, 5, 8 and 13 on the corners and a lap of 2 * 945 + 2 * 495 = 2880.
 */
#include "ninja/store/DartTrack.h"

#include <cmath>

namespace {
constexpr float left = 252, bottom = 302, width = 945, height = 495;
constexpr float across = 189, down = 165;  // from slot to slot
}  // namespace

Point GetPointSyncLine(float trackPosition) {
  // A negative place is not wrapped, so it stays on the run-up: slot -1 lies at -252, which is x
  // 0.
  const float s = trackPosition < 0 ? trackPosition : std::fmod(trackPosition, dartTrack::length);
  if (s < width) return {left + s, bottom + height};
  if (s < width + height) return {left + width, bottom + width + height - s};
  if (s < 2 * width + height) return {left + 2 * width + height - s, bottom};
  return {left, bottom + s - (2 * width + height)};
}

float GetDartLineSyncCard(int slot) {
  const auto n = static_cast<float>(slot);
  if (slot < 0) return left * n;
  if (slot <= 5) return across * n;
  if (slot <= 7) return width + down * (n - 5);
  if (slot <= 13) return width + height + across * (n - 8);
  return 2 * width + height + down * (n - 13);
}

float brakeDistance(float seconds) {
  return (dartTrack::speed - dartTrack::deceleration / 2 * seconds) * seconds;
}

float distanceToBrakePoint(float trackPosition, int slot) {
  // Braking covers 10368, or 3.6 laps. From 0 to slot 0 the remainder is therefore -1728 and the
  // answer 1152, and 1152 + 10368 makes 4 whole laps.
  const float brakePoint = GetDartLineSyncCard(slot) - brakeDistance(dartTrack::brakeSeconds);
  const float distance = std::fmod(brakePoint - trackPosition, dartTrack::length);
  return distance < 0 ? distance + dartTrack::length : distance;
}
