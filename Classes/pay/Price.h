#pragma once

// What an offer costs.

#include <optional>

#include "core/Sale.h"

using ChargePoint = ptc::chargepoint_entity;
using ChargePoints = std::vector<ptc::chargepoint_entity>;

ChargePoint withCoupon(ChargePoint item, const ptc::CouponEntity& coupon);
ChargePoint withoutCoupon(ChargePoint item);
/// Coupons are for the user's own purchases.
ChargePoint asGift(ChargePoint item);

/// Goes behind a price in gold: names the coupon that is spent with it, if one is.
std::string couponNote(const Sale& sale);

/// What the offer cost before, where that was more than it costs now; else 0.
int formerPrice(int origin, int price);
/// In whole percent; never below 0.
int discountOf(int price, int originalPrice);
/// The largest of a pack's offers.
int packDiscount(const ChargePoints& offers);

/// The play time that an offer brings: in days, or by the other text where that is less than one.
std::string timeOnOffer(int seconds, const char* inDays, const char* lessThanADay);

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
