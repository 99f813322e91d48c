/*
 * Rewrites a value in a reply to one that the client doesn't know and checks what the user is then
 * told or shown. The rewriting is set up before the screen is opened, as it applies to the next
 * reply to that action. The last test needs no reply: it tries to buy an offer that has an id and
 * nothing else.
 */
#include "core/entries/Pay.h"
#include "core/text/NorvaLanguage.h"
#include "support/JavaCalls.h"
#include "support/WholeClientTest.h"

using testing::Contains;

namespace {

/// The service has grown since this client was made.
class NewerServiceTest : public WholeClientTest {
 protected:
  void replace(const std::string& action, const std::string& known, const std::string& unknown) {
    client.web.tamperNext(action, [=](std::string reply) {
      const size_t at = reply.find(known);
      // A reply that lacks the known text is emptied rather than passed on, so a case can't go on
      // with an unchanged reply.
      return at == std::string::npos ? "" : reply.replace(at, known.size(), unknown);
    });
  }
};

}  // namespace

TEST_F(NewerServiceTest, AKindOfLaterAddsLeadsToAWord) {
  const auto toasts = catchToasts();
  const struct {
    int screen;
    const char *action, *known, *unknown, *entry;
  } cases[] = {
      {39, "Fight/fight_hall", R"("room_type":0)", R"("room_type":7)", "赤砂拳场"},
      {39, "Fight/fight_hall", R"("fight_status":1)", R"("fight_status":7)", "赤砂拳场"},
      {47, "Coupon/coupon_center", R"("sub_type":3)", R"("sub_type":7)", "会员立减 300 金币"},
  };
  ASSERT_TRUE(loggedIn());
  for (const auto& [screen, action, known, unknown, entry] : cases) {
    // Two cases expect the same words, so a toast left from one would satisfy the next.
    toasts->clear();
    replace(action, known, unknown);
    ASSERT_TRUE(open(screen) && choose(entry)) << unknown;
    EXPECT_THAT(*toasts, Contains(tr("homepage_not_implement"))) << unknown;
    press(Press::back);
  }
}

TEST_F(NewerServiceTest, AWayToPayWithoutAPageIsLeftOut) {
  replace("payment/get_payment_methods", R"("payment_method":"norva_taobao")", R"("payment_method":"by_thought")");
  ASSERT_TRUE(open(8) && choose("兑换码"));
  EXPECT_FALSE(shows("官方商店"));
  EXPECT_TRUE(waitForText(tr("input_exchangecode_lab")));
}

TEST_F(NewerServiceTest, WhatNamesNoPriceAnyMoreIsNotBought) {
  const auto toasts = catchToasts();
  ASSERT_TRUE(loggedIn());
  ptc::chargepoint_entity offer;
  offer.set_chargepoint_id(71);
  // One toast for each of the two currencies makes the two expected below, and no purchase may
  // reach the service.
  for (const Currency currency : {Currency::gold, Currency::coin}) {
    screens::BuyChargePointUtils(saleOf(offer), nullptr, currency, nullptr);
    settle();
  }
  EXPECT_EQ(client.web.count("money/purchase"), 0);
  EXPECT_THAT(*toasts, Contains(tr("gameshop_notbuy")).Times(2));
}
