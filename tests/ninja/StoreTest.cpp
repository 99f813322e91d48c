/*
 * Plays through the ninja store against a demo service: drawing prizes with darts, buying souls
 * and scrolls, opening own scrolls, and coping with answers that fail, get lost or arrive while
 * another screen is on top. Most tests enter the store first, act through named buttons, category
 * texts or list tiles, and then compare the screen with the requests counted and the gold held on
 * the service's side. Altered replies and faults apply to the next request of their name, so they
 * are set before the action that sends it. Time is advanced by hand, because flights, unrolling
 * prizes and the guards against hasty presses depend on how much of it has passed. A few tests at
 * the top check the dart track and the cutting of names without the service.
 */
#include <regex>

#include "core/entries/Ninja.h"
#include "core/events/Launch.h"
#include "core/events/Pay.h"
#include "core/screen/NorvaScene.h"
#include "core/text/NorvaLanguage.h"
#include "core/user/MyUser.h"
#include "core/user/UserProfile.h"
#include "demo/world/Ninjas.h"
#include "demo/world/Shop.h"
#include "ninja/store/DartTrack.h"
#include "ninja/store/NinjaStoreDailyLuckyCard.h"
#include "ninja/store/NinjaStoreDailyLuckyDart.h"
#include "ninja/store/NinjaStoreDailyLuckyDartLayout.h"
#include "ninja/store/NinjaStoreScene.h"
#include "ninja/store/NinjaStoreTurnDialog.h"
#include "ninja/store/NinjaStroeCoinLayout.h"
#include "ninja/store/OfferLists.h"
#include "ninja/store/PurchaseDialogs.h"
#include "support/LocalServer.h"
#include "support/WholeClientTest.h"
#include "ui/Spending.h"
#include "ui/dialog/DialogMessage.h"
#include "ui/dialog/LoadingDialog.h"
#include "ui/dialog/PictureGuide.h"
#include "ui/focus/FocusManager.h"

namespace {

class NinjaStoreTest : public WholeClientTest {
 protected:
  // Returns false instead of asserting, so callers can chain it. The guide is switched off before
  // the store opens, since it would otherwise cover the board. An empty category stays on the dart
  // page.
  [[nodiscard]] bool enter(const std::string& category = "") {
    if (!loggedIn()) return false;
    UserProfile::setFirestEnterNinjaStroeDialog(false);
    if (!open(46) || !waitFor<NinjaStoreDailyLuckyDartLayout>()) return false;
    layer = client.find<NinjaStoreDailyLuckyDartLayout>();
    return category.empty() || choose(category);
  }
  // A node can exist before it has a size, and a press on it would miss, so a width above 9 is
  // awaited. The node is looked up again for the press, as the page may have been built anew in
  // between.
  [[nodiscard]] bool chooseNamed(const std::string& name) {
    const auto isDrawn = [&] { return client.findByName(name) && client.findByName(name)->getContentSize().width > 9; };
    return waitFor(isDrawn) && choose(client.findByName(name));
  }
  // The list has to be on the screen already: the result of the search is used without a check.
  template <class List>
  Button* tile(size_t index) {
    return client.find<List>()->getTile(index);
  }
  /// The flight takes no real time, the service's answer does.
  bool flyUntil(const std::function<bool()>& condition) {
    // The client is moved on by 0.1 seconds at each poll, so a condition that holds only for a
    // shorter moment can be missed.
    return waitFor([&] {
      client.run(0.1);
      return condition();
    });
  }
  // The dialog alone isn't enough, because its confirm button may come later. The prize may still
  // be unrolling when this returns.
  bool waitForResult() {
    return flyUntil([this] { return client.find<NinjaStoreTurnDialog>() && client.findByName("confirm"); });
  }
  // Long enough for the result's buttons to take presses. Tests that leave this out do so to press
  // too early.
  void unroll() { client.run(1.2); }
  /// Without reading, where the focus or the finger is.
  void pressOn(Node* target, int times, double pause = 0.2) {
    // Taken before the first press, because the target may be gone after it. For keys and gamepad
    // the place is unused: enter goes to whatever has the focus, so the caller moves the focus
    // first.
    const Point place = target->getWorldBoundingBox().center();
    for (int i = 0; i < times; ++i) {
      by == By::touch ? client.tap(place) : hit(Press::enter);
      client.run(pause);
    }
  }
  // True while the layer that keeps presses away during a draw is in the scene.
  bool isBlocked() { return client.findByName("NINJASTOREDAILYLUCKY_TRUNCATE_DIALOG"); }
  // Compares positions exactly, which works because cards and landed darts sit on the same slot
  // points. Null if no card lies there.
  NinjaStoreDailyLuckyCard* cardAt(Point place) {
    return static_cast<NinjaStoreDailyLuckyCard*>(client.findIf(
        [place](Node* node) { return dynamic_cast<NinjaStoreDailyLuckyCard*>(node) && node->getPosition() == place; }));
  }
  // Read from the service's state, so it shows what was really charged, even while the client
  // still displays an older sum.
  int gold() {
    return client.web.withState([](demo::State& state) { return state.gold; });
  }
  int souls(int ninja) {
    return client.web.withState([ninja](demo::State& state) { return state.part<demo::NinjaHoldings>().souls[ninja]; });
  }
  // Changes the service's state, pushes it to the client and waits until the client has taken it
  // over. Without the wait a following press would still be judged by the old purse.
  void emptyPurse() {
    client.web.withState([](demo::State& state) {
      state.gold = state.coin = 0;
      demo::pushUser(state);
    });
    ASSERT_TRUE(waitFor([] { return MyUser::getGold() == 0; }));
  }

