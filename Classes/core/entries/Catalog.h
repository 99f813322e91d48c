#pragma once

// What others ask of the home page and the games.

#include "core/Screens.h"

namespace screens {

inline Entry<NorvaVirtualScene*()> createHomeScreen("createHomeScreen");
inline Entry<NorvaVirtualScene*(int game)> createGameScreen("createGameScreen");
inline Entry<void()> openSearch("openSearch", ScreenEntry::clicked);

}  // namespace screens
