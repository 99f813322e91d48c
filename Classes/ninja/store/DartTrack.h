#pragma once

// The track of the lucky draw: clockwise through the middles of the board's slots, measured from the upper left one.

#include "core/Base.h"

namespace dartTrack {
constexpr int slots = 16;
constexpr int launchSlot = -1;
constexpr float length = 2880;
constexpr float speed = 1440;
constexpr float deceleration = 100;
constexpr float brakeSeconds = speed / deceleration;
}  // namespace dartTrack

/// Where a place on the track lies on the page. Below 0 it is the run-up, left of the board.
Point GetPointSyncLine(float trackPosition);
float GetDartLineSyncCard(int slot);
inline Point slotPoint(int slot) {
  return GetPointSyncLine(GetDartLineSyncCard(slot));
}

/// How far a dart has come after braking for so long.
float brakeDistance(float seconds);
/// How far it has to fly on before it brakes, to come to rest on the slot. Less than a lap.
float distanceToBrakePoint(float trackPosition, int slot);
