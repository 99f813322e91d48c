#pragma once

// From an offer to a sale. Tiles and rows show offers; what the user chooses becomes a sale, once, at that moment.

#include <string>

#include "protocol/WebProtocol1.h"

/// Where something is sold: it decides what the user is offered when the balance is too low.
enum class SoldAt {
  screen,   ///< money for this very thing; tasks, where coins are missing
  inGame,   ///< the same above the running game; gold, where coins are missing
  balance,  ///< gold to recharge: whoever sells it hears only of purchases with the balance
  payment,  ///< nothing: this screen goes on to take money
};

/// What the user has chosen to buy, for what they were shown. Questions, purchases, bills and orders take it as it is.
struct Sale {
  int offer = 0;  ///< the service's id for it; 0 for what has none
  std::string name = {};
  int gold = 0, coin = 0;  ///< the price, in either currency
  int cents = 0;           ///< in money, if the service says; a gold is a cent
  int coupon = 0;          ///< the user's coupon that makes the price; 0 for none
  std::string couponTitle = {};
  int receiver = 0;  ///< a friend's account, for a gift
  int seconds = 0;   ///< of play time
  SoldAt at = SoldAt::screen;
  bool svipOnly = false;  ///< VIP doesn't open it, where a membership is asked for
};

/// How reports call the play time that is sold.
const char* periodOf(const Sale& sale);

/// Some lists name an offer by its `id` alone.
int idToBuy(const ptc::chargepoint_entity& offer);
/// In gold, after the service's best discount or the chosen coupon.
int priceToPay(const ptc::chargepoint_entity& offer);
/// The coupon that brings the offer to that price: the chosen one, else the first that does. Null for none.
const ptc::CouponEntity* couponInPrice(const ptc::chargepoint_entity& offer);

/// At the price that shows, with the coupon that makes it.
Sale saleOf(const ptc::chargepoint_entity& offer, SoldAt at = SoldAt::screen);
/// At the full price, without a coupon: for gifts, and where nothing else shows.
Sale plainSaleOf(const ptc::chargepoint_entity& offer, SoldAt at = SoldAt::screen);