  // Set by enter and owned by the scene: null in tests that open the store in another way, and not
  // to be used once the store has been left.
  NinjaStoreDailyLuckyDartLayout* layer = nullptr;
};

using NinjaStoreWalk = ByEachInput<NinjaStoreTest>;
INSTANTIATE_FOR_EACH_INPUT(NinjaStoreWalk);

TEST(DartTrackTest, RunsClockwiseThroughTheSlots) {
  // Slots 0 to 5 run along the top 189 apart, 252 + 5 * 189 = 1197, then 6 to 8 go down by 165
  // each, 797 - 3 * 165 = 302. Slots 8 to 13 return along the bottom and 14 and 15 climb, so 16 is
  // slot 0 again. Slot -1 lies outside the ring, at the left edge.
  const std::pair<int, Point> places[] = {{-1, {0, 797}},   {0, {252, 797}},  {5, {1197, 797}},
                                          {6, {1197, 632}}, {8, {1197, 302}}, {9, {1008, 302}},
                                          {13, {252, 302}}, {15, {252, 632}}, {16, {252, 797}}};
  for (const auto& [slot, place] : places) EXPECT_EQ(slotPoint(slot), place) << slot;
  EXPECT_NEAR(distanceToBrakePoint(100, 0), 1052, 0.01);
}

TEST(DartTrackTest, ADartBrakesOntoEachSlotAtAnyFrameRate) {
  Driver driver;
  auto* screen = make<NorvaVirtualScene>();
  Director::getInstance().runWithScene(screen);
  driver.run();
  // From very smooth to one step of five seconds, which could carry a dart far past its slot if
  // braking depended on the length of a frame.
  for (const float frame : {1 / 144.f, 1 / 30.f, 0.37f, 5.f}) {
    std::vector<NinjaStoreDailyLuckyDart*> darts;
    int exploded = 0;
    for (int slot = 0; slot < dartTrack::slots; ++slot) {
      darts.push_back(NinjaStoreDailyLuckyDart::create(dartTrack::launchSlot, {}));
      screen->addChild(darts.back());
      darts.back()->stopAt(slot, [&exploded] { ++exploded; });
      // One frame between launches, so the darts fly at the same time in different phases.
      Director::getInstance().step(frame);
    }
    // Ends as soon as all have landed. The limit of 40 simulated seconds, eight steps at the
    // slowest rate, keeps a dart that never stops from hanging the test.
    for (float time = 0; time < 40 && exploded < dartTrack::slots; time += frame) Director::getInstance().step(frame);
    EXPECT_EQ(exploded, dartTrack::slots) << frame;
    for (int slot = 0; slot < dartTrack::slots; ++slot)
      EXPECT_LT((GetPointSyncLine(darts[slot]->getTrackPosition()) - slotPoint(slot)).length(), 0.1) << frame;
    // The darts go before the counter, which their callbacks hold by reference, leaves its scope.
    screen->removeAllChildren();
  }
}

TEST(PrizeNameTest, IsCutBetweenCharacters) {
  // The limit is four characters, not bytes: a Chinese character takes three bytes in UTF-8, so
  // cutting by bytes could split one. In the last case the digit counts as one of the four.
  EXPECT_EQ(shortPrizeName("一二三四"), "一二三四");
  EXPECT_EQ(shortPrizeName("一二三四五"), "一二三四");
  EXPECT_EQ(shortPrizeName("1二三四五"), "1二三四");
}

TEST_F(NinjaStoreTest, APriceTagStrikesOnlyAFormerPriceOfItsOneCurrency) {
  ASSERT_TRUE(loggedIn());
  const std::string former = tr("ninja_store_orign_money");
  // Each row holds two current prices, then the two former ones in the same order. A value of zero
  // or less means that the currency isn't offered. In the first row 50 is struck and 30 remains.
  // In the third the former 30 equals the current one, and the 70 belongs to the other currency,
  // so nothing is struck. With two current prices no former one is shown at all.
  const std::pair<std::array<int, 4>, std::string> cases[] = {{{-1, 30, -1, 50}, former + "5030"},
                                                              {{40, 0, 60, 9}, former + "6040"},
                                                              {{-1, 30, 70, 30}, "30"},
                                                              {{-1, 30, -1, 20}, "30"},  // it has become dearer
                                                              {{40, 30, 60, 50}, "30/40"},
                                                              {{0, 0, 60, 50}, ""}};
  for (const auto& [price, expected] : cases) {
    NinjaStroeCoinLayout* tag = NinjaStroeCoinLayout::create();
    tag->Reset(price[0], price[1], price[2], price[3]);
    // The texts are joined in the order of the children, so the struck price comes first. A hidden
    // tag counts as empty, which is what the last row expects.
    std::string shown;
    for (const auto& part : tag->getChildren())
      if (const auto* text = dynamic_cast<Text*>(part.get()); text && tag->isVisible()) shown += text->getString();
    EXPECT_EQ(shown, expected);
  }
}

TEST_F(NinjaStoreTest, NoPressThatWaitedForTheBoardDraws) {
  ASSERT_TRUE(loggedIn());
  UserProfile::setFirestEnterNinjaStroeDialog(false);
  // Opened directly rather than through enter, to reach the moment when the layout has just
  // appeared. The tap follows without settling, and must not be kept and carried out later.
  screens::openNinjaStore(16);
  ASSERT_TRUE(waitFor<NinjaStoreDailyLuckyDartLayout>());
  client.tap(client.findByName("ten_times"));
  settle();
  EXPECT_EQ(client.web.count("G16/turn_ten_times"), 0);
}

TEST_F(NinjaStoreTest, ALoginThatExpiresDuringADrawIsToldOnce) {
  ASSERT_TRUE(enter());
  client.web.refuseNext("G16/turn_one_times", ptc::LOGIN_EXPIRED, "Log in");
  ASSERT_TRUE(chooseNamed("one_times"));
  ASSERT_TRUE(waitForText("Log in") && flyUntil([this] { return !isBlocked(); }));
  int messages = 0;
  // The predicate adds to the count and then returns false through the comma operator, so the
  // search never stops early and visits the whole tree.
  client.findIf([&](Node* node) { return messages += dynamic_cast<DialogMessage*>(node) != nullptr, false; });
  EXPECT_EQ(messages, 1);
}

TEST_F(NinjaStoreTest, TheGuideShowsOnceAndTheOtherGameHasItsOwnModule) {
  ASSERT_TRUE(open(46));
  ASSERT_TRUE(waitFor<PictureGuide>());
  lookAt("guide");
  // The guide has two pictures, and each takes one press. It mustn't come back when the other
  // module opens further down.
  press(Press::enter);
  lookAt("guide-souls");
  press(Press::enter);
  ASSERT_TRUE(waitUntilGone<PictureGuide>());
  press(Press::back);
  ASSERT_TRUE(waitUntilGone<NinjaStoreScene>());

  // Three categories of differing quality: a type the store doesn't know, one with an empty page
  // and one whose page can't be parsed.
  client.web.answerNext("G166/market", R"({"ret":0,"data":[{"type":7,"name":"unknown"},
      {"type":4,"name":"own","info":"{}"},{"type":1,"name":"broken","info":"["}]})");
  screens::openNinjaStore(166);
  ASSERT_TRUE(waitForText(tr("ninja_store_no_my_scrolls")));
  EXPECT_FALSE(client.find<PictureGuide>() || shows("unknown"));
  // The unknown category has been dropped without leaving a gap, so the next one takes the first
  // place.
  EXPECT_EQ(client.findByText("own")->getPosition(), (Point{230, 890}));
  lookAt("no-scrolls");
  ASSERT_TRUE(choose("broken"));
  ASSERT_TRUE(waitForRequest("G166/clear_reddot", 2));
  EXPECT_EQ(lastRequest("G166/clear_reddot").text("dot"), "scroll");
}

