/*
 * Works out what an offer costs and copies it into a Sale. priceToPay() settles the price,
 * couponInPrice() looks for the coupon that leads to it, and saleOf() puts both together.
 */
#include "core/Sale.h"

#include <algorithm>

const char* periodOf(const Sale& sale) {
  constexpr int day = 24 * 3600;
  // Only exact lengths count: 604800 seconds is a week, while 30 days is reported as "Day".
  return sale.seconds == 31 * day ? "Month" : sale.seconds == 7 * day ? "Week" : "Day";
}

int idToBuy(const ptc::chargepoint_entity& offer) {
  return offer.get_chargepoint_id() >= 1 ? offer.get_chargepoint_id() : std::max(offer.get_id(), 0);
}

int priceToPay(const ptc::chargepoint_entity& offer) {
  if (offer.get_less_gold() >= 1) return offer.get_less_gold();
  // A discounted price of 0 is believed only if a coupon really brings it to 0. With a full price
  // of 500, such a coupon gives 0; without one the price is 500.
  const bool isCovered = offer.get_less_gold() == 0 && offer.get_buy_way() == "coupon" &&
                         std::ranges::count(offer.get_coupon(), 0, &ptc::CouponEntity::get_gold) > 0;
  return isCovered ? 0 : offer.get_gold();  // else 0 stands for none
}

const ptc::CouponEntity* couponInPrice(const ptc::chargepoint_entity& offer) {
  if (offer.get_buy_way() == "gold") return nullptr;  // one that saves nothing isn't spent
  const ptc::CouponEntity* first = nullptr;
  for (const ptc::CouponEntity& coupon : offer.get_coupon()) {
    // A coupon's gold is the price that it leads to, not the amount it takes off. At a price of
    // 300, coupons of 400, 300 and 300 leave the last two: the chosen one wins, else the earlier.
    if (coupon.get_gold() != priceToPay(offer)) continue;
    if (coupon.get_user_coupon_id() == offer.get_user_coupon_id()) return &coupon;
    if (!first) first = &coupon;
  }
  return first;
}

Sale saleOf(const ptc::chargepoint_entity& offer, SoldAt at) {
  // Points into the offer's own list, so what the sale needs is copied out below.
  const ptc::CouponEntity* coupon = couponInPrice(offer);
  return {.offer = idToBuy(offer),
          .name = offer.get_name(),
          .gold = priceToPay(offer),
          .coin = offer.get_coin(),
          .cents = coupon ? coupon->get_rmb() : offer.get_rmb(),
          .coupon = coupon ? std::max(coupon->get_user_coupon_id(), 0) : 0,
          .couponTitle = coupon ? coupon->get_title() : "",
          .seconds = offer.get_deadline_time_increase(),
          .at = at};
}

Sale plainSaleOf(const ptc::chargepoint_entity& offer, SoldAt at) {
  // Starts from the discounted sale and takes back the four fields that a coupon can change.
  Sale sale = saleOf(offer, at);
  sale.gold = offer.get_gold();
  sale.cents = offer.get_rmb();
  sale.coupon = 0;
  sale.couponTitle = "";
  return sale;
}
