#pragma once

#include "core/screen/NorvaScene.h"

// How a newer client reaches the user: each screen that enters asks for it, once it is known one of them tells. Queues
// and games are left in peace.

struct UpdateNotice {
  static constexpr char dialogName[] = "update notice";
  inline static bool updateTipsShown = false;        ///< the user has answered: they are told once in a process
  inline static bool installWhenDownloaded = false;  ///< the user took the update before it had arrived
};

/// For a new screen: reacts to the updater while the screen is on show.
void followUpdates(NorvaScene* screen);
/// For a screen that enters.
void checkUpdate(NorvaScene* screen);
