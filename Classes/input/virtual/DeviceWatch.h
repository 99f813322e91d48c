#pragma once

#include "core/Base.h"

/// For what is there only for fingers: tells of each touch, and of each use of a keyboard or of a gamepad other than
/// the one on the screen. Takes none of them.
void watchDevices(Node* node, std::function<void()> touched, std::function<void()> keysUsed);
