/*
 * Checks the game search, first as the plain function searchGames() and then on the running search
 * screen. The screen tests open screen 28, enter text through the text field, the keypad or
 * emitted input events, and wait until a SearchResultList shows the wanted number of games. The
 * answers come from client.web, so refusals and delays must be set up before the step that sends
 * the request. The fetched games sit in a static member of SearchResultList and outlive a single
 * screen, which is why several tests count the requests for them.
 */
#include "CatalogTest.h"
#include "catalog/search/SearchResultList.h"
#include "core/entries/Catalog.h"
#include "core/events/Catalog.h"
#include "core/screen/NorvaScene.h"
#include "input/keyboard/SoftPad.h"
#include "tasks/GameListItemLayout.h"
#include "ui/controls/TextInput.h"
#include "ui/focus/FocusManager.h"

namespace {

constexpr char gameList[] = "GameSearch/data", report[] = "GameSearch/report_search";

TEST(GameSearchTest, FindsNamesTagsAndLevels) {
  const auto games = ptc::gameentity::from_json_array(R"([
      {"game_id":12,"game_name":"Mega Kart","level":5}, {"game_id":1500,"game_name":"小车","game_name_en":"KART","level":6},
      {"game_id":999,"game_name":"a","tags":["go-karts"],"level":10}, {"game_id":1001,"game_name":"b","level":11}])");
  // The order of the ids counts too. "kArt" ignores case and matches a tag (999), a name (12) and
  // an English name (1500). The range 5 to 10 leaves out level 5 but takes level 10, and its "?"
  // is not searched for. With a start of 0 the "?" is an ordinary keyword and matches nothing.
  // With an end of -1 the keyword "b" decides, or 999 and 1500 would be found as well.
  const std::pair<SearchQuery, std::vector<int>> cases[] = {
      {{"kArt"}, {999, 12, 1500}}, {{"车"}, {1500}},   {{""}, {999, 12, 1500, 1001}},
      {{"?", 5, 10}, {999, 1500}}, {{"?", 0, 10}, {}}, {{"b", 5, -1}, {1001}},
  };
  for (const auto& [query, wanted] : cases) {
    std::vector<int> found;
    for (const ptc::gameentity* game : searchGames(games, query)) found.push_back(game->get_game_id());
    EXPECT_EQ(found, wanted) << query.keyword << query.startLevel;
  }
}

class SearchTest : public CatalogTest {
 protected:
  // A missing result list counts as not ready, so finds(0) needs a list that is there and empty,
  // not merely no list.
  bool finds(int count) {
    return waitFor([&] {
      const auto* results = client.find<SearchResultList>();
      return results && results->getResultCount() == count;
    });
  }
  // Sends the character as an event straight to the search, without moving the focus over the
  // keypad. '\b' deletes.
  void key(char key) { emit(events::searchscene_input, key); }
};

using SearchByTest = ByEachInput<SearchTest>;
INSTANTIATE_FOR_EACH_INPUT(SearchByTest);

TEST_P(SearchByTest, TypingFindsAGameAndTellsTheService) {
  ASSERT_TRUE(open(28));
  ASSERT_TRUE(waitForRequest(gameList));
  ASSERT_TRUE(waitFor<GameListItemLayout>());
  lookAt("hot");
  ASSERT_TRUE(choose(client.find<TextInput>()));
  client.type("Tower");
  client.key(KEY_ENTER);
  ASSERT_TRUE(finds(2));
  lookAt("results");
  ASSERT_TRUE(choose("灰塔守夜人"));
  ASSERT_TRUE(waitForRequest(report));
  EXPECT_EQ(lastRequest(report).text("keyword"), "Tower");
  EXPECT_EQ(lastRequest(report).text("gameid"), "1");
  EXPECT_EQ(runningScreenKind(), ScreenKind::gamePage);
}

