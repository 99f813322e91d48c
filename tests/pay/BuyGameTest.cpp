/*
 * Plays purchases through the screens and dialogs of the client against a demo service, then
 * checks what the user sees, what was requested and what was charged. A typical test opens a
 * screen with openBuyScreen or a dialog with sellInGame, reads the price that is shown, chooses
 * and confirms, and compares that price with charged(), lastRequest() and the balance. Two
 * balances matter: MyUser::getGold() is what the client believes, gold() what the service holds,
 * and some tests drive them apart on purpose. Faults, refusals and altered replies apply to the
 * next matching request, so they must be set before the press that sends it.
 */
#include <regex>

#include "core/NumberedActions.h"
#include "core/Utils.h"
#include "core/entries/Settings.h"
#include "core/events/Core.h"
#include "core/events/Pay.h"
#include "core/events/Stream.h"
#include "core/user/Balance.h"
#include "core/user/UserProfile.h"
#include "pay/PayTest.h"
#include "pay/buy/BuyChargePointItemLayout.h"
#include "pay/buy/BuyGameDialog.h"
#include "pay/buy/BuyGameRecommendListItem.h"
#include "pay/buy/BuyGameScene.h"
#include "pay/buy/BuyGameSceneChargepointItem.h"
#include "pay/buy/BuyPackageDialog.h"
#include "pay/buy/FirestShowBuyGameDialog.h"
#include "pay/buy/GiftSaveToFriendDialog.h"
#include "pay/recharge/ChannelRechargeScene.h"
#include "pay/recharge/GameMoneyDialog.h"
#include "pay/recharge/GameNoEnoughMoneyDialog.h"
#include "pay/recharge/RechargeScene.h"
#include "pay/recharge/RechargeSuccessScene.h"
#include "streaming/demo/DemoService.h"
#include "support/EarlyPress.h"
#include "support/JavaCalls.h"
#include "tasks/list/TasksScene.h"
#include "ui/Spending.h"
#include "ui/controls/CheckBoxItem.h"
#include "ui/dialog/LoadingDialog.h"
#include "ui/focus/FocusManager.h"

using namespace testing;

namespace {

// Game ids in the demo data. The offers of the first can be reduced by coupon 501; the second is
// also sold for point cards and with the fluxer mode. Tests that need neither use game 2.
constexpr int withCoupons = 3, withFluxer = 7;
// A gold, coin or point card purchase goes through this request. An order paid with money doesn't,
// so its tests expect a count of 0 here.
constexpr char purchase[] = "money/purchase";

class BuyGameTest : public PayTest {
 protected:
  // The result says whether the scene came up. Callers must assert it, because the rows they
  // dereference next exist only in that scene.
  bool openBuyScreen(int game, bool onLastTab = false) {
    screens::openBuyGame(gameRecord(game), onLastTab);
    const bool opened = waitFor<BuyGameScene>();
    settle();
    return opened;
  }
  // Searches anew at each call and gives null when no such row is showing, so it stays usable
  // after the rows have been rebuilt and can also prove that a row has gone.
  BuyGameSceneChargepointItem* row(const std::string& name) { return findShowing<BuyGameSceneChargepointItem>(name); }
  BuyChargePointItemLayout* tile(const std::string& name) { return findShowing<BuyChargePointItemLayout>(name); }
  // The comma runs settle() only after the button was found and pressed. True means that the press
  // was made, not that the purchase succeeded. Tests that must act while the request is still open
  // call choose() directly instead.
  bool confirm() { return choose(tr("test_skin_buy_confirm")) && (settle(), true); }

  /// Of the ways to pay with money when the balance is too low.
  bool payByWeChat() {
    if (!waitForText("微信支付")) return false;
    settle();
    // The label isn't what gets pressed: the first child of its parent is. This depends on the
    // order of the nodes in that layout.
    return choose(client.findByText("微信支付")->getParent()->getChildren().front().get());
  }

