/*
 * Checks the arithmetic of prices, coupons and payments with tables of cases, calling the
 * functions directly without a running client. Offers are parsed from JSON like the service's
 * replies, then go through saleOf, paymentFor or termsOf. The streamed value after an expectation
 * names the case that failed.
 */
#include "pay/Price.h"

#include <gmock/gmock.h>

#include "pay/NinjaPictures.h"
#include "pay/recharge/RechargeScene.h"
#include "pay/recharge/phonecard/PhoneCards.h"

namespace {

// A parse error fails the test but doesn't stop it; the item is returned as far as it was read.
ChargePoint offer(const std::string& json) {
  ChargePoint item;
  EXPECT_TRUE(item.from_json(json)) << json;
  return item;
}

TEST(Sale, HasThePriceThatShowsAndTheCouponThatMakesIt) {
  // The text has no opening brace: each case's `more` is put in front and brings it. Coupons 2 and
  // 3 make the same gold price and differ by one cent, so the cents show which was taken.
  const std::string coupons = R"("id":5,"gold":100,"rmb":1000,"coupon":[{"gold":90,"user_coupon_id":1,"rmb":900},
      {"gold":80,"user_coupon_id":2,"rmb":800},{"gold":80,"user_coupon_id":3,"rmb":801},
      {"gold":0,"user_coupon_id":4,"rmb":0}]})";
  // A reduced price of 80 fits two coupons: the first wins unless user_coupon_id names the other.
  // At 90 the named coupon 3 doesn't fit, so coupon 1 is taken. At 70 none fits, and the 1000
  // cents stay. A less_gold of 0 means no reduction, except where buy_way is "coupon".
  const struct {
    const char* more;
    int gold, coupon, cents;
  } cases[] = {{R"({"less_gold":0,)", 100, 0, 1000},
               {R"({"less_gold":70,)", 70, 0, 1000},
               {R"({"less_gold":80,)", 80, 2, 800},
               {R"({"less_gold":80,"user_coupon_id":3,)", 80, 3, 801},
               {R"({"less_gold":90,"user_coupon_id":3,)", 90, 1, 900},
               {R"({"less_gold":80,"buy_way":"gold",)", 80, 0, 1000},  // the members' price: no coupon is spent
               {R"({"less_gold":0,"buy_way":"coupon",)", 0, 4, 0}};
  for (const auto& [more, gold, coupon, cents] : cases) {
    const Sale sale = saleOf(offer(more + coupons));
    EXPECT_EQ(std::tuple(sale.offer, sale.gold, sale.coupon, sale.cents), std::tuple(5, gold, coupon, cents)) << more;
    // The plain sale ignores every reduction, whatever the case adds.
    const Sale plain = plainSaleOf(offer(more + coupons));
    EXPECT_EQ(std::tuple(plain.gold, plain.coupon, plain.cents), std::tuple(100, 0, 1000)) << more;
  }
}

TEST(Sale, IsPaidWithGoldWhereThatIsWantedAndReaches) {
  using enum GoldMethod;
  // The price is 200 in gold and in cents. goldFirst takes the asked amount as it is, even 0, once
  // the balance falls short; goldIfEnough and money turn an asked 0 into the full 200 cents.
  const struct {
    GoldMethod method;
    int balance, asked;
    bool withGold;
    int cents;
  } cases[] = {{goldFirst, 200, 0, true, 0},         {goldFirst, 199, 1, false, 1},
               {goldFirst, 120, 80, false, 80},  // the balance reaches for the rest, but not for the price
               {goldFirst, 0, 0, false, 0},          {goldIfEnough, 200, 5, true, 0},
               {goldIfEnough, 199, 210, false, 210}, {goldIfEnough, 199, 0, false, 200},
               {money, 9000, 0, false, 200},         {money, 9000, 199, false, 199},
               {rest, 9000, 80, false, 80}};
  for (const auto& [method, balance, asked, withGold, cents] : cases) {
    const Payment payment = paymentFor({.offer = 1, .gold = 200, .cents = 200}, method, balance, asked);
    EXPECT_EQ(std::pair(payment.withGold, payment.cents), std::pair(withGold, cents))
        << static_cast<int>(method) << ' ' << balance << ' ' << asked;
  }
}

TEST(Price, OnlyAHigherPriceIsAFormerOne) {
  // Each row is origin, price and expected result; 0 means that there is no former price to show.
  const std::array<int, 3> cases[] = {{300, 200, 300}, {200, 200, 0}, {100, 200, 0}, {0, 5, 0}, {-1, 200, 0}};
  for (const auto& [origin, price, former] : cases) EXPECT_EQ(formerPrice(origin, price), former) << origin;
}

