#include "catalog/HomeTest.h"
#include "core/events/Catalog.h"

namespace {

using HomepageTabsTest = HomeTest;

TEST_F(HomepageTabsTest, ShowsTheTabsWhoseTimeHasCome) {
  const std::vector<std::string> tiles{module({item(0, 0)})};
  replies["index"] = content({tab("甲", 1, tiles, R"(,"show_after":30)"), tab("乙", 2, tiles), tab("丙", 3, tiles)}, 3);
  openHome();
  ASSERT_EQ(tabs()->getCount(), 2);
  EXPECT_EQ(tabs()->getCurrentIndex(), 1);
  EXPECT_EQ(tabs()->getTab(0)->getNextFocus(Widget::Direction::left), Widget::INVALIDP);
  EXPECT_EQ(tabs()->getTab(1)->getNextFocus(Widget::Direction::right), Widget::INVALIDP);

  // Then the service knows better.
  replies["index"] = content({tab("甲", 1, tiles), tab("乙", 2, tiles), tab("丙", 3, tiles)}, 99);
  stage.run(29);
  EXPECT_EQ(queries("index").size(), 1u);
  stage.run(3);
  EXPECT_TRUE(waitForQueries("index", 2));
  EXPECT_TRUE(stage.runUntil([&] { return tabs()->getCount() == 3; }));
  EXPECT_EQ(tabs()->getCurrentIndex(), 2) << "the user may be reading there";
  stage.run(60);
  EXPECT_EQ(queries("index").size(), 2u);
}

TEST_F(HomepageTabsTest, LongNamesLeaveRoomForTheLastTab) {
  std::vector<std::string> all;
  for (int id = 1; id <= 7; ++id) all.push_back(tab("一个非常非常长的名字", id, {}));
  replies["index"] = content(all);
  openHome();
  EXPECT_LE(tabs()->getTab(6)->getWorldBoundingBox().right(), 1920);
}

TEST_F(HomepageTabsTest, TriggersLeadThroughTabsToTheEndsOfTheirPages) {
  replies["index"] =
      content({tab("甲", 1, {module({item(0, 0), item(400, 0)}, 800)}), tab("乙", 2, {module({item(0, 0)})})});
  openHome();
  stage.pad(AXIS_RIGHT_TRIGGER);
  EXPECT_EQ(tabs()->getCurrentIndex(), 1);
  stage.pad(AXIS_LEFT_TRIGGER);
  EXPECT_EQ(tabs()->getCurrentIndex(), 0);
  const auto tiles = items(0);  // each after its reflection
  ASSERT_EQ(tiles.size(), 4u);
  EXPECT_TRUE(tiles[3]->isFocused());
  stage.pad(AXIS_LEFT_TRIGGER);
  EXPECT_TRUE(tiles[1]->isFocused());

  // Direction keys go on to the next tab at the end of the row only.
  stage.run(0.5);
  stage.key(KEY_DOWN_ARROW);  // the first one after a touch only shows the focus
  stage.key(KEY_RIGHT_ARROW);
  EXPECT_TRUE(tiles[3]->isFocused());
  EXPECT_EQ(tabs()->getCurrentIndex(), 0);
  stage.key(KEY_RIGHT_ARROW);
  EXPECT_EQ(tabs()->getCurrentIndex(), 1);
  EXPECT_TRUE(items(1)[1]->isFocused());
}

TEST_F(HomepageTabsTest, OpensATabWhereTheFocusRests) {
  openHome();
  FocusManager::ChangeFocus(tabs()->getTab(1));
  stage.run(0.6);
  FocusManager::ChangeFocus(tabs()->getTab(2));
  stage.run(0.6);
  EXPECT_EQ(tabs()->getCurrentIndex(), 0);
  stage.run(0.4);
  EXPECT_EQ(tabs()->getCurrentIndex(), 2);

  emit(events::TO_HOME_TAB_ACTION, 99);
  EXPECT_EQ(tabs()->getCurrentIndex(), 2);
  emit(events::TO_HOME_TAB_ACTION, 2);
  stage.run(1);  // the title that had the focus doesn't open its tab again
  EXPECT_EQ(tabs()->getCurrentIndex(), 1);
}

TEST_F(HomepageTabsTest, TheKeyIntoThePageOpensTheTabThatItLeaves) {
  openHome();
  takeUpKeys();
  FocusManager::ChangeFocus(tabs()->getTab(1));
  stage.key(KEY_DOWN_ARROW);
  EXPECT_EQ(tabs()->getCurrentIndex(), 1);
  EXPECT_TRUE(items(1)[1]->isFocused());
}

TEST_F(HomepageTabsTest, AnEmptyPageLeavesTheFocusOnItsTitle) {
  replies["index"] = content({tab("甲", 1, {module({item(0, 0)})}), tab("乙", 2, {})});
  openHome();
  stage.pad(AXIS_RIGHT_TRIGGER);
  stage.run(1);
  EXPECT_EQ(tabs()->getCurrentIndex(), 1);
  EXPECT_EQ(FocusManager::GetFocusWidget(), tabs()->getTab(1));
}

TEST_F(HomepageTabsTest, OnlyALongSwipeAtTheEndOfTheRowOpensAnotherTab) {
  const std::string wide = module({item(0, 0)}, 4000);
  replies["index"] = content({tab("甲", 1, {wide}), tab("乙", 2, {wide})}, 2);
  openHome();
  const auto swipe = [&](float way) {
    stage.drag({300, 300}, {300 + way, 300});  // begins on a tile
    stage.run(2);
  };
  swipe(450);
  EXPECT_EQ(tabs()->getCurrentIndex(), 1);
  dynamic_cast<HomepageTabPage*>(tabs()->getNode(1))->jumpToPercent(50);
  swipe(900);
  EXPECT_EQ(tabs()->getCurrentIndex(), 1);
  dynamic_cast<HomepageTabPage*>(tabs()->getNode(1))->jumpToPercent(0);
  swipe(900);
  EXPECT_EQ(tabs()->getCurrentIndex(), 0);
}

TEST_F(HomepageTabsTest, ThePageFollowsTheFocus) {
  replies["index"] = content({tab("甲", 1, std::vector(9, module({item(0, 0)})))});
  openHome();
  stage.pad(AXIS_LEFT_TRIGGER);
  stage.pad(BUTTON_DPAD_DOWN);
  for (int i = 1; i < 9; ++i) {
    stage.pad(BUTTON_DPAD_RIGHT);
    stage.run(0.3);
    const Widget* tile = items(0)[2 * i + 1];
    EXPECT_TRUE(tile->isFocused()) << i;
    EXPECT_LE(tile->getWorldBoundingBox().right(), 1920 - 60) << i;
  }
}

TEST_F(HomepageTabsTest, UpFromAnyTileLiesTheShownTab) {
  replies["index"] = content({tab("甲", 1, {}), tab("乙", 2, std::vector(4, module({item(0, 0, "", 390, 560)})))}, 2);
  openHome();
  takeUpKeys();
  for (const size_t tile : {1, 7}) {  // each follows its reflection
    FocusManager::ChangeFocus(items(1)[tile]);
    stage.key(KEY_UP_ARROW);
    EXPECT_EQ(FocusManager::GetFocusWidget(), tabs()->getTab(1)) << tile;
  }
}

TEST_F(HomepageTabsTest, AKeyBringsBackTheTileThatTheWheelTookAway) {
  replies["index"] = content({tab("甲", 1, {}), tab("乙", 2, std::vector(9, module({item(0, 0)})))}, 2);
  openHome();
  takeUpKeys();
  stage.key(KEY_ENTER);
  stage.wheel({900, 300}, 20);
  ASSERT_LT(FocusManager::GetFocusWidget()->getWorldBoundingBox().right(), 0);
  stage.key(KEY_LEFT_ARROW);
  stage.run(0.3);
  EXPECT_EQ(tabs()->getCurrentIndex(), 1);
  EXPECT_GT(FocusManager::GetFocusWidget()->getWorldBoundingBox().x, 0);
}

}  // namespace