  // Opens the dialog that sells inside a game and leaves it ready for a press. The explainer is
  // switched off first, since it would otherwise lie above the offers and take the presses meant
  // for them.
  void sellInGame(int game) {
    UserProfile::setFirestShowBuyGameDialog(false);
    screens::GameBuyDialog(gameRecord(game).get_chargepoints(), false, true, false);
    settle();
    client.run(1);  // one press buys here, so the first second takes none
  }
};

using BuyGameWalk = ByEachInput<BuyGameTest>;
// Tests declared with TEST_P on BuyGameWalk run once for each kind of input and look at `by` where
// a step differs. Those declared with TEST_F run once, and set `by` themselves where the kind
// matters.
INSTANTIATE_FOR_EACH_INPUT(BuyGameWalk);

TEST_P(BuyGameWalk, ThePriceOfARowIsChargedOnceWithItsCoupon) {
  ASSERT_TRUE(openBuyScreen(withCoupons));
  lookAt("scene");
  // The expected charge is read from the row before buying, so the test holds for whatever price
  // the demo data gives. The same number must then leave the balance: 2680 - shown.
  const int shown = amountIn(row("周卡"));
  ASSERT_TRUE(choose(row("周卡")->getBuyButton()));
  lookAt("confirmation");
  ASSERT_TRUE(moveFocusTo(client.findByText(tr("test_skin_buy_confirm"))));
  client.key(KEY_ENTER);
  // The second Enter arrives before the first has been answered. ElementsAre(shown) below accepts
  // exactly one charge, so a purchase sent twice would fail there.
  client.key(KEY_ENTER);
  ASSERT_TRUE(waitForText(tr("buygame_success_tips")));
  settle();
  EXPECT_THAT(charged(), ElementsAre(shown));
  EXPECT_EQ(lastRequest(purchase).text("user_coupon_id"), "501");
  EXPECT_TRUE(waitFor([&] { return MyUser::getGold() == 2680 - shown; }));
  // The label ends with a space, which therefore belongs to the expected text.
  EXPECT_TRUE(shows(sf(tr("goldblance_less_lab"), 2680 - shown) + " "));
}

TEST_P(BuyGameWalk, AfterALostAnswerTheUserSeesWhatHeHasAndGoesOn) {
  ASSERT_TRUE(openBuyScreen(2));
  const int price = amountIn(row("日卡"));
  // The service carries out this purchase and only the answer is lost. That is why the balance is
  // lower by the price once the doubt has ended, although no success was reported.
  client.web.spoilNext(purchase, demo::Fault::LoseAnswer);
  ASSERT_TRUE(choose(row("日卡")->getBuyButton()));
  ASSERT_TRUE(choose(tr("test_skin_buy_confirm")));
  ASSERT_TRUE(waitForText(tr("spending_answer_lost")));
  settle();
  client.run(31);  // by then the doubt has ended in any case
  ASSERT_TRUE(waitFor([] { return !spending::isInDoubt(); }));
  EXPECT_EQ(MyUser::getGold(), 2680 - price);
  ASSERT_TRUE(choose(tr("common_sure")));
  // Agreeing must clear away the confirmation along with the message, or the row below couldn't be
  // pressed again.
  EXPECT_FALSE(client.find<Dialog>());
  ASSERT_TRUE(choose(row("日卡")->getBuyButton()));
  ASSERT_TRUE(confirm());
  // Two equal charges are right here: the first belongs to the purchase whose answer was lost, the
  // second to the one the user then made deliberately.
  EXPECT_THAT(charged(), ElementsAre(price, price));
}

TEST_F(BuyGameTest, APurchaseThatIsAnsweredBelowTheHomePageLeavesThatOpen) {
  ASSERT_TRUE(openBuyScreen(withCoupons));
  // Keeps the purchase unanswered until endFaults(), which leaves time to go to the home page in
  // between.
  client.web.spoilNext(purchase, demo::Fault::Stall);
  ASSERT_TRUE(choose(row("周卡")->getBuyButton()));
  ASSERT_TRUE(choose(tr("test_skin_buy_confirm")));
  ASSERT_TRUE(open(20));
  ASSERT_TRUE(waitFor([] { return runningScreenKind() == ScreenKind::home; }));
  client.web.endFaults();
  // The fallen balance proves that the purchase has gone through. Without this wait the two checks
  // below would pass merely because nothing had happened yet.
  ASSERT_TRUE(waitFor([&] { return MyUser::getGold() < 2680; }));
  settle();
  EXPECT_FALSE(client.findByText(tr("buygame_success_tips")));
  EXPECT_EQ(runningScreenKind(), ScreenKind::home);
}

TEST_F(BuyGameTest, ACouponThatWasOnlyProposedIsNotSpent) {
  ASSERT_TRUE(openBuyScreen(withCoupons));
  ASSERT_TRUE(choose(row("日卡")->getBuyButton()));
  // The buy button of the row proposes the coupon. Cancelling has to drop that choice, so that the
  // purchase made below through the coupon list carries no coupon id.
  ASSERT_TRUE(choose(tr("common_cancel")));
  ASSERT_TRUE(choose(pictureButton("use_coupont_btn_normal.png", row("日卡"))));
  lookAt("coupons");
  // This tile stands for buying without a coupon, so the amount in it is the price expected in
  // charged().
  const int shown = amountIn(findShowing<Tile>(tr("not_use_cart_tick_lab")));
  client.web.tamperNext(purchase, [](const std::string& reply) {
    // `$&` puts the matched text back, and the new member follows directly behind the brace. No
    // comma is added, so this suits a reply whose content is empty: "content":{} becomes
    // "content":{"gain_coupon":{...}}.
    return std::regex_replace(reply, std::regex(R"("content":\{)"),
                              R"($&"gain_coupon":{"title":"购物有礼","coupon":[{}]})");
  });
  ASSERT_TRUE(choose(tr("not_use_cart_tick_lab")));
  // The purchase closes the scene, so the news of the gained coupon has to appear on whatever lies
  // beneath it.
  EXPECT_TRUE(waitUntilGone<BuyGameScene>());
  EXPECT_THAT(charged(), ElementsAre(shown));
  EXPECT_FALSE(lastRequest(purchase).fields.contains("user_coupon_id"));
  EXPECT_TRUE(waitForText("购物有礼")) << "on the screen that is left";
}

TEST_F(BuyGameTest, ACouponThatCoversThePriceLeavesNothingToPay) {
  const int full = gameRecord(withCoupons).get_chargepoints()[0].get_gold();
  // Coupon 501 is made to save the whole price, which leaves full - full = 0. It must happen
  // before the screen opens, because the row takes its price from what is read then.
  service([full](demo::State& state) {
    std::ranges::find(state.part<demo::Purse>().coupons, 501, &demo::Coupon::id)->saves = full;
  });
  ASSERT_TRUE(openBuyScreen(withCoupons));
  EXPECT_EQ(amountIn(row("日卡")), 0);
  ASSERT_TRUE(choose(pictureButton("use_coupont_btn_normal.png", row("日卡"))));
  // The title still speaks of 20 gold: it is a text of its own and doesn't follow the changed
  // saving.
  ASSERT_TRUE(choose("游戏立减 20 金币"));
  EXPECT_TRUE(waitUntilGone<BuyGameScene>());
  // A price of 0 must still be sent as a purchase with its coupon. The service then gives the game
  // and leaves the balance at 2680.
  EXPECT_EQ(lastRequest(purchase).number("user_coupon_id"), 501);
  EXPECT_EQ(gold(), 2680);
  EXPECT_TRUE(owns(withCoupons));
}

TEST_F(BuyGameTest, ACouponThatWasSpentElsewhereGoesFromThePrice) {
  ASSERT_TRUE(openBuyScreen(withCoupons));
  const int reduced = amountIn(row("周卡"));
  // The coupons are used up after the screen has read its prices, so the row still shows the
  // reduced one when it is pressed.
  service([](demo::State& state) {
    for (demo::Coupon& coupon : state.part<demo::Purse>().coupons) coupon.status = demo::Coupon::kUsed;
  });
  // The first round must end without a sale, since the user agreed to a price that no longer
  // holds. By the second round the screen has the full price and the same presses buy.
  for (const bool sold : {false, true}) {
    ASSERT_TRUE(choose(row("周卡")->getBuyButton()));
    ASSERT_TRUE(confirm());
    EXPECT_EQ(shows(tr("buygame_success_tips")), sold);
  }
  const int full = gameRecord(withCoupons).get_chargepoints()[1].get_gold();
  EXPECT_GT(full, reduced);
  // One charge for two attempts: the first cost nothing, and the second cost the full price rather
  // than the reduced one.
  EXPECT_THAT(charged(), ElementsAre(full));
}

TEST_F(BuyGameTest, EveryRowSellsAtThePriceThatItShows) {
  // A copy of the record, altered below and handed straight to the screen. The service knows
  // nothing of these prices, and no purchase in this test is allowed to succeed.
  ptc::get_gameinfo::response::game record = gameRecord(withFluxer);
  ptc::CouponEntity coupon;
  coupon.set_gold(90);
  coupon.set_user_coupon_id(501);
  coupon.set_title("立减");
  // Both getters give references, so the loop changes the first point card and the first fluxer
  // offer inside the record itself.
  for (auto* offers : {&record.get_point_card(), &record.get_fluxer_multi()}) {
    ChargePoint& offer = offers->front();
    offer.set_gold(100);
    offer.set_less_gold(90);
    offer.set_buy_way("coupon");
    offer.get_coupon() = {coupon};
  }
  // 95 lies between the reduced price of 90 and the full one of 100. A client that compared the
  // balance with 100 would report a lack of money and send no purchase.
  ASSERT_TRUE(startWith(95));  // enough for that price only
  // The first element is spelled out as a std::pair to fix the type of the list; the braces of the
  // second convert to it.
  for (const auto& [tab, name] : {std::pair{"buy_with_cardpoint_lab", "周点卡"}, {"buy_with_fluxer_lab", "超清日卡"}}) {
    screens::openBuyGame(record, false);
    ASSERT_TRUE(waitFor<BuyGameScene>());
    settle();
    ASSERT_TRUE(choose(tr(tab)));
    if (tab == std::string("buy_with_cardpoint_lab")) EXPECT_EQ(amountIn(row(name)), 90);
    ASSERT_TRUE(choose(row(name)->getBuyButton()));
    // The fluxer offer puts a question in front of the confirmation, while the point card goes
    // straight to it.
    if (shows(tr("fluxer_buy"))) ASSERT_TRUE(choose(tr("fluxer_buy")));
    // The refusal keeps the balance at 95, so the second round starts under the same conditions.
    // What counts is that a request with the coupon went out, once for each row.
    client.web.refuseNext(purchase, 7, "稍后再试");
    ASSERT_TRUE(confirm());
    EXPECT_EQ(lastRequest(purchase).number("user_coupon_id"), 501) << name;
    Director::getInstance().popScene();
  }
  EXPECT_EQ(client.web.count(purchase), 2);
}

TEST_F(BuyGameTest, ARefusalIsToldOnceAndWithoutWordsByItsCode) {
  ASSERT_TRUE(openBuyScreen(withFluxer));
  const auto toasts = catchToasts();
  // Sets the refusal first and then buys, so that the refusal meets this purchase. The result says
  // that both presses were made, not how the purchase ended.
  const auto buy = [this](int result, const std::string& words) {
    client.web.refuseNext(purchase, result, words);
    return choose(row("日卡")->getBuyButton()) && confirm();
  };
  ASSERT_TRUE(buy(7, ""));
  // With no words in the reply the toast is built from the code, here 7. Exactly one toast may
  // appear.
  EXPECT_THAT(*toasts, testing::ElementsAre(sf(tr("common_refused"), 7)));
  ASSERT_TRUE(buy(ptc::LOGIN_EXPIRED, "登录已过期"));
  EXPECT_TRUE(waitForText("登录已过期"));
  // An expired login shows its words without a toast, so the count is still the 1 left from the
  // first refusal.
  EXPECT_EQ(toasts->size(), 1u);
}

TEST_F(BuyGameTest, WhoHasTheGameIsNotSoldItAgainWithTheFluxerMode) {
  ASSERT_TRUE(openBuyScreen(withFluxer));
  ASSERT_TRUE(choose(row("日卡")->getBuyButton()));
  ASSERT_TRUE(confirm());
  // Having bought the game, the user declines the question that follows and stays on the screen,
  // now as an owner.
  ASSERT_TRUE(choose(tr("common_cancel")));
  ASSERT_TRUE(choose(tr("buy_with_fluxer_lab")));
  const int shown = amountIn(row("超清日卡"));
  ASSERT_TRUE(choose(row("超清日卡")->getBuyButton()));
  ASSERT_TRUE(choose(tr("fluxer_buy")));
  EXPECT_TRUE(shows(tr("gameinfo_buy_fluxer_and_game_tips")));
  ASSERT_TRUE(confirm());
  // charged() also holds the earlier purchase of the game, so only its last entry is compared. An
  // owner pays what the fluxer row shows, with no price for the game on top.
  EXPECT_EQ(charged().back(), shown);
}

TEST_F(BuyGameTest, SellsForCoinsPointCardsAndTheFluxerMode) {
  ASSERT_TRUE(openBuyScreen(withFluxer, true));
  lookAt("fluxer");
  // Opening on the last tab must also bring the focus to its first offer, or a gamepad user would
  // start nowhere.
  EXPECT_EQ(FocusManager::GetFocusWidget(), row("超清日卡")->getBuyButton());
  ASSERT_TRUE(choose(row("超清日卡")->getBuyButton()));
  ASSERT_TRUE(choose(tr("fluxer_buy")));
  lookAt("bundle");
  EXPECT_TRUE(
      shows(sf(tr("buygame_scene_dialog_title"), "《雾岭猎人》日卡 + 超清模式", 50)));  // the game isn't the user's yet
  // Finger 1 goes down on the confirm button, the check box changes the price meanwhile, and then
  // the finger lifts. Such a press was aimed at a price that is no longer shown, so it must not
  // buy.
  client.touchDown(client.findByText(tr("test_skin_buy_confirm"))->getWorldBoundingBox().center(), 1);
  ASSERT_TRUE(choose(client.find<CheckBoxItem>()));
  client.touchUp(1);
  settle();
  EXPECT_THAT(charged(), IsEmpty()) << "that finger meant the other price";
  lookAt("without-bundle");
  const int fluxer = amountIn(row("超清日卡"));
  ASSERT_TRUE(confirm());
  // With the box changed only the mode is bought: the fluxer level rises to 1, but the game isn't
  // owned yet.
  EXPECT_FALSE(owns(withFluxer));
  EXPECT_EQ(UserProfile::GetFluxerLevel(withFluxer), 1);

  ASSERT_TRUE(choose(tr("buy_with_cardpoint_lab")));
  const int card = amountIn(row("周点卡"));
  ASSERT_TRUE(choose(row("周点卡")->getBuyButton()));
  client.web.spoilNext(purchase, demo::Fault::Late);
  // Pressed without confirm(), whose settle() would come between the press and leaving the screen.
  // The answer has to arrive while the settings lie on top.
  ASSERT_TRUE(choose(tr("test_skin_buy_confirm")));
  screens::openAdvancedSettings();
  client.run(0.1);
  client.web.endFaults();
  settle();
  EXPECT_FALSE(shows(tr("common_sure"))) << "it asks on its own screen";
  // Back on the buying screen the question about the new card may appear. Agreeing to it uses the
  // card, which is what gives the game.
  Director::getInstance().popScene();
  settle();  // the offers are read anew
  ASSERT_TRUE(choose(tr("common_sure")));
  EXPECT_TRUE(waitFor([&] { return owns(withFluxer); }));

  ASSERT_TRUE(choose(tr("buy_with_coin_lab")));
  const int coins = amountIn(row("日卡"));
  ASSERT_TRUE(choose(row("日卡")->getBuyButton()));
  ASSERT_TRUE(confirm());
  EXPECT_EQ(lastRequest(purchase).text("money"), "coin");
  // Three purchases in the order they were made, each at the price its row showed at the time.
  EXPECT_THAT(charged(), ElementsAre(fluxer, card, coins));
}

TEST_F(BuyGameTest, APointCardIsUsedByNoPressThatWaitedForIt) {
  ASSERT_TRUE(openBuyScreen(withFluxer) && choose(tr("buy_with_cardpoint_lab")));
  ASSERT_TRUE(choose(row("周点卡")->getBuyButton()));
  client.web.spoilNext(purchase, demo::Fault::Late);
  ASSERT_TRUE(choose(tr("test_skin_buy_confirm")));
  client.web.endFaults();
  client.web.spoilNext("GameList/game_info_with_point", demo::Fault::Stall);  // what the page reads after a purchase
  // The question is already there, but the reading that follows the purchase is stalled and its
  // LoadingDialog covers it.
  ASSERT_TRUE(
      client.runUntil([&] { return shows(sf(tr("gameinfo_buy_point_card_finish_dialog_tips"), "《雾岭猎人》点卡")); }));
  // Two seconds pass under the cover. They must not count as time in which the user could read the
  // question, so a tap right after the cover has gone is still too early.
  client.run(2);
  client.web.endFaults();
  ASSERT_TRUE(waitUntilGone<LoadingDialog>());
  EXPECT_TRUE(outlastsEarlyTap(client, tr("common_sure")));
}

TEST_F(BuyGameTest, EarlyPressesLeaveTheQuestionAboutANewPointCard) {
  by = By::keys;
  ASSERT_TRUE(openBuyScreen(withFluxer) && choose(tr("buy_with_cardpoint_lab")));
  ASSERT_TRUE(choose(row("周点卡")->getBuyButton()) && moveFocusTo(client.findByText(tr("test_skin_buy_confirm"))));
  client.web.spoilNext("GameList/recommend", demo::Fault::Late);  // its spinner covers the question
  hit(Press::enter);
  const std::string question = sf(tr("gameinfo_buy_point_card_finish_dialog_tips"), "《雾岭猎人》点卡");
  ASSERT_TRUE(waitForText(question));
  // Again the time spent under the spinner is longer than the pause that suffices further down,
  // and again it must not count.
  client.run(1.5);
  client.web.endFaults();
  ASSERT_TRUE(waitUntilGone<LoadingDialog>());
  // The four presses span 2 seconds, more than the 1.1 that suffice below, and the question still
  // stands. What counts is the quiet since the last press, not the age of the question.
  for (int i = 0; i < 4; ++i) client.run(0.5), hit(Press::enter);
  EXPECT_TRUE(shows(question));
  client.run(1.1);
  hit(Press::enter);
  EXPECT_TRUE(waitFor([this] { return owns(withFluxer); }));
}

TEST_F(BuyGameTest, TheBalanceFollowsAPurchaseWithoutTheLobby) {
  ASSERT_TRUE(openBuyScreen(2));
  // Takes the lobby away, and with it the pushed news of balances, and keeps the old pointer to
  // put it back at the end. The client has to learn its new balance from the purchase itself.
  const auto lobby = service([](demo::State& state) { return std::exchange(state.lobby, nullptr); });
  ASSERT_TRUE(choose(row("日卡")->getBuyButton()));
  ASSERT_TRUE(confirm());
  // Makes sure that something was spent. Otherwise the comparison below would also hold with both
  // balances still at 2680.
  EXPECT_LT(gold(), 2680);
  EXPECT_EQ(MyUser::getGold(), gold());
  service([&](demo::State& state) { state.lobby = lobby; });
}

TEST_F(BuyGameTest, LessThanADayIsOfferedInHours) {
  // The largest fitting unit is used: 259200 seconds give 3 days, 18000 give 5 hours and 1800 give
  // 30 minutes.
  const std::pair<int, const char*> offers[] = {
      {3 * 86400, "畅玩 3 天"}, {5 * 3600, "畅玩 5 小时"}, {1800, "畅玩 30 分钟"}};
  for (const auto& [seconds, text] : offers) {
    ChargePoint offer = demo::offerOf(1, "", 300);
    offer.set_deadline_time_increase(seconds);
    // The tile and the row are filled without a scene to hold them, so the RefPtr keeps each one
    // alive for its checks.
    const RefPtr<BuyChargePointItemLayout> tile(BuyChargePointItemLayout::create());
    tile->setData(offer, Currency::gold);
    EXPECT_TRUE(textIn(tile.get(), text)) << text;
    const RefPtr<BuyGameSceneChargepointItem> row(BuyGameSceneChargepointItem::create());
    row->setData(offer, {}, {});
    // The row sets the same text in full-width brackets, while the tile shows it bare.
    EXPECT_TRUE(textIn(row.get(), std::string("（") + text + "）")) << text;
  }
}

TEST_F(BuyGameTest, TheFreeFluxerTimeIsAskedForOnce) {
  ASSERT_TRUE(openBuyScreen(withFluxer, true));
  // This request comes to nothing, so the free time is still on offer afterwards and can be asked
  // for again.
  client.web.spoilNext("GameList/get_fluxer_demo_time_block", demo::Fault::HangUp);
  ASSERT_TRUE(choose(row("超清日卡")->getBuyButton()));
  ASSERT_TRUE(choose(tr("fluxer_get_free_time_lab")));
  ASSERT_TRUE(waitForText(tr("spending_answer_lost")));
  client.run(31);  // a balance that stays the same ends the doubt no earlier
  ASSERT_TRUE(waitFor([] { return !spending::isInDoubt(); }));
  ASSERT_TRUE(choose(tr("common_sure")));
  ASSERT_TRUE(choose(row("超清日卡")->getBuyButton()));
  ASSERT_TRUE(choose(tr("fluxer_get_free_time_lab")));
  ASSERT_TRUE(choose(tr("fluxer_ok_lab")));
  // Once the free time has been granted, the same button leads to the paid confirmation instead of
  // offering it again.
  ASSERT_TRUE(choose(row("超清日卡")->getBuyButton()));
  EXPECT_TRUE(shows(tr("test_skin_buy_confirm")));
}

TEST_F(BuyGameTest, WhatGoesWrongIsAnsweredAboveTheWholeScreen) {
  ASSERT_TRUE(openBuyScreen(2));
  // Counts the success event over the whole test: still 0 after a lost answer and two refusals,
  // and 1 after the purchase at the end.
  const Heard bought(events::buy_chargepoint_success_action);
  auto* recommended = findShowing<BuyGameRecommendListItem>("解谜礼包日卡");
  // The button is looked up inside the dialog, so a like-named text on the screen behind it can't
  // be pressed by mistake.
  const auto buy = [&] { return choose(recommended) && choose(textIn(client.find<Dialog>(), tr("buy_now_lab"))); };

  client.web.spoilNext(purchase, demo::Fault::LoseAnswer);
  ASSERT_TRUE(choose(row("日卡")->getBuyButton()));
  ASSERT_TRUE(confirm());
  ASSERT_TRUE(waitForText(tr("spending_answer_lost")));
  lookAt("lost-answer");
  // The message must replace the confirmation. Were that still open, another press could send the
  // purchase a second time while its outcome is in doubt.
  EXPECT_FALSE(shows(tr("test_skin_buy_confirm")));
  EXPECT_EQ(client.web.count(purchase), 1);
  EXPECT_EQ(MyUser::getGold(), gold());
  press(Press::back);
  client.run(31);  // by then the doubt has ended in any case
  ASSERT_TRUE(waitFor([] { return !spending::isInDoubt(); }));

  client.web.refuseNext(purchase, -108, "余额不足");
  ASSERT_TRUE(buy());
  ASSERT_TRUE(waitFor<GameNoEnoughMoneyDialog>());
  settle();
  press(Press::back);

  // This refusal brings a question of its own rather than the low-balance dialog. Giving up ends
  // the attempt without a purchase.
  client.web.refuseNext(purchase, 100000003, "会员专属");
  ASSERT_TRUE(buy());
  ASSERT_TRUE(choose(tr("giveup_buy_lab")));
  EXPECT_EQ(bought.count, 0);

  ASSERT_TRUE(choose(recommended));
  lookAt("recommended");
  ASSERT_TRUE(choose(textIn(client.find<Dialog>(), tr("buy_now_lab"))));
  settle();
  // The placeholder stands for the first purchase, which was charged although its answer was lost.
  // The second is the recommendation, at the price in its item.
  EXPECT_THAT(charged(), ElementsAre(_, amountIn(recommended)));
  EXPECT_EQ(bought.count, 1);
}

TEST_F(BuyGameTest, ARecommendationNamesTheCouponThatIsSpentOnIt) {
  // Must be set before the screen opens, since the recommendations are read then. The first offer
  // falls from 30 to 10 by coupon 501; the second costs 10 with and without its coupon and names
  // no former price.
  client.web.answerNext("GameList/recommend", R"({"ret":0,"data":[{"id":5,"name":"一天","gold":30,"origin_gold":30,
      "less_gold":10,"buy_way":"coupon","coupon":[{"gold":10,"user_coupon_id":501,"title":"立减"}]},
      {"id":6,"name":"两天","gold":10,"less_gold":10,"buy_way":"coupon","coupon":[{"gold":10,"title":"减到底"}]}]})");
  ASSERT_TRUE(openBuyScreen(2));
  ASSERT_TRUE(choose("两天"));
  EXPECT_TRUE(shows("，减到底")) << "there is no former price";
  ASSERT_TRUE(choose(tr("common_cancel")));
  ASSERT_TRUE(choose("一天"));
  lookAt("recommended-with-coupon");
  // 30 - 10 = 20 gold saved, followed by the title of the coupon. For the other offer there is no
  // saving to name, so its text begins at the comma.
  EXPECT_TRUE(shows(sf(tr("buygame_save_gold_lab1"), 20) + "，立减"));
  ASSERT_TRUE(choose(textIn(client.find<Dialog>(), tr("buy_now_lab"))));
  settle();
  EXPECT_EQ(lastRequest(purchase).number("user_coupon_id"), 501);
}

