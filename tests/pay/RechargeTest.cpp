/*
 * Runs purchases of gold, offers, phone cards and codes through a whole client against the demo
 * service, and checks what the user sees, what the service is asked and what reaches Java. A
 * payment can become known by a push from the lobby, by asking for the order's state or on return
 * to the foreground; many tests cut off some of these ways to prove another. Faults and prepared
 * answers apply to the next request of a name, so they are set before the step that sends it. Java
 * methods are likewise recorded before the step that calls them.
 */
#include <glog/logging.h>

#include <future>
#include <regex>

#include "Android/Payments.h"
#include "Android/incoming/JavaEvents.h"
#include "account/welcome/WelcomScene.h"
#include "core/NodeTools.h"
#include "core/NumberedActions.h"
#include "core/events/Core.h"
#include "core/events/Stream.h"
#include "core/user/Balance.h"
#include "core/user/SignOut.h"
#include "core/user/UserProfile.h"
#include "demo/world/Installation.h"
#include "lobby/NLS.h"
#include "pay/PayTest.h"
#include "pay/recharge/ChannelRechargeScene.h"
#include "pay/recharge/CustomGoldDialog.h"
#include "pay/recharge/GameMoneyDialog.h"
#include "pay/recharge/GameNoEnoughMoneyDialog.h"
#include "pay/recharge/GooglePlay.h"
#include "pay/recharge/OrderStatus.h"
#include "pay/recharge/PayPalProofs.h"
#include "pay/recharge/QrRechargeScenes.h"
#include "pay/recharge/RechargeScene.h"
#include "pay/recharge/RechargeSuccessScene.h"
#include "pay/recharge/phonecard/RechargePhoneCardItemLayout.h"
#include "pay/recharge/phonecard/RechargeUsePhoneCardScene.h"
#include "support/JavaCalls.h"
#include "ui/Listen.h"
#include "ui/controls/TextInput.h"

using namespace testing;

namespace {

constexpr char methods[] = "payment/get_payment_methods_for_cp";

/// All that is logged while it lives.
class Log : google::LogSink {
 public:
  // glog drops messages below the minimum level before a sink sees them. With a higher level the
  // log could stay empty, and a check that something is not in it would prove nothing.
  Log() {
    FLAGS_minloglevel = google::GLOG_INFO;
    google::AddLogSink(this);
  }
  // glog keeps a bare pointer to the sink, so it must be taken back before the members go.
  ~Log() override { google::RemoveLogSink(this); }
  // A copy made under the lock, since messages may come from other threads while the test reads.
  std::string text() {
    const std::lock_guard lock(mutex_);
    return text_;
  }

