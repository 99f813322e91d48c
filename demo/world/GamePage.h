#pragma once

#include <functional>

#include "demo/State.h"
#include "demo/world/Catalogue.h"
#include "protocol/WebProtocol2.h"

namespace demo {

class Actions;

/// What the user has done on the games' pages; tests change the records here.
struct GamePages {
  std::map<int, bool> favourites;
  std::map<int, ptc::CommentEntity> ownComments;  ///< by game
  std::function<void(ptc::get_gameinfo::response::game&)> changeRecord;
  bool mayInvite = false;
};

/// Adds to a game's record what its page shows.
void describePage(const Game& game, const State& state, ptc::get_gameinfo::response::game& record);
void addGamePageActions(Actions& actions);

}  // namespace demo
