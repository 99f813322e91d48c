#pragma once

#include "core/Base.h"

// What the game server calls the engine's keys. 0 for those that it doesn't know.

/// A Windows virtual key.
int EngineKey2DiriziDaraKey(int key);
/// The bit of a gamepad's button.
int EngineKey2DiriziDaraXinput(int key);

/// The on-screen controller's layout as long as the user has none of their own, as JSON.
std::string getDefaultVGCConfig();