 private:
  // glog may call this from whichever thread logs. The message isn't null-terminated, so only its
  // length bounds it.
  void send(google::LogSeverity, const char*, const char*, int, const google::LogMessageTime&, const char* message,
            size_t length) override {
    const std::lock_guard lock(mutex_);
    text_.append(message, length);
  }
  std::mutex mutex_;
  std::string text_;
};

// Adds the steps that the tests share: opening the page, picking a package or method, and finding
// the fields to type in.
class RechargeTest : public PayTest {
 protected:
  /// Its client, for which the service has its own packages.
  void become(const std::string& edition) {
    setChannel(edition);
    service([&](demo::State& state) { state.part<demo::Installation>().channel = edition; });
  }
  // The tab for codes stands for the whole page: once it shows, the packages can be looked for.
  bool openRecharge(const std::string& parameters = "") { return open(8, parameters) && waitForText("兑换码"); }
  /// The package's price is the title of a button that takes no touches itself.
  bool choosePackage(const std::string& price) {
    return waitForText(price) && choose(client.findByText(price)->getParent());
  }
  // Only the running scene is searched, so fields of scenes below it don't count. Tests pick
  // fields by their place in the walk: back() is the field of a dialog that was opened last, and
  // [0] and [1] are the two of a phone card.
  std::vector<TextInput*> inputs() {
    std::vector<TextInput*> found;
    FindAllNodeWithNode(
        Director::getInstance().getRunningScene(),
        [&](Node* node) {
          if (auto* input = dynamic_cast<TextInput*>(node); input && input->isVisibleInTree()) found.push_back(input);
        },
        true);
    return found;
  }
  // The result tells whether the dialog is still there after its requests have been answered. It
  // is false where the dialog gave way to something else, which some tests expect.
  bool showLowBalance(PayPlace place) {
    GameNoEnoughMoneyDialog::create(place, saleOf(demo::offerOf(22, "周卡", 200)))->show();
    client.run(0.1);
    settle();
    return client.find<GameNoEnoughMoneyDialog>();
  }
  // The name is only a label; what takes the press is the first child of the same parent. The name
  // must show already, since the result of the search is used unchecked.
  bool chooseMethod(const std::string& name) {
    return choose(client.findByText(name)->getParent()->getChildren().front().get()) && (settle(), true);
  }
};

using RechargeWalk = ByEachInput<RechargeTest>;
// A TEST_P of RechargeWalk runs once for each kind of input, and `by` tells it which one it has.
INSTANTIATE_FOR_EACH_INPUT(RechargeWalk);

// Neither an unpaid order nor an unreadable reply may end the page, so the refresh button is
// pressed after each. Then the order is announced twice, by the demo's payment and by pushOrder.
TEST_P(RechargeWalk, APaidOrderShowsItsResultOnce) {
  ASSERT_TRUE(openRecharge());
  record(java::activity, "AnalyticsPay", "III");
  lookAt("packages");
  ASSERT_TRUE(choosePackage("18.00 元"));
  ASSERT_TRUE(waitFor<AliPayRechargeScene>());
  ASSERT_TRUE(waitForText(lastOrder().id));
  lookAt("order");
  EXPECT_TRUE(shows("18.00 元"));
  EXPECT_EQ(lastOrder().cents, 1800);
  ASSERT_TRUE(choose(tr("recharge_refresh_btn_title")));
  EXPECT_TRUE(waitForText(tr("unpaycomplete")));
  client.web.spoilNext("payment/get_order_status", demo::Fault::Nonsense);
  ASSERT_TRUE(choose(tr("recharge_refresh_btn_title")));
  EXPECT_TRUE(waitForText(sf(tr("common_http_error"), ptc::REPLY_UNREADABLE)));

  payLastOrder();
  pushOrder(lastOrder().id, 1);
  ASSERT_TRUE(waitFor<RechargeSuccessScene>());
  EXPECT_FALSE(shows(tr("unpaycomplete")));
  lookAt("paid");
  // The 18.00 package brings 1800 gold on top of 2680. The 6.00 package in other tests ends at
  // 3280 accordingly.
  EXPECT_TRUE(shows("4480"));
  // A second result page would still be in the way here, and back would not lead straight to the
  // packages.
  ASSERT_TRUE(choose(tr("back_lab")));
  EXPECT_TRUE(waitFor<RechargeScene>());
  // Both announcements together may report the payment only once.
  EXPECT_THAT(calls, ElementsAre("AnalyticsPay 1800 1800 1"));
}

TEST_F(RechargeTest, TheDemoPaysByItself) {
  // Overrides the hour from SetUp, as this test leaves the paying to the demo.
  service([](demo::State& state) { state.part<demo::Orders>().secondsToPay = 1; });
  ASSERT_TRUE(openRecharge());
  ASSERT_TRUE(choosePackage("6.00 元"));
  EXPECT_TRUE(waitFor([] { return MyUser::getGold() == 3280; }));
}

TEST_F(RechargeTest, ALateAnswerBringsTheBalanceButNoResultPage) {
  ASSERT_TRUE(openRecharge());
  ASSERT_TRUE(choosePackage("6.00 元"));
  ASSERT_TRUE(waitFor<AliPayRechargeScene>());
  settle();
  // The order is marked as paid in the state itself, without demo::pay, so that no push goes out.
  // The 9999 can then come only from the answer to the question below.
  service([](demo::State& state) {
    state.part<demo::Orders>().all.back().paidAt = 1;
    state.gold = 9999;
  });
  // The page is popped before a frame has passed, so the answer finds it gone.
  GetOrderStatus(lastOrder().id, true);
  Director::getInstance().popScene();
  ASSERT_TRUE(waitFor([] { return MyUser::getGold() == 9999; }));
  // Gives a result page the time to appear, if one were to come.
  settle();
  EXPECT_TRUE(client.find<RechargeScene>());
}

TEST_F(RechargeTest, ALateAnswerDoesNotBringBackAnOldBalance) {
  ASSERT_TRUE(loggedIn());
  // Two signals hold the reply in the middle: `answered` says that it has been made with the old
  // balance, `mayArrive` lets it go. The balance changes in between, so the reply is out of date
  // on arrival.
  std::promise<void> answered, mayArrive;
  client.web.tamperNext("User/get_device_info", [&](const std::string& reply) {
    answered.set_value();
    mayArrive.get_future().wait();
    return reply;
  });
  bool isRead = false;
  readBalance([&](bool known) { isRead = known; });
  answered.get_future().wait();
  service([](demo::State& state) { state.gold = 7; });
  MyUser::setGold(7);  // as the lobby tells it
  mayArrive.set_value();
  // The reader is still told that the balance is known, though the number in the reply is passed
  // over.
  ASSERT_TRUE(waitFor([&] { return isRead; }));
  EXPECT_EQ(MyUser::getGold(), 7);
}

TEST_F(RechargeTest, WhoLeavesTheOrderWhilePayingOnThePhoneHearsOfIt) {
  ASSERT_TRUE(openRecharge());
  ASSERT_TRUE(choosePackage("6.00 元"));
  ASSERT_TRUE(waitForText(lastOrder().id));
  settle();
  press(Press::back);
  ASSERT_TRUE(waitFor<RechargeScene>());
  // Counted after the page is left, so that only questions caused by the payment are compared
  // below.
  const int before = client.web.count("payment/get_order_status");
  payLastOrder();
  pushOrder(lastOrder().id, 1);
  EXPECT_TRUE(waitForText(tr("game_menu_move_game_zhifubao_success_tips")));
  EXPECT_TRUE(waitFor([] { return MyUser::getGold() == 3280; }));
  EXPECT_FALSE(client.find<RechargeSuccessScene>());
  // One question for pushOrder and one for the demo's own news at most; a client that kept polling
  // would exceed this.
  EXPECT_LE(client.web.count("payment/get_order_status"), before + 2) << "the demo tells of it, too";
}

TEST_F(RechargeTest, ASlowStateOfAnOrderDoesNotBringBackAnOldBalance) {
  const std::string order = service([](demo::State& state) { return demo::place({}, state).id; });
  // The reply is held until endFaults, while the push of 7 gold overtakes it.
  client.web.spoilNext("payment/get_order_status", demo::Fault::Late);
  GetOrderStatus(order, true);
  ASSERT_TRUE(waitForRequest("payment/get_order_status"));
  ASSERT_TRUE(startWith(7));
  client.web.endFaults();
  // The tip shows that the late reply has been handled; checking the balance earlier would pass
  // without it.
  ASSERT_TRUE(waitForText(tr("unpaycomplete")));
  settle();
  EXPECT_EQ(MyUser::getGold(), 7);
}

TEST_F(RechargeTest, AnOrderShowsWhatItCosts) {
  for (const auto& [price, shown] : {std::pair{"0.00", "2.00 元"}, {"5.00", "5.00 元"}}) {
    // Puts the first digit of the expected text into the order as whole yuan: "2.00 元" gives an
    // rmb of 200. With a bill of "0.00" the page must therefore show the order's own price instead
    // of the label it was opened with.
    client.web.tamperNext("WxPay/get_pay_qrcode", [cents = std::string(shown, 1) + "00"](const std::string& reply) {
      return std::regex_replace(reply, std::regex(R"("rmb"\s*:\s*\d+)"), "\"rmb\":" + cents);
    });
    openScreen<WeiXinRechargeScene>(Bill{.price = price, .label = std::string(price) + " 元"});
    EXPECT_TRUE(waitForText(shown)) << price;
    settle();
    press(Press::back);
  }
}

TEST_F(RechargeTest, AnOrderThatIsPaidBelowAnotherScreenShowsItsResultOnReturn) {
  ASSERT_TRUE(openRecharge());
  ASSERT_TRUE(choosePackage("6.00 元"));
  ASSERT_TRUE(waitFor<AliPayRechargeScene>());
  settle();
  // Another screen covers the order. The balance arrives meanwhile, but the result page has to
  // wait until the order is on top again.
  ASSERT_TRUE(open(27));
  payLastOrder();
  ASSERT_TRUE(waitFor([] { return MyUser::getGold() == 3280; }));
  settle();
  EXPECT_FALSE(client.find<RechargeSuccessScene>());
  press(Press::back);
  EXPECT_TRUE(waitFor<RechargeSuccessScene>());
}

TEST_F(RechargeTest, WhereAChannelHasTwoOrdersEitherMayBePaid) {
  const std::string code = service([](demo::State& state) { return demo::place({}, state).id; });
  const std::string kit = service([](demo::State& state) { return demo::place({}, state).id; });
  // Neither order is paid yet, so the first answer is the tip. Then the order placed last, which
  // is `kit`, is marked as paid without a push.
  GetOrderStatus(code, true, kit);
  EXPECT_TRUE(waitForText(tr("unpaycomplete")));
  service([&](demo::State& state) { state.part<demo::Orders>().all.back().paidAt = 1; });
  GetOrderStatus(code, true, kit);
  // The result must name the order that was really paid, not the one that was asked for first.
  EXPECT_TRUE(waitFor<RechargeSuccessScene>() && shows(kit));
}

TEST_F(RechargeTest, PayPalsKitMayHaveTheOnlyOrder) {
  const std::string kit = service([](demo::State& state) { return demo::place({}, state).id; });
  // The reply has the kit's order but none for the web page. The page must show that one and ask
  // for its state on refresh.
  client.web.answerNext("PayPal/create_sdk_and_web_orders",
                        sf(R"({"ret":0,"pay_data":{"sdk_order":{"out_trade_no":"%s"}}})", kit));
  ASSERT_TRUE(openRecharge() && choose("PayPal") && choosePackage("30.00 元"));
  ASSERT_TRUE(waitForText(kit) && choose(tr("recharge_refresh_btn_title")));
  EXPECT_TRUE(waitForText(tr("unpaycomplete")));
}

TEST_F(RechargeTest, EachChannelPaysOnThisDeviceWithItsOrderAndLogsNoSignature) {
  ASSERT_TRUE(openRecharge());
  Log log;
  // The letters give the arguments of each kit's method in order; a wrong letter would register
  // another signature than the client calls.
  record(java::activity, "AliPay", "SSISSSSSS");
  record(java::activity, "WeiXinPay", "SSSSSSS");
  record(java::activity, "QQPay", "SSSSSSS");
  record(java::payPal, "init", "SSSSS");
  record(java::payPal, "BuyWithPaypal", "SSSS");
  std::vector<std::string> ids;
  // Going through the tabs in this order makes ids[0] to ids[3] match the expected calls below.
  // After each payment the test returns to the packages.
  for (const char* tab : {"支付宝", "微信支付", "QQ 钱包", "PayPal"}) {
    ASSERT_TRUE(choose(tab));
    ASSERT_TRUE(choosePackage("30.00 元"));
    ASSERT_TRUE(choose(tr("recharge_phoneuser_click_btn_title")));
    EXPECT_EQ(lastOrder().channel, tab);
    EXPECT_EQ(lastOrder().cents, 3000);
    ids.push_back(lastOrder().id);
    if (ids.size() == 4) lookAt("paypal");
    ASSERT_TRUE(choose(tr("change_orderinfo_btn_title")));
  }
  // Four orders make five calls, because PayPal's kit is set up by a call of its own before it
  // pays.
  EXPECT_THAT(calls, ElementsAre(AllOf(StartsWith("AliPay"), EndsWith("30.00 signature-of-" + ids[0])),
                                 AllOf(StartsWith("WeiXinPay demo"), HasSubstr("signature-of-" + ids[1])),
                                 AllOf(StartsWith("QQPay demo"), HasSubstr(ids[2] + "  signature-of-")),
                                 StartsWith("init Norva"), "BuyWithPaypal 30.00 CNY 3000 金币 " + ids[3]));
  EXPECT_EQ(lastRequest("PayPal/create_sdk_and_web_orders").text("currency"), "CNY");
  // The order id must be in the log, which shows that the log was heard; only then does the
  // missing signature mean something.
  EXPECT_THAT(log.text(), AllOf(HasSubstr(ids[0]), Not(HasSubstr("signature-of"))));
}

TEST_F(RechargeTest, ADoubleTapPaysOnce) {
  ASSERT_TRUE(openRecharge());
  record(java::activity, "AliPay", "SSISSSSSS");
  ASSERT_TRUE(choosePackage("30.00 元"));
  ASSERT_TRUE(waitForText(lastOrder().id));
  settle();
  // The node is looked up once, so that both taps hit the same button without a search in between.
  Node* button = client.findByText(tr("recharge_phoneuser_click_btn_title"));
  client.tap(button), client.tap(button);
  EXPECT_EQ(calls.size(), 1u);
  // A little over a second later the button takes presses again, for a user who returns from the
  // other app unpaid.
  client.run(1.1);
  client.tap(button);
  EXPECT_EQ(calls.size(), 2u) << "who came back without having paid";
}

TEST_F(RechargeTest, EachPartnersKitGetsItsOrderAndTheLogNoKey) {
  Log log;
  record("app/activity/VemuroPayUtils", "VemuroPay", "SSSF");
  record("app/activity/QuorvanePayUtils", "QuorvanePay", "SSF");
  record("app/activity/KelMoraStudinPayUtils", "KelMoraStudinPayInit", "");
  record("app/activity/KelMoraStudinPayUtils", "KelMoraStudinPay", "SSSSI");
  record("app/activity/MeruxPayUtils", "MeruxInit", "SSSSSS");
  record(java::googlePay, "ToBuyGooglepay", "SSSSSS");
  // Opens the page of one partner, presses its button and returns the id of the order made for it.
  // `calls` is emptied first, so what the test then finds belongs to this partner alone.
  const auto pay = [&](const char* channel) {
    calls.clear();
    setChannel(channel);
    openScreen<ChannelRechargeScene>(Bill{.price = "19.99", .goodsCode = "g7"});
    settle();
    client.run(1);  // one of them pays by itself at once
    EXPECT_TRUE(choose(tr("recharge_lab")));
    settle();
    lookAt("partner");
    press(Press::back);
    return lastOrder().id;
  };
  const std::string notify = client.web.url() + "/paid";
  std::string id = pay("merux-vemuro");
  // This is the kit that pays by itself on opening. The press makes the second call, and both
  // carry the same order, with 19.99 as 1999 cents.
  EXPECT_THAT(calls, AllOf(SizeIs(2), Each("VemuroPay 1999 金币 " + notify + " " + id + " 19.99")));
  id = pay("quorvane");
  EXPECT_THAT(calls, ElementsAre("QuorvanePay 1999 金币 " + id + " 19.99"));
  // The details for setting up are asked for once and serve the payment as well.
  EXPECT_EQ(client.web.count("Quorvane/get_wxapp_info"), 1);
  id = pay("kelmorastudin");
  EXPECT_THAT(calls,
              ElementsAre("KelMoraStudinPayInit", "KelMoraStudinPay 1999 金币 " + id + " " + notify + " g7 1999"));
  id = pay("merux");
  EXPECT_THAT(calls, ElementsAre("MeruxInit partner-key partner-secret paid 1999 金币 1999 " + id));

  calls.clear();
  // Both channels load an order, but only the second opens the store, so a single call is
  // expected. lastOrder() is the order of that second round.
  for (const char* channel : {"plain", "googleplay"}) {
    setChannel(channel);
    LoadOrderData("g7");
    settle();
  }
  EXPECT_THAT(calls,
              ElementsAre(sf("ToBuyGooglepay g7 %s %s/api.php?m=GooglePay&a=verify_payment %s %s zh", lastOrder().id,
                             UserProfile::getWebURL(), UserProfile::getLoginToken(), UserProfile::getDeviceID())));
  // The name of the reply's part must be there to show that the reply was logged; the two keys in
  // it start with "partner-" and must not be.
  EXPECT_THAT(log.text(), AllOf(HasSubstr("merux_config"), Not(HasSubstr("partner-"))));
}

TEST_F(RechargeTest, APaymentToAStoreShowsOnReturnWithoutTheLobby) {
  ASSERT_TRUE(openRecharge());
  setChannel("googleplay");
  LoadOrderData("6.00");
  ASSERT_TRUE(waitForRequest("payment/get_order_data"));
  settle();
  // Marked as paid without a push, so only the return to the foreground can bring the news.
  service([](demo::State& state) { state.part<demo::Orders>().all.back().paidAt = 1; });
  emit(events::GLOBAL_APPLICATION_ENTER_FOREGROUND);
  EXPECT_TRUE(waitFor<RechargeSuccessScene>());
}

TEST_F(RechargeTest, AStoreIsNotAskedForMoneyWithoutAnOrder) {
  record(java::googlePay, "ToBuyGooglepay", "SSSSSS");
  setChannel("googleplay");
  // The reply reports success but has no order. It must count as unreadable, and the store must
  // not open.
  client.web.answerNext("payment/get_order_data", R"({"ret":0})");
  LoadOrderData("g7");
  EXPECT_TRUE(waitForText(sf(tr("common_http_error"), ptc::REPLY_UNREADABLE)));
  EXPECT_THAT(calls, IsEmpty());
}

TEST_F(RechargeTest, APartnersKitThatWasNotSetUpIsSetUpBeforeItPays) {
  record("app/activity/QuorvanePayUtils", "QuorvanePay", "SSF");
  setChannel("quorvane");
  // Two refusals: one for the request on opening, one for the first press. The second press gets
  // the details and pays, hence 0 and then 1 payments below.
  for (int time = 0; time < 2; ++time) client.web.refuseNext("Quorvane/get_wxapp_info", 3, "稍后再试");
  openScreen<ChannelRechargeScene>(Bill{.price = "6.00"});
  settle();
  for (const size_t payments : {0, 1}) {
    ASSERT_TRUE(choose(tr("recharge_lab")));
    settle();
    EXPECT_EQ(calls.size(), payments);
  }
}

TEST_P(RechargeWalk, ASecondPressWhileAKitOpensPaysNothing) {
  // The two kits differ in where the press happens: the store opens from the package itself, the
  // other from a button on a page of its own.
  const struct {
    const char *channel, *owner, *method, *request;
  } kits[] = {{"googleplay", java::googlePay, "ToBuyGooglepay", "payment/get_order_data"},
              {"merux", "app/activity/MeruxPayUtils", "MeruxInit", "Merux/get_meruxapp_info"}};
  for (const auto& [channel, owner, method, request] : kits) {
    record(owner, method, "SSSSSS");
    calls.clear();
    become(channel);
    ASSERT_TRUE(openRecharge() && waitForText("18.00 元"));
    Node* button = client.findByText("18.00 元")->getParent();
    // A std::string on one side makes this compare the characters; two const char* would compare
    // addresses.
    if (channel == std::string("merux")) {
      ASSERT_TRUE(choose(button) && waitFor<ChannelRechargeScene>());
      settle();
      button = client.findByText(tr("recharge_lab"));
    }
    if (by != By::touch) ASSERT_TRUE(moveFocusTo(button));
    // A touch goes to the button directly, the other inputs press enter on what has the focus,
    // which is why the focus was moved before.
    const auto pressOnce = [&] { by == By::touch ? client.tap(button) : hit(Press::enter); };
    pressOnce();
    ASSERT_TRUE(waitFor([&] { return calls.size() == 1; }));
    const int asked = client.web.count(request);
    client.run(0.2);  // until the spinner has gone
    pressOnce();
    client.run(0.2);
    settle();
    // The second press may open neither the kit nor another request; the count of requests would
    // show a press that got halfway.
    EXPECT_EQ(calls.size(), 1u) << channel;
    EXPECT_EQ(client.web.count(request), asked) << channel;
    // More than a second after the first press the button must work again, like in
    // ADoubleTapPaysOnce.
    client.run(1.1);
    pressOnce();
    EXPECT_TRUE(waitFor([&] { return calls.size() == 2; })) << channel << ": who came back without having paid";
    settle();
  }
}

TEST_F(RechargeTest, AnAmountOfOnesOwnMustBeWholeUnits) {
  ASSERT_TRUE(openRecharge());
  ASSERT_TRUE(choosePackage(tr("click_to_input_lab")));
  // 150 is no multiple of the unit of 100, so the dialog stays and names the unit. 1200 gold then
  // makes an order of 1200 cents.
  inputs().back()->setText("150");
  lookAt("custom");
  ASSERT_TRUE(choose(tr("recharge_now_btn_title")));
  EXPECT_TRUE(shows(sf(tr("custom_recharge_gold_tips"), 100)));
  inputs().back()->setText("1200");
  ASSERT_TRUE(choose(tr("recharge_now_btn_title")));
  EXPECT_TRUE(waitForText("12.00 元"));
  EXPECT_EQ(lastOrder().cents, 1200);
  EXPECT_FALSE(client.find<CustomGoldDialog>());
}

TEST_P(RechargeWalk, APhoneCardIsSentOnceAndNotLogged) {
  ASSERT_TRUE(openRecharge(R"({"paytype_id":2})"));
  Log log;
  ASSERT_TRUE(waitFor<RechargePhoneCardItemLayout>());
  // Switching to another operator and back also checks that the cards of the first one are shown
  // again.
  ASSERT_TRUE(choose(tr("recharge_unicom_tab_lab")));
  lookAt("phone-cards");
  ASSERT_TRUE(choose(tr("recharge_cmcc_tab_lab")));
  // The card is picked by its place on the screen, so this depends on the layout. It is the one
  // for 10 yuan, as the 1000 cents below show.
  ASSERT_TRUE(choose(client.findIf([](Node* node) {
    return dynamic_cast<RechargePhoneCardItemLayout*>(node) && node->getWorldBoundingBox().contains({750, 700});
  })));
  ASSERT_TRUE(waitFor<RechargeUsePhoneCardScene>());
  // Only the first field is filled, so the form must refuse and show the lengths. The second field
  // completes it.
  inputs()[0]->setText("12345678901234567");
  lookAt("phone-card");
  ASSERT_TRUE(choose(tr("recharge_now_btn_title")));
  EXPECT_TRUE(shows(tr("cmcc_card_tips")));
  inputs()[1]->setText("123456789012345678");
  // click() goes to the node directly, twice in a row, so the second comes before a reply could
  // have closed the form.
  for (int tap = 0; tap < 2; ++tap) client.findByText(tr("recharge_now_btn_title"))->click();
  ASSERT_TRUE(waitFor<RechargeScene>());
  EXPECT_EQ(client.web.count("HeePay/requesthee"), 1);
  EXPECT_EQ(lastOrder().cents, 1000);
  // Both typed numbers start with the same ten digits, so one search covers the two.
  EXPECT_THAT(log.text(), AllOf(HasSubstr("requesthee"), Not(HasSubstr("1234567890"))));
}

TEST_F(RechargeTest, TheUserHearsOfAPhoneCardAfterLeavingItsForm) {
  openScreen<RechargeUsePhoneCardScene>(13, 10);
  ASSERT_TRUE(waitForText(tr("recharge_phone_num_lab")));
  inputs()[0]->setText("12345678901234567");
  inputs()[1]->setText("123456789012345678");
  client.findByText(tr("recharge_now_btn_title"))->click();  // no frame passes, so no reply arrives
  // The form is gone before its reply is handled, so the tip must not depend on it.
  Director::getInstance().popScene();
  EXPECT_TRUE(waitForText(tr("recharge_success_tips")));
}

TEST_F(RechargeTest, AnOfferWithoutAPriceIsNotOrdered) {
  const Toasts toasts = catchToasts();
  // The reply reports success but names no price. The user must get a tip rather than a page with
  // an order for nothing.
  client.web.answerNext("payment/get_rmb_by_chargepoint_id", R"({"ret":0,"msg":""})");
  screens::GoAnyWhere(9, R"({"chargepoint_id":7,"paytype_id":4})");
  EXPECT_TRUE(waitFor([&] { return !toasts->empty(); }));
  // Half a second more, to catch a page that would open after the tip.
  client.run(0.5);
  EXPECT_FALSE(client.find<RechargeScene>());
}

TEST_F(RechargeTest, GoldFromACodeInAMessageShowsWithoutTheLobby) {
  // Without the lobby no push brings the new balance, so the client has to read it itself. The
  // code adds 500 gold to 2680.
  service([](demo::State& state) { state.lobby = nullptr; });
  screens::GoAnyWhere(51, R"({"code":"NORVADEMO2020888"})");
  EXPECT_TRUE(waitFor([] { return MyUser::getGold() == 3180; }));
}

TEST_F(RechargeTest, ACodeIsRedeemedAndNotLogged) {
  Log log;
  // The code from the message already fills the field, so the first redemption needs no typing.
  screens::GoAnyWhere(8, R"({"paytype_id":4,"moneycode":"NORVADEMO2020888"})");
  ASSERT_TRUE(waitForText(tr("input_exchangecode_lab")));
  settle();
  lookAt("redeem");
  service([](demo::State& state) { state.lobby = nullptr; });  // which doesn't tell of it
  ASSERT_TRUE(choose(tr("exchange_btn_title")));
  ASSERT_TRUE(waitFor<RechargeSuccessScene>());
  lookAt("redeemed");
  EXPECT_TRUE(waitFor([] { return MyUser::getGold() == 3180; }));
  press(Press::back);
  // Too short for a code, so the form itself refuses it.
  inputs()[0]->setText("NORVADEMO");
  ASSERT_TRUE(choose(tr("exchange_btn_title")));
  EXPECT_TRUE(shows(tr("exchange_code_formant_error")));
  // Stays in the field while two other pages are opened and closed; the form must still have it on
  // return.
  inputs()[0]->setText("corrected");
  ASSERT_TRUE(choose(tr("exchange_payhistory_btn_title")));
  ASSERT_TRUE(choose(tr("pay_card_history")));
  EXPECT_TRUE(waitForText("NORVADEMO2020888"));
  // The short and the full code share this beginning, so one search covers both. The request's
  // name shows that the log was heard.
  EXPECT_THAT(log.text(), AllOf(HasSubstr("use_card"), Not(HasSubstr("NORVADEMO"))));
  press(Press::back, 2);
  EXPECT_EQ(inputs()[0]->getText(), "corrected");
  ASSERT_TRUE(choose("官方商店"));
  lookAt("shop");
}

TEST_F(RechargeTest, AnOrderThatWasPaidInAnotherAppClosesOnReturn) {
  service([](demo::State& state) { state.lobby = nullptr; });  // whose news is lost
  ASSERT_TRUE(openRecharge());
  ASSERT_TRUE(choosePackage("6.00 元"));
  ASSERT_TRUE(waitForText(lastOrder().id));
  // First a return while the order is still unpaid: the page must stay. Only then is it paid and
  // the same event sent again.
  emit(events::GLOBAL_APPLICATION_ENTER_FOREGROUND);
  settle();
  EXPECT_TRUE(client.find<AliPayRechargeScene>());
  payLastOrder();
  emit(events::GLOBAL_APPLICATION_ENTER_FOREGROUND);
  EXPECT_TRUE(waitFor<RechargeSuccessScene>());
}

TEST_F(RechargeTest, APaymentThatTheLobbyCouldNotTellOfShowsAfterTheOutage) {
  // Stops the lobby, pays while it is away, and starts it again, so the push is lost. The client
  // has to ask for the order itself once it is connected. An ASSERT in here ends only the lambda,
  // not the test.
  const auto payDuringOutage = [this] {
    ASSERT_TRUE(waitFor([this] { return !lastOrder().id.empty(); }));
    settle();
    NLS::getInstance()->Stop();
    payLastOrder();
    client.run(4);
    NLS::getInstance()->RestartNLS();
  };
  ASSERT_TRUE(startWith(0) && showLowBalance(PayPlace::inGame) && chooseMethod("微信支付"));
  ASSERT_TRUE(waitFor<GameMoneyDialog>());
  // Must listen before the payment. The game is to be told exactly once, although the news may
  // come by more than one way.
  const Heard told(events::GAMESCENE_STARNARD_BUYGAME_SUCCESS);
  payDuringOutage();
  EXPECT_TRUE(waitUntilGone<GameMoneyDialog>());
  EXPECT_EQ(told.count, 1);

  // By now lastOrder() has an id from the first round, so the wait inside payDuringOutage would
  // pass at once. Waiting for the page makes sure that this round's order is under way.
  ASSERT_TRUE(openRecharge() && choosePackage("18.00 元") && waitFor<AliPayRechargeScene>());
  payDuringOutage();
  EXPECT_TRUE(waitFor<RechargeSuccessScene>());

  ASSERT_TRUE(goHome());
  become("googleplay");
  // A store has no page with the order to wait for, so the request marks the moment.
  ASSERT_TRUE(openRecharge() && choosePackage("18.00 元") && waitForRequest("payment/get_order_data"));
  payDuringOutage();
  EXPECT_TRUE(waitFor<RechargeSuccessScene>());
}

TEST_F(RechargeTest, AnOrderThatComesBelowAnotherScreenIsPaidOnceTheUserIsBack) {
  record("app/activity/VemuroPayUtils", "VemuroPay", "SSSF");
  record(java::googlePay, "ToBuyGooglepay", "SSSSSS");
  record("app/activity/MeruxPayUtils", "MeruxInit", "SSSSSS");
  // In these channels the payment starts at different points: when the page has its order, when
  // the store gets its order, and when the keys arrive after a press.
  for (const char* channel : {"vemuro", "googleplay", "merux"}) {
    const bool asksForKeys = channel == std::string("merux");
    const std::string request = asksForKeys ? "Merux/get_meruxapp_info" : "payment/get_order_data";
    calls.clear();
    become(channel);
    ASSERT_TRUE(openRecharge());
    // The count runs on through the rounds, and two channels share a request, so each round waits
    // for one more than before.
    const int asked = client.web.count(request);
    client.web.spoilNext(request, demo::Fault::Late);
    ASSERT_TRUE(choosePackage("18.00 元"));
    if (asksForKeys) ASSERT_TRUE(choose(tr("recharge_lab")));
    ASSERT_TRUE(waitForRequest(request, asked + 1));
    // Covers the page while its reply is still held back; the reply is let go only after that.
    screens::openPayHistory();
    client.run(0.1);
    client.web.endFaults();
    // For half a second nothing may open over the other screen. The payment must be kept, not
    // dropped: it follows as a single call after the pop.
    EXPECT_FALSE(client.runUntil([this] { return !calls.empty(); }, 0.5)) << channel;
    Director::getInstance().popScene();
    EXPECT_TRUE(waitFor([this] { return calls.size() == 1; })) << channel;
    ASSERT_TRUE(goHome());
  }
}

TEST_F(RechargeTest, PayPalsProofIsSentUntilTheServiceHasAnswered) {
  constexpr char verify[] = "PayPal/sdk_verify_payment";
  const std::string order = service([](demo::State& state) { return demo::place({}, state).id; });
  const int account = MyUser::getAccountID();
  // Notes that a proof for this order may come, and does so while the account is still known. The
  // proof itself arrives after the account is gone.
  expectPayPalProof(order);
  MyUser::setAccountID(0);  // it comes while nobody is logged in
  PayPalSdkPayCallBack("PAY-1", order);
  client.run(1);
  EXPECT_EQ(client.web.count(verify), 0);

  client.web.spoilNext(verify, demo::Fault::HangUp);
  // The account counts as changed at EndSet, which is when the waiting proof can be sent.
  MyUser::BeginSet();
  MyUser::setAccountID(account);
  MyUser::EndSet();
  ASSERT_TRUE(waitForRequest(verify));
  // The first try got no answer, so another must come within 20 seconds.
  client.run(20);
  ASSERT_TRUE(waitForRequest(verify, 2));
  EXPECT_EQ(lastRequest(verify).text("paymentId"), "PAY-1");
  EXPECT_TRUE(waitFor([this] { return lastOrder().paidAt > 0; }));
  settle();
  // An answered proof is finished: after another minute the count is still 2.
  client.run(60);
  EXPECT_EQ(client.web.count(verify), 2);

  const Toasts toasts = catchToasts();
  // A refusal that concerns the payment itself is final, so the user must be told, with the code
  // behind the message.
  client.web.refuseNext(verify, 3, "查无此单");
  PayPalSdkPayCallBack("PAY-2", order);
  EXPECT_TRUE(waitFor([&] { return !toasts->empty(); })) << "the user has paid, and gets nothing for it";
  EXPECT_THAT(*toasts, ElementsAre("查无此单(3)"));
}

TEST_F(RechargeTest, PayPalsProofOutlastsRefusalsThatAreNotAboutThePayment) {
  constexpr char verify[] = "PayPal/sdk_verify_payment";
  const std::string order = service([](demo::State& state) { return demo::place({}, state).id; });
  // The request's arrival isn't enough: the reply must have been handled too, which shows when the
  // proof's place among the login requests is free again.
  const auto isAnswered = [&](int times) {
    return waitForRequest(verify, times) && waitFor([] { return !loginRequests().isTaken("PayPal proof"); });
  };
  client.web.refuseNext(verify, ptc::LOGIN_EXPIRED, "登录已过期");
  PayPalSdkPayCallBack("PAY-1", order);
  // Renewed while the first try is on its way, so that the refusal is about a token that is no
  // longer in use.
  UserProfile::setLoginToken("renewed meanwhile");
  ASSERT_TRUE(isAnswered(1));
  client.web.refuseNext(verify, ptc::ACCOUNT_BANNED, "封禁");
  // A ban says nothing about the payment either, so the proof stays and is tried again after a
  // longer pause.
  client.run(20);
  ASSERT_TRUE(isAnswered(2));
  client.run(40);
  EXPECT_TRUE(waitForRequest(verify, 3));
  EXPECT_TRUE(waitFor([this] { return lastOrder().paidAt > 0; }));
}

TEST_F(RechargeTest, WhoLooksForTheGoldDoesNotWaitForTheNextTryToProveIt) {
  constexpr char verify[] = "PayPal/sdk_verify_payment";
  int tries = 0;
  // `tries` runs on over both rounds, since the service counts the requests of the whole test.
  const auto isTried = [&] {
    return waitForRequest(verify, ++tries) && waitFor([] { return !loginRequests().isTaken("PayPal proof"); });
  };
  const std::function<void()> looks[] = {[] { emit(events::GLOBAL_APPLICATION_ENTER_FOREGROUND); },
                                         [] { screens::openRecharge(); }};
  for (const auto& look : looks) {
    const std::string order = service([](demo::State& state) { return demo::place({}, state).id; });
    // Four failures for four tries: one at once and one after each of the pauses of 15, 30 and 60
    // seconds.
    for (int failure = 0; failure < 4; ++failure) client.web.spoilNext(verify, demo::Fault::HangUp);
    PayPalSdkPayCallBack("PAY-1", order);
    for (const float pause : {15.f, 30.f, 60.f}) {
      ASSERT_TRUE(isTried());
      client.run(pause);
    }
    ASSERT_TRUE(isTried());  // the next time in two minutes
    // Coming back to the app or opening the recharge page must send the proof at once, instead of
    // after the two minutes.
    look();
    EXPECT_TRUE(isTried());
  }
}

TEST_F(RechargeTest, APayPalProofThatIsNeverAnsweredHoldsUpNoOther) {
  constexpr char verify[] = "PayPal/sdk_verify_payment";
  const std::string order = service([](demo::State& state) { return demo::place({}, state).id; });
  // Each cause leads to one more request: the first proof, the second one, and time passing. All
  // of them fail, so both proofs are still waiting at the end.
  const std::function<void()> causes[] = {[&] { PayPalSdkPayCallBack("PAY-1", order); },
                                          [&] { PayPalSdkPayCallBack("PAY-2", order); }, [this] { client.run(20); }};
  int tries = 0;
  for (const auto& cause : causes) {
    client.web.spoilNext(verify, demo::Fault::HangUp);
    cause();
    // The next cause may only come when the last failure has been handled, or the place would
    // still be taken.
    ASSERT_TRUE(waitForRequest(verify, ++tries) && waitFor([] { return !loginRequests().isTaken("PayPal proof"); }));
  }
  // The third request has to be for the second payment; repeating the first one over and over
  // would show here.
  EXPECT_EQ(lastRequest(verify).text("paymentId"), "PAY-2");
}

TEST_F(RechargeTest, PayPalsPageMayOutliveTheClient) {
  const std::string order = service([](demo::State& state) { return demo::place({}, state).id; });
  // What is noted here must survive the end of the client and the reset of the user, because the
  // proof comes to a new client that knows no account yet.
  expectPayPalProof(order);
  client.end();
  MyUser::Reset();
  client.launch();
  PayPalSdkPayCallBack("PAY-1", order);  // before the login
  ASSERT_TRUE(loggedIn());
  EXPECT_TRUE(waitForRequest("PayPal/sdk_verify_payment"));
}

TEST_F(RechargeTest, PayPalsProofWaitsForTheLoginToBeRenewed) {
  constexpr char verify[] = "PayPal/sdk_verify_payment";
  UserProfile::setLoginToken("");
  PayPalSdkPayCallBack("PAY-1", service([](demo::State& state) { return demo::place({}, state).id; }));
  // The condition is never true, so this just lets 0.3 seconds pass in which no request may go
  // out.
  client.runUntil([] { return false; }, 0.3);
  EXPECT_EQ(client.web.count(verify), 0);
  // At this moment the new token is not there yet. The proof must still go out when the token
  // follows, not be lost at the account's event.
  MyUser::EndSet();  // a login stores the account first
  UserProfile::setLoginToken("renewed");
  EXPECT_TRUE(waitForRequest(verify));
}

// --- Opened for an offer

TEST_F(RechargeTest, TheGoldMethodDecidesHowAnOfferIsPaid) {
  // Enough for the price of 200, with 39 left over.
  ASSERT_TRUE(startWith(239));
  const auto payFor = [&](int method) {
    return open(36, sf(R"({"chargepoint_id":22,"paytype_id":1,"gold_method":%d})", method));
  };
  // This method asks for money although the gold would reach.
  ASSERT_TRUE(payFor(2));
  ASSERT_TRUE(waitFor<WeiXinRechargeScene>());
  settle();
  EXPECT_EQ(lastOrder().cents, 200);
  press(Press::back);
  EXPECT_TRUE(client.find<RechargeScene>());
  // Going back from the order must not ask for the methods again, which would open the offer once
  // more.
  EXPECT_EQ(client.web.count(methods), 1);
  Director::getInstance().popScene();

  service([](demo::State& state) { state.lobby = nullptr; });  // no push tells of the balance
  ASSERT_TRUE(payFor(1));
  ASSERT_TRUE(waitForText(sf(tr("buygame_scene_dialog_title"), "《极光公路》周卡", 200)));
  lookAt("question");
  // Cancelling closes the page that was opened for the offer, and nothing is charged.
  ASSERT_TRUE(choose(tr("common_cancel")));
  EXPECT_TRUE(waitUntilGone<RechargeScene>());
  EXPECT_THAT(charged(), IsEmpty());

  ASSERT_TRUE(payFor(1));
  ASSERT_TRUE(choose(tr("gameinfo_buy_lab")));
  ASSERT_TRUE(waitFor<RechargeSuccessScene>());
  lookAt("bought");
  EXPECT_TRUE(shows("39"));
  EXPECT_THAT(charged(), ElementsAre(200));
  press(Press::back);

  // With 39 gold left, this method asks only for the missing 161, which cost 161 cents.
  ASSERT_TRUE(payFor(0));
  ASSERT_TRUE(waitFor<WeiXinRechargeScene>());
  EXPECT_TRUE(waitForText("1.61 元"));
  EXPECT_EQ(lastOrder().cents, 161);
}

// --- The balance is too low

TEST_F(RechargeTest, TheOrderPageShowsWhatTheMethodCosts) {
  ASSERT_TRUE(startWith(0));
  ASSERT_TRUE(showLowBalance(PayPlace::orderPage));
  ASSERT_TRUE(chooseMethod("QQ 钱包"));
  EXPECT_TRUE(client.find<QQPayRechargeScene>());
  EXPECT_TRUE(shows("2.00 元"));
  // The order is for the offer's price in money, 200 cents, and not for a package.
  EXPECT_EQ(lastOrder().cents, 200);
}

TEST_F(RechargeTest, WhoseGoldReachesByNowIsNotAskedForMoney) {
  for (const PayPlace place : {PayPlace::orderPage, PayPlace::inGame}) {
    ASSERT_TRUE(startWith(0));
    // Changed without a push, so the client still believes in 0. It has to read the balance before
    // it asks for money. The result of showLowBalance isn't checked, as the dialog may be gone by
    // then.
    service([](demo::State& state) { state.gold = 200; });  // recharged elsewhere, while the lobby is out of reach
    showLowBalance(place);
    EXPECT_TRUE(waitForText(tr("balance_reaches_tips")));
    EXPECT_TRUE(waitUntilGone<GameNoEnoughMoneyDialog>());
    client.run(5);
  }

  ASSERT_TRUE(startWith(0));
  become("merux");
  service([](demo::State& state) { state.gold = 200; });
  // In this channel the user gets to the recharge page first. Since the gold reaches, it must
  // offer the purchase with gold instead.
  screens::BlanceLess({.offer = 22, .name = "周卡", .gold = 200});
  ASSERT_TRUE(waitFor([] { return MyUser::getGold() == 200; }));
  ASSERT_TRUE(choose(tr("recharge_lab")));
  EXPECT_TRUE(waitForText(sf(tr("buygame_scene_dialog_title"), "周卡", 200)));
}

TEST_F(RechargeTest, AnOrderPageWithoutItsOrderSaysWhyAndAsksForItAgain) {
  ASSERT_TRUE(startWith(0));
  ASSERT_TRUE(showLowBalance(PayPlace::orderPage));
  // A refusal leaves the page without an order, so there is no state to refresh; it shows the
  // reason and a button to try again.
  client.web.refuseNext("payment/get_alipay_json_v2", 5, "不可用");
  ASSERT_TRUE(chooseMethod("支付宝"));
  ASSERT_TRUE(waitForText("不可用(5)"));
  lookAt("without-order");
  EXPECT_FALSE(shows(tr("recharge_refresh_btn_title")));
  // A success without an order counts as a failure as well. The third try gets a real answer.
  client.web.answerNext("payment/get_alipay_json_v2", R"({"ret":0})");
  ASSERT_TRUE(choose(tr("common_retry")));
  ASSERT_TRUE(waitForText(sf(tr("common_http_error"), ptc::REPLY_UNREADABLE))) << "an answer without an order";
  ASSERT_TRUE(choose(tr("common_retry")));
  EXPECT_TRUE(waitForText("2.00 元") && shows(tr("recharge_refresh_btn_title")));
}

TEST_F(RechargeTest, AFailedOrderInAGameCanBeTriedAgain) {
  ASSERT_TRUE(startWith(0));
  ASSERT_TRUE(showLowBalance(PayPlace::inGame));
  client.web.refuseNext("PayPal/create_sdk_and_web_orders", 5, "不可用");
  ASSERT_TRUE(chooseMethod("PayPal"));
  EXPECT_TRUE(shows("不可用"));
  client.web.spoilNext("PayPal/create_sdk_and_web_orders", demo::Fault::Nonsense);
  // With PayPal the dialog stays open after a failure, so the method can simply be chosen again.
  ASSERT_TRUE(chooseMethod("PayPal"));
  EXPECT_TRUE(shows(sf(tr("common_http_error"), -5)));
  client.web.spoilNext("payment/get_alipay_json_v2", demo::Fault::Nonsense);
  ASSERT_TRUE(chooseMethod("支付宝"));
  // Here the dialog has closed already, and the retry button has to bring the order.
  EXPECT_FALSE(client.find<GameNoEnoughMoneyDialog>());
  ASSERT_TRUE(choose(tr("common_retry")));
  ASSERT_TRUE(waitFor<GameMoneyDialog>());
  // The button has no title, so it is found by its picture. The order is still unpaid, so pressing
  // it gives the tip that the payment has not arrived.
  ASSERT_TRUE(choose(pictureButton("image/game_buy_success_normal.png")));
  EXPECT_TRUE(waitForText(tr("game_menu_move_game_zhifubao_failure_tips")));
}

TEST_F(RechargeTest, WithoutAMethodThatTheClientKnowsGoldIsRecharged) {
  ASSERT_TRUE(startWith(0));
  // The only method in the reply is one that the dialog doesn't offer, so it gives way to the
  // question whether to recharge.
  client.web.answerNext(methods, R"({"ret":0,"data":{"paymend_methods":[{"payment_method":"google_pay"}]}})");
  EXPECT_FALSE(showLowBalance(PayPlace::orderPage));
  ASSERT_TRUE(choose(tr("recharge_lab")));
  EXPECT_TRUE(waitFor<RechargeScene>());
}

TEST_F(RechargeTest, TheServiceMaySendTheUserToRechargeInstead) {
  ASSERT_TRUE(startWith(0));
  record(java::util, "PopToast", "S");
  // This refusal must not appear as a toast of the system. What it opened is dismissed before the
  // next case.
  client.web.refuseNext(methods, 100000005, "封禁");
  showLowBalance(PayPlace::orderPage);
  EXPECT_THAT(calls, IsEmpty());
  while (Dialog* dialog = client.find<Dialog>()) dialog->dismiss();

  // With this code the dialog gives way, and the button that follows leads to the packages.
  client.web.refuseNext(methods, 102301004, "");
  EXPECT_FALSE(showLowBalance(PayPlace::orderPage));
  ASSERT_TRUE(choose(tr("recharge_lab")));
  EXPECT_TRUE(waitFor<RechargeScene>());
}

TEST_F(RechargeTest, WhoMustRechargeFirstIsLeftWithThePackages) {
  ASSERT_TRUE(startWith(0));
  become("merux");
  client.web.refuseNext(methods, 102301004, "请先充值");
  screens::BlanceLess({.offer = 22, .name = "周卡", .gold = 200});
  ASSERT_TRUE(choose(tr("recharge_lab")));
  ASSERT_TRUE(waitForText("请先充值"));
  lookAt("recharge-first");
  // Another try would get the same answer, so only the confirmation is offered, and the packages
  // stay usable behind it.
  EXPECT_FALSE(shows(tr("common_retry")));
  ASSERT_TRUE(choose(tr("common_sure")));
  ASSERT_TRUE(choosePackage("6.00 元"));
  ASSERT_TRUE(waitFor<ChannelRechargeScene>());
  settle();
  press(Press::back);
  settle();
  EXPECT_TRUE(client.find<RechargeScene>());
  // Returning from a package's order must not ask for the methods again, or the same refusal would
  // come back.
  EXPECT_EQ(client.web.count(methods), 1);
}

TEST_F(RechargeTest, OnlyItsOwnGivingUpOfAGameOpensThePromotion) {
  ASSERT_TRUE(startWith(0));
  ASSERT_TRUE(open(27));
  // Shared by the whole process, so it is cleared again at the end, like the game state.
  WelcomScene::_BalanceAction.from_json(R"({"action_switch":1,"action_name":"首充送好礼","action_page":47})");
  ASSERT_TRUE(showLowBalance(PayPlace::inGame));
  lookAt("promotion");
  // Plays the lobby's answer that a game was given up. The event carries a pointer to a local,
  // which is good only while the lambda runs.
  const auto answer = [this] {
    const DiriziDara::AbandonGameResult result{1, 0};
    emit(Messages<I_NlsNotify::MSG_DATA_TYPE>::event, NLSEventData(I_NlsNotify::kAbandonGameResult, &result));
    settle();
  };
  // Nothing was given up from the dialog yet, so this answer belongs to someone else and must
  // leave the dialog open.
  answer();
  EXPECT_TRUE(client.find<GameNoEnoughMoneyDialog>());

  Global::setGameState(Global::GAME_PLAYING);
  ASSERT_TRUE(choose(pictureButton("see_detail_btn_normal.png")));
  // Now the dialog itself has asked to stop the game, so the same answer opens the promotion.
  client.findByText(tr("nls_move_game_stop_game"))->click();
  answer();
  Global::setGameState(Global::GAME_NONE);
  WelcomScene::_BalanceAction = {};
  EXPECT_TRUE(shows(tr("card_tick_manager_scene_title")));
  // A promotion that was opened twice, or put on top of more screens, would make the stack longer.
  EXPECT_EQ(Director::getInstance().getSceneStack().size(), 2u);
}

}  // namespace
