#pragma once

#include "ingame/menu/GameMenuItem.h"

/// What a watcher can do, from the top.
GameMenuItem::Rows observeMenuRows(GameSceneParam* session);

/// Of a UserProfile::VideoQuality; empty for any other number.
std::string VideoQualityToString(int quality);