TEST_F(NinjaStoreTest, TheFocusOpensACategoryWhereItRestsAndReturnsToIt) {
  by = By::keys;
  ASSERT_TRUE(enter());
  ASSERT_TRUE(moveFocusTo(client.findByText("今日忍魂")));
  // Nothing is pressed: resting on the category for a moment is enough to open it. Moving left out
  // of the list must then lead back to this category, not to whichever is nearest to tile 5.
  client.run(0.9);
  ASSERT_TRUE(client.find<NinjaStoreSoulList>());
  ASSERT_TRUE(moveFocusTo(tile<NinjaStoreSoulList>(5)));
  press(Press::left);
  EXPECT_EQ(FocusManager::GetFocusWidget(), client.findByText("今日忍魂"));
}

TEST_P(NinjaStoreWalk, DrawsOnceAndTenTimes) {
  ASSERT_TRUE(enter());
  lookAt("board");
  const int before = gold();
  ASSERT_TRUE(chooseNamed("one_times"));
  // Only a landed dart lies exactly on a slot, which cardAt needs to find the prize below it.
  ASSERT_TRUE(flyUntil([&] { return !layer->getDarts().empty() && layer->getDarts()[0]->hasLanded(); }));
  const std::string prize = cardAt(layer->getDarts()[0]->getPosition())->getPrize().get_name();
  // Pressing back during the flight must not lose the prize, whose dialog is awaited next.
  press(Press::back);
  ASSERT_TRUE(waitForResult());
  unroll();
  lookAt("one-prize");
  // The card on the board may bear the same name, so only texts inside a dialog count.
  EXPECT_TRUE(client.findIf([&](Node* node) {
    const auto* text = dynamic_cast<Text*>(node);
    return text && GetParentWithType<Dialog>(text) && text->getString().find(prize) != std::string::npos;
  }));
  ASSERT_TRUE(chooseNamed("confirm"));
  EXPECT_TRUE(shows("30")) << "only the first draw is free";

  ASSERT_TRUE(chooseNamed("ten_times"));
  ASSERT_TRUE(flyUntil([&] { return layer->getDarts().size() == 10; }));
  lookAt("darts");
  ASSERT_TRUE(waitForResult());
  unroll();
  lookAt("ten-prizes");
  ASSERT_TRUE(chooseNamed("confirm"));
  // The single draw was free and the ten together cost 270, so nothing else may be missing.
  EXPECT_EQ(gold(), before - 270);
  EXPECT_TRUE(layer->getDarts().empty());
  press(Press::back);
  EXPECT_TRUE(waitUntilGone<NinjaStoreScene>());
}

TEST_F(NinjaStoreTest, DrawingAgainAtOnceLosesNoDart) {
  ASSERT_TRUE(enter());
  ASSERT_TRUE(chooseNamed("one_times"));
  ASSERT_TRUE(waitFor([this] { return isBlocked(); }));  // a free draw reads the prices first
  while (!client.find<NinjaStoreTurnDialog>() && isBlocked()) client.run();
  auto* again = static_cast<Widget*>(client.findByName("again"));
  ASSERT_TRUE(again);
  // Calls the listener itself, since a tap this early would be ignored. The new draw thus begins
  // while the old one is still being cleared away, and that clearing mustn't take the new dart or
  // its block along.
  again->getClickEventListener()(again);
  client.run(1);
  EXPECT_TRUE(isBlocked());
  EXPECT_TRUE(waitForResult());
  EXPECT_EQ(client.web.count("G16/turn_one_times"), 2);
}

TEST_F(NinjaStoreTest, WhoTapsOnWhileThePrizeUnrollsPaysForNoOther) {
  ASSERT_TRUE(enter() && chooseNamed("one_times") && waitForResult());
  // Less than the 1.2 seconds of unroll, so the tap comes too early: it may neither draw again nor
  // close the dialog.
  client.run(0.7);
  client.tap(client.findByName("again"));
  client.run(1);
  EXPECT_TRUE(client.findByName("again"));
  EXPECT_EQ(client.web.count("G16/turn_one_times"), 1);
}

TEST_P(NinjaStoreWalk, WhoPressesOnPaysOnce) {
  ASSERT_TRUE(enter() && chooseNamed("one_times") && waitForResult());
  unroll();
  // Fifteen presses at 0.2 seconds last three seconds. The first closes the dialog, and the others
  // fall on the board or its focused button without starting a second draw.
  pressOn(client.findByName("confirm"), 15);
  EXPECT_FALSE(client.find<NinjaStoreTurnDialog>());
  EXPECT_EQ(client.web.count("G16/turn_one_times"), 1);

  Node* freshen = client.findByName("freshen");
  ASSERT_TRUE(by == By::touch || moveFocusTo(freshen));
  pressOn(freshen, 1);
  ASSERT_TRUE(waitForRequest("G16/turntable_refresh"));
  // The presses go on for five seconds, well past the answer, and each follows the last too
  // closely to count as a new wish.
  pressOn(freshen, 25);
  EXPECT_EQ(client.web.count("G16/turntable_refresh"), 1);
  // Longer than the gaps between the presses above, so the next press stands for itself.
  client.run(1.3);
  pressOn(client.findByName("freshen"), 1);
  EXPECT_TRUE(waitForRequest("G16/turntable_refresh", 2)) << "after a pause it is meant";
}

TEST_F(NinjaStoreTest, WhoGoesOnPressingBuysOneScroll) {
  by = By::keys;
  ASSERT_TRUE(enter("神秘卷轴") && moveFocusTo(tile<NinjaStoreScrollList>(1)));
  // At half a second apart the presses are slow enough to get through the dialog and buy, unlike
  // the quick ones of 0.2 seconds in a later test. Twenty seconds of them must still buy only
  // once.
  pressOn(tile<NinjaStoreScrollList>(1), 40, 0.5);
  EXPECT_EQ(client.web.count("G16/buy_scroll"), 1);
}

TEST_F(NinjaStoreTest, WhoTapsOnDrawsOnce) {
  ASSERT_TRUE(enter());
  // A full minute of taps, long enough to span the flight, the result and the time after it.
  pressOn(client.findByName("ten_times"), 120, 0.5);
  EXPECT_EQ(client.web.count("G16/turn_ten_times"), 1);
}

