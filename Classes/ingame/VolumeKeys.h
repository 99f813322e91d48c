#pragma once

#include "core/Base.h"

/// While the device's volume keys are captured: a step, 1 or -1, when one is pressed, and more as long as it is held.
void onVolumeKeys(Node* node, std::function<void(int direction)> step);

/// One step of the media volume and the voice chat's. The device vibrates when both are at their end.
void stepVolumes(int direction);
