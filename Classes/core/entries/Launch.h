#pragma once

// What others ask of the way into a game: queues, rooms, watching.

#include "core/Screens.h"

namespace DiriziDara {
struct NlsConnectGSInfo;
struct NlsRunningGames;
}  // namespace DiriziDara

namespace screens {

/// Asks the user whether to play there now.
inline Entry<void(Node* parent, const DiriziDara::NlsConnectGSInfo& server)> showConnectGS("showConnectGS");
/// Goes on here with what the account plays or watches on another device.
inline Entry<void(const DiriziDara::NlsRunningGames& games)> moveGameHere("moveGameHere");
inline Entry<void()> openQueue("openQueue");
/// Asks whether to play it alone or with others, and joins its queue.
inline Entry<void(int game)> startArcadeGame("startArcadeGame", ScreenEntry::clicked);

}  // namespace screens
