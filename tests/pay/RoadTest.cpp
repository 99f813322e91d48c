/*
 * Walks a user from a game's page through a recharge and a purchase into the running game, once
 * for each kind of input. The price read from the card at the start is kept and compared at the
 * end with the charge and the gold left, so the steps depend on this order.
 */
#include "catalog/detail/GameDetailButtons.h"
#include "launch/start/DialogConnectGS.h"
#include "pay/PayTest.h"
#include "pay/buy/BuyGameSceneChargepointItem.h"
#include "streaming/demo/DemoService.h"

namespace {

using PayRoad = ByEachInput<PayTest>;
INSTANTIATE_FOR_EACH_INPUT(PayRoad);

TEST_P(PayRoad, WithoutTimeAndGoldTheUserRechargesBuysAndPlays) {
  ASSERT_TRUE(startWith(10));
  if (by == By::keys) client.pad(BUTTON_X);  // a game wants a gamepad to be there
  client.lobby->setPace(DiriziDara::DemoService::Pace::kHurried);
  ASSERT_TRUE(open(1, R"({"game_id":18})"));
  ASSERT_TRUE(choose(waitFor<GameDetailStartGameBtn>()));
  ASSERT_TRUE(choose(tr("room_no_time_buy")));

  ASSERT_TRUE(waitFor<BuyGameSceneChargepointItem>());
  auto* week = findShowing<BuyGameSceneChargepointItem>("周卡");
  const int shown = amountIn(week);
  EXPECT_EQ(week->getBuyButton()->getTitleText(), tr("buy_game_to_recharge_lab"));
  ASSERT_TRUE(choose(week->getBuyButton()));
  ASSERT_TRUE(waitForText("6.00 元"));
  settle();
  ASSERT_TRUE(choose(client.findByText("6.00 元")->getParent()));
  ASSERT_TRUE(waitFor([this] { return shows("600 金币"); }));
  payLastOrder();
  ASSERT_TRUE(choose(tr("back_lab")));
  press(Press::back, 2);
  settle();  // the offers are read anew

  // The card is looked up again because the offers were reloaded, so the earlier pointer must not
  // be relied on. Its button now sells instead of asking for a recharge.
  week = findShowing<BuyGameSceneChargepointItem>("周卡");
  ASSERT_EQ(week->getBuyButton()->getTitleText(), tr("buy_now_lab"));
  ASSERT_TRUE(choose(week->getBuyButton()));
  ASSERT_TRUE(choose(tr("test_skin_buy_confirm")));
  ASSERT_TRUE(choose(tr("gameinfo_startgame_lab")));
  ASSERT_TRUE(choose(waitFor<DialogConnectGS>() ? client.find<DialogConnectGS>()->getButton(0) : nullptr));
  ASSERT_TRUE(waitFor([] { return runningScreenKind() == ScreenKind::game; }));
  EXPECT_THAT(charged(), testing::ElementsAre(shown));
  // The 10 gold from the start and the 600 recharged make 610.
  EXPECT_EQ(gold(), 610 - shown);
}

}  // namespace
