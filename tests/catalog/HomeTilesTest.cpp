#include "catalog/home/HomeTiles.h"

#include "CatalogTest.h"
#include "catalog/home/HomepageLastGameTabItem.h"
#include "catalog/home/HomepagePersionTabItem.h"
#include "catalog/home/HomepageSigninTabItem.h"
#include "catalog/played/PlayedCells.h"
#include "core/ChatLists.h"
#include "core/NodeTools.h"
#include "core/entries/Account.h"
#include "core/entries/Launch.h"
#include "core/entries/Settings.h"
#include "core/events/Social.h"
#include "core/text/Dates.h"
#include "core/user/MyUser.h"
#include "core/user/UserProfile.h"
#include "demo/world/Shop.h"
#include "demo/world/SignIn.h"
#include "support/EarlyPress.h"
#include "tasks/ReddotManager.h"
#include "ui/Spending.h"

namespace {

class HomeTilesTest : public CatalogTest {
 protected:
  /// Not its reflection.
  template <class T>
  T* tile() const {
    return static_cast<T*>(client.findIf([](Node* node) {
      const auto* found = dynamic_cast<T*>(node);
      return found && found->isFocusEnabled();
    }));
  }
  [[nodiscard]] bool waitUntilSignInIsDue() {
    return waitFor([&] { return tile<HomepageSigninTabItem>() && tile<HomepageSigninTabItem>()->GetReddotValid(); });
  }
  /// The tiles lie beyond the screen's edge.
  [[nodiscard]] bool scrollAndChoose(Node* target) {
    for (int i = 0; by == By::touch && i < 5 && target->getWorldBoundingBox().right() > 1900; ++i) {
      client.drag({1500, 500}, {900, 500}, 1);
      client.run(4);  // a tap would only stop it
    }
    return choose(target);
  }
};

using HomeTilesByTest = ByEachInput<HomeTilesTest>;
INSTANTIATE_FOR_EACH_INPUT(HomeTilesByTest);

TEST_F(HomeTilesTest, MarksFollowTheServicesNews) {
  const auto mark = [](int action, const std::string& fields) {
    ptc::get_reddot_list::response::red_dot_list news;
    EXPECT_TRUE(news.from_json("{" + fields + "}"));
    return markOfTile(action, R"({"advert_type":2})", news);
  };
  constexpr TileMark none, dot{.dot = true};
  constexpr char newVideo[] = R"("type11":[{"video_type":1,"show_red":0},{"video_type":2,"show_red":1}])";
  ReddotManager::getInstance()->SetRegionStatus(1, false);
  const std::tuple<int, const char*, TileMark> cases[] = {
      {22, R"("type5":{"daily_task_unread":1})", dot},
      {22, R"("type5":{"activity_task_unreward_count":1,"grow_task_unreward_count":2,"daily_task_unread":1})", {3}},
      {22, "", none},
      {26, R"("type6":12)", {12}},
      {26, "", none},
      {7, R"("type2":[{"id":1}])", none},
      {7, R"("type2":[{"id":1},{"id":2}])", dot},
      {39, R"("type7":1)", dot},
      {47, R"("type8":1)", dot},
      {48, R"("type7":1,"type8":1,"type9":0)", none},
      {55, R"("type11":[{"video_type":1,"show_red":1}])", none},
      {55, newVideo, dot},
  };
  for (const auto& [action, fields, wanted] : cases) EXPECT_EQ(mark(action, fields), wanted) << action << fields;
  UserProfile::setVideoAdRedPointShow(true);
  EXPECT_EQ(mark(55, newVideo), none);
}

TEST_F(HomeTilesTest, TheUsersCardFollowsTheirRecord) {
  using Card = HomepagePersionTabItem;
  EXPECT_EQ(Card::experienceShare(0, 400), 0.05f);
  EXPECT_EQ(Card::experienceShare(500, 400), 1);
  EXPECT_EQ(Card::experienceShare(0, 0), 1);
  ASSERT_TRUE(loggedIn());
  ASSERT_TRUE(waitForText("140/400"));
  MyUser::setNickname("云端旅人云端旅😀云端");
  MyUser::setExp(1500);
  MyUser::EndSet();
  lookAt("card");
  EXPECT_TRUE(shows("300/400"));
  EXPECT_TRUE(shows("云端旅人云端旅") && shows("😀云端")) << "no character is split";
}

TEST_F(HomeTilesTest, ATileWithTheFocusIsLargeWhenItsScreenReturns) {
  ASSERT_TRUE(loggedIn());
  by = By::keys;
  const RefPtr<HomepageTabItem> card(tile<HomepagePersionTabItem>());
  ASSERT_TRUE(choose(card.get()) && waitFor([] { return runningScreenKind() != ScreenKind::home; }));
  settle();
  press(Press::back);
  client.run(0.5);
  EXPECT_EQ(FocusManager::GetFocusWidget(), card.get());
  EXPECT_GT(card->getScaleX(), 1);
}

TEST_P(HomeTilesByTest, TheUserSignsInOnceADay) {
  ASSERT_TRUE(loggedIn());
  int invitations = 0;
  replace(screens::inviteVisitor, [&] { return ++invitations > 0; });
  ASSERT_TRUE(waitUntilSignInIsDue());
  ASSERT_TRUE(shows("1500"));
  ASSERT_TRUE(scrollAndChoose(tile<HomepageSigninTabItem>()));
  ASSERT_TRUE(waitForText("+10EXP"));
  ASSERT_TRUE(waitFor([&] { return !tile<HomepageSigninTabItem>()->GetReddotValid(); }));
  EXPECT_TRUE(waitForText("1550"));
  lookAt("signed-in");
  ASSERT_TRUE(choose(tile<HomepageSigninTabItem>()));
  EXPECT_TRUE(waitForText("今天已经签过到了"));
  EXPECT_EQ(invitations, 1);
}

TEST_F(HomeTilesTest, WhatALateSignInBringsShowsBackOnTheHomePage) {
  ASSERT_TRUE(loggedIn());
  int invitations = 0;
  replace(screens::inviteVisitor, [&] { return ++invitations > 0; });
  ASSERT_TRUE(waitUntilSignInIsDue());
  by = By::keys;
  ASSERT_TRUE(moveFocusTo(tile<HomepageSigninTabItem>()));
  client.web.spoilNext("Checkin/checkin", demo::Fault::Late);
  hit(Press::enter);
  ASSERT_TRUE(waitForRequest("Checkin/checkin"));
  screens::openAdvancedSettings();
  client.run(0.1);
  client.web.endFaults();
  EXPECT_FALSE(client.runUntil([&] { return invitations > 0; }, 0.5));
  Director::getInstance().popScene();
  EXPECT_TRUE(waitFor([&] { return invitations == 1; }));
}

TEST_F(HomeTilesTest, ASignInOnAnotherDeviceShowsAfterTheRefusal) {
  ASSERT_TRUE(loggedIn());
  const auto isDue = [this] {
    return tile<HomepageSigninTabItem>() && tile<HomepageSigninTabItem>()->GetReddotValid();
  };
  ASSERT_TRUE(waitFor(isDue));
  client.web.withState([](demo::State& state) { state.part<demo::SignIns>().today = true; });
  client.web.answerNext("Signin/my_wallet", R"({"ret":0,"my_wallet_info":{}})");  // read by the press
  ASSERT_TRUE(scrollAndChoose(tile<HomepageSigninTabItem>()) && waitForText("今天已经签过到了"));
  EXPECT_TRUE(waitFor([&] { return !isDue(); }));
}

TEST_F(HomeTilesTest, ABrokenRowOfDaysIsRenewedForGold) {
  client.web.withState([](demo::State& state) { state.part<demo::SignIns>() = {.today = false, .missed = 2}; });
  ASSERT_TRUE(loggedIn());
  replace(screens::inviteVisitor, [] { return false; });
  ASSERT_TRUE(waitUntilSignInIsDue());
  client.web.refuseNext("Checkin/renew_signin", -108, "");
  ASSERT_TRUE(scrollAndChoose(tile<HomepageSigninTabItem>()));
  lookAt("renew");
  ASSERT_TRUE(choose(tr("homepage_renew_signin_btn_title")));
  ASSERT_TRUE(waitForText(tr("blance_to_recharge_tips")));
  press(Press::back);

  ASSERT_TRUE(choose(tile<HomepageSigninTabItem>()) && waitForText(tr("homepage_renew_signin")));
  client.web.withState([](demo::State& state) {
    state.gold -= 10;
    demo::pushUser(state);
  });
  ASSERT_TRUE(waitFor([this] { return !shows(tr("homepage_renew_signin")); })) << "perhaps it was paid elsewhere";
  settle();
  ASSERT_TRUE(choose(tile<HomepageSigninTabItem>()) && choose(tr("homepage_renew_signin_btn_title")));
  EXPECT_TRUE(waitForText("+30EXP")) << "of renewal and sign-in together";
}

TEST_F(HomeTilesTest, APressOnTheSignInActsByTheStateOfToday) {
  const auto isNow = [this](const demo::SignIns& signIns) {
    client.web.withState([&](demo::State& state) { state.part<demo::SignIns>() = signIns; });
  };
  isNow({.days = 100, .today = true});
  for (int i = 0; i < 9; ++i) client.web.spoilNext("Signin/my_wallet", demo::Fault::HangUp);
  ASSERT_TRUE(loggedIn());
  ASSERT_TRUE(waitFor([&] { return tile<HomepageSigninTabItem>(); }));
  settle();
  client.web.endFaults();
  isNow({.days = 100, .today = false, .missed = 1});  // midnight has passed, twice
  for (int i = 0; i < 9; ++i) client.web.spoilNext("Signin/my_wallet", demo::Fault::Late);  // the page reads it, too
  ASSERT_TRUE(scrollAndChoose(tile<HomepageSigninTabItem>()));
  screens::openAdvancedSettings();
  client.run(0.1);
  client.web.endFaults();
  EXPECT_FALSE(client.runUntil([this] { return shows(tr("homepage_renew_signin")); }, 0.5)) << "that isn't its screen";
  Director::getInstance().popScene();
  EXPECT_TRUE(outlastsEarlyTap(client, tr("homepage_renew_signin_btn_title")));
  press(Press::back);

  for (int i = 0; i < 9; ++i)  // the page reads it, too
    client.web.answerNext("Signin/my_wallet", R"({"ret":0,"my_wallet_info":{"is_continue":1,"interrupt_day":1}})");
  const auto lobby = client.web.withState([](demo::State& state) { return std::exchange(state.lobby, nullptr); });
  const int coins = MyUser::getCoin();
  ASSERT_TRUE(choose(tile<HomepageSigninTabItem>()) && waitForText("+10EXP")) << "no renewal is for sale";
  EXPECT_TRUE(waitFor([coins] { return MyUser::getCoin() == coins + 50; })) << "also without the lobby's news";
  client.web.withState([&](demo::State& state) { state.lobby = lobby; });
}

TEST_F(HomeTilesTest, ARenewalWhoseAnswerIsLostIsPaidOnce) {
  client.web.withState([](demo::State& state) { state.part<demo::SignIns>() = {.today = false, .missed = 2}; });
  ASSERT_TRUE(loggedIn());
  ASSERT_TRUE(waitUntilSignInIsDue());
  client.web.spoilNext("Checkin/renew_signin", demo::Fault::LoseAnswer);
  ASSERT_TRUE(scrollAndChoose(tile<HomepageSigninTabItem>()) && choose(tr("homepage_renew_signin_btn_title")));
  ASSERT_TRUE(waitForText(tr("spending_answer_lost")) && choose(tr("common_sure")));
  client.run(31);  // by then the doubt has ended in any case
  ASSERT_TRUE(waitFor([] { return !spending::isInDoubt(); }));
  ASSERT_TRUE(choose(tile<HomepageSigninTabItem>()));
  EXPECT_TRUE(waitForRequest("Checkin/checkin")) << "nothing is left to renew";
  EXPECT_EQ(client.web.count("Checkin/renew_signin"), 1);
}

TEST_F(HomeTilesTest, TheLastGameOpensOrStarts) {
  client.web.withState([](demo::State& state) { state.played = {10}; });
  ASSERT_TRUE(loggedIn());
  int started = 0;
  replace(screens::startArcadeGame, [&](int game) { started = game; });
  ASSERT_TRUE(waitForText(tr("homepage_last_game")));
  ASSERT_TRUE(scrollAndChoose(tile<HomepageLastGameTabItem>()));
  EXPECT_EQ(started, 10);

  client.web.withState([](demo::State& state) { state.played = {}; });
  ASSERT_TRUE(open(25));
  ASSERT_TRUE(waitForText(tr("played_list_empty_tips")));
  EXPECT_TRUE(waitFor([] { return dynamic_cast<RecommendGameItemLayout*>(FocusManager::GetFocusWidget()); }));
  lookAt("nothing-played");
  press(Press::back);
  ASSERT_TRUE(waitFor([&] { return !shows(tr("homepage_last_game")); }));
  ASSERT_TRUE(scrollAndChoose(tile<HomepageLastGameTabItem>()));
  EXPECT_TRUE(waitForText(tr("homepage_has_no_games")));
}

TEST_F(HomeTilesTest, ALastGameThatDidNotComeIsAskedForAgainByAPress) {
  client.web.withState([](demo::State& state) { state.played = {10}; });
  client.web.refuseNext("GameList/played_games", 1, "busy");
  ASSERT_TRUE(loggedIn());
  int started = 0;
  replace(screens::startArcadeGame, [&](int game) { started = game; });
  ASSERT_TRUE(waitForText(tr("homepage_last_game_failed")));
  client.drag({1500, 500}, {900, 500}, 1), client.run(4);
  lookAt("last-game-failed");
  ASSERT_TRUE(scrollAndChoose(tile<HomepageLastGameTabItem>()));
  EXPECT_TRUE(waitFor([&] { return started == 10; }));
  EXPECT_TRUE(shows(tr("homepage_last_game")));
}

TEST_F(HomeTilesTest, TheChatsTileCountsWhatIsUnread) {
  ASSERT_TRUE(loggedIn());
  ASSERT_TRUE(choose("社区"));
  settle();
  ChatLists::clear();
  ChatLists::takeConversations(
      ptc::userinfo::from_json_array(R"([{"id":1,"unreadnum":20},{"id":2},{"id":3,"unreadnum":5}])"), {});
  emit(events::update_chat_message_list, 1);  // from somebody known
  lookAt("community");
  Node* chat = client.findIf([](Node* node) {
    const auto* tile = dynamic_cast<HomepageTabItem*>(node);
    return tile && tile->isFocusEnabled() && tile->getItem().get_function() == 54;
  });
  ASSERT_TRUE(chat);
  for (const Node* place : {chat, static_cast<Node*>(nullptr)})  // the tile, the page's header
    EXPECT_TRUE(client.findIf([&](Node* node) {
      const auto* text = dynamic_cast<Text*>(node);
      return text && text->getString() == "25" && GetParentWithType<HomepageTabItem>(node) == place;
    }));
  ChatLists::clear();
}

TEST_F(HomeTilesTest, ManyPlayedGamesNeedFewCells) {
  std::string games;
  for (int i = 1; i <= 400; ++i) games += sf(R"(%s{"game_id":%d,"game_name":"戏%d"})", i > 1 ? "," : "", i, i);
  by = By::keys;
  ASSERT_TRUE(loggedIn());
  ASSERT_TRUE(waitForText(tr("homepage_last_game")));  // the tile asks for them, too
  settle();
  client.web.answerNext("GameList/played_games", R"({"ret":0,"games":[)" + games + "]}");
  ASSERT_TRUE(open(25));
  ASSERT_TRUE(waitForText("戏1"));
  for (int i = 0; i < 30; ++i) press(Press::right);
  EXPECT_TRUE(FocusManager::GetFocusWidget() &&
              ContainChild(FocusManager::GetFocusWidget(), client.findByText("戏30")));
  lookAt("many-played");
  int cells = 0;
  client.findIf([&](Node* node) { return cells += dynamic_cast<PlayListItemLayout*>(node) != nullptr, false; });
  EXPECT_LT(cells, 12);

  for (int i = 0; i < 40; ++i) client.wheel({960, 700}, 1), client.run(0.1);
  lookAt("scrolled");
  const Widget* focused = FocusManager::GetFocusWidget();
  ASSERT_TRUE(focused) << "the focus stays with a game that shows";
  EXPECT_GT(focused->getWorldBoundingBox().right(), 0);
  EXPECT_LT(focused->getWorldBoundingBox().x, Director::designSize.width);
}

TEST_P(HomeTilesByTest, PlayedGamesStandUnderTheirDays) {
  client.web.withState([](demo::State& state) { state.played = {1, 5, 18, 4, 2, 3}; });
  ASSERT_TRUE(open(25));
  ASSERT_TRUE(waitFor<RecommendGameItemLayout>());
  lookAt("played");
  int days = 0;
  client.findIf([&](Node* node) {
    const auto* text = dynamic_cast<Text*>(node);
    return days +=
           text && text->getString().starts_with(LongTime2Year(std::time(nullptr) - 2 * 24 * 3600).substr(0, 3)),
           false;
  });
  EXPECT_EQ(days, 2) << "of the four games that show";
  if (by != By::touch) press(Press::right, 4);
  ASSERT_TRUE(choose(by == By::touch ? "琥珀之墓" : "云上渡口"));
  EXPECT_EQ(runningScreenKind(), ScreenKind::gamePage);
}

}  // namespace