TEST_F(BuyGameTest, WhatIsNoLongerRecommendedGoes) {
  ASSERT_TRUE(openBuyScreen(2));
  const auto recommended = [this] {
    int count = 0;
    client.findIf([&](Node* node) {
      // The comma makes the callback return false for every node, so the search finds nothing and
      // walks the whole tree while the count grows. Hidden items aren't counted.
      return count += dynamic_cast<BuyGameRecommendListItem*>(node) && node->isVisibleInTree(), false;
    });
    return count;
  };
  // There must be more than one at first, or a count of 1 after the new answer would prove
  // nothing.
  ASSERT_GT(recommended(), 1);
  client.web.answerNext("GameList/recommend", R"({"ret":0,"data":[{"name":"一天","gold":10}]})");
  emit(events::UPDATE_BUYGAMESCENE_INFO);
  ASSERT_TRUE(waitForText("一天"));
  EXPECT_EQ(recommended(), 1);
}

TEST_F(BuyGameTest, WhoPaysMoreThanWasShownReadsWhatIsLeft) {
  ASSERT_TRUE(openBuyScreen(2));
  // The service now holds 2580 while the client still believes 2680. After the purchase less is
  // left than the client could expect from the price shown, and the message must name the true
  // rest.
  service([](demo::State& state) { state.gold -= 100; });  // as if the price had risen
  ASSERT_TRUE(choose(row("日卡")->getBuyButton()) && confirm());
  EXPECT_TRUE(waitForText(sf(tr("buy_success_gold_left"), gold())));
}