TEST_F(SearchTest, TheKeypadTypesAndDeletesWholeCharacters) {
  by = By::gamepad;
  ASSERT_TRUE(loggedIn());
  press(Press::down);
  // The second character takes four bytes in UTF-8. One '\b' must remove all of them, or the rest
  // would spoil the keyword and the one game for the first character would not be found.
  ASSERT_TRUE(open(28, R"({"keyword":"塔😀"})"));
  ASSERT_TRUE(waitForText(tr("search_null_tips")));
  settle();
  lookAt("nothing");
  key('\b');
  EXPECT_TRUE(finds(1));
  // The first of these empties the field and the second meets an empty one. The hot searches must
  // then be back.
  key('\b'), key('\b');
  EXPECT_TRUE(shows(tr("search_hotsearch_title")));

  press(Press::enter);
  ASSERT_TRUE(client.find<SoftPad>()->isChar5PadVisible());
  press(Press::back);
  ASSERT_FALSE(client.find<SoftPad>()->isChar5PadVisible());
  press(Press::enter);
  press(Press::left);
  EXPECT_EQ(client.find<TextInput>()->getText().size(), 1u);
  EXPECT_TRUE(waitFor<SearchResultList>());
}

TEST_F(SearchTest, AHotWordIsNotReportedUntilTheUserChangesItAndTheListIsFetchedOnce) {
  ASSERT_TRUE(open(28));
  ASSERT_TRUE(waitForRequest(gameList));
  // Picks a hot word instead of typing, so opening a game from its results must send no report.
  ASSERT_TRUE(choose(tr("search_all_tag_lab")));
  ASSERT_TRUE(choose("太空"));
  ASSERT_TRUE(finds(3));
  ASSERT_TRUE(choose("月背列车"));
  ASSERT_EQ(runningScreenKind(), ScreenKind::gamePage);
  settle();
  EXPECT_EQ(client.web.count(report), 0);

  press(Press::back);
  // Two deletions, because the hot word has two characters. The typed "kart" is then the user's
  // own keyword and is reported.
  for (const char typed : {'\b', '\b', 'k', 'a', 'r', 't'}) key(typed);
  ASSERT_TRUE(finds(1));
  ASSERT_TRUE(choose("疯狂小车"));
  EXPECT_TRUE(waitForRequest(report));
  press(Press::back, 2);
  ASSERT_TRUE(open(28, R"({"keyword":"kart"})"));
  EXPECT_TRUE(finds(1));
  // Gives a needless second request time to show up before the count is read.
  client.run(2);
  EXPECT_EQ(client.web.count(gameList), 1);
}

TEST_F(SearchTest, AScreenThatCoversTheSearchDoesNotEndTheRetries) {
  client.web.refuseNext(gameList, 1, "busy");
  ASSERT_TRUE(open(28, R"({"keyword":"kart"})"));
  ASSERT_TRUE(waitForRequest(gameList));
  // The covering scene is pushed after the request has gone out but before its refusal is handled,
  // so the retry has to be arranged while the search is not on top.
  Director::getInstance().pushScene(make<NorvaScene>());
  client.runUntil([] { return false; }, 0.2);  // the refusal comes meanwhile
  Director::getInstance().popScene();
  EXPECT_TRUE(finds(1));
}

TEST_F(SearchTest, AMissingListIsFetchedAgainByTheNextSearch) {
  // Three refusals are used up by the opening and three are left for the search that 'k' starts.
  // The search for "ka" then meets a service that answers again.
  for (int i = 0; i < 6; ++i) client.web.refuseNext(gameList, 1, "维护中");
  ASSERT_TRUE(open(28));
  ASSERT_TRUE(waitForRequest(gameList, 3));
  for (int i = 0; i < 3; ++i) settle();
  EXPECT_EQ(client.web.count(gameList), 3) << "retries end";
  key('k');
  ASSERT_TRUE(waitForText("维护中(1)"));
  lookAt("no-list");
  key('a');
  EXPECT_TRUE(finds(1));
}

TEST_F(SearchTest, HotWordsThatDoNotComeCoverNoGames) {
  constexpr char words[] = "GameSearch/tag_searched", games[] = "GameSearch/people_played";
  client.web.refuseNext(words, 5, "busy");
  // The played games are held back so that the refusal of the hot words is handled first. Their
  // failure must not put a retry prompt over the games that arrive afterwards.
  client.web.spoilNext(games, demo::Fault::Late);
  ASSERT_TRUE(loggedIn());
  screens::openSearch();
  ASSERT_TRUE(waitForRequest(games) && waitForText("busy(5)"));
  client.web.endFaults();
  ASSERT_TRUE(waitFor<GameListItemLayout>());
  settle();
  EXPECT_FALSE(shows(tr("common_retry")));

  client.web.refuseNext(words, 5, "busy");
  // Leaving for a game page and coming back makes the search ask for the hot words a second time,
  // now with games already on show.
  ASSERT_TRUE(open(1, R"({"game_id":1})"));
  press(Press::back);
  ASSERT_TRUE(waitForRequest(words, 2));
  settle();
  EXPECT_FALSE(shows(tr("common_retry")));
}

