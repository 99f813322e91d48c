/*
 * Builds what can be bought and works out what a purchase brings. An offer's id tells what it is:
 * games use their own id and a last digit, memberships and packs have ranges of their own.
 * findOffer() takes such an id apart, builds the offer anew, so that prices come from one place,
 * and pairs it with a function. Nothing in `State` changes until that function is called with it.
 */
#include "demo/world/Offers.h"

namespace demo {

namespace {

using Offer = ptc::chargepoint_entity;

// A longer period costs fewer days than it lasts: a week is paid as 5 days, a month of 31 as 18.
struct Period {
  const char* name;
  int days;
  int paidDays;
};
constexpr Period kPeriods[] = {{"日卡", 1, 1}, {"周卡", 7, 5}, {"月卡", 31, 18}};

// A game's further offers, behind its three periods.
constexpr int kPointCard = 3, kFluxer = 4, kFluxerWithGame = 5;
// Game 40's last possible offer is 406, and added games start at 1000001, so these ranges are free
// as long as no game has an id from 900 to 912.
constexpr int kFirstMembership = 9000, kFirstPack = 9100;

/// The games that have the Fluxer mode.
bool hasFluxer(const Game& game) {
  // Goes by the full price: game 1 costs 60 and has the mode, though its discount brings the day
  // down to 42.
  return game.price >= 60;
}

Offer named(Offer offer, const char* shortName, const char* kind) {
  offer.set_show_name(shortName);
  offer.set_type_name(kind);
  return offer;
}

Offer extraOffer(const Game& game, int index) {
  const std::string name = std::string("《") + game.name + "》";
  const int id = offerId(game, index);
  if (index == kPointCard) return named(offerOf(id, name + "点卡", goldPrice(game, 1), 7 * kDay), "周点卡", "点卡");
  if (index == kFluxer) return named(offerOf(id, name + "超清日卡", 30, kDay), "超清日卡", "超清模式");
  // Cheaper than both apart: for game 1 it's 42 + 20 = 62 instead of 42 + 30 = 72.
  return named(offerOf(id, name + "日卡 + 超清模式", goldPrice(game, 0) + 20, kDay), "日卡 + 超清模式", "游戏时间");
}

std::optional<Goods> findOfGame(const Game& game, int index) {
  // Index -1 comes from an id that ends in 0. Without the Fluxer mode, the point card is the last
  // offer.
  if (index < 0 || index > (hasFluxer(game) ? kFluxerWithGame : kPointCard)) return {};
  const Offer offer = index < kPointCard ? offers(game)[index] : extraOffer(game, index);
  // Captures plain values, so the function doesn't depend on the game's place in memory. A point
  // card is only put into the purse and adds no time yet.
  return Goods{offer, [index, id = game.id, seconds = offer.get_deadline_time_increase()](State& state) {
                 if (index == kPointCard) return state.part<Purse>().pointCards.push_back({id});
                 // Together the two conditions sort the rest: 0 to 2 extend the game, 4 the Fluxer
                 // mode, 5 both.
                 if (index >= kFluxer) extend(state.part<Purse>().fluxerUntil[id], seconds);
                 if (index != kFluxer) extend(state.owned[id], seconds);
               }};
}

std::optional<Goods> findMembership(int id) {
  for (const Membership membership : {Membership::kVip, Membership::kSvip, Membership::kUpgrade})
    for (const Offer& offer : membershipOffers(membership))
      if (offer.get_id() == id)
        return Goods{offer, [membership, seconds = offer.get_deadline_time_increase()](State& state) {
                       if (membership != Membership::kVip) extend(state.svipUntil, seconds);
                       if (membership != Membership::kUpgrade) extend(state.vipUntil, seconds);
                       // VIP must not end before SVIP. An upgrade extends only the latter, so VIP
                       // is drawn along if it would run out sooner.
                       state.vipUntil = std::max(state.vipUntil, state.svipUntil);
                     }};
  return {};
}

std::optional<Goods> findPack(int id) {
  for (const Pack& pack : packs())
    for (const Offer& offer : offers(pack))
      if (offer.get_id() == id)
        return Goods{offer, [&pack, seconds = offer.get_deadline_time_increase()](State& state) {
                       for (const int game : pack.games) extend(state.owned[game], seconds);
                     }};
  return {};
}

}  // namespace

int offerId(const Game& game, int index) {
  // The last digit runs from 1 to 6: the month of game 7 is 73, and findOffer() gets back game 7
  // and index 2.
  return game.id * 10 + index + 1;
}

int goldPrice(const Game& game, int index) {
  // The division has to come last, as 70 / 100 alone would be 0 in integers. A week of game 1 is
  // 60 * 5 * 70 / 100 = 210. The index must be 0 to 2.
  return game.price * kPeriods[index].paidDays * (100 - game.discount) / 100;
}

std::vector<Offer> offers(const Game& game) {
  std::vector<Offer> offers;
  for (int i = 0; i < 3; ++i) {
    const Period& period = kPeriods[i];
    const int price = goldPrice(game, i);
    Offer& offer = offers.emplace_back(
        named(offerOf(offerId(game, i), std::string("《") + game.name + "》" + period.name, price, period.days * kDay),
              period.name, "游戏时间"));
    offer.set_origin_gold(game.price * period.paidDays);
    const int coins = i == 0 ? kCoinsPerGold : 0;  // only the single day is to be had for them
    offer.set_coin(price * coins);
    offer.set_raw_coin(price * coins);
    offer.set_origin_coin(offer.get_origin_gold() * coins);
  }
  return offers;
}

int gameOfPlayTime(int offer) {
  return offer < kFirstMembership && offer % 10 >= 1 && offer % 10 <= 3 ? offer / 10 : 0;
}

void describeOffers(const Game& game, const State& state, ptc::get_gameinfo::response::game& record) {
  record.get_chargepoints() = offers(game);
  // Only the three periods pass through the coupons; the point card and the Fluxer offers below
  // keep their prices.
  for (Offer& offer : record.get_chargepoints()) applyCoupons(offer, state);
  record.get_point_card() = {extraOffer(game, kPointCard)};
  record.set_forbid_gift(0);
  const Purse& purse = state.part<Purse>();
  record.set_have_point_card(std::ranges::any_of(
      purse.pointCards, [&](const Purse::PointCard& card) { return card.game == game.id && card.usedAt == 0; }));
  record.set_is_support_fluxer(hasFluxer(game));
  if (!hasFluxer(game)) return;
  record.get_fluxer() = {extraOffer(game, kFluxer)};
  record.get_fluxer_multi() = {extraOffer(game, kFluxerWithGame)};
  record.set_fluxer_desc("同时购买超清模式");
  const auto until = purse.fluxerUntil.find(game.id);
  // An entry remains after its time is over, so whoever had the mode once isn't offered the free
  // hour again. The lookup is by find(), which adds no entry.
  const bool hadIt = until != purse.fluxerUntil.end(), hasIt = hadIt && until->second > std::time(nullptr);
  record.set_allow_receive_fluxer(!hadIt);
  record.set_allow_receive_fluxer_desc("超清模式现在可以免费体验 1 小时");
  record.set_in_fluxer_level(hasIt);
  record.set_fluxer_expired(!hasIt);
  if (hadIt) record.set_fluxer_end_time(until->second);
}

std::vector<Offer> membershipOffers(Membership membership) {
  constexpr struct {
    const char* name;
    int type, goldAMonth;
  } kinds[] = {{" VIP", 6, 1500}, {" SVIP", 10, 2500}, {"升级", 11, 1000}};
  // The table's order has to match the enumeration's values, counted from 0.
  const auto& kind = kinds[static_cast<int>(membership)];
  std::vector<Offer> offers;
  for (const int months : {1, 3, 12}) {
    const int id = kFirstMembership + 10 * static_cast<int>(membership) + static_cast<int>(offers.size()) + 1;
    // Three months of SVIP are 2500 * 3 = 7500, less a tenth 6750, for 93 days.
    const int full = kind.goldAMonth * months, percent = months == 1 ? 100 : months == 3 ? 90 : 80;
    Offer& offer = offers.emplace_back(
        offerOf(id, std::to_string(months) + " 个月" + kind.name, full * percent / 100, months * 31 * kDay));
    offer.set_origin_gold(full);
    offer.set_type(kind.type);
    offer.set_type_name("会员");
  }
  return offers;
}

bool isMembership(int offer) {
  return offer >= kFirstMembership && offer < kFirstPack;
}

std::span<const Pack> packs() {
  // Each id listed must be in the catalogue, since offers() uses what findGame() returns without a
  // check for null.
  static const Pack all[] = {
      {1, "解谜礼包", "五款解谜游戏，一次畅玩。\n动动脑筋，和家人一起找答案。", {5, 8, 27, 28, 38}},
      {2,
       "聚会礼包",
       "十款适合一起玩的游戏。\n赛车、球赛、派对小游戏，人越多越热闹。",
       {2, 10, 16, 21, 22, 23, 24, 33, 34, 35}}};
  return all;
}

std::vector<Offer> offers(const Pack& pack) {
  std::vector<Offer> offers;
  for (int i = 0; i < 3; ++i) {
    int full = 0;
    // Adds up full prices, so the games' own discounts don't count. Pack 1 comes to 130 a day and
    // is sold for 6, 5 and 4 tenths: 78 for a day, 325 for a week, 936 for a month.
    for (const int game : pack.games) full += findGame(game)->price * kPeriods[i].paidDays;
    Offer& offer =
        offers.emplace_back(named(offerOf(kFirstPack + 10 * pack.id + i, std::string(pack.name) + kPeriods[i].name,
                                          full * (6 - i) / 10, kPeriods[i].days * kDay),
                                  kPeriods[i].name, "礼包"));
    offer.set_origin_gold(full);
  }
  return offers;
}

std::optional<Goods> findOffer(int id, const State&) {
  // A known game settles it: with a last digit that it doesn't offer the result is empty, and the
  // other ranges aren't tried.
  if (const Game* game = findGame(id / 10)) return findOfGame(*game, id % 10 - 1);
  return isMembership(id) ? findMembership(id) : findPack(id);
}

}  // namespace demo