TEST_F(BuyGameTest, APurchaseOnAnotherDeviceHasThePricesReadAnew) {
  constexpr char read[] = "GameList/game_info_with_point";
  ASSERT_TRUE(openBuyScreen(2));
  const int before = client.web.count(read);
  // Pushes a balance and waits until the client has taken it over. ASSERT_TRUE returns without a
  // value, so it fits here only because the lambda gives none back.
  const auto push = [this](int gold) {
    service([gold](demo::State& state) { state.push(1, sf(R"({"gold":%d})", gold)); });
    ASSERT_TRUE(waitFor([gold] { return MyUser::getGold() == gold; }));
    settle();
  };
  // A rise, from 2680 to 2685, isn't the trace of a purchase and causes no reading. The fall to
  // 2675 afterwards may be one, made elsewhere, so the prices are read again.
  push(MyUser::getGold() + 5);
  EXPECT_EQ(client.web.count(read), before);
  push(MyUser::getGold() - 10);
  EXPECT_TRUE(waitForRequest(read, before + 1));
}

TEST_F(BuyGameTest, PricesThatHaveShownForHoursAreReadAnew) {
  constexpr char read[] = "GameList/game_info_with_point";
  ASSERT_TRUE(openBuyScreen(2));
  const int before = client.web.count(read);
  // Moves the clock on by eight hours at once. The request itself goes out while waitForRequest
  // runs the client.
  Clock::advance(8 * 3'600'000);  // a discount has ended meanwhile
  EXPECT_TRUE(waitForRequest(read, before + 1));
}

