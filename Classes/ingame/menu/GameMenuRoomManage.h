#pragma once

#include "ingame/menu/GameMenuItem.h"

/// The row of a room game that opens chat, invitation, the room and its seats.
GameMenuItem* GameMenuRoomManage(GameSceneParam* session);
