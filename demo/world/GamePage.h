#pragma once

#include <functional>
#include <set>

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
  std::set<int> likedComments, reportedComments;
  bool mayInvite = false;
};

/// Adds what the user has said of a comment that `likes` others like.
inline void describeMarks(const State& state, int likes, ptc::CommentEntity& comment) {
  const GamePages& pages = state.part<GamePages>();
  comment.set_is_laud(pages.likedComments.contains(comment.get_id()));
  comment.set_is_report(pages.reportedComments.contains(comment.get_id()));
  comment.set_laud_num(likes + comment.get_is_laud());
}

/// Adds to a game's record what its page shows.
void describePage(const Game& game, const State& state, ptc::get_gameinfo::response::game& record);
void addGamePageActions(Actions& actions);

}  // namespace demo
