#pragma once

// What an offer costs.

#include <optional>

#include "protocol/WebProtocol1.h"

using ChargePoint = ptc::chargepoint_entity;
using ChargePoints = std::vector<ptc::chargepoint_entity>;

/// Some lists name an offer by its `id` alone.
int idToBuy(const ChargePoint& item);
/// In gold, after the service's best discount.
int priceToPay(const ChargePoint& item);
/// The coupon that brings the offer to that price: the chosen one, else the first that does. Null for none.
const ptc::CouponEntity* couponInPrice(const ChargePoint& item);
/// The offer as it is bought: at the price to pay, with the coupon that makes it and that coupon's money price.
ChargePoint asPriced(ChargePoint item);

ChargePoint withCoupon(ChargePoint item, const ptc::CouponEntity& coupon);
ChargePoint withoutCoupon(ChargePoint item);
/// Coupons are for the user's own purchases.
ChargePoint asGift(ChargePoint item);

/// In whole percent; never below 0.
int discountOf(int price, int originalPrice);
/// The largest of a pack's offers.
int packDiscount(const ChargePoints& offers);

/// What the gold that is missing for the offer is worth, in cents.
int getSpanPrice(const ChargePoint& item, int balance);
/// Without what is less than a cent.
int centsOf(double money);
/// "19.99"
std::string moneyText(double money);

/// What the user typed as an amount of gold to recharge.
struct CustomAmount {
  enum Verdict { accepted, noNumber, offUnit, notForSale } verdict;
  double money = 0;
};
CustomAmount readCustomAmount(const std::string& text, int unit, double goldPerMoney);
