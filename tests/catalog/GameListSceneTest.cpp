/*
 * Drives the game list screen with scripted service replies and simulated keys, taps, drags and
 * triggers, and checks what it shows, what it asks for and where the focus rests. The fixture
 * fills the replies for the categories and for both kinds of list, and its open() pushes the scene
 * and waits for the query this causes. A test changes a reply before the step that is to ask for
 * it; the reply "?" makes a request fail. Answers are stored from one opening to the next, so
 * several tests open the scene twice.
 */
#include "catalog/games/GameListScene.h"

#include <algorithm>
#include <atomic>
#include <thread>

#include "base/Workers.h"
#include "catalog/HomeTest.h"
#include "catalog/games/GameListGridView.h"
#include "catalog/games/GameListLayer.h"
#include "catalog/games/Games.h"
#include "core/entries/Tasks.h"
#include "core/events/Catalog.h"
#include "tasks/GameListItemLayout.h"

using testing::ElementsAre;

namespace {

/// What is given to the workers waits for the end of this, which begins when they have nothing else to do.
class BusyWorkers {
 public:
  // Gives the workers tasks that block, and returns when these have begun. The count is half the
  // hardware threads, held between 1 and 4: 6 threads give 3, 16 give 4, and an unknown number,
  // reported as 0, gives 1. With a count above the number of workers, busy could not reach it.
  BusyWorkers() {
    const int count = std::clamp<int>(std::thread::hardware_concurrency() / 2, 1, 4);
    for (int i = 0; i < count; ++i)
      runAside([state = state_] {
        ++state->busy;
        // Returns at once if the end has already come, so a task that starts late does not hang.
        state->ends.wait(false);
      });
    EXPECT_TRUE(runUntil([&] { return state_->busy == count; }));
  }
  ~BusyWorkers() {
    state_->ends = true;
    state_->ends.notify_all();
  }

 private:
  struct State {
    std::atomic<int> busy = 0;
    std::atomic<bool> ends = false;
  };
  // The tasks share this state, because they may still be waking up when the BusyWorkers object is
  // gone.
  const std::shared_ptr<State> state_ = std::make_shared<State>();
};

TEST(GamesTest, BestDiscountOfAllPrices) {
  struct Price {
    int before, now;
  };
  struct Case {
    Price gold, coin;
    int discount;
  };
  // The better of the two discounts counts. A price that was 0 before has none, and a raised price
  // gives 0 instead of a negative number. 1000 to 335 leaves 33.5 percent, which counts as 34 and
  // gives 66; 1000 to 334 leaves 33.4, which counts as 33 and gives 67.
  for (const Case& c : {Case{{100, 70}, {0, 10}, 30},
                        {{100, 70}, {100, 50}, 50},
                        {{1000, 335}, {-1, -1}, 66},  // 66.5
                        {{1000, 334}, {-1, -1}, 67},
                        {{0, 50}, {100, 100}, 0},
                        {{100, 150}, {-1, -1}, 0}}) {
    ptc::chargepoint_entity price;
    price.set_origin_gold(c.gold.before);
    price.set_raw_gold(c.gold.now);
    price.set_origin_coin(c.coin.before);
    price.set_raw_coin(c.coin.now);
    EXPECT_EQ(bestDiscount({{}, price}), c.discount) << c.gold.before << ' ' << c.gold.now;
  }
}

class GameListTest : public HomeTest {
 protected:
  GameListTest() {
    std::vector<std::string> categories;
    // The ids have gaps, so a position can't pass for an id. Category 8 is filled by "mygames",
    // the others that the tests open by "game_cat".
    for (const int id : {5, 8, 11, 12, 13, 14, 15, 16, 17, 18, 19, 20})
      categories.push_back(sf(R"({"cat_id":%d,"cat_name":"类%d"})", id, id));
    replies["gamecat_list"] = sf(R"({"ret":0,"categories":[%s]})", join(categories));
    replies["game_cat"] = games(20);
    replies["mygames"] = R"({"ret":0,"games":[]})";
    // Notes what a game is opened with and covers the list with a plain scene, so that a test can
    // come back with popScene().
    clientActions().add({1}, [this](const std::string& parameters) {
      opened.push_back(parameters);
      openScreen<NorvaScene>();
    });
  }
  // Both are global and would otherwise reach into the next test.
  ~GameListTest() override {
    screens::GetInfoAd = nullptr;
    Utils::ISPHONE = false;
  }