TEST_F(NinjaStoreTest, WhoPressesOnUsesUpNoScroll) {
  by = By::gamepad;
  ASSERT_TRUE(enter("神秘卷轴") && moveFocusTo(tile<NinjaStoreScrollList>(1)));
  // Quick presses open the scroll but must not run on into the purchase in its dialog. The same is
  // checked for opening an own scroll.
  pressOn(tile<NinjaStoreScrollList>(1), 15);
  EXPECT_EQ(client.web.count("G16/buy_scroll"), 0);
  press(Press::back);
  ASSERT_TRUE(choose("我的卷轴") && moveFocusTo(tile<NinjaStoreMyScrollList>(2)));
  pressOn(tile<NinjaStoreMyScrollList>(2), 15);
  EXPECT_EQ(client.web.count("G16/open_scroll"), 0);
}

TEST_F(NinjaStoreTest, ADrawThatFailsLeavesNothingBehind) {
  ASSERT_TRUE(enter());
  const int before = gold();
  client.web.refuseNext("G16/turn_ten_times", 5, "今天抽得太多了");
  // A refusal without a text must bring up a message as well.
  client.web.refuseNext("G16/turn_one_times", 5, "");
  for (const char* button : {"ten_times", "one_times"}) {
    ASSERT_TRUE(chooseNamed(button));
    ASSERT_TRUE(flyUntil([this] { return client.find<DialogMessage>(); }));
    // Time for a dart that was left over to appear, or for the block to come back.
    client.run(3);
    EXPECT_TRUE(layer->getDarts().empty());
    EXPECT_FALSE(isBlocked());
    // Counted while the message is still open, because closing it is what makes the store read the
    // market.
    const int readings = client.web.count("G16/market");
    press(Press::back);
    EXPECT_TRUE(waitForRequest("G16/market", readings + 1)) << "it may offer something else now";
    settle();
  }
  EXPECT_EQ(gold(), before);
}

TEST_F(NinjaStoreTest, ADrawWithoutItsPrizeIsTold) {
  ASSERT_TRUE(enter());
  for (const std::string times : {"one_times", "ten_times"}) {
    // The answer claims success but names no prize. The gold may be spent, so it is treated like a
    // lost answer and not like a refusal.
    client.web.answerNext("G16/turn_" + times, R"({"ret":0,"data":{}})");
    ASSERT_TRUE(chooseNamed(times));
    ASSERT_TRUE(flyUntil([this] { return shows(tr("spending_answer_lost")); }));
    EXPECT_FALSE(client.find<NinjaStoreTurnDialog>());
    // The next round can only spend once the doubt about this one has been cleared up.
    ASSERT_TRUE(choose(tr("common_sure")) && waitFor([] { return !spending::isInDoubt(); }));
    settle();
  }
}

TEST_F(NinjaStoreTest, ADrawThatNamesNoNewPriceKeepsTheOld) {
  ASSERT_TRUE(enter());
  const auto prices = [this] {
    int count = 0;
    client.findIf([&](Node* node) { return count += dynamic_cast<NinjaStroeCoinLayout*>(node) != nullptr, false; });
    return count;
  };
  const int before = prices();
  // Renames the key in the reply, so the new price of ten draws is missing while the rest stays
  // valid. If the key weren't there, replace would throw, so the test can't pass without having
  // changed anything.
  client.web.tamperNext("G16/turn_ten_times", [](std::string reply) {
    const std::string price = R"("ten_times")";
    return reply.replace(reply.find(price), price.size(), R"("none")");
  });
  ASSERT_TRUE(chooseNamed("ten_times") && waitForResult());
  unroll();
  press(Press::back);
  EXPECT_EQ(prices(), before);
}

TEST_F(NinjaStoreTest, ADrawOutlastsAScreenThatCoversIt) {
  ASSERT_TRUE(enter());
  int draws = 0;
  // The other screen comes at different stages: at once, before the request is even awaited, then
  // 3, 12 and 20.5 seconds after it was sent.
  for (const double seconds : {0.0, 3.0, 12.0, 20.5}) {
    const int before = gold();
    // Starts ten draws without a button, so the round at 0 seconds can cover the store before
    // anything else has happened.
    emit(events::NINJASTORETRUN_CHOU, 10);
    if (seconds > 0) {
      ASSERT_TRUE(waitForRequest("G16/turn_ten_times", draws + 1));
      client.run(seconds);
    }
    Director::getInstance().pushScene(make<NorvaScene>());
    client.run(1);
    EXPECT_FALSE(isBlocked());
    Director::getInstance().popScene();
    // Once the store is on top again the prize must still be shown, however far the draw had come.
    // One request and 270 gold for each round show that nothing was drawn twice.
    ASSERT_TRUE(waitForResult()) << seconds;
    unroll();
    press(Press::back);
    EXPECT_EQ(client.web.count("G16/turn_ten_times"), ++draws);
    EXPECT_EQ(gold(), before - 270);
    EXPECT_FALSE(isBlocked());
  }
}

TEST_F(NinjaStoreTest, ADrawEndsWithAGameThatStartsAndWithItsScreen) {
  ASSERT_TRUE(enter());
  ASSERT_TRUE(chooseNamed("ten_times"));
  ASSERT_TRUE(waitForRequest("G16/turn_ten_times"));
  client.run(1);
  emit(events::DIALOG_CONNECTGS_START_GAME);
  // Longer than the latest moment tried above, so a result that was still to come would have
  // appeared by now.
  client.run(25);
  EXPECT_TRUE(layer->getDarts().empty());
  EXPECT_FALSE(client.find<Dialog>());

  ASSERT_TRUE(chooseNamed("ten_times"));
  ASSERT_TRUE(waitForRequest("G16/turn_ten_times", 2));
  // Takes the store away in the middle of a draw. The layer is gone with it, so only the client is
  // asked from here on.
  Director::getInstance().popScene();
  client.run(25);
  EXPECT_FALSE(client.find<Dialog>());
  EXPECT_EQ(client.web.count("G16/turn_ten_times"), 2);
}

