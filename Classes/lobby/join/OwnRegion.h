#pragma once

// Some games run only in regions of their own.

#include "lobby/NLS.h"
#include "protocol/WebProtocol2.h"

/// Whether the game has none, or the user has chosen one of them before.
bool hasRegionFor(const ptc::get_gameinfo::response::game& game);
/// Tests them and has the user choose; one that is too slow won't do. At once for a game without.
void chooseOwnRegion(Node* owner, const ptc::get_gameinfo::response::game& game, std::function<void()> then);
/// Joins in the user's region, or in the one that they have chosen for such a game; without it they choose first.
void joinWhereItRuns(Node* owner, const ptc::get_gameinfo::response::game& game, const NLS::Join& join);