TEST_F(BuyGameTest, WhatIsReadAnewByItselfFailsInSilence) {
  ASSERT_TRUE(openBuyScreen(2));
  const Toasts toasts = catchToasts();
  for (const char* read : {"GameList/game_info_with_point", "GameList/recommend"}) {
    // Counted anew in each round, because the clock moves on by half an hour in both and either
    // reading may have been repeated by then.
    const int before = client.web.count(read);
    client.web.refuseNext(read, 7, "no");
    Clock::advance(1'800'000);
    ASSERT_TRUE(waitForRequest(read, before + 1));
    // The refusal has to be handled before the check, or an empty list of toasts would say
    // nothing. The user didn't ask for this reading, so its failure isn't reported to him.
    settle();
    EXPECT_THAT(*toasts, IsEmpty());
  }
}

TEST_F(BuyGameTest, ALoginThatExpiresDuringALongGameDoesNotEndIt) {
  client.lobby->setPace(DiriziDara::DemoService::Pace::kHurried);
  ASSERT_TRUE(open(29, R"({"game_id":1,"region_id":[1]})"));
  ASSERT_TRUE(waitFor([] { return runningScreenKind() == ScreenKind::game; }));
  settle();
  // Set before the clock moves, so that a reading of the game caused by the long time meets the
  // expired login. Its message must not appear over the running game.
  client.web.refuseNext("GameList/game_info", -1024, "expired");
  Clock::advance(8 * 3'600'000);
  client.run(2);
  settle();
  EXPECT_FALSE(shows("expired"));
}

TEST_F(BuyGameTest, AnOfferThatIsWithdrawnLeavesNoRow) {
  ASSERT_TRUE(openBuyScreen(2));
  ptc::get_gameinfo::response reply;
  reply.set_ret(0);
  auto game = gameRecord(2);
  // The first offer is removed from a copy of the record, and the reply is built from that. The
  // row of this offer has to go when the event makes the screen read again.
  game.get_chargepoints().erase(game.get_chargepoints().begin());
  reply.set_game(game);
  client.web.answerNext("GameList/game_info_with_point", reply.to_json());
  emit(events::UPDATE_BUYGAMESCENE_INFO);
  ASSERT_TRUE(waitFor([this] { return !row("日卡"); }));
  int rows = 0;
  client.findIf([&](Node* node) {
    return rows += dynamic_cast<BuyGameSceneChargepointItem*>(node) && node->isVisibleInTree(), false;
  });
  // Counts all visible rows, not just the missing one, so a leftover or doubled row is noticed
  // too. std::ssize gives a signed size to compare with the int.
  EXPECT_EQ(rows, std::ssize(game.get_chargepoints()));
}

TEST_F(BuyGameTest, AnAnswerWithoutTheGameLeavesItsOffers) {
  constexpr char read[] = "GameList/game_info_with_point";
  ASSERT_TRUE(openBuyScreen(2));
  client.web.answerNext(read, R"({"ret":0})");
  // The first reading gets an answer without a game, the second a normal one. `time` doubles as
  // the number of the request to wait for.
  for (const int time : {1, 2}) {
    emit(events::UPDATE_BUYGAMESCENE_INFO);
    ASSERT_TRUE(waitForRequest(read, time));
    settle();
    EXPECT_TRUE(row("日卡"));
  }
  // The second request still names game 2, so the empty answer hasn't replaced what the screen
  // knows about its game.
  EXPECT_EQ(lastRequest(read).text("gameid"), "2");
}

TEST_F(BuyGameTest, AGameWithoutOffersCanBeLeft) {
  // An empty record has neither offers nor rows, so even the wish to start on the last tab must
  // not keep the screen from opening or closing.
  screens::openBuyGame({}, true);
  ASSERT_TRUE(waitFor<BuyGameScene>());
  settle();
  press(Press::back);
  EXPECT_FALSE(client.find<BuyGameScene>());
}

TEST_F(BuyGameTest, AnOldBalanceIsReadAnewBeforeTheUserHearsWhatIsMissing) {
  ASSERT_TRUE(openBuyScreen(2));
  service([](demo::State& state) { state.gold = 5; });  // and no push tells of it
  ASSERT_TRUE(choose(row("日卡")->getBuyButton()));
  ASSERT_TRUE(confirm());
  // The client believed in 2680, but the service holds 5. The offer costs 40, so after reading the
  // balance again the dialog must name 40 - 5 = 35.
  EXPECT_TRUE(waitForText(sf(tr("game_menu_move_game_no_g_money"), 35)));
  press(Press::back);

  MyUser::setGold(2680);  // and others aren't told of balances
  // The old belief is restored, and this answer names the user but no gold. The missing 35 must be
  // found all the same.
  client.web.answerNext("User/get_device_info", sf(R"({"ret":0,"user_info":{"id":%d}})", MyUser::getAccountID()));
  ASSERT_TRUE(choose(row("日卡")->getBuyButton()));
  ASSERT_TRUE(confirm());
  EXPECT_TRUE(waitForText(sf(tr("game_menu_move_game_no_g_money"), 35)));
  press(Press::back);

  MyUser::setGold(2680);
  // Here the balance can't be read at all. The missing amount is then unknown, and the dialog
  // falls back to a text without a number.
  client.web.refuseNext("User/get_device_info", 1, "");
  ASSERT_TRUE(choose(row("日卡")->getBuyButton()));
  ASSERT_TRUE(confirm());
  EXPECT_TRUE(waitForText(tr("pay_directly_tips")));
  press(Press::back);

  // A partner's edition goes on to the payment, and buys no second time.
  setChannel("merux");
  client.web.refuseNext("User/get_device_info", 1, "");
  ASSERT_TRUE(choose(row("日卡")->getBuyButton()));
  ASSERT_TRUE(confirm());
  ASSERT_TRUE(choose(tr("recharge_lab")));
  EXPECT_TRUE(waitFor<ChannelRechargeScene>());
  // Four attempts, one request each: neither the reading of the balance nor the way to the payment
  // repeats a purchase.
  EXPECT_EQ(client.web.count(purchase), 4);
  EXPECT_THAT(charged(), IsEmpty());
}

TEST_F(BuyGameTest, WhoLacksCoinsIsLedToTheTasks) {
  ASSERT_TRUE(openBuyScreen(2));
  ASSERT_TRUE(choose(tr("buy_with_coin_lab")));
  ASSERT_TRUE(choose(row("日卡")->getBuyButton()));
  // The same refusal that leads to the low-balance dialog for gold leads to the tasks here,
  // because the coin tab was chosen.
  client.web.refuseNext(purchase, -108, "余额不足");
  ASSERT_TRUE(confirm());
  ASSERT_TRUE(choose(tr("to_task_lab")));
  EXPECT_TRUE(waitFor<TasksScene>());
  EXPECT_THAT(charged(), IsEmpty());
}

TEST_F(BuyGameTest, TheLowBalanceDialogFollowsTheBalance) {
  ASSERT_TRUE(startWith(10));
  // The offer costs 200 and the user has 10. At 150 the dialog must name 50, at 160 it asks for
  // payment methods again, and at 200 nothing is missing.
  screens::BlanceLess({.offer = 22, .name = "周卡", .gold = 200});
  ASSERT_TRUE(waitForText("微信支付"));
  ASSERT_TRUE(startWith(150));
  EXPECT_TRUE(waitForText(sf(tr("game_menu_move_game_no_g_money"), 50)));
  settle();
  client.web.refuseNext("payment/get_payment_methods_for_cp", 1, "维护中");
  ASSERT_TRUE(startWith(160));
  ASSERT_TRUE(choose(tr("common_retry"))) << "the methods for another rest have gone";
  ASSERT_TRUE(waitForText("微信支付"));
  ASSERT_TRUE(startWith(200));
  // Once the balance covers the price the dialog closes. It doesn't buy by itself, so nothing may
  // have been charged.
  EXPECT_TRUE(waitUntilGone<GameNoEnoughMoneyDialog>());
  EXPECT_THAT(charged(), IsEmpty());
}

