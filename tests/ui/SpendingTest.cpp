/*
 * Checks that a purchase whose answer got lost is not simply sent again. A press goes through
 * spend to a local server that can hang up, keep silent or answer without a result. After a loss
 * the account is in doubt: the screen's whenInDoubt reading is run, and further presses read
 * instead of buying until the reading is known and the balance has changed, or half a minute has
 * passed. The tests count readings and purchases separately to tell the two apart.
 */
#include "ui/Spending.h"

#include "core/Sale.h"
#include "core/events/Pay.h"
#include "core/user/MyUser.h"
#include "java/JavaHost.h"
#include "net/http/ClientInfo.h"
#include "net/http/HttpThread.h"
#include "protocol/WebProtocol3.h"
#include "support/JavaCalls.h"
#include "support/LocalServer.h"
#include "ui/Stage.h"
#include "ui/dialog/DialogMessage.h"
#include "ui/dialog/LoadingDialog.h"

using testing::ElementsAre;
using testing::IsEmpty;

namespace {

class SpendingTest : public testing::Test {
 protected:
  SpendingTest() {
    HttpThread::getInstance();
    ClientInfo::get().webUrl = [this] { return server.url(); };
    MyUser::setAccountID(7);
    MyUser::setGold(50);
    page = Layout::create();
    stage.screen->addChild(page.get());
    // The reading is counted even when it fails. While isReadable is false, known is not called
    // and the doubt remains.
    whenInDoubt(page.get(), [this](std::function<void()> known) {
      ++readings;
      if (isReadable) known();
    });
    stage.run();  // it holds what is new until the frame's end
  }
  ~SpendingTest() override {
    // Login requests end first and then the HTTP thread, both while the server still exists. The
    // account and the client info are shared by the whole process and would otherwise reach the
    // next test.
    loginRequests().end();
    HttpThread::Destroy();
    ClientInfo::get() = {};
    JavaHost::getInstance().clear();
    MyUser::Reset();
  }

  void press() {
    spend(
        page.get(), ptc::purchase_chargepoint(), [this](const auto&) { heard.emplace_back("bought"); },
        [this](const ServerFailure& why) { heard.push_back("refused " + std::to_string(why.code + why.ret)); });
  }
  bool settle() {
    return stage.runUntil([this] { return !stage.find<LoadingDialog>(); });
  }
  // Counts what arrived at the server, so a purchase whose answer was lost is included.
  int purchases() const {
    return static_cast<int>(std::ranges::count_if(
        server.requests(), [](const auto& request) { return request.uri.find("a=purchase&") != std::string::npos; }));
  }

