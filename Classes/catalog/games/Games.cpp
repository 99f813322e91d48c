#include "catalog/games/Games.h"

#include <algorithm>

#include "Android/Advertisements.h"
#include "Android/Apps.h"
#include "core/Analytics.h"
#include "core/entries/Launch.h"
#include "core/screen/GoAnyWhere.h"
#include "core/text/NorvaLanguage.h"
#include "pay/Look.h"
#include "ui/focus/FocusManager.h"

/// Half a percent is rounded down.
static int discount(int before, int now) {
  if (before <= 0 || now < 0 || now >= before) return 0;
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
  const int best = bestDiscount(prices);
  return best == 0 ? "" : discountText(best);
}

void openAdvert(const Widget* item, const std::string& picture) {
  InfoAdAnalytics(2);
  ptc::InfoListItemTouch touch;
  if (FocusManager::getFocusMode() == FocusManager::FOCUS_MODE_TOUCH) {
    const Point down = item->getTouchBeganPosition(), up = item->getTouchEndPosition();
    touch.set_down_x(static_cast<int>(down.x));
    touch.set_down_y(static_cast<int>(down.y));
    touch.set_up_x(static_cast<int>(up.x));
    touch.set_up_y(static_cast<int>(up.y));
  }
  InfoItemClick(picture, touch.to_json());
}

void openGame(int game, int category, const std::string& event) {
  if (isArcade(category)) return screens::startArcadeGame(game);
  if (!event.empty()) AnalyticsEvent(event);
  constexpr int gamePage = 1;
  GoAnyWhere(gamePage, sf(R"({"game_id":%d})", game));
}