TEST_F(BuyGameTest, PurchaseDialogsShowTheBalanceOfNow) {
  const ChargePoints offers = {demo::offerOf(22, "周卡", 200)};
  ASSERT_TRUE(startWith(10));
  // The balance changes only after the dialog is showing, so a number fixed at creation would
  // fail. From 10 it goes to 77 for the first dialog and to 144 for the second.
  const auto expectToFollow = [this](Dialog* dialog) {
    dialog->show();
    ASSERT_TRUE(startWith(gold() + 67));
    EXPECT_EQ(amountIn(dialog), gold());
  };
  expectToFollow(BuyGameDialog::create(nullptr, offers, nullptr, false));
  expectToFollow(make<BuyPackageDialog>(nullptr, offers, 0, false));
}

TEST_F(BuyGameTest, TheLowBalanceDialogEndsWithTheLogin) {
  ASSERT_TRUE(startWith(10));
  screens::BlanceLess({.offer = 22, .name = "周卡", .gold = 200});
  ASSERT_TRUE(waitForText("微信支付"));
  client.web.refuseNext("User/get_device_info", -1024, "登录已过期");
  // Starts the reading that meets the expired login while the dialog is open; the result isn't
  // needed here. Agreeing leads to the welcome screen, and no dialog may remain above it.
  readBalance([](bool) {});
  ASSERT_TRUE(waitForText("登录已过期") && choose(tr("common_sure")));
  ASSERT_TRUE(waitFor([] { return runningScreenKind() == ScreenKind::welcome; }));
  settle();
  EXPECT_FALSE(client.find<Dialog>());
}

// --- Inside a game

TEST_P(BuyGameWalk, InAGameTheChoiceIsBoughtAndTheGameIsTold) {
  const Heard told(events::GAMESCENE_STARNARD_BUYGAME_SUCCESS);
  // Opened without sellInGame(), because the explainer is part of this test. It has two pages, and
  // a second must pass before it takes a press.
  screens::GameBuyDialog(gameRecord(withCoupons).get_chargepoints(), false, true, false);
  lookAt("explainer");
  client.run(1);
  for (int page = 0; page < 2; ++page) by == By::touch ? client.tap({960, 540}) : press(Press::enter);
  ASSERT_FALSE(client.find<FirestShowBuyGameDialog>());
  lookAt("dialog");
  const int shown = amountIn(tile("月卡"));
  // In a game choosing a tile buys at once, with no confirmation after it.
  ASSERT_TRUE(choose(tile("月卡")));
  settle();
  EXPECT_THAT(charged(), ElementsAre(shown));
  EXPECT_EQ(told.count, 1);
  // Going through the explainer marks it as seen, so it won't come up for the next purchase.
  EXPECT_FALSE(UserProfile::isFirestShowBuyGameDialog());
}

TEST_F(BuyGameTest, WhoTapsOnLosesNoExplainer) {
  screens::GameBuyDialog(gameRecord(2).get_chargepoints(), false, true, false);
  // The taps span 1.5 seconds, longer than the single second that suffices when nothing is
  // pressed. Tapping on must not leaf through both pages unread.
  for (int i = 0; i < 5; ++i) client.run(0.3), client.tap({960, 540});
  EXPECT_TRUE(client.find<FirestShowBuyGameDialog>());
}

TEST_F(BuyGameTest, TheFocusAndTheTriggersTurnToTheCoins) {
  by = By::gamepad;
  sellInGame(2);
  ASSERT_TRUE(moveFocusTo(tile("月卡")));
  press(Press::right);
  lookAt("coins");
  // Moving right from the gold price leads to the same kind of tile priced in coins. The 1500 is
  // the balance in coins, shown in place of the gold.
  EXPECT_EQ(amountIn(FocusManager::GetFocusWidget()), 200);
  EXPECT_TRUE(shows("1500"));
  // The left trigger goes back to the gold tile that had the focus before, the right one to the
  // coins.
  client.pad(AXIS_LEFT_TRIGGER);
  EXPECT_EQ(FocusManager::GetFocusWidget(), tile("月卡"));
  client.pad(AXIS_RIGHT_TRIGGER);

  client.web.refuseNext(purchase, -108, "余额不足");
  hit(Press::enter);
  // With too few coins, gold is offered instead. This question appears right after a press on the
  // tile, so an early tap must not accept it.
  ASSERT_TRUE(outlastsEarlyTap(client, tr("buy_by_gold_lab")));
  EXPECT_TRUE(shows(sf(tr("buycheckpoint_coinless_use_gold_tips"), 40)));
  ASSERT_TRUE(choose(tr("buy_by_gold_lab")));
  settle();
  // The refused attempt with coins isn't among the charges; only the 40 gold named in the question
  // are.
  EXPECT_THAT(charged(), ElementsAre(40));

  sellInGame(2);
  client.pad(AXIS_RIGHT_TRIGGER);
  client.web.refuseNext(purchase, -121, "");
  press(Press::enter);
  EXPECT_TRUE(waitForText(tr("game_menu_buy_game_needsvip")));
}

TEST_F(BuyGameTest, InAGameNoTapThatWaitedForTheOffersBuysOne) {
  UserProfile::setFirestShowBuyGameDialog(false);
  // The same call as in sellInGame(), but without its final second, so the tap comes while the
  // offers are still new.
  screens::GameBuyDialog(gameRecord(2).get_chargepoints(), false, true, false);
  EXPECT_TRUE(outlastsEarlyTap(client, "周卡"));
}

TEST_F(BuyGameTest, GoldInPlaceOfCoinsNamesTheCouponThatIsSpent) {
  by = By::gamepad;
  for (const int price : {10, 0}) {
    while (Dialog* dialog = client.find<Dialog>()) dialog->dismiss();
    // The offer costs 30 gold, so the coupon saves 20 in the first round and 30 in the second,
    // leaving 10 and then 0. The title keeps its 20 because only the saving is changed.
    service([price](demo::State& state) {
      std::ranges::find(state.part<demo::Purse>().coupons, 501, &demo::Coupon::id)->saves = 30 - price;
    });
    sellInGame(withCoupons);
    client.pad(AXIS_RIGHT_TRIGGER);
    client.web.refuseNext(purchase, -108, "余额不足");
    press(Press::enter);
    EXPECT_TRUE(waitForText(sf(tr("buycheckpoint_coinless_use_gold_tips"), price) + "，游戏立减 20 金币"));
  }
  // Accepts the offer of the last round, where nothing is left to pay. The purchase must still
  // name the coupon that made it free.
  ASSERT_TRUE(choose(tr("buy_by_gold_lab")));
  settle();
  EXPECT_EQ(lastRequest(purchase).number("user_coupon_id"), 501);
}

TEST_P(BuyGameWalk, InAGameThePaidOrderIsThePurchase) {
  ASSERT_TRUE(startWith(39));
  const Heard told(events::GAMESCENE_STARNARD_BUYGAME_SUCCESS);
  sellInGame(2);
  ASSERT_TRUE(choose(tile("周卡")));
  ASSERT_TRUE(waitForText("微信支付"));
  settle();
  lookAt("low-balance");
  ASSERT_TRUE(payByWeChat());
  ASSERT_TRUE(waitFor<GameMoneyDialog>());
  lookAt("qr");
  // Only what is missing is ordered: 200 - 39 = 161. The gold at hand covers the rest.
  EXPECT_EQ(lastOrder().cents, 200 - 39);

  // None of these may count as the payment: the own order without success, a foreign order, and
  // one without an id.
  pushOrder(lastOrder().id, 0);
  for (const char* other : {"another", ""}) pushOrder(other, 1);
  // A marker sent after that news. Once the client shows 1501 coins it has worked through what was
  // pushed before, so a count of 0 below means ignored rather than not yet arrived.
  service([](demo::State& state) { ++state.coin, demo::pushUser(state); });
  ASSERT_TRUE(waitFor([] { return MyUser::getCoin() == 1501; }));
  EXPECT_EQ(told.count, 0);
  payLastOrder();
  // Tells of the same payment a second time. The game must hear of it once, and the user see one
  // success.
  pushOrder(lastOrder().id, 1);
  ASSERT_TRUE(waitFor([&] { return told.count > 0; }));
  EXPECT_TRUE(waitForText(tr("game_menu_move_game_zhifubao_success_tips")));
  EXPECT_FALSE(client.find<Dialog>());
  EXPECT_EQ(told.count, 1);
  EXPECT_TRUE(owns(2));
  // The paid order itself gives the game. A purchase request on top of it would charge the gold as
  // well.
  EXPECT_EQ(client.web.count(purchase), 0);
}