TEST_F(NinjaStoreTest, ANewBoardTurnsOverTheCardsThatItHas) {
  ASSERT_TRUE(enter());
  const std::string second = cardAt(slotPoint(1))->getPrize().get_name();
  client.web.tamperNext("G16/turntable_refresh", [](const std::string& body) {
    ptc::NinjaStoreRefresh::response reply;
    reply.from_json(body);
    auto board = reply.get_data();
    // The new board names one prize for a ring that has more cards. The first card changes and the
    // second must keep what it had, without reading past the end of the short list.
    board.get_prize().resize(1);
    board.get_prize()[0].set_name("1二三四五");
    reply.set_data(board);
    return reply.to_json();
  });
  ASSERT_TRUE(chooseNamed("freshen"));
  ASSERT_TRUE(waitForText("1二三四"));
  client.run(3);
  EXPECT_EQ(cardAt(slotPoint(1))->getPrize().get_name(), second);

  const int before = gold();
  // The second refresh isn't tampered with, so the full name from the service returns to the first
  // card. It costs 10.
  ASSERT_TRUE(chooseNamed("freshen"));
  ASSERT_TRUE(waitFor([this] { return !shows("1二三四"); }));
  lookAt("turning");
  EXPECT_EQ(gold(), before - 10);
}

TEST_F(NinjaStoreTest, NobodyDrawsOrPaysAgainBeforeTheNewBoardShows) {
  // Accepts the request for the picture but never answers, so the new board can't wait for it for
  // ever.
  const LocalServer silent([](const LocalServer::Request&) { return LocalServer::Reply{.never = true}; });
  ASSERT_TRUE(enter());
  const std::string second = cardAt(slotPoint(1))->getPrize().get_name();
  client.web.tamperNext("G16/turntable_refresh", [&](const std::string& body) {
    ptc::NinjaStoreRefresh::response reply;
    reply.from_json(body);
    auto board = reply.get_data();
    board.set_middle(silent.url() + "/middle.png");
    board.get_prize()[1].set_name("新奖品");
    reply.set_data(board);
    return reply.to_json();
  });
  ASSERT_TRUE(chooseNamed("freshen"));
  int unguarded = 0;
  EXPECT_TRUE(waitFor([&] {
    const bool isOld = cardAt(slotPoint(1))->getPrize().get_name() == second;
    // Counts the polls at which the old board shows without the loading dialog above it. In such a
    // moment the user could draw from a board that is about to change.
    unguarded += isOld && !client.find<LoadingDialog>();
    return !isOld;
  }));
  EXPECT_EQ(unguarded, 0);
  settle();
  EXPECT_TRUE(chooseNamed("ten_times") && waitForResult());
}

TEST_F(NinjaStoreTest, WhatAnotherDeviceHasHadForFreeIsNotPaidUnasked) {
  // Rewrites the next market only. The page is a JSON text inside the JSON reply, so it is parsed,
  // changed and written back as a text of its own.
  const auto sellNext = [this](int draw, int newBoard) {
    client.web.tamperNext("G16/market", [=](const std::string& body) {
      const auto priced = [](ptc::NinjaStoreButton button, int gold) {
        button.set_chargepoint_info(demo::offerOf(1, "", gold));
        return button;
      };
      ptc::NinjaStore::response market;
      market.from_json(body);
      ptc::NinjaStoreInfo1 board;
      board.from_json(market.get_data()[0].get_info());
      board.set_one_times(priced(board.get_one_times(), draw));
      board.set_freshen(priced(board.get_freshen(), newBoard));
      market.get_data()[0].set_info(board.to_json());
      return market.to_json();
    });
  };
  // Both are free on entering. The next reading, which the press on a free button brings about,
  // then says 17 for a new board while the draw is still free.
  sellNext(0, 0);
  ASSERT_TRUE(enter());
  sellNext(0, 17);
  // Hides the fixture's method of the same name: one tap 0.4 seconds after the new price has
  // shown, too soon to have been meant for it.
  const auto pressOn = [this](const char* button) {  // who has waited for the answer
    client.run(0.4);
    client.tap(client.findByName(button));
    settle();
  };
  ASSERT_TRUE(chooseNamed("freshen") && waitForText("17"));
  pressOn("freshen");
  sellNext(31, 17);
  ASSERT_TRUE(chooseNamed("one_times") && waitForText("31"));
  pressOn("one_times");
  // Neither button has paid so far. Only a press made after the screen has settled, with the new
  // price in view, sends the request.
  for (const auto& [button, action] :
       {std::pair{"freshen", "G16/turntable_refresh"}, {"one_times", "G16/turn_one_times"}}) {
    EXPECT_EQ(client.web.count(action), 0);
    EXPECT_TRUE(chooseNamed(button) && waitForRequest(action));
    settle();
  }
}

TEST_F(NinjaStoreTest, WithoutEnoughGoldTheServiceLeadsToRecharging) {
  ASSERT_TRUE(enter());
  for (const auto& [button, action] : {std::pair{"ten_times", "turn_ten_times"}, {"freshen", "turntable_refresh"}}) {
    // The purse is full enough here, so the client has no reason of its own to ask for a recharge:
    // the prompt can come only from the refusal.
    client.web.refuseNext(std::string("G16/") + action, -108, "余额不足");
    ASSERT_TRUE(chooseNamed(button) && flyUntil([this] { return shows(tr("recharge_lab")); })) << button;
    const int readings = client.web.count("G16/market");
    EXPECT_TRUE(choose(tr("common_cancel")) && waitForRequest("G16/market", readings + 1));
    settle();
  }
}

TEST_F(NinjaStoreTest, AStoreThatIsReadAnewLeavesTheUserWhereTheyAre) {
  by = By::keys;
  ASSERT_TRUE(enter("今日忍魂"));
  ASSERT_TRUE(moveFocusTo(tile<NinjaStoreSoulList>(6)));
  // The address of the tile is kept, so the check below fails if the focus has moved to another
  // tile or to one that was built anew.
  const Button* focused = tile<NinjaStoreSoulList>(6);
  emit(events::UPDATE_BUYGAMESCENE_INFO);
  ASSERT_TRUE(waitForRequest("G16/market", 2));
  settle();
  EXPECT_EQ(FocusManager::GetFocusWidget(), focused);

  ASSERT_TRUE(choose("幸运飞镖") && chooseNamed("ten_times") && waitForRequest("G16/turn_ten_times"));
  // Arrives in the middle of a draw. The count stays at 2 until the result is closed, and the
  // reading is then made up for.
  emit(events::UPDATE_BUYGAMESCENE_INFO);
  ASSERT_TRUE(waitForResult());
  EXPECT_EQ(client.web.count("G16/market"), 2);
  unroll();
  press(Press::back);
  EXPECT_TRUE(waitForRequest("G16/market", 3));
}

