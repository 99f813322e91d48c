/*
 * Finds the best discount among a game's prices and decides whether a click starts the game or
 * opens its page.
 */
#include "catalog/games/Games.h"

#include <algorithm>

#include "Android/Apps.h"
#include "core/entries/Launch.h"
#include "core/screen/GoAnyWhere.h"
#include "core/text/NorvaLanguage.h"
#include "pay/Look.h"
#include "pay/Price.h"

int bestDiscount(const std::vector<ptc::chargepoint_entity>& prices) {
  int best = 0;
  // Gold and coins compete for one maximum: 10 and 30 in gold and 20 in coins give 30.
  for (const ptc::chargepoint_entity& price : prices)
    best = std::max({best, discountOf(price.get_raw_gold(), price.get_origin_gold()),
                     discountOf(price.get_raw_coin(), price.get_origin_coin())});
  return best;
}

std::string discountText(const std::vector<ptc::chargepoint_entity>& prices) {
  const int best = bestDiscount(prices);
  return best == 0 ? "" : discountText(best);
}

void openGame(int game, int category, const std::string& event) {
  // Returns before the statistics, so the event isn't sent for these games.
  if (isArcade(category)) return screens::startArcadeGame(game);
  if (!event.empty()) AnalyticsEvent(event);
  constexpr int gamePage = 1;
  GoAnyWhere(gamePage, sf(R"({"game_id":%d})", game));
}
