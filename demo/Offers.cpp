#include "demo/Offers.h"

#include "protocol/WebProtocol1.h"

namespace demo {

int offerId(const Game& game, int index) {
  return game.id * 10 + index + 1;
}

int goldPrice(const Game& game, int index) {
  return game.price * kHours[index] * (10 - index) / 10 * (100 - game.discount) / 100;
}

std::vector<ptc::chargepoint_entity> offers(const Game& game) {
  std::vector<ptc::chargepoint_entity> offers;
  for (int i = 0; i < 3; ++i) {
    ptc::chargepoint_entity& offer = offers.emplace_back();
    const int price = goldPrice(game, i);
    offer.set_id(offerId(game, i));
    offer.set_chargepoint_id(offerId(game, i));
    offer.set_name(std::to_string(kHours[i]) + "小时");
    offer.set_status(1);
    offer.set_gold(price);
    offer.set_raw_gold(price);
    offer.set_origin_gold(price * 100 / (100 - game.discount));
    const int coins = i == 0 ? kCoinsPerGold : 0;  // only the single hour is to be had for them
    offer.set_coin(price * coins);
    offer.set_raw_coin(price * coins);
    offer.set_origin_coin(offer.get_origin_gold() * coins);
    offer.set_deadline_time_increase(kHours[i] * kHour);
  }
  return offers;
}

}  // namespace demo
