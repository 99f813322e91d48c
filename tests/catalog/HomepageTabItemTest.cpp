#include "catalog/HomeTest.h"
#include "core/events/Catalog.h"

using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;

namespace {

using HomepageTabItemTest = HomeTest;

TEST_F(HomepageTabItemTest, OpensWhatTheServiceSaysUnlessItIsLocked) {
  replies["index"] = content({tab("甲", 1,
                                  {module({item(0, 0, R"(,"lock_limit":1,"lock_tips":"五级开放")")}),
                                   module({item(0, 0, R"(,"lock_limit":0,"lock_image":"x.png")")})})});
  openHome();
  stage.tap(items(0)[1]);
  ASSERT_TRUE(stage.findByText("五级开放"));
  EXPECT_THAT(opened, IsEmpty());
  stage.key(KEY_BACK);
  stage.run(0.5);
  stage.tap(items(0)[3]);
  EXPECT_THAT(opened, ElementsAre("{}"));
  ASSERT_TRUE(waitForQueries("banner_click"));
  EXPECT_THAT(queries("banner_click")[0], HasSubstr("banner_item_id=7"));
}

TEST_F(HomepageTabItemTest, IsMarkedAsNewUntilItWasOpened) {
  const std::string timed = R"(,"hide_after":9000)";
  replies["index"] =
      content({tab("甲", 1, {module({item(0, 0, timed)}), module({item(0, 0, timed + R"(,"show_after":1)")})})});
  openHome();
  HomepageTabItem* tile = items(0)[1];
  ASSERT_TRUE(stage.runUntil([&] { return tile->GetNewFlagVisible(); }));
  EXPECT_TRUE(tile->GetReddotValid());
  EXPECT_FALSE(items(0)[3]->GetNewFlagVisible());
  stage.tap(tile);
  EXPECT_TRUE(stage.runUntil([&] { return !tile->GetNewFlagVisible(); }));
}

TEST_F(HomepageTabItemTest, MarksGamesAndSavesAsNewOnce) {
  replies["get_reddot_list"] =
      R"({"ret":0,"red_dot_list":{"type1":[{"game_id":5}],"type3":[{"game_id":6,"chargepoint_id":8}]}})";
  ReddotManager* seen = ReddotManager::getInstance();
  openHome();
  EXPECT_TRUE(stage.runUntil([&] { return !seen->getNewGameStatus(5); }));
  EXPECT_FALSE(seen->getNewSerialStatus(6, 8));
  EXPECT_FALSE(seen->getNewSerialStatus(6));
  seen->seeGame(5);
  bool again = false;
  on(tabs(), events::HOMEPAGE_TAB_REDDOT_UPDATE, [&] { again = true; });
  emit(events::update_red_point);
  EXPECT_TRUE(stage.runUntil([&] { return again; }));
  EXPECT_TRUE(seen->getNewGameStatus(5));
}

TEST_F(HomepageTabItemTest, GrowsUnderTheFocusWithItsReflection) {
  replies["index"] = content({tab("甲", 1, {module({item(0, 0), item(0, 300), item(400, 0, "", 0, 0)})})});
  openHome();
  const auto tiles = items(0);
  ASSERT_EQ(tiles.size(), 3u);  // only what stands on the edge is reflected, and what has no size is left out
  HomepageTabItem *reflection = tiles[0], *tile = tiles[1];
  EXPECT_EQ(reflection->getBoundingBox().top(), tile->getBoundingBox().y);
  tile->setHighlighted(true);
  stage.run(0.2);
  EXPECT_NEAR(tile->getBoundingBox().width, 430, 0.1);
  EXPECT_NEAR(reflection->getBoundingBox().top(), tile->getBoundingBox().y, 0.1);
  tile->setHighlighted(false);
  stage.run(0.2);
  EXPECT_NEAR(tile->getBoundingBox().width, 390, 0.1);
  EXPECT_NEAR(reflection->getBoundingBox().top(), tile->getBoundingBox().y, 0.1);
}

}  // namespace
