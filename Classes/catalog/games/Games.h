#pragma once

#include "core/Base.h"
#include "protocol/WebProtocol1.h"

// What lists of games have in common.

/// The largest discount among a game's prices, in percent; 0 when there is none.
int bestDiscount(const std::vector<ptc::chargepoint_entity>& prices);
/// It as the user reads it; empty when there is none.
std::string discountText(const std::vector<ptc::chargepoint_entity>& prices);

/// What a click on a game does. The event tells the statistics from which list it came.
void openGame(int game, int category, const std::string& event);
template <class Record>
void openGame(const Record& game, const std::string& event) {
  openGame(game.get_game_id(), game.get_category(), event);
}
/// It starts at once, without a page.
inline bool isArcade(int category) {
  return category == 2;
}

/// A screenshot, or else its cover.
template <class Played>
const std::string& pictureOfPlayed(const Played& game) {
  return game.get_screenshot().empty() ? game.get_title_pic() : game.get_screenshot();
}
