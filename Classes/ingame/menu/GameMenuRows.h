#pragma once

#include "ingame/menu/GameMenuItem.h"

/// What a player can do in a session of this kind, from the top.
GameMenuItem::Rows gameMenuRows(GameSceneParam* session);

// Watchers have these two as well.
GameMenuItem* GameMenuChatMessage();
GameMenuItem* GameMenuSaveVideo();

/// A row that only sends a request to the game scene.
GameMenuItem* requestRow(const std::string& title, const EventOf<>& request, float width = GameMenuItem::usualWidth);