  static std::string game(int id, const std::string& more = "") {
    return sf(R"({"game_id":%d,"game_name":"戏%d"%s})", id, id, more);
  }
  static std::string games(int count) {
    std::vector<std::string> all;
    for (int id = 1; id <= count; ++id) all.push_back(game(id));
    return list(all);
  }
  static std::string list(const std::vector<std::string>& all) { return sf(R"({"ret":0,"games":[%s]})", join(all)); }

  // Counts the queries first, so that those of an earlier opening don't pass for the one awaited
  // here.
  void open(int category = -1, const std::string& action = "game_cat") {
    const size_t before = queries(action).size();
    Director::getInstance().pushScene(make<GameListScene>(category));
    ASSERT_TRUE(waitForQueries(action, before + 1));
    settle();
  }
  GameListGridView* grid() { return stage.find<GameListGridView>(); }
  static std::string focusedTitle() {
    const auto* tab = dynamic_cast<Button*>(FocusManager::GetFocusWidget());
    return tab ? tab->getTitleText() : "";
  }
  bool shows(const std::string& text) { return stage.findByText(text) != nullptr; }
};

TEST_F(GameListTest, WalkByKeys) {
  open();
  EXPECT_EQ(focusedTitle(), "类5");
  EXPECT_TRUE(stage.runUntil([&] { return shows("戏1"); }));
  stage.run(0.5);
  takeUpKeys();
  // The focus opens what it rests on.
  stage.key(KEY_DOWN_ARROW);
  stage.key(KEY_DOWN_ARROW);
  EXPECT_EQ(focusedTitle(), "类11");
  stage.run(0.5);
  // Still the one query of open(): passing over 类8 asked for nothing, and 类11 has not had the
  // focus long enough to open.
  EXPECT_EQ(queries("mygames").size() + queries("game_cat").size(), 1u);
  stage.run(0.5);
  ASSERT_TRUE(waitForQueries("game_cat", 2));
  settle();
  EXPECT_EQ(focusedTitle(), "类11");
  // A click leads into the games, and back leads out of them.
  stage.key(KEY_ENTER);
  EXPECT_EQ(grid()->getFocusedIndex(), 0);
  stage.key(KEY_RIGHT_ARROW);
  stage.key(KEY_ENTER);
  EXPECT_THAT(opened, ElementsAre(R"({"game_id":2})"));
  Director::getInstance().popScene();
  stage.run(0.5);
  // The focus is back on the game that was opened, not on the first one.
  EXPECT_EQ(grid()->getFocusedIndex(), 1);
  stage.key(KEY_BACK);
  EXPECT_EQ(focusedTitle(), "类11");
  stage.key(KEY_BACK);
  stage.run(0.5);
  EXPECT_FALSE(grid());
}

TEST_F(GameListTest, LastCategoryComesIntoView) {
  open(20);
  EXPECT_EQ(focusedTitle(), "类20");
  const Rect box = FocusManager::GetFocusWidget()->getWorldBoundingBox();
  EXPECT_GE(box.y, 124);
  takeUpKeys();
  stage.key(KEY_DOWN_ARROW);
  EXPECT_EQ(focusedTitle(), "类20");
}

TEST_F(GameListTest, TheOpenListTurnsToTheCategoryThatIsAskedFor) {
  registerGameList();
  open();
  stage.key(KEY_ENTER);
  stage.key(KEY_ENTER);  // a game's page covers it
  // The open list lies below the game's page. It has to come up again and change its category.
  GoAnyWhere(19, R"({"category":8})");
  ASSERT_TRUE(waitForQueries("mygames"));
  settle();
  EXPECT_EQ(focusedTitle(), "类8");
  // Without a category the list stays at the one it shows.
  GoAnyWhere(19, "{}");
  settle();
  EXPECT_EQ(focusedTitle(), "类8");
  GoAnyWhere(19, R"({"category":17})");  // its row shows in part
  settle();
  EXPECT_EQ(focusedTitle(), "类17");
  EXPECT_NEAR(FocusManager::GetFocusWidget()->getWorldBoundingBox().y, 124, 0.1);
  EXPECT_TRUE(shows("戏1"));
  // One query in the whole test shows that the same scene was used throughout; a new one would
  // have asked for the categories again.
  EXPECT_EQ(queries("gamecat_list").size(), 1u);
}

TEST_F(GameListTest, AnUnknownCategoryGivesWayToTheFirst) {
  for (size_t start = 1; start <= 2; ++start) {  // the second time the categories are stored
    Director::getInstance().pushScene(make<GameListScene>(99));
    // Stored categories are still asked for anew, so the count matches the number of the round.
    EXPECT_TRUE(stage.runUntil([&] { return queries("gamecat_list").size() == start && grid(); }));
    settle();
    EXPECT_EQ(focusedTitle(), "类5");
    Director::getInstance().popScene();
    stage.run();
  }
}

TEST_F(GameListTest, ACategoryThatTheServiceHasNoMoreGivesWayToTheFirst) {
  open();
  Director::getInstance().popScene();
  stage.run(0.5);
  replies["gamecat_list"] = "?";
  open();  // shows what was stored
  replies["gamecat_list"] = R"({"ret":0,"categories":[{"cat_id":11,"cat_name":"类11"}]})";
  Director::getInstance().pushScene(make<NorvaScene>());
  stage.run();
  Director::getInstance().popScene();
  // One query for each open(), and a third because 类5 is gone from the new categories and the list
  // turns to 类11.
  ASSERT_TRUE(waitForQueries("game_cat", 3));
  settle();
  EXPECT_EQ(focusedTitle(), "类11");
}

TEST_F(GameListTest, OneWidgetHasTheFocusWhenAListTurnsOutEmptyOrFull) {
  // The second round finds an empty list stored and gets two games; the third finds two stored and
  // gets none. So the focus must cope with games that appear and with games that vanish.
  for (const int count : {0, 2, 0}) {  // each list follows the one that is stored
    replies["mygames"] = games(count);
    open();
    FocusManager::ChangeFocus(stage.findByText("类8"));
    stage.key(KEY_ENTER);
    settle();
    auto focused = FindAllWidgets(Director::getInstance().getRunningScene(), true);
    // Leaves the widgets that say they have the focus, so the comparison below also fails if two
    // of them do.
    std::erase_if(focused, [](const Widget* widget) { return !widget->isFocused(); });
    EXPECT_THAT(focused, ElementsAre(count > 0 ? grid()->getItem(0) : stage.findByText("类8"))) << count;
    Director::getInstance().popScene();
    stage.run();
  }
}

TEST_F(GameListTest, AFailedListIsAskedForAgainWhenItIsEntered) {
  replies["game_cat"] = "?";
  open();
  replies["game_cat"] = games(2);
  takeUpKeys();
  stage.key(KEY_ENTER);
  settle();
  ASSERT_TRUE(shows("戏2"));
  // Both games stand in one row, so there is nothing below to go to.
  stage.key(KEY_DOWN_ARROW);  // not into the categories
  EXPECT_EQ(FocusManager::GetFocusWidget(), grid()->getItem(0));
}

TEST_F(GameListTest, MarksOfAGame) {
  replies["game_cat"] =
      list({game(1, R"(,"is_reddot":1)"), game(2, R"(,"chargepoints":[{"origin_gold":100,"raw_gold":70}])")});
  open();
  // 70 of 100 is seven tenths of the price, which is what 7 折 says.
  EXPECT_TRUE(shows("7 折"));
  // The mark is a picture without text, so it is recognized by its sprite frame.
  const SpriteFrame* mark = SpriteFrameCache::getInstance().find("is_new_mode_icon.png");
  const auto isMarked = [&] {
    return stage.findIf([&](Node* node) {
      const auto* picture = dynamic_cast<ImageView*>(node);
      return picture && picture->getSpriteFrame() == mark;
    });
  };
  EXPECT_TRUE(isMarked());
  stage.tap(grid()->getItem(1));
  Director::getInstance().popScene();
  stage.run();
  EXPECT_TRUE(shows("戏1"));
  EXPECT_FALSE(isMarked());
}

TEST_F(GameListTest, ACellTellsOfItsFocus) {
  GameListItemLayout* cell = GameListItemLayout::create();
  std::vector<bool> heard;
  cell->setFocuseCallback([&](bool focused, GameListItemLayout*) { heard.push_back(focused); });
  cell->setHighlighted(true);
  cell->setHighlighted(false);
  EXPECT_THAT(heard, ElementsAre(true, false));
}

TEST_F(GameListTest, DraggingTheColumnOpensNothing) {
  open();
  const auto asked = [&] { return queries("game_cat").size() + queries("mygames").size(); };
  const size_t before = asked();
  stage.drag({230, 300}, {230, 700});
  // Long enough for the delayed opening that WalkByKeys meets, had the drag moved the focus to
  // another category.
  stage.run(1.5);
  EXPECT_EQ(asked(), before);
  stage.tap(stage.findByText("类20"));
  EXPECT_TRUE(stage.runUntil([&] { return asked() == before + 1; }));
}

TEST_F(GameListTest, TriggersPage) {
  open();
  const auto offset = [&] { return grid()->getTable()->getContentOffset().y; };
  const float top = offset();
  stage.pad(AXIS_RIGHT_TRIGGER);
  stage.run(0.5);
  // The offset grows towards 0, which is the foot of the list. A full page is 870.
  EXPECT_EQ(offset(), top + 870);
  stage.pad(AXIS_RIGHT_TRIGGER);
  stage.run(0.5);
  // Less than a page was left, so the second step ends at the foot instead of going past it.
  EXPECT_EQ(offset(), 0);
  for (int i = 0; i < 2; ++i) {
    stage.pad(AXIS_LEFT_TRIGGER);
    stage.run(0.5);
  }
  EXPECT_EQ(offset(), top);
}

TEST_F(GameListTest, ShowsTheListsOfLastTimeWhenTheServiceFails) {
  open();
  Director::getInstance().popScene();
  stage.run(0.5);
  // From here on nothing but the stored answers can fill the screen.
  replies["gamecat_list"] = replies["game_cat"] = "?";
  open();
  EXPECT_TRUE(shows("类8"));
  EXPECT_TRUE(shows("戏1"));
}

TEST_F(GameListTest, ALongListOfLastTimeNeitherHoldsUpTheServiceNorCoversItsAnswer) {
  const auto count = [&] { return grid()->getTable()->getDataSource()->numberOfCellsInTableView(nullptr); };
  const auto leave = [&] {
    Director::getInstance().popScene();
    stage.run();
  };
  Utils::ISPHONE = true;  // it stores an answer with places for adverts later, when the old list has been read
  stage.has("cn/norva/client/ad/InfoListAd", "GetInfoListAd", "()V");
  // The stored list has to be long, since what is tested is the time until a worker has read it.
  replies["game_cat"] = games(2000);
  open();
  leave();
  const struct {
    std::string reply;
    int before, after;  // the list of last time has been read
  } cases[] = {{"?", 9, 2000}, {list({game(-1), game(1)}), 2, 2}};
  // In the first case the service fails: 9 cells while the stored list waits for a worker, 2000
  // when it has been read. In the second the answer is there first, with 2 cells, and the old list
  // that is read later must not replace it.
  for (const auto& [reply, before, after] : cases) {
    {
      const BusyWorkers slow;
      replies["game_cat"] = "?";
      open();
      // The scene goes while its stored list is still unread, so that reading ends without the
      // scene that asked for it.
      leave();  // while it waits for its list
      replies["game_cat"] = reply;
      open();
      EXPECT_EQ(count(), before);
    }
    // A temporary that begins when it has occupied the workers, by which time the reading queued
    // before it is done, and then lets them go at once.
    BusyWorkers();
    settle();
    EXPECT_EQ(count(), after);
    EXPECT_FALSE(shows(tr("common_retry")));
    EXPECT_EQ(focusedTitle(), "类5");
    leave();
  }
}

TEST_F(GameListTest, OwnGames) {
  open(8, "mygames");
  EXPECT_TRUE(shows(tr("mygamelist_empty_tips")));
  replies["mygames"] = list({game(1, R"(,"expired":1)"), game(2)});
  // Something was bought elsewhere.
  GameListLayer::_DataMap[8] = false;
  // Uncovering the list makes it look at _DataMap: with false for category 8 the first return asks
  // anew, and the second asks nothing.
  const auto comeBack = [&] {
    Director::getInstance().pushScene(make<NorvaScene>());
    stage.run();
    Director::getInstance().popScene();
  };
  comeBack();
  ASSERT_TRUE(stage.runUntil([&] { return shows("戏2"); }));
  comeBack();
  stage.run(0.5);
  EXPECT_EQ(queries("mygames").size(), 2u) << "once is enough";
  EXPECT_FALSE(shows(tr("mygamelist_empty_tips")));
  EXPECT_TRUE(shows(tr("game_expiration_lab")));
}

TEST_F(GameListTest, AdvertsTakeTheirPlaces) {
  Utils::ISPHONE = true;
  stage.has("cn/norva/client/ad/InfoListAd", "GetInfoListAd", "()V");
  stage.has("cn/norva/client/ad/InfoListAd", "ClickInfoItem", "(Ljava/lang/String;Ljava/lang/String;)V");
  replies["game_cat"] = list({game(-1), game(1), game(-1)});
  int asked = 0;
  screens::GetInfoAd = [&] {
    ptc::InfoListItem advert;
    // The first place gets an advert and the second an empty one, which has neither title nor
    // picture.
    if (asked++ == 0) advert.set_title("告"), advert.set_img("http://127.0.0.1:1/a.png");
    return advert;
  };
  open();
  Director::getInstance().popScene();  // before the kit has answered
  stage.run();
  // Forgets the calls of the scene that has just closed, so that the next call comes from the new
  // one.
  stage.calls.clear();
  open();
  ASSERT_TRUE(stage.runUntil([&] { return !stage.calls.empty(); }));
  EXPECT_TRUE(shows("戏1"));
  emit(events::infolist_update);
  emit(events::infolist_update);
  stage.run(0.1);
  // Once for each of the two places, although the event came twice and an earlier scene had been
  // waiting for it as well.
  EXPECT_EQ(asked, 2);
  // The advert and 戏1; the place that got no advert is gone.
  EXPECT_EQ(grid()->getTable()->getDataSource()->numberOfCellsInTableView(nullptr), 2);
  stage.run(0.5);
  grid()->focusItem(0);
  stage.key(KEY_ENTER);
  EXPECT_THAT(stage.calls, testing::Contains(testing::HasSubstr("ClickInfoItem http://127.0.0.1:1/a.png")));
}

}  // namespace