TEST_F(NinjaStoreTest, SoulsWithoutAPriceThatHoldsAreReadAnew) {
  ASSERT_TRUE(enter("今日忍魂"));
  int read = client.web.count("G16/market");
  // A refusal, and a success that names the ninja but not its new price. In neither case does the
  // client know what the next soul costs.
  for (const char* answer :
       {R"({"ret":1,"msg":"昨天的忍魂"})", R"({"ret":0,"data":{"ninja_price":{"ninja_id":10}}})"}) {
    client.web.answerNext("G16/buy_today_ninja", answer);
    ASSERT_TRUE(choose(tile<NinjaStoreSoulList>(0)) && choose(tr("ninja_store_buy_chip_one")));
    ASSERT_TRUE(waitForRequest("G16/market", ++read)) << answer;
    settle();
    EXPECT_FALSE(client.find<NinjaStroeBuyChipDialog>());
    // Back at the price the market names, as neither prepared answer has changed anything on the
    // service's side.
    EXPECT_TRUE(shows("10"));
  }
}

TEST_F(NinjaStoreTest, WhatNamesNoPriceAnyMoreIsNotBought) {
  client.web.tamperNext("G16/market", [](std::string reply) {
    // Inside the page the quotes are escaped, so the search begins at the quote after the
    // backslash. Moving one further and writing an x turns gold into xold and coin into xoin, and
    // both prices are then missing from the pages.
    for (const std::string price : {R"("gold\")", R"("coin\")"})  // the pages are texts in the reply
      for (size_t at = 0; (at = reply.find(price, at)) != std::string::npos;) reply[++at] = 'x';
    return reply;
  });
  ASSERT_TRUE(enter("今日忍魂"));
  ASSERT_TRUE(choose(tile<NinjaStoreSoulList>(0)) && choose(tr("ninja_store_buy_chip_one")));
  settle();
  EXPECT_EQ(client.web.count("G16/buy_today_ninja"), 0);
  // The test leaves open whether the dialog stays, and closes it only if it is there.
  if (client.find<NinjaStroeBuyChipDialog>()) press(Press::back);
  ASSERT_TRUE(choose("神秘卷轴") && choose(tile<NinjaStoreScrollList>(0)));
  ASSERT_TRUE(choose(tr("ninja_store_buy_scroll_by_gold")));
  settle();
  EXPECT_EQ(client.web.count("G16/buy_scroll"), 0);
}

TEST_F(NinjaStoreTest, FreeSoulsAreStillToBeHad) {
  client.web.tamperNext("G16/market", [](const std::string& reply) {
    // In the replacement $01 is the first group, written with two digits so that the 0 after it
    // stays a plain digit; $10 would mean group ten. Every gold and coin price in the pages
    // becomes 0, which must count as free and not as missing.
    return std::regex_replace(reply, std::regex(R"((\\"(gold|coin)\\":)\d+)"), "$010");
  });
  ASSERT_TRUE(enter("今日忍魂"));
  ASSERT_TRUE(choose(tile<NinjaStoreSoulList>(0)) && choose(tr("ninja_store_buy_chip_one")));
  EXPECT_TRUE(waitForRequest("G16/buy_today_ninja"));
}

TEST_P(NinjaStoreWalk, BuysSoulsAtRisingPrices) {
  ASSERT_TRUE(enter("今日忍魂"));
  lookAt("souls");
  const int goldBefore = gold(), soulsBefore = souls(10);
  ASSERT_TRUE(choose(tile<NinjaStoreSoulList>(0)));
  ASSERT_TRUE(choose(tr("ninja_store_buy_chip_one")));
  // The first soul cost 10, and ten more are now offered for 108. Buying those raises the offer to
  // 126, so each text shows that the purchase before it has been taken in.
  ASSERT_TRUE(waitForText("108"));
  settle();
  lookAt("buy-souls");
  ASSERT_TRUE(choose(tr("ninja_store_buy_chip_ten")));
  ASSERT_TRUE(waitForText("126"));
  settle();
  press(Press::back);
  ASSERT_TRUE(waitUntilGone<NinjaStroeBuyChipDialog>());
  EXPECT_TRUE(shows("14") && shows("10"));
  // One soul and then ten, paid with 10 + 108 gold. The 126 was only offered.
  EXPECT_EQ(souls(10), soulsBefore + 11);
  EXPECT_EQ(gold(), goldBefore - 10 - 108);
}

TEST_F(NinjaStoreTest, AStoreThatComesBackSmallerStaysAtItsCategory) {
  ASSERT_TRUE(enter("今日忍魂"));
  for (const int remaining : {2, 1}) {
    client.web.tamperNext("G16/market", [remaining](const std::string& body) {
      ptc::NinjaStore::response market;
      market.from_json(body);
      // In the first round only the open category remains, though its place in the list may have
      // changed. In the second it is gone too, and the store must fall back to the page that is
      // left.
      std::erase_if(market.get_data(), [remaining](const auto& category) { return category.get_type() != remaining; });
      return market.to_json();
    });
    const int asked = client.web.count("G16/market");
    emit(events::ninjaStoreOutdated);
    ASSERT_TRUE(waitForRequest("G16/market", asked + 1));
    settle();
    EXPECT_EQ(client.find<NinjaStoreSoulList>() != nullptr, remaining == 2);
    const Node* page = remaining == 2 ? static_cast<Node*>(client.find<NinjaStoreSoulList>())
                                      : client.find<NinjaStoreDailyLuckyDartLayout>();
    EXPECT_TRUE(page && page->isVisibleInTree());
  }
}

TEST_F(NinjaStoreTest, AQuestionStaysAboveTheMarketThatComesLater) {
  ASSERT_TRUE(loggedIn());
  UserProfile::setFirestEnterNinjaStroeDialog(false);
  // Holds the answer back until endFaults, so the question can be put to a store that is still
  // empty. The page added afterwards must not cover it.
  client.web.spoilNext("G16/market", demo::Fault::Stall);
  screens::GoAnyWhere(46, "");
  ASSERT_TRUE(waitForRequest("G16/market"));
  bool agreed = false;
  askUser(client.find<NinjaStoreScene>(), "", {{"no"}, {"yes", [&] { agreed = true; }}});
  client.web.endFaults();
  ASSERT_TRUE(waitFor([this] { return client.findByName("ten_times"); }));
  ASSERT_TRUE(choose("yes"));
  EXPECT_TRUE(agreed);
}

