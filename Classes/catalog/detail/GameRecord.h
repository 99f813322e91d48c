#pragma once

#include "protocol/WebProtocol2.h"

/// All that the service knows of one game, and of the user's rights to it.
using GameRecord = ptc::get_gameinfo::response::game;
