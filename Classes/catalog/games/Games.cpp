#include "catalog/games/Games.h"

#include <algorithm>

#include "Android/Apps.h"
#include "core/entries/Launch.h"
#include "core/screen/GoAnyWhere.h"
#include "core/text/NorvaLanguage.h"

/// Half a percent is rounded down.
static int discount(int before, int now) {
  if (before <= 0) return 0;
  const float percent = 100 - static_cast<float>(now) / static_cast<float>(before) * 100;
  const int whole = static_cast<int>(percent);
  return whole + (percent * 10 - static_cast<float>(whole * 10) > 5 ? 1 : 0);
}

int bestDiscount(const std::vector<ptc::chargepoint_entity>& prices) {
  int best = 0;
  for (const ptc::chargepoint_entity& price : prices)
    best = std::max({best, discount(price.get_origin_gold(), price.get_raw_gold()),
                     discount(price.get_origin_coin(), price.get_raw_coin())});
  return best;
}

std::string discountText(const std::vector<ptc::chargepoint_entity>& prices) {
  const int rest = 100 - bestDiscount(prices);
  if (rest == 100) return "";
  // Chinese counts what is left to pay in tenths, other languages in percent.
  const std::string format = tr("game_discount_lab");
  return format.find("%d") == std::string::npos ? sf(format, static_cast<double>(rest) / 10) : sf(format, rest);
}

void openGame(const ptc::gameentity& game, const std::string& event) {
  constexpr int arcade = 2;
  if (game.get_category() == arcade) {
    screens::startArcadeGame(game.get_game_id());
    return;
  }
  AnalyticsEvent(event);
  constexpr int gamePage = 1;
  GoAnyWhere(gamePage, sf(R"({"game_id":%d})", game.get_game_id()));
}
