#pragma once

#include "protocol/WebProtocol1.h"

// What lists of games have in common.

/// The largest discount among a game's prices, in percent; 0 when there is none.
int bestDiscount(const std::vector<ptc::chargepoint_entity>& prices);
/// It as the user reads it; empty when there is none.
std::string discountText(const std::vector<ptc::chargepoint_entity>& prices);

/// What a click on a game does. The event tells the statistics from which list it came.
void openGame(const ptc::gameentity& game, const std::string& event);