  // These stand before the server whose handler reads them, so they outlive it; being atomic, they
  // may be changed while it answers.
  std::atomic<bool> isLost = false, isSilent = false, isReadable = true, isGatewayLate = false;
  std::atomic<int> result = 0, gold = 20;
  LocalServer server{[this](const LocalServer::Request& request) -> LocalServer::Reply {
    // Anything but a purchase is answered with the account and its gold, or by hanging up while
    // isReadable is false.
    if (request.uri.find("a=purchase&") == std::string::npos)
      return {.body = R"({"ret":0,"user_info":{"id":7,"gold":)" + std::to_string(gold) + "}}", .hangsUp = !isReadable};
    if (isGatewayLate) return {.body = R"({"message":"Endpoint request timed out"})"};
    return {.body = "{\"ret\":" + std::to_string(result) + "}", .never = isSilent, .hangsUp = isLost};
  }};
  UiStage stage;
  RefPtr<Layout> page;
  Toasts toasts = catchToasts();
  std::vector<std::string> heard;
  int readings = 0;
};

TEST_F(SpendingTest, AfterALostAnswerAPressReadsUntilAllIsKnown) {
  isLost = true;
  isReadable = false;
  press();
  ASSERT_TRUE(stage.runUntil([this] { return stage.findByText("spending_answer_lost"); }));
  ASSERT_TRUE(settle());
  EXPECT_EQ(readings, 1);
  stage.find<DialogMessage>()->dismiss();

  // The server would answer a purchase again from here on, yet the next two presses only read. The
  // count stays at 1 until a reading succeeds and brings the gold from 50 to 20; only the press
  // after that buys.
  isLost = false;
  press();
  ASSERT_TRUE(stage.runUntil([this] { return readings == 2; }));
  EXPECT_THAT(*toasts, ElementsAre("spending_still_unknown"));

  isReadable = true;
  press();
  ASSERT_TRUE(stage.runUntil([this] { return toasts->size() == 3; }));
  EXPECT_EQ(toasts->back(), "spending_read_anew");
  EXPECT_EQ(MyUser::getGold(), 20);
  EXPECT_EQ(readings, 3);
  EXPECT_EQ(purchases(), 1);
  EXPECT_THAT(heard, IsEmpty());

  ASSERT_TRUE(settle());
  press();
  ASSERT_TRUE(stage.runUntil([this] { return !heard.empty(); }));
  EXPECT_THAT(heard, ElementsAre("bought"));
  EXPECT_EQ(purchases(), 2);
}

// The body is valid JSON but has no ret. It may count neither as success nor as refusal, so
// neither callback runs.
TEST_F(SpendingTest, AnAnswerThatNamesNoResultIsLost) {
  isGatewayLate = true;
  press();
  EXPECT_TRUE(stage.runUntil([this] { return stage.findByText("spending_answer_lost"); }));
  EXPECT_THAT(heard, IsEmpty());
}

TEST_F(SpendingTest, AnUnchangedBalanceEndsTheDoubtOnlyAfterHalfAMinute) {
  // The gold equals what the account already had, so a reading cannot tell a purchase that failed
  // from one still to be booked. The presses therefore keep reading until the time is over.
  gold = 50;  // the service sells slowly
  isLost = true;
  press();
  ASSERT_TRUE(stage.runUntil([this] { return readings == 1; }));
  ASSERT_TRUE(settle());
  stage.find<DialogMessage>()->dismiss();
  isLost = false;
  press();
  ASSERT_TRUE(stage.runUntil([this] { return readings == 2; }));
  press();
  EXPECT_EQ(purchases(), 1);
  stage.run(31);
  ASSERT_TRUE(stage.runUntil([] { return !spending::isInDoubt(); })) << "without a press";
  press();
  ASSERT_TRUE(settle());
  EXPECT_EQ(purchases(), 2);
}

TEST_F(SpendingTest, TheDoubtEndsInTimeAlsoAfterAReturnToTheScreen) {
  gold = 50;
  Director::getInstance().pushScene(make<NorvaVirtualScene>());
  stage.run();
  isLost = true;
  press();
  ASSERT_TRUE(stage.runUntil([] { return spending::isInDoubt(); }));
  // The page is covered when the answer is lost, and its reading starts only on return. The time
  // must still run out afterwards without a press.
  stage.run(5);
  Director::getInstance().popScene();
  ASSERT_TRUE(stage.runUntil([this] { return readings == 1; }));
  stage.run(31);
  EXPECT_TRUE(stage.runUntil([] { return !spending::isInDoubt(); }));
}

TEST_F(SpendingTest, NewsOfAMomentAreReadOnceAndOnReturn) {
  int reads = 0;
  const auto shop = Layout::create();
  stage.screen->addChild(shop);
  whenOutdated(shop, [&](std::function<void()> known) {
    ++reads;
    known();
  });
  stage.run();
  const auto buy = [] {
    emit(events::buy_chargepoint_success_action, Sale());
    emit(events::UPDATE_BUYGAMESCENE_INFO);
  };
  // Two events of the same moment lead to one reading. Under another screen they are only
  // remembered, and the return makes up for them with one more.
  buy();
  stage.run(0.1f);
  EXPECT_EQ(reads, 1);
  Director::getInstance().pushScene(make<NorvaVirtualScene>());
  stage.run();
  buy();
  stage.run(0.1f);
  EXPECT_EQ(reads, 1);
  Director::getInstance().popScene();
  stage.run(0.1f);
  EXPECT_EQ(reads, 2);
}

TEST_F(SpendingTest, ASlowReadingDoesNotAnswerForALaterLoss) {
  std::vector<std::pair<int, std::function<void()>>> begun;  // after how many purchases
  const auto slow = Layout::create();
  stage.screen->addChild(slow);
  whenInDoubt(slow, [&](std::function<void()> known) { begun.emplace_back(purchases(), std::move(known)); });
  stage.run();
  isLost = true;
  press();
  ASSERT_TRUE(stage.runUntil([&] { return begun.size() == 1; }));
  press();
  // The account is still in doubt, so this press starts a second reading and no purchase: both
  // entries were begun after one purchase.
  ASSERT_EQ(begun.size(), 2);
  // Exchanging it for null marks this reading as done, so the loop further down skips it.
  std::exchange(begun.front().second, nullptr)();
  // The doubt may take some frames to end, so the press is repeated until a second purchase gets
  // through. Its answer is lost as well.
  ASSERT_TRUE(stage.runUntil([&] { return press(), purchases() == 2; }));
  ASSERT_TRUE(stage.runUntil([&] { return begun.back().first == 2; }));

  // These readings began before the second purchase and cannot know of it. Finishing them must
  // leave the doubt in place, so the last press buys nothing and the count stays at 2.
  for (auto& [purchase, known] : begun)
    if (purchase == 1 && known) std::exchange(known, nullptr)();
  for (int i = 0; i < 5; ++i) stage.run();
  isLost = false;
  press();
  ASSERT_TRUE(settle());
  EXPECT_EQ(purchases(), 2);
  EXPECT_THAT(heard, IsEmpty());
}

TEST_F(SpendingTest, ACoveredScreenSellsNothingOnReturnUntilItHasReadAnew) {
  Director::getInstance().pushScene(make<NorvaVirtualScene>());
  stage.run();
  isLost = true;
  // No owner is given and the page is covered. The balance is read all the same, while the page's
  // own reading waits for its return.
  spend(nullptr, ptc::purchase_chargepoint(), [](const auto&) {});
  ASSERT_TRUE(stage.runUntil([] { return MyUser::getGold() == 20; }));
  EXPECT_EQ(readings, 0);
  // The page's reading now fails on return, so the press is answered with a toast and not with a
  // second purchase.
  isLost = isReadable = false;
  Director::getInstance().popScene();
  ASSERT_TRUE(stage.runUntil([this] { return readings == 1; }));
  press();
  ASSERT_TRUE(stage.runUntil([this] { return !toasts->empty(); }));
  EXPECT_EQ(purchases(), 1);
}

TEST_F(SpendingTest, TwoPressesAreOneRequest) {
  press();
  // The first request is still under way, so this press is dropped and the caller hears one
  // result.
  press();
  EXPECT_TRUE(stage.find<LoadingDialog>());
  ASSERT_TRUE(settle());
  EXPECT_THAT(heard, ElementsAre("bought"));
  EXPECT_EQ(purchases(), 1);
}

TEST_F(SpendingTest, WhatNeverLeftTheDeviceCanBeTriedAgain) {
  // The connection fails before anything is sent, so nothing can have been bought. The caller
  // hears a refusal, no reading is needed, and the next press may buy at once.
  ClientInfo::get().webUrl = [] { return "http://127.0.0.1:1"; };
  press();
  ASSERT_TRUE(settle());
  EXPECT_THAT(heard, ElementsAre("refused 7"));
  EXPECT_THAT(*toasts, ElementsAre("common_http_error"));
  ClientInfo::get().webUrl = [this] { return server.url(); };
  press();
  ASSERT_TRUE(settle());
  EXPECT_EQ(heard.back(), "bought");
  EXPECT_EQ(readings, 0);
}

TEST_F(SpendingTest, OutlivesItsScreenButNotTheLogin) {
  press();
  // The owner goes before the answer comes. The purchase still completes, but a toast tells of it,
  // since the callback belonged to the page.
  page->removeFromParent();
  page.reset();
  ASSERT_TRUE(settle());
  EXPECT_THAT(*toasts, ElementsAre("spending_done"));
  EXPECT_THAT(heard, IsEmpty());

  result = ptc::LOGIN_EXPIRED;
  // The temporary owner is gone at the end of this statement, before the answer can arrive.
  spend(RefPtr<Node>(Node::create()).get(), ptc::purchase_chargepoint(), [](const auto&) {});
  ASSERT_TRUE(settle());
  EXPECT_EQ(toasts->size(), 1u) << "others tell of that";

  isSilent = true;
  spend(nullptr, ptc::purchase_chargepoint(), [this](const auto&) { heard.emplace_back("bought"); });
  EXPECT_TRUE(stage.find<LoadingDialog>());
  // The server never answers this one and it has no owner to end it, so the end of the login has
  // to close the wait.
  loginRequests().end();
  EXPECT_TRUE(settle());
}

}  // namespace
