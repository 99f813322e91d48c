/*
 * Buys memberships through the purchase dialog, the membership scene and the in-game dialog, and
 * checks that the account is charged exactly the price that was on the screen. Most tests open a
 * dialog with a known balance, read the price, press, and compare it with the list of charges the
 * demo service kept. A large group is about presses that must not buy: too early, too quick, or
 * aimed at an offer that has changed since. Others change coupons, balance or answers between the
 * reading and the purchase, so the order of those steps is what they test.
 */
#include "core/events/Core.h"
#include "core/events/Pay.h"
#include "core/text/Dates.h"
#include "pay/PayTest.h"
#include "pay/vip/BuyVipChargePointItemLayout.h"
#include "pay/vip/BuyVipDialog.h"
#include "pay/vip/BuyVipDialogItem.h"
#include "pay/vip/BuyVipScene.h"
#include "pay/vip/DialogInfoBk.h"
#include "pay/vip/GameBuySVIPDialog.h"
#include "pay/vip/VipPremissionModule.h"
#include "ui/dialog/DialogMessage.h"
#include "ui/dialog/LoadingDialog.h"
#include "ui/focus/FocusManager.h"

using namespace testing;

namespace {

constexpr char purchase[] = "money/purchase", offers[] = "money/svip_vip_chargepoints";

class MembershipTest : public PayTest {
 protected:
  // Waits for the first offer and not just for the dialog, because the offers come from the
  // service and the summary can't be read before them.
  bool openDialog(int gold = 20000, const std::string& parameters = "") {
    return startWith(gold) && open(57, parameters) && waitFor<BuyVipDialogItem>();
  }
  /// The amount on the line of that label.
  int priceToPay() {
    // The label and its amount are separate texts, so the amount is found by place: the text at x
    // 972 whose y equals that of the label. Both must be on the screen when this is called, and a
    // change of the layout has to be followed here.
    const float y = client.findByText(tr("buy_vip_need_pay_lab"))->getPosition().y;
    auto* amount = static_cast<Text*>(client.findIf([y](Node* node) {
      return dynamic_cast<Text*>(node) && node->getPosition() == Point{972, y};
    }));
    return std::stoi(amount->getString());
  }
  // True means that the button could be pressed, not that anything was bought; tests of refusals
  // use it too. The comma runs settle() and then yields true.
  bool buy() { return choose(tr("buy_now_lab")) && (settle(), true); }
};

using MembershipWalk = ByEachInput<MembershipTest>;
INSTANTIATE_FOR_EACH_INPUT(MembershipWalk);

TEST_P(MembershipWalk, VipTheUpgradeAndSvipCostWhatTheSummarySays) {
  ASSERT_TRUE(startWith(20000));
  ASSERT_TRUE(open(5));
  lookAt("scene");
  std::vector<int> shown;
  for (const auto& [tab, offer] : {std::pair{"buy_vip_lab", "3 个月 VIP"},
                                   {"game_menu_upto_svip", "1 个月升级"},
                                   {"game_menu_move_game_buy_svip", "3 个月 SVIP"}}) {
    ASSERT_TRUE(choose(pictureButton("buyvip_scene_buyvip_normal.png")));
    ASSERT_TRUE(choose(tr(tab)));
    ASSERT_TRUE(choose(offer));
    lookAt("dialog");
    shown.push_back(priceToPay());
    ASSERT_TRUE(buy());
    // After the first round shown has one entry, so the end of the VIP time is read; after the
    // second and third it has two and three, and the SVIP time counts.
    const int64_t until =
        service([&](demo::State& state) { return shown.size() == 1 ? state.vipUntil : state.svipUntil; });
    EXPECT_TRUE(shows(sf(tr("buyvip_success_tips"), offer, LongTime2YMD(until))));
    ASSERT_TRUE(choose(tr("common_sure")));
  }
  EXPECT_EQ(charged(), shown);
  EXPECT_TRUE(waitFor([this] { return !shows(tr("non_purchased_vip_lab")); }));
}

TEST_F(MembershipTest, AnSvipMayNeverHaveHadVip) {
  ASSERT_TRUE(startWith(0));
  MyUser::setSVIPValid(true);
  MyUser::setSVIPValidTime(2000000000);
  MyUser::setVIPValidTime(0);
  ASSERT_TRUE(open(5));
  EXPECT_TRUE(shows(tr("non_purchased_vip_lab")));
}

TEST_F(MembershipTest, ANewMemberIsKnownWithoutTheLobby) {
  service([](demo::State& state) { state.vipUntil = 1; });
  MyUser::setVIPValid(false);
  ASSERT_TRUE(openDialog(20000, R"({"Vtype":1})"));
  // Without its lobby the service can't push the news, so the new membership has to reach MyUser
  // by way of the purchase itself. The lobby is kept and put back at the end.
  const auto lobby = service([](demo::State& state) { return std::exchange(state.lobby, nullptr); });
  ASSERT_TRUE(buy());
  EXPECT_TRUE(MyUser::getVIPValid());
  EXPECT_EQ(MyUser::getVIPValidTime(), service([](demo::State& state) { return state.vipUntil; }));
  service([&](demo::State& state) { state.lobby = lobby; });
}

TEST_F(MembershipTest, ABalanceThatTheLobbyTellsMeanwhileHoldsUpNoMembership) {
  service([](demo::State& state) { state.svipUntil = 1; });
  MyUser::setSVIPValid(false);
  ASSERT_TRUE(openDialog());
  ASSERT_TRUE(choose(tr("game_menu_move_game_buy_svip")));
  const auto lobby = service([](demo::State& state) { return std::exchange(state.lobby, nullptr); });
  client.web.spoilNext(purchase, demo::Fault::Late);
  client.web.refuseNext("User/get_device_info", 1, "");
  // Not buy(), which would settle: the test has to go on while the answer to the purchase is still
  // held back, so that the balance of 7 overtakes it.
  ASSERT_TRUE(choose(tr("buy_now_lab")) && waitForRequest(purchase));
  service([&](demo::State& state) {
    state.lobby = lobby;
    state.push(1, R"({"gold":7})");
  });
  ASSERT_TRUE(waitFor([] { return MyUser::getGold() == 7; }));
  int heard = 0;
  Lifetime listener;
  // Listens only after the new balance has arrived. Events raised by the balance are thus not
  // counted, and one heard from here on must come with the membership.
  on(listener, events::MyUser_EventCuscomName, [&] { ++heard; });
  client.web.endFaults();
  EXPECT_TRUE(waitFor([] { return MyUser::getSVIPValid(); }));
  EXPECT_GT(heard, 0) << "or no screen shows it";
}

TEST_F(MembershipTest, TheChosenCouponIsSpentAndNoOther) {
  ASSERT_TRUE(openDialog());
  ASSERT_TRUE(choose(client.find<DialogInfoBk>()));
  ASSERT_TRUE(choose("新人立减 300 金币"));  // the second of the same worth
  EXPECT_TRUE(shows(sf(tr("buy_vip_dialog_coupon_lab"), "新人立减 300 金币")));
  ASSERT_TRUE(buy());
  EXPECT_EQ(lastRequest(purchase).number("user_coupon_id"), 504);
  ASSERT_TRUE(choose(tr("common_sure")));

  ASSERT_TRUE(openDialog());
  ASSERT_TRUE(choose(client.find<DialogInfoBk>()));
  ASSERT_TRUE(choose(tr("not_use_cart_tick_lab")));
  // The first purchase took 300 off 2500 and cost 2200. Other coupons are left, but the choice to
  // use none must bring back the full 2500.
  EXPECT_EQ(priceToPay(), 2500);
  ASSERT_TRUE(buy());
  EXPECT_THAT(charged(), ElementsAre(2200, 2500));
}

TEST_F(MembershipTest, AReadingThatBringsNothingNewLeavesCouponAndPageAlone) {
  ASSERT_TRUE(openDialog() && choose(client.find<DialogInfoBk>()) && choose("新人立减 300 金币"));
  // Counts the requests beforehand, since the one that filled the dialog would otherwise satisfy
  // the wait. Settling then lets the answer reach the screen before the test looks at it.
  const auto readAnew = [this] {
    const int before = client.web.count(offers);
    emit(events::UPDATE_BUYGAMESCENE_INFO);
    return waitForRequest(offers, before + 1) && (settle(), true);
  };
  ASSERT_TRUE(readAnew() && buy());
  EXPECT_EQ(lastRequest(purchase).number("user_coupon_id"), 504);
  ASSERT_TRUE(choose(tr("common_sure")));

  screens::showGameBuySVIP(false);
  ASSERT_TRUE(waitFor<BuyVipChargePointItemLayout>() && choose(tr("game_menu_buy_vip")));
  auto* offer = findShowing<BuyVipChargePointItemLayout>("3 个月 VIP");
  const int shown = amountIn(offer);
  // Place and price are taken before the second reading and the tap goes to that old place. It
  // buys only if the reading has left the tab and the row as they were.
  const Point place = offer->getWorldBoundingBox().center();
  ASSERT_TRUE(readAnew());
  client.tap(place);
  EXPECT_TRUE(waitUntilGone<GameBuySVIPDialog>());
  EXPECT_THAT(charged(), ElementsAre(2200, shown));
}

TEST_F(MembershipTest, WhatHasJustLoadedIsBoughtByNoTapThatWaitedForIt) {
  ASSERT_TRUE(startWith(20000));
  screens::showGameBuySVIP(false);
  ASSERT_TRUE(waitFor<BuyVipChargePointItemLayout>());
  // Taps in the moment the offers appear, with no pause. The player may have aimed at whatever was
  // there before, so this must not be charged.
  client.tap(findShowing<BuyVipChargePointItemLayout>("3 个月 SVIP"));
  settle();
  EXPECT_THAT(charged(), IsEmpty());
}

TEST_F(MembershipTest, ATabThatIsTappedAtOnceOpens) {
  ASSERT_TRUE(openDialog());
  const Point buyNow = client.findByText(tr("buy_now_lab"))->getWorldBoundingBox().center();
  client.tap(client.findByText(tr("buy_vip_lab"))->getWorldBoundingBox().center());
  // This tap follows the change of tab at once, so it brings only the notice to wait. The same tap
  // after 1.4 seconds counts and pays 1200, the price on the newly opened tab.
  client.tap(buyNow);
  EXPECT_TRUE(shows(tr("spending_pause")));
  EXPECT_THAT(charged(), IsEmpty()) << "nobody has read the price";
  client.run(1.4);
  client.tap(buyNow);
  settle();
  EXPECT_THAT(charged(), ElementsAre(1200));
}

TEST_F(MembershipTest, WhoTapsOnFromTheStartHasReadNoPrice) {
  ASSERT_TRUE(openDialog());
  const Point buyNow = client.findByText(tr("buy_now_lab"))->getWorldBoundingBox().center();
  // The sixth tap comes 0.2 + 0.2 + 0.2 + 0.5 + 0.8 = 1.9 seconds after the first and still buys
  // nothing. The one that counts follows it by 0.2 + 0.9 = 1.1 seconds, longer than any gap
  // before.
  for (const double pause : {0.2, 0.2, 0.2, 0.5, 0.8, 0.2}) client.tap(buyNow), client.run(pause);
  EXPECT_THAT(charged(), IsEmpty());
  client.run(0.9);
  client.tap(buyNow);
  EXPECT_TRUE(waitForRequest(purchase));
}

TEST_F(MembershipTest, WhoOpensAndBuysByOneButtonIsNotRefused) {
  by = By::gamepad;
  ASSERT_TRUE(startWith(20000) && open(5) && moveFocusTo(pictureButton("buyvip_scene_buyvip_normal.png")));
  hit(Press::enter);
  ASSERT_TRUE(waitFor<BuyVipDialogItem>());
  // The counterpart to the tests that hold presses back: someone who presses at this steady pace
  // must get through from the tab to the purchase without an extra press.
  for (const double pause : {0.5, 1.1, 1.1}) client.run(pause), hit(Press::enter);  // the tab, an offer, "buy"
  EXPECT_TRUE(waitForRequest(purchase));
}

TEST_F(MembershipTest, QuickPressesOnAnOfferDoNotBuyIt) {
  by = By::gamepad;
  ASSERT_TRUE(openDialog() && moveFocusTo(client.find<BuyVipDialogItem>()));
  for (int i = 0; i < 15; ++i) client.pad(BUTTON_A), client.run(0.2);
  EXPECT_THAT(charged(), IsEmpty());
  // Adds to the 0.2 seconds that ended the loop, so the next press comes 0.4 seconds after the
  // fifteenth and is the first that may buy.
  client.run(0.2);
  client.pad(BUTTON_A);
  EXPECT_TRUE(waitForRequest(purchase)) << "after a pause it is meant";
}

TEST_P(MembershipWalk, WhoPressesOnWhenAnAnswerIsLostPaysOnce) {
  ASSERT_TRUE(openDialog());
  const Node* button = client.findByText(tr("buy_now_lab"));
  const Point place = button->getWorldBoundingBox().center();
  ASSERT_TRUE(by == By::touch || moveFocusTo(client.findByText(tr("buy_now_lab"))));
  // The service books the purchase but its answer never arrives. The client can't know whether it
  // was paid, so it has to tell the player, and further presses must not send a second purchase.
  client.web.spoilNext(purchase, demo::Fault::LoseAnswer);
  const auto pressAfter = [&](double pause) {
    client.run(pause);
    by == By::touch ? client.tap(place) : hit(Press::enter);
  };
  pressAfter(2);
  ASSERT_TRUE(waitForText(tr("spending_answer_lost")));
  // Presses half a second apart must neither close the message nor buy again. Only the press after
  // a pause of 1.2 seconds closes it.
  for (int i = 0; i < 12; ++i) pressAfter(0.5);
  EXPECT_TRUE(shows(tr("spending_answer_lost")));
  EXPECT_TRUE(shows(tr("spending_pause")));
  EXPECT_EQ(charged().size(), 1u);
  pressAfter(1.2);
  EXPECT_FALSE(shows(tr("spending_answer_lost"))) << "read by now";
}

TEST_F(MembershipTest, WhoPressesOnAtTheirOwnTileBuysNothing) {
  by = By::gamepad;
  ASSERT_TRUE(startWith(20000) && moveFocusTo(client.findByText("云端旅人")));
  client.run(1.5);
  for (int i = 0; i < 30; ++i) hit(Press::enter), client.run(0.5);
  EXPECT_THAT(charged(), IsEmpty());
}

TEST_F(MembershipTest, AFingerThatRestsOnBuyPaysForNoOtherChoice) {
  ASSERT_TRUE(openDialog() && choose("1 个月 SVIP"));
  const int price = priceToPay();
  client.touchDown(client.findByText(tr("buy_now_lab"))->getWorldBoundingBox().center(), 1);
  ASSERT_TRUE(choose("3 个月 SVIP"));
  // Makes sure that the second finger really changed the choice while the first one rested on the
  // button. Without a different price the check for no charge would prove nothing.
  EXPECT_NE(priceToPay(), price);
  client.touchUp(1);
  settle();
  EXPECT_THAT(charged(), IsEmpty());
}

TEST_F(MembershipTest, ATapThatWasMeantForAnEarlierOfferBuysNoOther) {
  ASSERT_TRUE(startWith(20000));
  screens::showGameBuySVIP(false);
  ASSERT_TRUE(waitFor<BuyVipChargePointItemLayout>() && choose(tr("game_menu_buy_vip")));
  // Holds a reference because the reading below replaces the row; a plain pointer could not be
  // asked afterwards whether the row is still running.
  const RefPtr<Node> offer(findShowing<BuyVipChargePointItemLayout>("3 个月 VIP"));
  const Point place = offer->getWorldBoundingBox().center();
  service([](demo::State& state) {
    for (demo::Coupon& coupon : state.part<demo::Purse>().coupons) coupon.status = demo::Coupon::kUsed;
  });
  emit(events::UPDATE_BUYGAMESCENE_INFO);
  // The old row has left the screen by now, so the tap lands on whatever took its place, at a
  // price without coupons that the player has not seen.
  ASSERT_TRUE(waitFor([&] { return !offer->isRunning(); }));
  client.tap(place);
  settle();
  EXPECT_THAT(charged(), IsEmpty());
}

TEST_F(MembershipTest, ACouponThatWasSpentElsewhereGoesFromThePrice) {
  ASSERT_TRUE(openDialog());
  EXPECT_EQ(priceToPay(), 2200);
  service([](demo::State& state) {
    for (demo::Coupon& coupon : state.part<demo::Purse>().coupons) coupon.status = demo::Coupon::kUsed;
  });
  // This purchase still names the coupon and is refused. The dialog then has to read the offers
  // again and go from 2200 to 2500, and only the second purchase is charged.
  ASSERT_TRUE(buy());
  EXPECT_TRUE(waitFor([this] { return priceToPay() == 2500; }));
  ASSERT_TRUE(buy());
  EXPECT_THAT(charged(), ElementsAre(2500));
}

TEST_F(MembershipTest, ARefusalKeepsTheDialogAndALowBalanceLeadsOn) {
  service([](demo::State& state) { state.vipUntil = 1; });
  ASSERT_TRUE(openDialog(10, R"({"Vtype":1})"));
  EXPECT_FALSE(shows(tr("game_menu_upto_svip")));
  EXPECT_EQ(priceToPay(), 1200);
  client.web.refuseNext(purchase, 7, "稍后再试");
  ASSERT_TRUE(buy());
  EXPECT_TRUE(shows("稍后再试"));
  // The refusal left the dialog open, so the button can be pressed again. This time the balance
  // decides: 1200 less the 10 that are there leaves 1190 missing, and the dialog gives way to that
  // message.
  ASSERT_TRUE(buy());
  EXPECT_FALSE(client.find<BuyVipDialog>());
  EXPECT_TRUE(shows(sf(tr("game_menu_move_game_no_g_money"), 1190)));
}

TEST_F(MembershipTest, WhereNoneIsSoldTheDialogsSaySo) {
  constexpr char nothing[] = R"({"ret":0,"vip_info":{}})";
  ASSERT_TRUE(openDialog());
  // Prepared before the event, which makes the open dialog ask again; the answer succeeds but
  // contains no offers.
  client.web.answerNext(offers, nothing);
  emit(events::UPDATE_BUYGAMESCENE_INFO);
  EXPECT_TRUE(waitForText(tr("list_empty_tips")));
  EXPECT_FALSE(shows(tr("buy_now_lab")));
  press(Press::back);

  client.web.answerNext(offers, nothing);
  screens::showGameBuySVIP(true);
  EXPECT_TRUE(waitForText(tr("list_empty_tips")));
}

TEST_F(MembershipTest, AGiftKnowsNoCoupons) {
  auto vip = demo::membershipOffers(demo::Membership::kVip);
  // Puts the player's own coupons on the offer first, so that the dialog has something to ignore.
  // The fixed 1500 at the end is needed because a price and a charge that were both reduced would
  // still agree.
  service([&](demo::State& state) { demo::applyCoupons(vip[0], state); });
  ptc::userinfo receiver;
  receiver.set_id(77);
  receiver.set_nickname("小舟");
  screens::showGiftVip({}, vip, receiver);
  lookAt("gift");
  const int shown = priceToPay();
  ASSERT_TRUE(choose(tr("buy_vip_gift_friend_lab")));
  ASSERT_TRUE(choose(tr("gameinfo_buy_lab")));
  settle();
  EXPECT_THAT(charged(), ElementsAre(shown));
  EXPECT_EQ(shown, 1500);
}

TEST_P(MembershipWalk, InAGameAClickBuys) {
  screens::showGameBuySVIP(true);
  ASSERT_TRUE(waitFor<BuyVipChargePointItemLayout>());
  lookAt("in-game");
  EXPECT_FALSE(shows(tr("game_menu_buy_vip")));
  ASSERT_TRUE(choose(tr("game_menu_upto_svip")));
  auto* offer = findShowing<BuyVipChargePointItemLayout>("1 个月升级");
  // Read before the click, because one click on the row buys and closes the dialog, and the row
  // goes with it.
  const int shown = amountIn(offer);
  ASSERT_TRUE(choose(offer));
  EXPECT_TRUE(waitUntilGone<GameBuySVIPDialog>());
  EXPECT_THAT(charged(), ElementsAre(shown));
}

TEST_F(MembershipTest, ARowWithoutAReducedPriceShowsTheFullOne) {
  ChargePoint offer = demo::offerOf(1, "VIP", 300);
  // A reduced price of 0 means that there is none, and must not be shown as a free offer.
  offer.set_less_gold(0);
  EXPECT_EQ(amountIn(make<BuyVipChargePointItemLayout>(offer)), 300);
}

TEST_F(MembershipTest, KeysLeadIntoAPanelAndBackOut) {
  by = By::keys;
  ASSERT_TRUE(open(5));
  ASSERT_TRUE(moveFocusTo(pictureButton("buyvip_scene_buyvip_normal.png")));
  client.web.refuseNext("VipPage/index", 1, "稍后再试");
  press(Press::down, 2);
  settle();
  client.run(1);
  EXPECT_EQ(client.web.count("VipPage/index"), 2);
  // Remembered to check the way back: the first back must return from the panel to this very
  // widget, and only the second leaves the scene.
  const Widget* vip = FocusManager::GetFocusWidget();
  press(Press::enter);
  settle();
  EXPECT_TRUE(dynamic_cast<VipPremissionBanelItem*>(FocusManager::GetFocusWidget()));
  lookAt("vip-panel");
  press(Press::back);
  EXPECT_EQ(FocusManager::GetFocusWidget(), vip);
  press(Press::back);
  EXPECT_FALSE(client.find<BuyVipScene>());
}

TEST_F(MembershipTest, ThePrivilegeThatWasAskedForShowsAndTheFocusLoadsOthers) {
  by = By::keys;
  ASSERT_TRUE(open(23, R"({"vip_sub":6})"));
  const WebView* page = client.find<WebView>();
  EXPECT_THAT(page->getURL(), EndsWith("/coupons"));
  lookAt("privileges");
  ASSERT_TRUE(moveFocusTo(FocusManager::GetFocusWidget()));
  // Two steps up without a pause, then a second of rest: the page has to follow the focus to where
  // it stopped, without enter being pressed.
  client.key(KEY_UP_ARROW);
  client.key(KEY_UP_ARROW);
  client.run(1);
  settle();
  EXPECT_THAT(page->getURL(), EndsWith("/saves"));
}

TEST_F(MembershipTest, WhoScrollsThePrivilegesLoadsNoPage) {
  ASSERT_TRUE(open(23));
  const WebView* page = client.find<WebView>();
  const std::string shown = page->getURL();
  client.drag({275, 400}, {275, 700}, 1);
  client.run(1);
  EXPECT_EQ(page->getURL(), shown);
}

TEST_F(MembershipTest, APrivilegesPageThatNeverComesHoldsNobody) {
  ASSERT_TRUE(open(23));
  WebView* page = client.find<WebView>();
  // Taken off before loading, so that a failed connection can't report itself. The waiting dialog
  // must then go by a time limit, which has to run out within the 11 seconds of this test.
  page->setOnDidFailLoading(nullptr);
  page->loadURL("http://slow.example");
  client.run(1);
  EXPECT_TRUE(client.find<LoadingDialog>());
  client.run(10);
  EXPECT_FALSE(client.find<LoadingDialog>());
}

TEST_F(MembershipTest, AnEditionWithoutMembershipsClosesTheirScreensAndOffersNone) {
  setChannel("tibrexo");
  for (const int action : {5, 23}) {
    ASSERT_TRUE(open(action));
    EXPECT_EQ(runningScreenKind(), ScreenKind::home);
  }
  EXPECT_EQ(client.web.count("VipPage/index") + client.web.count("VipPage/get_vip_page_info"), 0);

  // This refusal must end in a plain message with the service's text and not lead to the
  // membership scene, which this edition doesn't have.
  client.web.refuseNext(purchase, 100000003, "会员专属");
  screens::BuyChargePointUtils({.offer = 22, .gold = 200}, nullptr, Currency::gold, nullptr);
  ASSERT_TRUE(waitFor([this] { return textIn(client.find<DialogMessage>(), "会员专属"); }));
  EXPECT_FALSE(shows(tr("buyvip_scene_title")));
  ASSERT_TRUE(choose(tr("common_sure")));

  ASSERT_TRUE(open(47));
  // Elsewhere this coupon leads to the membership scene; here a notice has to take its place.
  ASSERT_TRUE(choose("会员立减 300 金币"));
  ASSERT_TRUE(waitForText(tr("coupon_use_tips1")));
  ASSERT_TRUE(choose(tr("common_sure")));

  constexpr int ownPage = 21;
  ASSERT_TRUE(open(ownPage));
  EXPECT_FALSE(shows(tr("userinfo_upgradevip")));
  ASSERT_TRUE(choose(tr("userinfo_editmotto")) && choose(tr("userinfo_changehead")));
  settle();
  press(Press::enter);  // a picture of one's own
  EXPECT_TRUE(shows(tr("userinfo_userinfochangeheaddialog_customhead_notsvipdialog_message")));
  EXPECT_FALSE(shows(tr("userinfo_userinfochangeheaddialog_customhead_notsvipdialog_buysvip")));
}

}  // namespace