TEST_F(BuyGameTest, TheGameHearsOfAPaymentAfterItsDialogHasGone) {
  ASSERT_TRUE(startWith(0));
  const Heard told(events::GAMESCENE_STARNARD_BUYGAME_SUCCESS);
  sellInGame(2);
  ASSERT_TRUE(choose(tile("周卡")));
  ASSERT_TRUE(payByWeChat());
  ASSERT_TRUE(waitFor<GameMoneyDialog>());
  client.run(0.4);  // it has come unasked
  press(Press::back);
  ASSERT_FALSE(client.find<GameMoneyDialog>());
  // The payment arrives after the user has closed the dialog, so whatever tells the game can't
  // depend on that dialog still being open.
  payLastOrder();
  EXPECT_TRUE(waitFor([&] { return told.count == 1; }));

  // The lobby's news is lost.
  ASSERT_TRUE(startWith(0));
  sellInGame(2);
  ASSERT_TRUE(choose(tile("周卡")));
  ASSERT_TRUE(payByWeChat());
  ASSERT_TRUE(waitFor<GameMoneyDialog>());
  // Marks the order as paid in the service without any push. The return to the foreground is then
  // the only hint, and the client has to ask for the order's status.
  service([](demo::State& state) { state.part<demo::Orders>().all.back().paidAt = 1; });
  emit(events::GLOBAL_APPLICATION_ENTER_FOREGROUND);  // from the payment app
  // The count goes on from the first half of the test, so 2 means one more event.
  EXPECT_TRUE(waitFor([&] { return told.count == 2; }));
  EXPECT_TRUE(waitUntilGone<GameMoneyDialog>());
}

TEST_F(BuyGameTest, APaymentThatBothTheLobbyAndTheReturnTellOfIsReadOnce) {
  ASSERT_TRUE(startWith(0));
  sellInGame(2);
  ASSERT_TRUE(choose(tile("周卡")) && payByWeChat() && waitFor<GameMoneyDialog>());
  const Toasts toasts = catchToasts();
  // Keeps the first status request open, so the return to the foreground comes while the payment
  // is already being looked up.
  client.web.spoilNext("payment/get_order_status", demo::Fault::Late);
  payLastOrder();
  emit(events::GLOBAL_APPLICATION_ENTER_FOREGROUND);  // from the payment app
  ASSERT_TRUE(waitUntilGone<GameMoneyDialog>());
  client.web.endFaults();
  // The condition stays false, so this just lets 0.3 seconds pass in which a second toast could
  // still appear.
  client.runUntil([] { return false; }, 0.3);
  EXPECT_THAT(*toasts, ElementsAre(tr("game_menu_move_game_zhifubao_success_tips")));
}

/// Enough of a running game for what asks whether there is one.
struct GameStandIn : NorvaScene, ScreenOfKind {
  // Reporting this kind is enough to have the code under test treat a game as running; no stream
  // is started.
  GameStandIn() : ScreenOfKind(ScreenKind::game) {}
};

TEST_F(BuyGameTest, APartnersEditionLeavesOnlyARunningGameToRecharge) {
  ASSERT_TRUE(startWith(0));
  setChannel("kelmorastudin");
  sellInGame(2);
  ASSERT_TRUE(choose(tile("周卡")));
  // With no game running, the recharge page opens without a further question.
  ASSERT_TRUE(choose(tr("recharge_lab")));
  ASSERT_TRUE(waitFor<RechargeScene>());
  settle();
  press(Press::back);

  const Heard leave(events::GAMESCENE_TO_RECHARGE);
  openScreen<GameStandIn>();
  sellInGame(2);
  client.tap(tile("周卡"));
  ASSERT_TRUE(outlastsEarlyTap(client, tr("common_sure"))) << "it would end the game";
  ASSERT_TRUE(choose(tr("common_sure")));
  ASSERT_EQ(leave.count, 1);
  // The event carries a function, and here the test acts as the game that receives it. Calling it
  // opens the recharge page, which must not happen before the game has had its turn.
  leave.values[0]();
  ASSERT_TRUE(waitFor<RechargeScene>());
  settle();
  EXPECT_EQ(client.web.count("payment/get_payment_methods_for_cp"), 0);
}

// --- Gifts

TEST_F(BuyGameTest, AGiftCostsThePlainPriceAndIsReportedOnlyWhenItWasMade) {
  ASSERT_TRUE(startWith(100));
  Utils::CanReportNorvaAnalytics = true;
  ptc::userinfo receiver;
  receiver.set_id(77);
  receiver.set_nickname("小舟");
  // Counts queries, not fields: any_of makes a query count once however many of its values end
  // that way.
  const auto reports = [this] {
    return std::ranges::count_if(client.web.queries(), [](const demo::Query& query) {
      return std::ranges::any_of(query.fields, [](const auto& field) { return field.second.ends_with("-IsGift"); });
    });
  };
  screens::showGiftGameTime(gameRecord(withCoupons).get_chargepoints(), receiver);
  lookAt("gift");
  ASSERT_TRUE(choose(tile("月卡")));
  ASSERT_TRUE(choose(tr("gameinfo_buy_lab")));
  // The month costs more than the 100 gold at hand, so this gift isn't made and must leave no
  // report.
  ASSERT_TRUE(waitFor<GameNoEnoughMoneyDialog>());
  settle();
  press(Press::back);

  screens::showGiftGameTime(gameRecord(withCoupons).get_chargepoints(), receiver);
  const int shown = amountIn(tile("日卡"));
  ASSERT_TRUE(choose(tile("日卡")));
  ASSERT_TRUE(choose(tr("gameinfo_buy_lab")));
  ASSERT_TRUE(waitFor([&] { return reports() > 0; }));
  // The count covers the whole test, so a report for the failed gift before would make it 2.
  EXPECT_EQ(reports(), 1);
  EXPECT_THAT(charged(), ElementsAre(shown));
  EXPECT_EQ(lastRequest(purchase).number("to_account_id"), 77);
  // The game goes to account 77; the giver pays for it but doesn't own it.
  EXPECT_FALSE(owns(withCoupons));
}

