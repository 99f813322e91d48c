/*
 * Plays through the coupon and point card screens as a player would, and compares what they show
 * with what the requests carried and what the account owns afterwards. Screens are mostly opened
 * by number and things chosen by their visible text, while a demo service answers whose state a
 * test can change behind the client's back. Tests on CouponWalk run once for each input method,
 * those on CouponTest once. A prepared answer has to be in place before the step that sends its
 * request.
 */
#include "core/entries/Social.h"
#include "core/events/Pay.h"
#include "pay/PayTest.h"
#include "pay/coupons/CardTickManagerScene.h"
#include "pay/coupons/CouponDlcListItem.h"
#include "pay/coupons/CouponUse.h"
#include "pay/vip/BuyVipScene.h"
#include "ui/dialog/Dialog.h"
#include "ui/focus/FocusManager.h"
#include "ui/tabs/TabColumn.h"

using namespace testing;

namespace {

constexpr char exchange[] = "Coupon/exchange_coupon";

using CouponTest = PayTest;
using CouponWalk = ByEachInput<PayTest>;
INSTANTIATE_FOR_EACH_INPUT(CouponWalk);

// Uses two kinds of coupon in turn. The first names its game and needs only a confirmation; its
// request carries -1 as to_account_id. The second has a game picked from a list, and its request
// has no such field at all.
TEST_P(CouponWalk, AnExchangedCouponBringsItsGameAndIsSpent) {
  ASSERT_TRUE(open(47));
  lookAt("coupons");
  ASSERT_TRUE(choose("兑换券"));
  ASSERT_TRUE(choose("《极光公路》畅玩券"));
  ASSERT_TRUE(choose(tr("use_lab_myself")));
  settle();
  EXPECT_TRUE(owns(2));
  EXPECT_EQ(lastRequest(exchange).text("to_account_id"), "-1");
  EXPECT_FALSE(shows("《极光公路》畅玩券"));
  EXPECT_TRUE(client.find<TabColumn>()->getTabs()->hasFocus()) << "the next coupon would be used as easily";

  ASSERT_TRUE(choose("解谜游戏任选券"));
  ASSERT_TRUE(waitForText("折纸王国"));
  lookAt("games");
  ASSERT_TRUE(choose("折纸王国"));
  ASSERT_TRUE(choose(tr("common_sure")));
  ASSERT_TRUE(waitFor<CardTickManagerScene>());
  settle();
  EXPECT_TRUE(owns(8));
  EXPECT_FALSE(lastRequest(exchange).fields.contains("to_account_id"));
  EXPECT_FALSE(shows("解谜游戏任选券"));

  // A spent coupon stays readable under this tab, but choosing it only brings a notice. The first
  // back closes the notice and keeps the scene, the second leaves the scene.
  ASSERT_TRUE(choose("已失效"));
  lookAt("spent");
  ASSERT_TRUE(choose("解谜游戏任选券"));
  EXPECT_TRUE(shows(tr("card_used_tips")));
  press(Press::back);
  EXPECT_TRUE(client.find<CardTickManagerScene>());
  press(Press::back);
  EXPECT_FALSE(client.find<CardTickManagerScene>());
}

TEST_F(CouponTest, ACouponCanBeGivenToAFriend) {
  // Stands in for the friend list and picks user 77 at once. It shows a real dialog and hands it
  // over, so the last check of the test also covers the closing of the picker.
  screens::pickFriend = [](auto onPick) {
    ptc::userinfo picked;
    picked.set_id(77);
    Dialog* picker = Dialog::create();
    picker->show();
    onPick(picked, picker);
  };
  ASSERT_TRUE(open(47));
  ASSERT_TRUE(choose("兑换券"));
  ASSERT_TRUE(choose("《极光公路》畅玩券"));
  ASSERT_TRUE(choose(tr("coupon_gift")));
  ASSERT_TRUE(choose(tr("common_sure")));
  settle();
  screens::pickFriend = nullptr;
  EXPECT_EQ(lastRequest(exchange).number("to_account_id"), 77);
  EXPECT_FALSE(owns(2));
  EXPECT_FALSE(client.find<Dialog>());
}

TEST_F(CouponTest, WhatAnotherDeviceHasUsedGoesWithTheRefusal) {
  const struct {
    int screen;
    std::string tab, use, yes;
    void (*useElsewhere)(demo::Purse&);
  } cases[] = {
      {47, "兑换券", "《极光公路》畅玩券", tr("use_lab_myself"),
       [](auto& purse) { std::ranges::find(purse.coupons, 505, &demo::Coupon::id)->status = demo::Coupon::kUsed; }},
      {61, tr("point_card_can_use_lab"), tr("point_card_use_btn_title"), tr("point_card_dialog_ok_lab"),
       [](auto& purse) { purse.pointCards.front().usedAt = 1; }}};
  for (const auto& [screen, tab, use, yes, useElsewhere] : cases) {
    ASSERT_TRUE(open(screen) && choose(tab) && choose(use) && waitForText(yes));
    // The use elsewhere happens only once the question is on the screen. The client therefore
    // still offers the entry, its yes meets a refusal, and the entry has to go without the player
    // reloading.
    service([act = useElsewhere](demo::State& state) { act(state.part<demo::Purse>()); });
    ASSERT_TRUE(choose(yes));
    EXPECT_TRUE(waitFor([&, &gone = use] { return !shows(gone); })) << use;
    settle();
  }
}

TEST_F(CouponTest, OtherKindsLeadToWhereTheyAreOfUse) {
  by = By::keys;
  ASSERT_TRUE(open(47));
  ASSERT_TRUE(choose("会员立减 300 金币"));
  ASSERT_TRUE(waitFor<BuyVipScene>());
  settle();
  press(Press::back);
  ASSERT_TRUE(choose("扩展优惠券"));
  ASSERT_TRUE(waitFor<CouponDlcListItem>());
  lookAt("mods");
}

TEST_F(CouponTest, WhatTheServiceLeavesOutLeavesNoGap) {
  client.web.answerNext("Coupon/get_gamelist_by_coupon", R"({"ret":0,"result":[{"game_id":3,"game_name":"全名"}]})");
  ptc::CardTickEntity coupon;
  coupon.set_title("畅玩券");
  coupon.set_sub_type(COUPON_FOR_GAME);
  screens::openCouponGames(coupon, {});
  EXPECT_TRUE(waitForText("全名")) << "there is no short name";
  ASSERT_TRUE(choose("全名"));
  EXPECT_TRUE(shows("确定要使用「畅玩券」吗？\n全名"));
  press(Press::back);
  client.web.answerNext("Coupon/get_gamelist_by_coupon", R"({"ret":0})");
  screens::openCouponGames({}, {});
  EXPECT_TRUE(waitForText(tr("list_empty_tips"))) << "there is no game";
  // The first payment has coins only and the second a negative amount of gold, so the lines must
  // read 5 and -30. The answer has no page number either, which has to come out as page 1 of 1.
  client.web.answerNext("money/coin_payment_list", R"({"ret":0,"result":{"payments":[{"coin":5},{"gold":-30}]}})");
  ASSERT_TRUE(open(27));
  EXPECT_TRUE(waitForText(sf(tr("coin_num_d"), 5))) << "there is no other price";
  EXPECT_TRUE(shows(sf(tr("gold_num_d"), -30))) << "a refund";
  EXPECT_TRUE(waitForText(sf(tr("payhistory_page_tips_lab"), 1, 1))) << "there is no page number";
  ptc::chargepoint_entity offer;
  offer.from_json(R"({"id":31,"gold":30,"coupon":[{"user_coupon_id":501,"title":"立减"}]})");
  // The coupon comes without a reduced price, so it must not be listed; the row for using none
  // still has to appear.
  screens::showCouponChoice(nullptr, offer, nullptr);
  EXPECT_TRUE(waitForText(tr("not_use_cart_tick_lab")));
  EXPECT_FALSE(shows("立减")) << "there is no price with the coupon";
}

TEST_P(CouponWalk, AUsedPointCardMovesToTheOtherTab) {
  ASSERT_TRUE(open(61));
  lookAt("point-cards");
  ASSERT_TRUE(choose(tr("point_card_use_btn_title")));
  ASSERT_TRUE(choose(tr("point_card_dialog_ok_lab")));
  ASSERT_TRUE(waitForText(tr("card_tick_empty_tips")));
  EXPECT_TRUE(owns(7));
  ASSERT_TRUE(choose(tr("point_card_can_used_lab")));
  lookAt("used-point-cards");
  EXPECT_TRUE(shows("《雾岭猎人》点卡"));
}

TEST_F(CouponTest, EnterLeadsFromATabToItsCards) {
  ASSERT_TRUE(loggedIn());
  press(Press::down);  // shows the focus
  for (const int screen : {47, 61}) {
    ASSERT_TRUE(open(screen));
    settle();
    press(Press::down);  // to the second tab, which opens
    press(Press::enter);
    settle();
    const Widget* focused = FocusManager::GetFocusWidget();
    ASSERT_TRUE(focused) << screen;
    // A position right of the tab column proves that enter moved the focus on to a card. The check
    // after the reload compares pointers, so rebuilding the same cards would fail it.
    EXPECT_GT(focused->getWorldBoundingBox().x, TabColumn::width) << screen;
    emit(events::UPDATE_BUYGAMESCENE_INFO);
    settle();
    EXPECT_EQ(FocusManager::GetFocusWidget(), focused) << "the cards are the same";
    press(Press::back, 2);
  }
}

TEST_P(CouponWalk, TheHistoryShowsWhatWasBoughtPageByPage) {
  service([](demo::State& state) {
    demo::sell({21}, state);
    demo::sell({31, true}, state);
  });
  ASSERT_TRUE(open(27));
  ASSERT_TRUE(waitForText("《极光公路》日卡"));
  lookAt("history");
  EXPECT_TRUE(shows(sf(tr("gold_num_d"), 40)));
  EXPECT_TRUE(shows(sf(tr("coin_num_d"), 150)));
  ASSERT_TRUE(choose(tr("pay_card_history")));
  EXPECT_TRUE(waitForText(tr("pay_history_empty_tips")));

  ASSERT_TRUE(choose(tr("pay_activity_history")));
  ASSERT_TRUE(waitForText(sf(tr("payhistory_page_tips_lab"), 1, 2)));
  lookAt("rewards");
  ASSERT_TRUE(choose(tr("nexpage_lab")));
  ASSERT_TRUE(waitForText(sf(tr("payhistory_page_tips_lab"), 2, 2)));
  client.pad(AXIS_RIGHT_TRIGGER);
  EXPECT_TRUE(waitForText(tr("not_page_down")));
  client.pad(AXIS_LEFT_TRIGGER);
  EXPECT_TRUE(waitForText(sf(tr("payhistory_page_tips_lab"), 1, 2)));
  // The three requests are for page 1, page 2 and page 1 again. The trigger pressed on page 2 of 2
  // brings a notice and asks the service for nothing.
  EXPECT_EQ(client.web.count("record/activity_record"), 3);
  EXPECT_EQ(client.web.count("money/coin_payment_list"), 1);
}

}  // namespace
