#pragma once

#include <vector>

#include "demo/Catalogue.h"

namespace ptc {
class chargepoint_entity;
}

// What play time costs.

namespace demo {

constexpr int kHour = 3600;
constexpr int kCoinsPerGold = 5;
constexpr int kHours[] = {1, 10, 100};

/// The offers of a game are numbered by it: game 7 has 71, 72 and 73.
int offerId(const Game& game, int index);
int goldPrice(const Game& game, int index);
std::vector<ptc::chargepoint_entity> offers(const Game& game);

}  // namespace demo