TEST_F(SearchTest, AnOpenSearchTakesTheNewKeyword) {
  ASSERT_TRUE(open(28, R"({"keyword":"塔"})"));
  ASSERT_TRUE(finds(1));
  ASSERT_TRUE(open(1, R"({"game_id":1})"));
  // The search lies below a game page here. It must take over the new keyword, while openSearch(),
  // which brings none, must leave the text as it is.
  screens::searchFor("太空");
  EXPECT_TRUE(finds(3));
  EXPECT_EQ(client.find<TextInput>()->getText(), "太空");
  screens::openSearch();
  settle();
  EXPECT_EQ(client.find<TextInput>()->getText(), "太空");
}

TEST_F(SearchTest, ASearchFromAboveItTakesTheFocusOffWhatItReplaces) {
  by = By::keys;
  ASSERT_TRUE(open(28));
  // One word with results and one without, since the focused item is replaced in both cases and
  // the focus must land in the text field rather than on a widget that has gone.
  for (const auto& [word, count] : {std::pair("太空", 3), {"nothing like it", 0}}) {
    ASSERT_TRUE(waitFor<GameListItemLayout>() && moveFocusTo(client.find<GameListItemLayout>()));
    ASSERT_TRUE(open(1, R"({"game_id":1})"));
    screens::searchFor(word);
    ASSERT_TRUE(finds(count));
    EXPECT_EQ(FocusManager::GetFocusWidget(), client.find<TextInput>()) << word;
  }
}

TEST_F(SearchTest, AnExpiredLoginIsNotRetried) {
  // Other refusals of this list lead to three requests. This code must end after one, however long
  // the test waits.
  client.web.refuseNext(gameList, -1024, "登录已过期");
  ASSERT_TRUE(open(28));
  ASSERT_TRUE(waitForText("登录已过期"));
  for (int i = 0; i < 3; ++i) settle();
  EXPECT_EQ(client.web.count(gameList), 1);
}

/// In the main thread's own processor time, which a busy machine doesn't stretch.
TEST_F(SearchTest, ManyGamesCostAFrameNoMoreThanFewAndTheSearchEndsWithItsScreen) {
  const auto threadSeconds = [] {
    timespec time;
    clock_gettime(CLOCK_THREAD_CPUTIME_ID, &time);
    return static_cast<double>(time.tv_sec) + static_cast<double>(time.tv_nsec) / 1e9;
  };
  // Puts a made-up list in place of the fetched one, searches it for "a", which is in each name,
  // and returns the longest stretch between two checks. The first stretch starts before the key,
  // so the work done on the key press itself is included. The final '\b' empties the field for the
  // next round.
  const auto costOfAKey = [&](int count) {
    std::vector<ptc::gameentity> games(count);
    for (int i = 0; i < count; ++i) games[i].set_game_id(i + 1), games[i].set_game_name("game " + std::to_string(i));
    SearchResultList::_gamelistArray = std::make_shared<std::vector<ptc::gameentity>>(std::move(games));
    double longest = 0, start = threadSeconds();
    key('a');
    EXPECT_TRUE(client.runUntil(
        [&] {
          longest = std::max(longest, threadSeconds() - start);
          start = threadSeconds();
          return client.find<SearchResultList>()->getResultCount() == count;
        },
        60));
    key('\b');
    return longest;
  };
  ASSERT_TRUE(open(28));
  ASSERT_TRUE(waitForRequest(gameList));
  settle();
  // The fetched list has to be stored first, or it could arrive later and replace the made-up one.
  ASSERT_TRUE(waitFor([] { return SearchResultList::_gamelistArray && !SearchResultList::_gamelistArray->empty(); }));
  const double few = costOfAKey(20), many = costOfAKey(2000);
  RecordProperty("longest_frame_ms", std::to_string(many * 1000));
  // A hundred times the games may cost at most twice the longest frame plus 5 ms. If 20 games take
  // 2 ms, 2000 must stay below 9 ms. The fixed part keeps a tiny first figure from making the
  // limit too strict.
  EXPECT_LT(many, 2 * few + 0.005);

  // Starts a search over the 2000 games and removes its screen at once. Nothing is compared: the
  // test passes if what is left of the search does no harm while settling.
  key('g');
  Director::getInstance().popScene();
  settle();
}

}  // namespace
