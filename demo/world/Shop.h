#pragma once

// What can be bought, whoever sells it, and the user's purse.

#include <functional>
#include <optional>

#include "demo/State.h"
#include "protocol/WebProtocol1.h"

namespace demo {

constexpr int kDay = 24 * 3600;
constexpr int kGoldPerYuan = 100;

struct Goods {
  ptc::chargepoint_entity offer;  ///< its name, `gold` and `coin`; without a price it isn't sold for that currency
  std::function<void(State&)> deliver;
  bool isOwned = false;  ///< for good: it can only be given to others
};

/// Knows the goods of one subsystem by their ids. `git grep addSeller` leads to those that are taken.
using Seller = std::optional<Goods> (*)(int id, const State& state);
/// From then on they are bought like all others, with the balance or with money. For the add...Actions() functions.
void addSeller(Seller seller);
std::optional<Goods> findGoods(int id, const State& state);

/// An offer at this price in gold, and in money.
ptc::chargepoint_entity offerOf(int id, const std::string& name, int gold, int seconds = 0);

/// Has the lobby tell the user of their balances and memberships.
void pushUser(const State& state);

struct Coupon {
  enum Kind { kForGoods = 1, kForGame = 2, kOffMembership = 3, kOffGame = 4, kForMod = 5, kOffAnything = 6 };
  enum Status { kUsable, kUsed, kExpired };

  int id;
  Kind kind;
  std::string title, description;
  std::vector<int> games = {};
  int saves = 0;  ///< in gold
  Status status = kUsable;

  /// It is changed for something; the others lower a price.
  bool exchanges() const { return kind == kForGoods || kind == kForGame; }
};
ptc::CardTickEntity cardOf(const Coupon& coupon, const State& state);

struct Purse {
  std::vector<Coupon> coupons = {
      {501, Coupon::kOffGame, "游戏立减 20 金币", "购买《云上渡口》时使用", {3}, 20},
      {502, Coupon::kOffGame, "周末立减 20 金币", "购买《云上渡口》或《深潮之下》时使用", {3, 9}, 20},
      {503, Coupon::kOffMembership, "会员立减 300 金币", "开通或续费会员时使用", {}, 300},
      {504, Coupon::kOffMembership, "新人立减 300 金币", "开通或续费会员时使用", {}, 300},
      {505, Coupon::kForGame, "《极光公路》畅玩券", "兑换 1 天游戏时间，也可以送给好友", {2}},
      {506, Coupon::kForGame, "解谜游戏任选券", "任选一款解谜游戏，畅玩 1 天", {5, 8, 27, 28}},
      {507, Coupon::kForGoods, "3 天 VIP 体验券", "兑换 3 天 VIP", {}},
      {508, Coupon::kForMod, "扩展优惠券", "购买扩展时使用", {}},
      {509, Coupon::kOffAnything, "开服纪念券", "购买任意商品时使用", {}, 50, Coupon::kExpired}};

  struct PointCard {
    int game;
    int64_t usedAt = 0;
  };
  /// A card's id is its place from 1.
  std::vector<PointCard> pointCards = {{7}, {1, std::time(nullptr) - 2 * kDay}};
  std::map<int, int64_t> fluxerUntil;  ///< by game

  struct Purchase {
    std::string name, kind;
    int gold, coin;
    int64_t time;
  };
  std::vector<Purchase> purchases;
};

/// Adds the user's coupons that are good for the offer, and the price with the best one.
void applyCoupons(ptc::chargepoint_entity& offer, const State& state);

struct Sale {
  int goods;
  bool byCoin = false;
  int coupon = -1;
  int receiver = -1;  ///< another player, for a gift
};
struct SaleResult {
  int code;
  const char* message;
};
/// Takes the price, delivers and tells the user; or refuses, and nothing has changed.
SaleResult sell(const Sale& sale, State& state);

/// For what isn't sold as goods: takes the price, notes it in the history and tells the user. False when the balance is
/// too low.
bool takePrice(State& state, const std::string& name, const std::string& kind, int price, bool byCoin = false);

/// Moves the end of a period on, from now if it has passed.
void extend(int64_t& until, int seconds);

}  // namespace demo
