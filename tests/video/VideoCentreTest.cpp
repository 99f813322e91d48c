/*
 * Walks the client's video screens from entry 38 through the categories to a playing video and
 * back, with two tests that place a view on the running scene by themselves. Replies come from
 * `client.web`; a test that needs an unusual one arranges it with tamperNext or refuseNext before
 * the step that sends the request. Results are then read from the widgets, from the requests the
 * client sent and from where texts lie on the screen.
 */
#include <regex>

#include "arena/videos/ArenaVideoScene.h"
#include "arena/videos/GameChallengeVideoScene.h"
#include "core/Utils.h"
#include "core/entries/Tasks.h"
#include "core/events/Catalog.h"
#include "core/text/Dates.h"
#include "java/JavaHost.h"
#include "ui/focus/FocusManager.h"
#include "video/VideoTest.h"
#include "video/centre/GameShortVideoScene.h"
#include "video/centre/GameVideoListGridView.h"
#include "video/centre/GameVideoListItemLayout.h"
#include "video/centre/GameVideoListScene.h"
#include "video/centre/ListAdverts.h"
#include "video/own/MyArenaVideoScene.h"

namespace {

struct VideoCentreTest : VideoTest {
  Widget* cell(int index) {
    const auto* grid = waitFor<PagedGrid>();
    // The grid appears before its items do, so each is waited for in turn. Null means that one of
    // them did not come in time.
    return grid && waitFor([&] { return grid->getItem(index); }) ? grid->getItem(index) : nullptr;
  }
  void scrollToEnd() {
    // With the origin at the bottom left, an offset of zero shows the foot of the table. The
    // paging tests count on this to make the grid ask for its next page.
    client.find<PagedGrid>()->getTable()->setContentOffset({0, 0}, false);
    settle();
  }
  // The comma waits for the screen to settle only after a successful choice, and still yields
  // true.
  [[nodiscard]] bool openCategory(const std::string& title) { return choose(title) && (settle(), true); }
};

using VideoCentreWalk = ByEachInput<VideoCentreTest>;
INSTANTIATE_FOR_EACH_INPUT(VideoCentreWalk);

// Each step back must return the focus to the widget that led forward, whichever input is in use.
TEST_P(VideoCentreWalk, FromACategoryToAVideoAndBack) {
  ASSERT_TRUE(open(38));
  ASSERT_TRUE(openCategory("最热"));
  Widget* chosen = cell(4);
  ASSERT_TRUE(choose(chosen));
  ASSERT_TRUE(plays());
  back();
  // The very same pointer is expected, so the list has to keep its cell alive while the video
  // plays above it.
  EXPECT_EQ(FocusManager::GetFocusWidget(), chosen);
  lookAt("hot");
  back();
  EXPECT_EQ(FocusManager::GetFocusWidget(), client.findByText("最热"));
  back();
  EXPECT_FALSE(client.find<GameVideoListScene>());
}

TEST_F(VideoCentreTest, OpensTheNamedCategoryAndAsksForEachPageOnce) {
  ASSERT_TRUE(open(38, R"({"video_sub":"fast"})"));
  // The parameter must reach the server as the type of the list, not merely mark a category on the
  // screen.
  ASSERT_TRUE(waitFor([this] { return lastRequest("video/share_video_center").text("type") == "fast"; }));
  // The first page has to be there before scrolling can ask for the second.
  ASSERT_TRUE(cell(0));
  for (int turn = 0; turn < 4; ++turn) scrollToEnd();
  // One request for the first page and three for the following ones. The four turns must not bring
  // a fourth, so a turn at the end of the list asks for nothing.
  EXPECT_EQ(client.web.count("video/share_video_center"), 1 + 3);
  EXPECT_TRUE(cell(28));
}

TEST_F(VideoCentreTest, EachKindOfCategoryLeadsToItsScreen) {
  ASSERT_TRUE(open(38));
  ASSERT_TRUE(cell(0));
  lookAt("new");
  ASSERT_TRUE(openCategory("按游戏"));
  lookAt("games");
  // Set before the game is chosen, since the change applies to the next reply. Only the first id
  // becomes -1, the mark of a place for an advert; the other videos stay as they are.
  client.web.tamperNext("video/share_video_list_by_game_id", [](const std::string& reply) {
    return std::regex_replace(reply, std::regex(R"("id":\d+)"), R"("id":-1)", std::regex_constants::format_first_only);
  });
  ASSERT_TRUE(choose(cell(1)));
  ASSERT_TRUE(waitFor<GameShortVideoScene>());
  lookAt("game");
  scrollToEnd();
  EXPECT_TRUE(cell(12)) << "a place for an advert makes no last page";
  EXPECT_EQ(lastRequest("video/share_video_list_by_game_id").number("game_id"), 2);
  back();

  // The && matters here: the cell is looked up only once the category has opened, otherwise it
  // would come from the old grid.
  ASSERT_TRUE(openCategory("对战录像") && choose(cell(0)));
  ASSERT_TRUE(waitFor<AreanVideoListItem>());
  lookAt("battles");
  back();
  ASSERT_TRUE(openCategory("精彩对决"));
  lookAt("duels");
  ASSERT_TRUE(openCategory("竞速挑战"));
  lookAt("stages");
  ASSERT_TRUE(choose(cell(0)));
  ASSERT_TRUE(waitFor<GameChallengeVideoListItem>());
  lookAt("challenge");

  // Read before playing, because the demo server counts the view. If the figure is 7 here, the
  // list must show 8 after the way back.
  const int views = video(1).get_inner_played_time();
  ASSERT_TRUE(choose(cell(0)) && plays());
  EXPECT_EQ(lastRequest("video/look_a_video").number("compete_video_id"), video(1).get_id());
  back();
  EXPECT_TRUE(shows(sf(tr("playcount_d_lab"), views + 1)));
}

TEST_F(VideoCentreTest, NoCategoriesShowTheEmptyPictureAndKeepTheWayBack) {
  // Arranged before the screen opens, because opening it is what asks for the categories.
  client.web.refuseNext("video/share_video_center_taps", 0, "");
  ASSERT_TRUE(open(38));
  EXPECT_TRUE(waitForText(tr("gamevideo_list_empty_tips")));
  settle();
  back();
  EXPECT_FALSE(client.find<GameVideoListScene>());
}

TEST_F(VideoCentreTest, APlayersListLeadsToHisBattles) {
  const ShortVideos list = videos(11);
  // This time value marks an entry that stands for a player's battles instead of a video. Its
  // account id says whose battles to ask for.
  list->front().set_convert_time(arenaVideosPlaceholder);
  list->front().set_account_id(200002);
  // A place for an advert, in a list that was handed over and not downloaded.
  list->at(1).set_id(-1);
  screens::openVideoList(list, "TA 的视频");
  ASSERT_TRUE(waitFor<GameShortVideoScene>());
  lookAt("given");
  ASSERT_TRUE(choose(cell(0)));
  ASSERT_TRUE(waitFor<MyArenaVideoListItem>());
  EXPECT_EQ(lastRequest("video/my_arena_video_list").number("account_id"), 200002);
  back();
  scrollToEnd();
  // A list that was handed over is complete, so reaching its end must not send a request for more.
  EXPECT_EQ(client.web.count("video/share_video_list_by_game_id"), 0);
}

TEST_F(VideoCentreTest, LargeFiguresOfAGameStandBesideEachOther) {
  ASSERT_TRUE(open(38));
  client.web.tamperNext("video/share_video_center", [](const std::string& reply) {
    // The pattern leaves out the opening quote, so it also matches longer keys that end in
    // video_num. Both labels then carry the ten digits that are looked for below.
    return std::regex_replace(reply, std::regex(R"(video_num":\s*\d+)"), R"(video_num":1234567890)");
  });
  ASSERT_TRUE(openCategory("按游戏"));
  const auto boxOf = [this](const char* key) {
    return client.findByText(sf(tr(key), 1234567890))->getWorldBoundingBox();
  };
  ASSERT_TRUE(waitForText(sf(tr("gamevideo_all_lab"), 1234567890)));
  // Today's figure must end before the total begins.
  EXPECT_LT(boxOf("gamevideo_today_lab").right(), boxOf("gamevideo_all_lab").x);
}

TEST_F(VideoCentreTest, ALongNameEndsBeforeTheDateOrTheLikes) {
  constexpr int wideDate = 1703300000, likes = 1234567890;
  ptc::GameShortVideoEntity video;
  video.set_id(1);
  video.set_nickname("一个长到哪里都放不下的昵称一个长到哪里都放不下的昵称");
  video.set_vip_level(1);
  video.set_convert_time(wideDate);
  video.set_inner_thumb_up(likes);
  for (const VideoCategory category : {VideoCategory::latest, VideoCategory::liked}) {
    // The latest list has the date at the right, the liked list the number of likes. Either is the
    // text that the name must not run into.
    const auto right = category == VideoCategory::latest ? LongTime2MD(wideDate) : std::to_string(likes);
    auto* item = add(Director::getInstance().getRunningScene(), GameVideoListItemLayout::create(category), {});
    item->setData(video);
    EXPECT_LT(client.findByText(video.get_nickname())->getWorldBoundingBox().right(),
              client.findByText(right)->getWorldBoundingBox().x);
    // Without this, the second round could find the name in the first round's item.
    item->removeFromParent();
  }
}

TEST_F(VideoCentreTest, AnAdvertInFrontBelongsToNoGame) {
  ASSERT_TRUE(open(38) && openCategory("按游戏"));
  client.web.tamperNext("video/share_video_list_by_game_id", [](const std::string& reply) {
    // Puts a place for an advert before the first video, so the front entry carries no game.
    return std::regex_replace(reply, std::regex(R"("by_score":\s*\[)"), R"("by_score":[{"id":-1},)");
  });
  ptc::InfoListItem advert;
  advert.set_title("广告");
  advert.set_desc("买一送一");
  // Hands out a copy at each call, so there is an advert however often one is asked for.
  screens::GetInfoAd = [advert] { return advert; };
  Utils::ISPHONE = true;
  ASSERT_TRUE(choose(cell(1)));
  EXPECT_TRUE(waitFor<GameShortVideoScene>());
  // The flag is static and outlives this test, so it goes back as soon as the screen is there.
  Utils::ISPHONE = false;
  EXPECT_TRUE(shows("买一送一") && shows(sf(tr("gameshorvideo_scene_title"), "极光公路")));
  scrollToEnd();
  // The second game has id 2. The next page must still be asked for under that id, although the
  // entry at the front is an advert.
  EXPECT_EQ(lastRequest("video/share_video_list_by_game_id").number("game_id"), 2);
  EXPECT_EQ(lastRequest("video/share_video_list_by_game_id").number("page"), 2);
}

TEST_F(VideoCentreTest, APageWaitsForAdvertsButNotForEver) {
  Utils::ISPHONE = true;
  JavaHost::getInstance().remove("cn/norva/client/ad/InfoListAd", "GetInfoListAd");  // never answers
  ListAdverts* adverts = add(Director::getInstance().getRunningVirtualScene(), ListAdverts::create(), {});
  ListAdverts::Page page = *videos(3);
  // Places at both ends and one real video between them. Two of the three entries depend on
  // adverts.
  page[0].set_id(-1);
  page[2].set_id(-1);
  std::vector<ListAdverts::Page> merged;
  const auto fill = [&] { adverts->fill(page, 3, [&](const auto& filled) { merged.push_back(filled); }); };

  fill();
  client.run(1);
  // After one second the page is still held back for the adverts.
  EXPECT_TRUE(merged.empty());
  client.run(3);
  ASSERT_EQ(merged.size(), 1u);
  // Four seconds in all are more than it waits. Both places are dropped unfilled, which leaves 3 -
  // 2 = 1 entry.
  EXPECT_EQ(merged[0].size(), 1u);

  fill();
  ptc::InfoListItem advert;
  advert.set_desc("买一送一");
  // The exchange gives the advert away once and an empty one from then on. One place is filled and
  // the other dropped, hence 3 - 1 = 2 entries.
  screens::GetInfoAd = [advert]() mutable { return std::exchange(advert, {}); };
  emit(events::infolist_update);
  client.run(0.2);
  ASSERT_EQ(merged.size(), 2u);
  ASSERT_EQ(merged[1].size(), 2u);
  EXPECT_EQ(merged[1][0].get_video_name(), "买一送一");

  fill();
  page = *videos(3);
  // The fill before this one is still waiting. Running on for four seconds shows that it never
  // reports: merged grows from 2 to 3, not to 4.
  fill();  // waits for none, and takes the other's place
  client.run(4);
  Utils::ISPHONE = false;
  ASSERT_EQ(merged.size(), 3u);
  EXPECT_EQ(merged[2].size(), 3u);
}

}  // namespace
