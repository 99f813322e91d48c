#include "catalog/HomeTest.h"
#include "core/ChatLists.h"
#include "core/Global.h"
#include "core/entries/Tasks.h"
#include "core/events/Catalog.h"
#include "core/events/Social.h"
#include "core/text/Texts.h"
#include "core/user/MyUser.h"
#include "core/user/UserProfile.h"
#include "ui/dialog/DialogMessage.h"
#include "ui/focus/PressRules.h"
#include "ui/hints/NumberBadge.h"

using testing::ElementsAre;

namespace {

class HomePageTest : public HomeTest {
 protected:
  ~HomePageTest() override {
    screens::createAdvert = nullptr;
    ChatLists::clear();
  }
};

TEST_F(HomePageTest, ThereIsOneAtMost) {
  HomePageScene* home = openHome();
  NorvaScene* other = make<NorvaScene>();
  Director::getInstance().pushScene(other);
  stage.run();
  registerHomePage();
  GoAnyWhere(20, R"({"tab_id":3})");
  stage.run();
  EXPECT_EQ(Director::getInstance().getRunningVirtualScene(), home);
  EXPECT_EQ(tabs()->getCurrentIndex(), 2);
  Director::getInstance().pushScene(HomePageScene::create());
  stage.run(0.1);
  EXPECT_EQ(Director::getInstance().getRunningVirtualScene(), home);
  EXPECT_EQ(Director::getInstance().getSceneStack().size(), 1u);
}

TEST_F(HomePageTest, ANewOneBeginsWithTheTabThatIsAskedFor) {
  registerHomePage();
  GoAnyWhere(20, R"({"tab_id":2})");
  ASSERT_TRUE(stage.runUntil([&] { return tabs() != nullptr; }));
  EXPECT_EQ(tabs()->getCurrentIndex(), 1);
}

TEST_F(HomePageTest, AsksBeforeTheClientEnds) {
  openHome();
  for (const int key : {BUTTON_B, BUTTON_SELECT}) {
    stage.pad(key);
    ASSERT_TRUE(stage.find<DialogMessage>()) << key;
    stage.run(0.5);
    stage.pad(BUTTON_B);
    stage.run(0.5);
    EXPECT_FALSE(stage.find<DialogMessage>()) << key;
  }
  EXPECT_FALSE(Director::getInstance().isEnding());
  stage.key(KEY_BACK);
  stage.tap(stage.findByText(tr("common_sure")));
  EXPECT_TRUE(Director::getInstance().isEnding());
}

TEST_F(HomePageTest, ATapOnTheHintOfBAsksToExit) {
  openHome();
  for (const bool pressed : {true, false})
    Controller::triggerButtonEvent(Global::NORVAJOYSTICK_NAME, 0, BUTTON_B, pressed, Global::NORVAJOYSTICK_NAME);
  stage.run(0.5);
  EXPECT_TRUE(stage.findByText(tr("homepage_sure_exit")));
}

TEST_F(HomePageTest, NewTabsComeWithTheFocus) {
  openHome();
  takeUpKeys();
  EXPECT_TRUE(tabs()->getTab(0)->isHighlighted());
  stage.key(KEY_DOWN_ARROW);
  replies["index"] = content({tab("丁", 4, {}), tab("戊", 5, {})}, 5);
  emit(events::HOMEPAGESCENE_UPDATE_INDEX_CONTENT);
  settle();
  EXPECT_TRUE(stage.findByText("戊")->isHighlighted());
}

TEST_F(HomePageTest, ATimedReloadLeavesTheReaderWhereTheyAre) {
  const std::vector tiles{module({item(0, 0)}), module({item(0, 0)})};
  replies["index"] = content({tab("甲", 1, {}), tab("乙", 2, {}, R"(,"hide_after":5)"), tab("丙", 3, tiles)});
  openHome();
  stage.tap(tabs()->getTab(2));
  settle();
  FocusManager::ChangeFocus(items(2)[1]);
  replies["index"] = content({tab("甲", 1, {}), tab("丙", 3, tiles, R"(,"hide_after":5)")});
  stage.run(6);
  ASSERT_TRUE(stage.runUntil([&] { return tabs() && !stage.findByText("乙"); }));
  EXPECT_EQ(tabs()->getCurrentIndex(), 1);
  settle();
  EXPECT_EQ(FocusManager::GetFocusWidget(), items(1)[1]);
  replies["index"] = content({tab("丁", 4, {}), tab("甲", 1, {})});
  stage.run(6);
  ASSERT_TRUE(stage.runUntil([&] { return tabs() && !stage.findByText("丙"); }));
  EXPECT_EQ(tabs()->getCurrentIndex(), 1) << "the service's own choice";
}

TEST_F(HomePageTest, ATimeThatHasPassedDoesNotReloadThePageAllTheTime) {
  replies["index"] = content({tab("甲", 1, {module({}, 400, R"(,"hide_after":-1)")}, R"(,"hide_after":0)")});
  openHome();
  stage.run(50);
  EXPECT_EQ(queries("index").size(), 1u);
  stage.run(12);
  ASSERT_TRUE(waitForQueries("index", 2));
  settle();
  stage.run(120);
  EXPECT_EQ(queries("index").size(), 2u);
}

TEST_F(HomePageTest, OffersToAskAgainWhenTheTabsDidNotCome) {
  const std::string good = replies["index"];
  replies["index"] = R"({"ret":-1,"msg":"busy"})";
  Director::getInstance().pushScene(HomePageScene::create());
  ASSERT_TRUE(stage.runUntil([&] { return stage.findByText(tr("common_retry")) != nullptr; }));
  EXPECT_TRUE(stage.findByText("busy(-1)"));
  replies["index"] = good;
  ASSERT_TRUE(stage.runUntil([] { return HomePageScene::s_LoadAdvertListFinish; }));
  settle();
  stage.tap(stage.findByText(tr("common_retry")));
  EXPECT_TRUE(stage.runUntil([&] { return tabs() != nullptr; }));
}

TEST_F(HomePageTest, TabsThatDidNotComeAreAskedForOnReturn) {
  const std::string good = std::exchange(replies["index"], R"({"ret":-1,"msg":"busy"})");
  Director::getInstance().pushScene(HomePageScene::create());
  ASSERT_TRUE(stage.runUntil([&] { return stage.findByText(tr("common_retry")) != nullptr; }));
  settle();
  stage.tap(stage.findByText(tr("common_sure")));
  replies["index"] = good;
  Director::getInstance().pushScene(make<NorvaScene>());
  stage.run();
  Director::getInstance().popScene();
  EXPECT_TRUE(stage.runUntil([&] { return tabs() != nullptr; }));
  EXPECT_EQ(queries("index").size(), 2u);
}

TEST_F(HomePageTest, ShowsAdvertsInTurnEachAfterItsPause) {
  const auto shownAt = [](int advert) {
    return UserProfile::getStrByKey(sf("%d_homepage_ad_show_%d", MyUser::getAccountID(), advert));
  };
  std::vector<int> shown;
  screens::createAdvert = [&](const ptc::HomePageAd& advert) {
    Dialog* dialog = Dialog::create();
    dialog->setContentNode(Layout::create());
    shown.push_back(advert.get_id());
    return dialog;
  };
  replies["get_advert_entrance"] =
      R"({"ret":0,"content":[{"id":1,"time":100,"time_space":101},{"id":2,"time":5000000000,"time_space":50},)"
      R"({"id":3,"time":100,"time_space":100}]})";
  {
    openHome();
    EXPECT_THAT(shown, ElementsAre(2, 3));
    Dialog* first = stage.find<Dialog>();
    ASSERT_TRUE(first);
    EXPECT_EQ(shownAt(2), "5000000000");
    EXPECT_EQ(shownAt(3), "");
    Director::getInstance().pushScene(make<NorvaScene>());  // as when the user follows it
    first->dismiss();
    stage.run(0.1);
    EXPECT_FALSE(stage.find<Dialog>());
    Director::getInstance().popScene();
    stage.run(0.1);
    EXPECT_EQ(shownAt(3), "100");
    EXPECT_TRUE(comesTooSoon()) << "a press now is meant for the page";
    stage.find<Dialog>()->dismiss();
    stage.run(0.1);
    EXPECT_FALSE(stage.find<Dialog>());
  }
  // Coming back asks for no others.
  Director::getInstance().pushScene(make<NorvaScene>());
  stage.run();
  Director::getInstance().popScene();
  stage.run(0.2);
  EXPECT_EQ(queries("get_advert_entrance").size(), 1u);
}

TEST_F(HomePageTest, HeaderFollowsTheAccount) {
  openHome();
  const auto* badge = stage.findIf([](Node* node) { return typeid(*node) == typeid(NumberBadge); });
  EXPECT_FALSE(badge);
  ptc::userinfo partner;
  partner.set_id(7);
  partner.set_avatar("http://a/b.png");
  partner.set_unreadnum(99);
  ChatLists::takeConversations({partner}, {});
  emit(events::update_chat_converstation_list);
  EXPECT_TRUE(stage.findByText("99"));
  partner.set_id(8);
  ChatLists::takeConversations({partner}, {});
  emit(events::update_chat_converstation_list);
  EXPECT_TRUE(stage.findByText("..."));

  MyUser::BeginSet();
  MyUser::setGold(1234567890);
  MyUser::EndSet();
  const Widget* gold = stage.findByText("1234567890");
  ASSERT_TRUE(gold);
  // Its box ends where it did and has grown to the left.
  const Rect box = gold->getWorldBoundingBox();
  EXPECT_EQ(box.right(), 1827);
  EXPECT_EQ(box.width, 89 + GetTextDisplayLength("1234567890", 26));
}

}  // namespace
