#pragma once

#include "core/Base.h"
#include "protocol/WebProtocol2.h"

/// Gets a game's record, from the service the first time and at once after that. Without a good reply the function gets
/// null.
void lookUpGame(Lifetime& owner, int game, std::function<void(const ptc::get_gameinfo::response*)> onReply);