TEST_F(NinjaStoreTest, ThePriceOfSoulsRisesAlsoWhenTheyWereBoughtAboveAnotherScreen) {
  ASSERT_TRUE(enter("今日忍魂"));
  ASSERT_TRUE(choose(tile<NinjaStoreSoulList>(0)));
  Director::getInstance().pushScene(make<NorvaScene>());
  client.run();
  client.web.spoilNext("G16/buy_today_ninja", demo::Fault::Stall);
  ASSERT_TRUE(choose(tr("ninja_store_buy_chip_one")) && waitForRequest("G16/buy_today_ninja"));
  // The store is uncovered while the purchase is still under way, and the answer reaches it only
  // after that.
  Director::getInstance().popScene();
  client.run(0.1);
  client.web.endFaults();
  EXPECT_TRUE(waitForText("108"));
}

TEST_F(NinjaStoreTest, ThePriceOfSoulsRisesInTheStoreBelowToo) {
  ASSERT_TRUE(enter("今日忍魂"));
  // Opens a second store above the first, which keeps its own list of prices.
  screens::GoAnyWhere(46, "");
  settle();
  ASSERT_TRUE(choose("今日忍魂") && choose(tile<NinjaStoreSoulList>(0)) && choose(tr("ninja_store_buy_chip_one")));
  ASSERT_TRUE(waitForText("108"));
  // The first press closes the dialog, the second the upper store. The lower one has to know the
  // new price without having bought anything itself.
  press(Press::back), press(Press::back);
  settle();
  ASSERT_TRUE(choose(tile<NinjaStoreSoulList>(0)));
  EXPECT_TRUE(shows("108"));
}

TEST_P(NinjaStoreWalk, WhenAnAnswerIsLostTheStoreIsReadAnewAndGoesOn) {
  ASSERT_TRUE(enter("今日忍魂"));
  const int before = gold();
  // Arms the fault and returns the checks to run after the purchase. The readings of the market
  // are counted here, before the tap, so that the one made afterwards can be told apart.
  const auto lose = [this](const std::string& action) {
    client.web.spoilNext(action, demo::Fault::LoseAnswer);
    return [this, action, markets = client.web.count("G16/market")] {
      ASSERT_TRUE(waitForText(tr("spending_answer_lost")));
      // The request isn't sent again by itself, since the service may have carried it out.
      EXPECT_EQ(client.web.count(action), 1);
      lookAt("answer-lost");
      ASSERT_TRUE(choose(tr("common_sure")));
      ASSERT_TRUE(waitForRequest("G16/market", markets + 1));
      ASSERT_TRUE(waitFor([] { return !spending::isInDoubt(); }));
      settle();
      EXPECT_FALSE(client.find<Dialog>());
    };
  };
  const auto soulsLost = lose("G16/buy_today_ninja");
  ASSERT_TRUE(choose(tile<NinjaStoreSoulList>(0)) && choose(tr("ninja_store_buy_chip_one")));
  soulsLost();
  // The service did take the 10 although its answer was lost, and the client has to learn of it
  // from the service.
  EXPECT_EQ(gold(), before - 10);
  EXPECT_TRUE(waitFor([&] { return MyUser::getGold() == before - 10; }));
  // A purchase made after the doubt is over must go through as usual.
  ASSERT_TRUE(choose(tile<NinjaStoreSoulList>(0)) && choose(tr("ninja_store_buy_chip_one")));
  ASSERT_TRUE(waitForRequest("G16/buy_today_ninja", 2));
  settle();
  press(Press::back);

  ASSERT_TRUE(choose("幸运飞镖"));
  const auto drawLost = lose("G16/turn_ten_times");
  ASSERT_TRUE(chooseNamed("ten_times"));
  drawLost();
  EXPECT_FALSE(isBlocked());
}

TEST_P(NinjaStoreWalk, BuysAScrollAndAnother) {
  ASSERT_TRUE(enter("神秘卷轴"));
  lookAt("scrolls");
  const int before = gold();
  ASSERT_TRUE(choose(tile<NinjaStoreScrollList>(1)));
  lookAt("buy-scroll");
  ASSERT_TRUE(choose(tr("ninja_store_buy_scroll_by_gold")));
  ASSERT_TRUE(waitForResult());
  unroll();
  lookAt("scroll-prize");
  ASSERT_TRUE(chooseNamed("again"));
  ASSERT_TRUE(waitForRequest("G16/buy_scroll", 2));
  ASSERT_TRUE(waitForResult());
  // Again buys the same scroll at the same price, twice 50 in all.
  EXPECT_EQ(gold(), before - 2 * 50);
}

TEST_P(NinjaStoreWalk, OpensAllOwnScrolls) {
  ASSERT_TRUE(enter("我的卷轴"));
  // The scrolls lie as 1, 1, 2, 4. Opening tile 2 takes away scroll 2, so scroll 4 moves to the
  // same place. Then the two of id 1 are left, and tile 0 opens one after the other.
  const std::pair<size_t, int> tilesAndIds[] = {{2, 2}, {2, 4}, {0, 1}, {0, 1}};
  for (const auto& [index, id] : tilesAndIds) {
    ASSERT_TRUE(choose(tile<NinjaStoreMyScrollList>(index)));
    ASSERT_TRUE(choose(tr("ninja_store_open_atonce")));
    ASSERT_TRUE(waitForResult());
    EXPECT_EQ(lastRequest("G16/open_scroll").number("scroll_id"), id);
    // There is no such button for own scrolls, as opening one isn't a purchase that could be
    // repeated.
    EXPECT_FALSE(client.findByName("again"));
    unroll();
    ASSERT_TRUE(chooseNamed("confirm"));
  }
  EXPECT_TRUE(shows(tr("ninja_store_no_my_scrolls")));
  EXPECT_TRUE(choose("幸运飞镖"));
}

TEST_F(NinjaStoreTest, ABoughtScrollShowsItsPrizeOnceTheStoreIsBack) {
  ASSERT_TRUE(enter("神秘卷轴"));
  ASSERT_TRUE(choose(tile<NinjaStoreScrollList>(1)));
  auto* buy = static_cast<Widget*>(client.findByText(tr("ninja_store_buy_scroll_by_gold")));
  ASSERT_TRUE(buy);
  client.web.withState([&](demo::State&) {  // the answer comes once the other screen is there
    buy->click();
    Director::getInstance().pushScene(make<NorvaScene>());
    client.run(0.1);
  });
  ASSERT_TRUE(waitForRequest("G16/buy_scroll"));
  settle();
  // The prize must not show above the other screen. It waits until the store is on top again.
  EXPECT_FALSE(client.find<NinjaStoreTurnDialog>());
  Director::getInstance().popScene();
  EXPECT_TRUE(waitForResult());
}