TEST(Price, DiscountsRoundUpAboveAHalf) {
  // 333 of 1000 is 66.7 percent off and gives 67, but 335 is exactly 66.5 and stays at 66. A
  // negative price, an origin of 0 or a price that isn't lower gives 0.
  const std::array<int, 3> cases[] = {{200, 300, 33}, {333, 1000, 67}, {336, 1000, 66}, {335, 1000, 66},
                                      {100, 100, 0},  {120, 100, 0},   {50, 0, 0},      {-1, 100, 0}};
  for (const auto& [price, origin, percent] : cases) EXPECT_EQ(discountOf(price, origin), percent) << price;
  // The offers save 20 and 25 percent; the pack shows the larger.
  EXPECT_EQ(
      packDiscount({offer(R"({"raw_gold":80,"origin_gold":100})"), offer(R"({"raw_gold":75,"origin_gold":100})")}), 25);
}

TEST(Price, MoneyIsCountedInWholeCents) {
  // 67 of 100 gold are missing in the first row: 999 * 67 / 100 is 669.33, which becomes 670. A
  // balance above the price gives a negative span, and an offer of 0 gold gives 0 instead of a
  // division by zero.
  const std::array<int, 4> spans[] = {{999, 100, 33, 670}, {500, 50, 49, 10}, {1000, 100, 150, -500}, {1000, 0, 5, 0}};
  for (const auto& [rmb, gold, balance, cents] : spans) {
    ChargePoint item;
    item.set_rmb(rmb);
    item.set_gold(gold);
    EXPECT_EQ(getSpanPrice(item, balance), cents) << rmb;
  }
  // The half cent of 12.345 is dropped, yet 19.99, which a double holds as slightly less, must not
  // fall to 1998.
  EXPECT_EQ(centsOf(12.345), 1234);
  EXPECT_EQ(centsOf(19.99), 1999);
  EXPECT_EQ(centsOf(HUGE_VAL), 0);
}

TEST(Price, ATypedAmountIsAWholeNumberOfUnits) {
  using enum CustomAmount::Verdict;
  // Zero and negative amounts are numbers, but no units for sale. One sign is allowed, and a
  // number too large for an int is none at all. A unit or rate of 0 means that nothing is sold
  // this way.
  const struct {
    const char* text;
    CustomAmount::Verdict verdict;
    int unit = 100;
    double rate = 10;
  } cases[] = {{"+1000", accepted},       {"150", offUnit},
               {"-100", offUnit},         {"0", offUnit},
               {"12a", noNumber},         {"", noNumber},
               {"99999999999", noNumber}, {"+-100", noNumber},
               {"100", notForSale, 0},    {"100", notForSale, 100, 0}};
  for (const auto& [text, verdict, unit, rate] : cases)
    EXPECT_EQ(readCustomAmount(text, unit, rate).verdict, verdict) << text;
  EXPECT_EQ(moneyText(readCustomAmount("1000", 100, 10).money), "100.00");
}

TEST(Price, AnOrderNamesItsOfferOrItsAmount) {
  // A chargepoint_id of 0 gives way to the id, and the sale's 1999 cents win over the price given
  // beside it.
  const OrderTerms byId =
      termsOf({.sale = saleOf(offer(R"({"chargepoint_id":0,"id":37,"rmb":1999})")), .price = "1.00"});
  EXPECT_EQ(byId.chargePoint, 37);
  EXPECT_EQ(byId.price, "19.99");
  // An offer without cents is named by its number alone.
  EXPECT_FALSE(termsOf({.sale = {.offer = 12}}).price);
  const OrderTerms plain = termsOf({.price = "6.00"});
  EXPECT_FALSE(plain.chargePoint);
  EXPECT_EQ(plain.price, "6.00");
}

TEST(PhoneCards, EachOperatorHasItsLengths) {
  // The pair of lengths must fit the operator as a whole: 15 goes with 19, not with 18. An
  // operator without known lengths, like 85, is not held to any.
  EXPECT_TRUE(hasCardLengths(14, 15, 19));
  EXPECT_FALSE(hasCardLengths(14, 15, 18));
  EXPECT_FALSE(hasCardLengths(13, 19, 18));
  EXPECT_TRUE(hasCardLengths(85, 0, 0));
}

TEST(NinjaPictures, WhatIsOutOfRangeHasTheHighestGroundAndNoSign) {
  // Level and type fall back separately: levels 7 and 0 both become 5, while the unknown type 3
  // only changes the ending to 172.
  EXPECT_EQ(GetNinjaBackground(7, NINJA_BACKGROUND_FULL), "image/ninja_background_level_5.png");
  EXPECT_EQ(GetNinjaBackground(0, static_cast<NinjaBackgroundType>(3)), "image/ninja_background_level_5_172.png");
  EXPECT_EQ(GetNinjaBackground(4, NINJA_BACKGROUND_200), "image/ninja_background_level_4_200.png");
  EXPECT_EQ(GetNinjaMateTypePic(3), "");
}

}  // namespace
