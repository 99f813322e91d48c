/*
 * Works out what offers cost and how prices are told: copies of an offer with a coupon, without
 * one or as a gift, discounts, missing gold in cents and typed amounts. The functions keep no
 * state and leave the caller's objects unchanged. Computed cents pass through toInt, which bounds
 * them.
 */
#include "pay/Price.h"

#include <algorithm>
#include <charconv>
#include <cmath>

#include "core/text/Dates.h"
#include "core/text/NorvaLanguage.h"

namespace {
/// The service's figures may be anything.
int toInt(double value) {
  // The cast is undefined for a value that int can't hold; both bounds fit into 32 bits.
  return std::isfinite(value) ? static_cast<int>(std::clamp(value, -2e9, 2e9)) : 0;
}
}  // namespace

ChargePoint withCoupon(ChargePoint item, const ptc::CouponEntity& coupon) {
  item.set_user_coupon_id(coupon.get_user_coupon_id());
  item.set_buy_way("coupon");
  item.set_less_gold(coupon.get_gold());
  return item;
}

ChargePoint withoutCoupon(ChargePoint item) {
  item.set_user_coupon_id(-1);
  item.set_buy_way("gold");
  item.set_less_gold(item.get_gold());
  return item;
}

ChargePoint asGift(ChargePoint item) {
  item.set_buy_way("gold");
  item.set_less_gold(-1);
  return item;
}

std::string couponNote(const Sale& sale) {
  return sale.couponTitle.empty() ? "" : "，" + sale.couponTitle;
}

int formerPrice(int origin, int price) {
  return origin > std::max(price, 0) ? origin : 0;
}

int discountOf(int price, int originalPrice) {
  if (price < 0 || price >= originalPrice) return 0;
  // Rounds to the nearest percent, an exact half downwards: 1 instead of 3 gives 200 / 3, which is
  // 66 with a rest of 2, so 67. 64 bits keep the product from overflowing.
  const int64_t saved = (int64_t{originalPrice} - price) * 100;
  return static_cast<int>(saved / originalPrice + (saved % originalPrice * 2 > originalPrice));
}

int packDiscount(const ChargePoints& offers) {
  int largest = 0;
  for (const ChargePoint& offer : offers)
    largest = std::max(largest, discountOf(offer.get_raw_gold(), offer.get_origin_gold()));
  return largest;
}

std::string timeOnOffer(int seconds, const char* inDays, const char* lessThanADay) {
  constexpr int day = 86400;
  if (seconds <= 0) return "";
  return seconds < day ? sf(tr(lessThanADay), LongTime2hourStr(seconds)) : sf(tr(inDays), seconds / day);
}

int getSpanPrice(const ChargePoint& item, int balance) {
  if (item.get_gold() == 0) return 0;
  // 1000 cents for 100 gold are 10 each, so with a balance of 30 the missing 70 cost 700. Parts of
  // a cent are rounded up.
  const double centsPerGold = static_cast<double>(item.get_rmb()) / item.get_gold();
  return toInt(std::ceil(centsPerGold * (static_cast<double>(item.get_gold()) - balance)));
}

int centsOf(double money) {
  return toInt(money * 100 + 1e-6);  // 19.99 lies a hair below itself
}

std::string moneyText(double money) {
  return sf("%.2f", money);
}

CustomAmount readCustomAmount(const std::string& text, int unit, double goldPerMoney) {
  const char *begin = text.data(), *end = begin + text.size();
  // from_chars takes no plus sign, so one is skipped. "+-5" keeps its plus and is turned down as
  // no number.
  if (text.starts_with('+') && !text.starts_with("+-")) ++begin;
  int gold = 0;
  const auto [rest, error] = std::from_chars(begin, end, gold);
  if (error != std::errc() || rest != end) return {CustomAmount::noNumber};
  if (unit <= 0 || !(goldPerMoney > 0)) return {CustomAmount::notForSale};
  if (gold < unit || gold % unit != 0) return {CustomAmount::offUnit};
  return {CustomAmount::accepted, gold / goldPerMoney};
}