TEST_F(BuyGameTest, AGiftIsToldAndShowsInTheBalanceWithoutWordsOrTheLobby) {
  const auto lobby = service([](demo::State& state) { return std::exchange(state.lobby, nullptr); });
  const auto toasts = catchToasts();
  client.web.tamperNext(purchase, [](const std::string& reply) {
    // Empties the message of the reply, so the toast has to come from the client's own text.
    return std::regex_replace(reply, std::regex(R"("msg"\s*:\s*"[^"]*")"), R"("msg":"")");
  });
  ptc::userinfo receiver;
  receiver.set_id(77);
  screens::GiftChargepoint(gameRecord(withCoupons).get_chargepoints().front(), receiver);
  ASSERT_TRUE(choose(tr("gameinfo_buy_lab")));
  // Both conditions are needed: right at the start the two balances are equal as well, so the gold
  // must also have fallen.
  EXPECT_TRUE(waitFor([this] { return MyUser::getGold() < 2680 && MyUser::getGold() == gold(); }));
  EXPECT_THAT(*toasts, ElementsAre(tr("spending_done")));
  service([&](demo::State& state) { state.lobby = lobby; });
}

TEST_F(BuyGameTest, AGiftThatIsPaidWithMoneyIsStillTheFriends) {
  ASSERT_TRUE(startWith(0));
  ptc::userinfo receiver;
  receiver.set_id(77);
  screens::GiftChargepoint(gameRecord(withCoupons).get_chargepoints().front(), receiver);
  ASSERT_TRUE(choose(tr("gameinfo_buy_lab")));
  ASSERT_TRUE(payByWeChat());
  // The order has to carry the receiver, since after a payment with money no purchase request
  // follows that could name him.
  ASSERT_TRUE(waitFor([this] { return lastOrder().sale.receiver == 77; }));
  payLastOrder();
  EXPECT_TRUE(waitFor<RechargeSuccessScene>());
  EXPECT_FALSE(owns(withCoupons));

  ASSERT_TRUE(startWith(0));
  setChannel("merux");  // whose order can't name a friend
  // The first half has already asked for payment methods, so the count is compared with its value
  // from here instead of with 0.
  const int asked = client.web.count("payment/get_payment_methods_for_cp");
  screens::GiftChargepoint(gameRecord(withCoupons).get_chargepoints().front(), receiver);
  ASSERT_TRUE(choose(tr("gameinfo_buy_lab")));
  ASSERT_TRUE(choose(tr("recharge_lab")));
  ASSERT_TRUE(waitFor<RechargeScene>());
  settle();
  EXPECT_EQ(client.web.count("payment/get_payment_methods_for_cp"), asked);
}

TEST_F(BuyGameTest, AGiftInAGameIsPaidThereAndNoneOfItsBusiness) {
  ASSERT_TRUE(startWith(0));
  openScreen<GameStandIn>();
  client.run();
  const Heard told(events::GAMESCENE_STARNARD_BUYGAME_SUCCESS);
  ptc::userinfo receiver;
  receiver.set_id(77);
  screens::GiftChargepoint(gameRecord(withCoupons).get_chargepoints().front(), receiver);
  ASSERT_TRUE(choose(tr("gameinfo_buy_lab")));
  ASSERT_TRUE(payByWeChat());
  ASSERT_TRUE(waitFor<GameMoneyDialog>());
  EXPECT_EQ(lastOrder().sale.receiver, 77);
  payLastOrder();
  // Inside a game a paid gift just closes the code dialog. The running game isn't told, because
  // nothing was bought for it, and no other screen takes its place.
  EXPECT_TRUE(waitUntilGone<GameMoneyDialog>());
  EXPECT_EQ(told.count, 0);
  EXPECT_EQ(runningScreenKind(), ScreenKind::game);
}

TEST_F(BuyGameTest, ASaveSlotForAFriendIsOnlyConfirmed) {
  ptc::userinfo receiver;
  receiver.set_nickname("小舟");
  std::vector<std::string> given;
  for (const Press answer : {Press::back, Press::enter}) {
    auto* dialog = make<GiftSaveToFriendDialog>(nullptr, demo::offerOf(5, "存档位", 120), receiver);
    dialog->setBuyCallback([&](const ChargePoint& item, const ptc::userinfo& to) {
      given.push_back(item.get_name() + to.get_nickname());
    });
    dialog->show();
    lookAt("gift-save");
    press(answer);
    EXPECT_FALSE(client.find<GiftSaveToFriendDialog>());
  }
  // One entry for two answers: back closes the dialog without the callback, and Enter calls it
  // once with the offer and the friend.
  EXPECT_THAT(given, ElementsAre("存档位小舟"));
}

// --- Packs

TEST_P(BuyGameWalk, APackIsBoughtAtThePriceOfItsRow) {
  ASSERT_TRUE(open(2, R"({"pack_id":1})"));
  lookAt("pack");
  EXPECT_TRUE(shows("4 折"));
  ASSERT_TRUE(choose(tr("pack_buypackage_btn_title")));
  lookAt("pack-dialog");
  const int shown = amountIn(tile("周卡"));
  ASSERT_TRUE(choose(tile("周卡")));
  // Choosing a tile buys at once and closes the dialog; game 38 belongs to the pack and is owned
  // from then on.
  EXPECT_TRUE(waitUntilGone<BuyPackageDialog>());
  EXPECT_THAT(charged(), ElementsAre(shown));
  EXPECT_TRUE(owns(38));
}

TEST_F(BuyGameTest, WhoGoesOnPressingBuysOnce) {
  by = By::keys;
  ASSERT_TRUE(open(2, R"({"pack_id":1})") && moveFocusTo(client.findByText(tr("pack_buypackage_btn_title"))));
  // Enter every half second for 20 seconds. The first presses open the dialog and buy, and the
  // ones after that must not start another purchase.
  for (int i = 0; i < 40; ++i) hit(Press::enter), client.run(0.5);
  EXPECT_EQ(charged().size(), 1u);
  const auto pressAfterAPause = [this] { client.run(1.5), hit(Press::enter), settle(); };
  // After quiet pauses a press counts again: the first opens the dialog and the second buys, which
  // makes two charges in all.
  pressAfterAPause(), pressAfterAPause();
  EXPECT_EQ(charged().size(), 2u);
}

TEST_F(BuyGameTest, WhoHasScrolledBuysAtOnce) {
  make<BuyPackageDialog>(nullptr, gameRecord(2).get_chargepoints(), 0, false)->show();
  client.run(1.5);
  const Point place = tile("日卡")->getWorldBoundingBox().center();
  // Drags follow each other after 0.4 seconds, and the tap comes as soon after the last. Scrolling
  // must not restart the wait as an early press does.
  for (int i = 0; i < 8; ++i) client.drag(place, place + Point{0, 200}), client.run(0.4);
  client.tap(place);
  // Any purchase request will do, as another offer may lie at that place after scrolling.
  EXPECT_TRUE(waitForRequest(purchase));
}

TEST_F(BuyGameTest, APacksCouponPriceIsCharged) {
  make<BuyPackageDialog>(nullptr, gameRecord(withCoupons).get_chargepoints(), 0, false)->show();
  const int shown = amountIn(tile("日卡"));
  ASSERT_TRUE(choose(tile("日卡")));
  settle();
  EXPECT_THAT(charged(), ElementsAre(shown));
}

TEST_F(BuyGameTest, AnEmptyPackSaysSoAndHasNoButtonToBuyIt) {
  client.web.tamperNext("GameList/game_pack", [](const std::string& body) {
    ptc::getPackInfo::response reply;
    reply.from_json(body);
    // A copy, so the emptied pack has to be written back with set_pack before the reply is turned
    // into text again.
    auto pack = reply.get_pack();
    pack.get_chargepoints().clear();
    pack.get_games().clear();
    reply.set_pack(pack);
    return reply.to_json();
  });
  ASSERT_TRUE(open(2, R"({"pack_id":1})") && waitForText(demo::packs()[0].name));
  lookAt("empty-pack");
  EXPECT_TRUE(shows(tr("list_empty_tips")));
  EXPECT_FALSE(shows(tr("pack_buypackage_btn_title")));
}

TEST_F(BuyGameTest, TheQuestionAfterAPackOutlivesItsDialog) {
  ASSERT_TRUE(startWith(10));
  ASSERT_TRUE(open(2, R"({"pack_id":1})"));
  ASSERT_TRUE(choose(tr("pack_buypackage_btn_title")));
  ASSERT_TRUE(choose(tile("日卡")));
  // The dialog of the pack goes first and the question about the missing gold comes afterwards, so
  // it must not belong to the dialog that has closed.
  ASSERT_TRUE(waitUntilGone<BuyPackageDialog>());
  EXPECT_TRUE(waitFor<GameNoEnoughMoneyDialog>());
}

TEST_F(BuyGameTest, ALargePacksSummaryMakesRoomForItsLowerRows) {
  by = By::keys;
  ASSERT_TRUE(open(2, R"({"pack_id":2})"));
  lookAt("large-pack");
  // Looked up once and kept: folding makes the summary transparent but doesn't remove it, so the
  // pointer still serves for the later checks.
  const Node* summary = client.findByText(demo::packs()[1].summary);
  ASSERT_TRUE(moveFocusTo(client.findByText(tr("pack_buypackage_btn_title"))));
  press(Press::down, 3);
  lookAt("large-pack-folded");
  EXPECT_EQ(summary->getOpacity(), 0);
  const Rect last = FocusManager::GetFocusWidget()->getWorldBoundingBox();
  // The focused row must have scrolled up far enough to lie fully above the lower edge of the
  // list, at 120.
  EXPECT_GE(last.y, 120);
  press(Press::up, 2);
  EXPECT_EQ(summary->getOpacity(), 255);
  // The list is 466 high, so its upper edge lies at 586. The focused row must not stick out above
  // that once the summary is back.
  EXPECT_LE(FocusManager::GetFocusWidget()->getWorldBoundingBox().top(), 120 + 466);

  // The same by touch: dragging up by 180 brings the lower rows and folds the summary, and two
  // long pulls down bring it back.
  client.drag({700, 400}, {700, 580});
  client.run(1);
  EXPECT_EQ(summary->getOpacity(), 0);
  for (int pull = 0; pull < 2; ++pull) client.drag({700, 650}, {700, 130}), client.run(1);
  EXPECT_EQ(summary->getOpacity(), 255);
}

}  // namespace
