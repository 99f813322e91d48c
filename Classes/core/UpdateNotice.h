#pragma once

#include "core/NorvaScene.h"

// How a newer client reaches the user: each screen that enters asks for it, once it is known one of them tells. Queues
// and games are left in peace.

/// For a new screen: reacts to the updater while the screen is on show.
void followUpdates(NorvaScene* screen);
/// For a screen that enters.
void checkUpdate(NorvaScene* screen);