TEST_F(NinjaStoreTest, AScrollThatOpensBelowAnotherScreenLeavesTheList) {
  ASSERT_TRUE(enter("我的卷轴"));
  ASSERT_TRUE(choose(tile<NinjaStoreMyScrollList>(2)));
  auto* open = static_cast<Widget*>(client.findByText(tr("ninja_store_open_atonce")));
  ASSERT_TRUE(open);
  // Clicks the button directly and covers the store at once, before the answer can be handled.
  open->click();
  Director::getInstance().pushScene(make<NorvaScene>());
  ASSERT_TRUE(waitForRequest("G16/open_scroll"));
  settle();
  Director::getInstance().popScene();
  ASSERT_TRUE(waitForResult());
  unroll();
  ASSERT_TRUE(chooseNamed("confirm"));

  // Scroll 2 has left the list although its answer came while the store was covered, so the same
  // tile now opens scroll 4.
  ASSERT_TRUE(choose(tile<NinjaStoreMyScrollList>(2)) && choose(tr("ninja_store_open_atonce")));
  ASSERT_TRUE(waitForRequest("G16/open_scroll", 2));
  EXPECT_EQ(lastRequest("G16/open_scroll").number("scroll_id"), 4);
}

TEST_F(NinjaStoreTest, AScrollThatAnotherDeviceHasOpenedGoesWithTheRefusal) {
  ASSERT_TRUE(enter("我的卷轴"));
  ASSERT_TRUE(choose(tile<NinjaStoreMyScrollList>(3)));
  client.web.refuseNext("G16/open_scroll", 1, "你没有这个卷轴");
  // The reading that follows the refusal finds no scrolls any more. The own scrolls are the last
  // category, hence back().
  client.web.tamperNext("G16/market", [](const std::string& body) {
    ptc::NinjaStore::response market;
    market.from_json(body);
    market.get_data().back().set_info(R"({"scroll":[]})");
    return market.to_json();
  });
  ASSERT_TRUE(choose(tr("ninja_store_open_atonce")) && waitForText("你没有这个卷轴(1)") && choose(tr("common_sure")));
  EXPECT_TRUE(waitForText(tr("ninja_store_no_my_scrolls")));
}

TEST_F(NinjaStoreTest, ALongListFollowsTheFocusAndStaysWhereItIs) {
  by = By::keys;
  ASSERT_TRUE(loggedIn());
  UserProfile::setFirestEnterNinjaStroeDialog(false);
  ptc::NinjaStoreInfo4 own;
  // Sixteen scrolls need more room than the list has, so reaching tile 12 makes it scroll.
  own.get_scroll().resize(16);
  for (OwnScroll& scroll : own.get_scroll()) scroll.set_id(1);
  ptc::NinjaStore::response market;
  market.set_ret(0);
  market.get_data().emplace_back().set_type(4);
  market.get_data().back().set_info(own.to_json());
  client.web.answerNext("G16/market", market.to_json());
  ASSERT_TRUE(open(46));
  const auto* list = waitFor<NinjaStoreMyScrollList>();
  ASSERT_TRUE(list && choose(list->getTile(12)));
  lookAt("open-scroll");
  ASSERT_TRUE(choose(tr("ninja_store_open_atonce")) && waitForResult());
  unroll();
  press(Press::back);
  // Fifteen scrolls are left, in tiles 0 to 14. The last tile still exists but is hidden, while
  // the focus and the scrolled position stay at tile 12.
  EXPECT_FALSE(list->getTile(15)->isVisible());
  EXPECT_EQ(FocusManager::GetFocusWidget(), list->getTile(12));
  EXPECT_TRUE(list->getWorldBoundingBox().contains(list->getTile(12)->getWorldBoundingBox().center()));
}

TEST_F(NinjaStoreTest, AStoreThatIsRefusedSaysSoAndCanBeTriedAgain) {
  client.web.refuseNext("G16/market", 7, "商店休息中");
  ASSERT_TRUE(open(46));
  // The code of the refusal is shown in brackets after its text. The refusal applies once, so
  // trying again succeeds.
  ASSERT_TRUE(waitForText("商店休息中(7)") && choose(tr("common_retry")));
  EXPECT_TRUE(waitFor<NinjaStorePage>());
}

TEST_F(NinjaStoreTest, ASealHoldsUntilItBreaks) {
  ASSERT_TRUE(enter());
  NinjaStoreTurnFuwenDialog::create({}, -1)->show();
  client.run(0.4);
  // Sent raw, 0.4 seconds after the seal appeared. Neither back nor a tap in the corner may close
  // it yet; a second later back does.
  client.key(KEY_BACK);
  client.tap(Point{10, 10});
  ASSERT_TRUE(client.find<NinjaStoreTurnFuwenDialog>());
  lookAt("seal");
  client.run(1);
  client.key(KEY_BACK);
  EXPECT_FALSE(client.find<NinjaStoreTurnFuwenDialog>());
}

TEST_F(NinjaStoreTest, WhatIsMissingDecidesWhereTheUserIsLed) {
  ASSERT_TRUE(enter());
  emptyPurse();
  ASSERT_TRUE(waitForRequest("G16/market", 2));  // what was spent elsewhere may have been spent here
  settle();
  const auto expectPrompt = [this](const char* key) {
    EXPECT_TRUE(waitForText(tr(key))) << key;
    settle();
    EXPECT_TRUE(choose(tr("common_cancel")));
    EXPECT_TRUE(waitUntilGone<Dialog>());
  };
  ASSERT_TRUE(chooseNamed("ten_times"));
  expectPrompt("recharge_lab");
  // The client sees for itself that the gold is short, so the draw is never sent.
  EXPECT_EQ(client.web.count("G16/turn_ten_times"), 0);

  ASSERT_TRUE(choose("今日忍魂"));
  // Tile 0 is paid with gold and leads to recharging, tile 2 with coins and leads to the other
  // prompt. A scroll can be had for either, so there the chosen button decides.
  for (const auto& [index, prompt] : {std::pair{0, "recharge_lab"}, {2, "ninja_store_no_coin"}}) {
    ASSERT_TRUE(choose(tile<NinjaStoreSoulList>(index)) && choose(tr("ninja_store_buy_chip_ten")));
    expectPrompt(prompt);
  }
  ASSERT_TRUE(choose("神秘卷轴"));
  ASSERT_TRUE(choose(tile<NinjaStoreScrollList>(2)) && choose(tr("ninja_store_buy_scroll_by_gold")));
  expectPrompt("recharge_lab");
  ASSERT_TRUE(choose(tile<NinjaStoreScrollList>(0)) && choose(tr("ninja_store_buy_scroll_by_coin")));
  expectPrompt("ninja_store_no_coin");
}

}  // namespace
