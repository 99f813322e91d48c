/*
 * Walks through the arena's hall in a whole client that talks to a demo web service: from the list
 * into an arena, on to its past battles, ranks and videos, and back again. The single tests script
 * the service through client.web, which refuses or answers the next request for a path, and count
 * requests to see what the screens ask for and when. Refusals and answers have to be queued before
 * the step that sends the request.
 */
#include "arena/ArenaTest.h"
#include "arena/hall/AreanRankLayout.h"
#include "arena/hall/AreanVideoLayout.h"
#include "arena/hall/ArenaHistoryScene.h"
#include "arena/hall/ArenaListScene.h"
#include "arena/hall/ArenaUserSelftInfoLayout.h"
#include "arena/hall/GameArenaScene.h"
#include "arena/hall/GameCardArenaScene.h"
#include "arena/videos/ArenaVideoScene.h"
#include "core/NodeTools.h"
#include "core/user/UserProfile.h"
#include "ui/focus/FocusManager.h"
#include "video/player/PlayGameShortVideoScene.h"

namespace {

using ArenaHallWalk = ByEachInput<ArenaTest>;
INSTANTIATE_FOR_EACH_INPUT(ArenaHallWalk);

TEST_P(ArenaHallWalk, FromTheListThroughRecordHistoryRanksAndVideos) {
  ASSERT_TRUE(open(39));
  UserProfile::setFirestEnterPlayVideoSceneDialog(false);
  lookAt("list");
  ASSERT_TRUE(choose("最后一拍") && waitForText(tr("arena_status_wait_tips")));
  ASSERT_TRUE(choose("赤砂拳场") && waitFor<GameArenaScene>() && waitForText("1454"));
  settle();
  // Since the arena opened no key has been pressed, so this is where the arena itself puts the
  // focus.
  EXPECT_EQ(FocusManager::GetFocusWidget(), client.findByText(tr("arena_start_btn_title")));
  lookAt("record");

  ASSERT_TRUE(choose(tr("arena_gamehistory_btn_title")) && waitFor<ArenaHistoryItemLayout>());
  // The row reads score before plus change: 1436 + 18 = 1454, the score that the arena showed
  // above.
  ASSERT_TRUE(choose("1436 + 18") && waitForText(tr("arena_rival_info")));
  lookAt("history");
  press(Press::back);
  // The first back closes just the rival's details and the history stays; the second one leaves
  // the history.
  EXPECT_FALSE(shows(tr("arena_rival_info")));
  ASSERT_TRUE(client.find<ArenaHistoryScene>());
  press(Press::back);

  ASSERT_TRUE(choose(tr("arena_rank_tab")) && waitForText(sf(tr("arena_rank_total"), 2277)));
  lookAt("ranks");
  ASSERT_TRUE(choose(tr("arena_video_tab_lab")));
  settle();
  lookAt("videos");
  // Kept as a pointer, since after the way back from the video the focus must be on this very
  // item.
  Widget* third = client.find<PagedGrid>()->getItem(2);
  ASSERT_TRUE(choose(third) && waitFor<PlayGameShortVideoScene>());
  settle();
  EXPECT_EQ(lastRequest("video/look_a_video").number("fight_video_id"), 1003);
  press(Press::back);
  EXPECT_EQ(FocusManager::GetFocusWidget(), third);

  // Index 10 is the eleventh video. It is focused first and fetched after settle(), so that the
  // grid has moved to it before it is chosen.
  client.find<PagedGrid>()->focusItem(10);
  settle();
  ASSERT_TRUE(choose(client.find<PagedGrid>()->getItem(10)));
  EXPECT_TRUE(waitFor<AreanVideoListItem>());
}

TEST_F(ArenaTest, ATapOnACardAtTheEdgeOpensIt) {
  ASSERT_TRUE(open(39));
  // Touches a point rather than a widget, since the place is what counts here. The 0.2 s between
  // down and up let the client see a press before the release.
  client.touchDown({1900, 260});
  client.run(0.2);
  client.touchUp();
  EXPECT_TRUE(waitForText(tr("arena_status_close_tips")));
}

TEST_F(ArenaTest, TheRankingGrowsByPagesUntilAShortOne) {
  ASSERT_TRUE(open(44, arena) && choose(tr("arena_rank_tab")));
  settle();
  auto* list = client.find<NorvaListView>();
  // Every poll jumps to the bottom again, because a page that arrives moves the bottom further
  // down.
  ASSERT_TRUE(waitFor([&] {
    list->jumpToBottom();
    return list->getItemCount() == 46;
  }));
  // The last poll jumped to the bottom of the full list, too. Three more seconds give a fourth
  // request time to show up; a count of 3 means that the short page ended the loading.
  client.run(3);
  EXPECT_EQ(client.web.count("Fight/fight_game_rank"), 3);
}

TEST_F(ArenaTest, APageThatFailsIsAskedForAgainWhenTheUserScrollsOn) {
  ASSERT_TRUE(open(44, arena) && choose(tr("arena_rank_tab")));
  settle();
  // Nine refusals are more than the further requests below use up, so no page can succeed by
  // accident.
  for (int i = 0; i < 9; ++i) client.web.refuseNext("Fight/fight_game_rank", 1, "维护中");
  auto* list = client.find<NorvaListView>();
  list->jumpToBottom();
  ASSERT_TRUE(waitForRequest("Fight/fight_game_rank", 2) && waitUntilGone<LoadMoreLayout>());
  // More than ten seconds at the bottom without input: the failed page must not be asked for again
  // by itself, or a service in trouble would get request after request.
  for (int i = 0; i < 5; ++i) settle(), client.run(2);
  EXPECT_EQ(client.web.count("Fight/fight_game_rank"), 2);
  client.wheel(list->getWorldBoundingBox().center(), 1);
  EXPECT_TRUE(waitForRequest("Fight/fight_game_rank", 3) && waitUntilGone<LoadMoreLayout>());
  press(Press::down);
  EXPECT_TRUE(waitForRequest("Fight/fight_game_rank", 4));
}

TEST_F(ArenaTest, AResultReloadsTheRecordAndAFailureLeavesTheScreenAsItWas) {
  client.web.refuseNext("Fight/fight_game_record", 3, "维护中");
  ASSERT_TRUE(open(44, arena));
  EXPECT_TRUE(shows("-"));
  // A push of kind 11 doesn't reload: the count stays at the one refused request from opening.
  // Kind 10 reads the record again, and this time the service answers.
  hear<I_NlsNotify::kPush>({11, "{}"});
  settle();
  EXPECT_EQ(client.web.count("Fight/fight_game_record"), 1);
  hear<I_NlsNotify::kPush>({10, "{}"});
  EXPECT_TRUE(waitForText("1454") && waitForText("赤砂拳场"));

  // This answer succeeds but holds no record, so what is on the screen has to stay.
  client.web.answerNext("Fight/fight_game_record", R"({"ret":0})");
  hear<I_NlsNotify::kPush>({10, "{}"});
  ASSERT_TRUE(waitForRequest("Fight/fight_game_record", 3));
  settle();
  EXPECT_TRUE(shows("1454") && shows("赤砂拳场"));
}

TEST_F(ArenaTest, WithoutItsRecordTheCardArenaReadsItBeforeAFight) {
  constexpr char record[] = "Fight/fight_game_record";
  ASSERT_TRUE(loggedIn());
  // The number is the code of the refusal, which the message repeats in brackets. The first
  // refusal meets the opening and the second the return from the history, so the start below still
  // finds no record and asks a third time.
  for (int refusals = 0; refusals < 2; ++refusals) client.web.refuseNext(record, 1, "维护中");
  ASSERT_TRUE(open(44, cardArena) && waitForText("维护中(1)"));
  ASSERT_TRUE(choose(tr("arena_gamehistory_btn_title")) && waitForText(tr("arena_rival_result")));
  settle();
  press(Press::back);
  ASSERT_TRUE(waitForRequest(record, 2));
  settle();
  ASSERT_TRUE(choose(tr("ninja_startgame_btn_title")));
  EXPECT_TRUE(waitForRequest(record, 3));
}

TEST_F(ArenaTest, LongFiguresEndInTheirBoxes) {
  ASSERT_TRUE(loggedIn());
  client.web.answerNext("Fight/fight_game_record", R"({"ret":0,"fight_game_record":{"myrecord":{
      "rank_str":"尚未进入本赛季的排行榜","game_info":{"game_id":10}}}})");
  client.web.answerNext("Fight/fight_game_rank", R"({"ret":0,"ranklist":{"fight_game_rank_data":[
      {"account_id":7,"nickname":"甲","gender":1,"score":2000000000,"star_num":2000000000}]}})");
  ASSERT_TRUE(open(44, arena));
  // Looks for a text inside the box whose right edge passes the box's own. A box that wasn't found
  // gives false, so a missing widget fails the check instead of passing it.
  const auto endInside = [this](auto* box) {
    return box && !client.findIf([box](Node* node) {
      return dynamic_cast<Text*>(node) && ContainChild(box, node) &&
             node->getWorldBoundingBox().right() > box->getWorldBoundingBox().right();
    });
  };
  EXPECT_TRUE(endInside(GetParentWithType<ArenaUserInfo>(client.findByText(tr("arena_my_rank")))));
  ASSERT_TRUE(choose(tr("arena_rank_tab")) && waitForText("甲"));
  settle();
  EXPECT_TRUE(endInside(client.find<ArenaRankItem>()));

  // Names a change but no score, so the row has to show a dash in front of it.
  client.web.answerNext("Fight/fight_game_detail",
                        R"({"ret":0,"fight_game_detail":[{"op_nickname":"乙","changed_score":5}]})");
  ASSERT_TRUE(choose(tr("arena_myinfo_tab")) && choose(tr("arena_gamehistory_btn_title")) && waitForText("乙"));
  EXPECT_TRUE(shows("- + 5")) << "a score that the service doesn't name";
}

TEST_F(ArenaTest, TheCardArenaAsksForItsRecordOnEachReturn) {
  ASSERT_TRUE(open(44, cardArena) && waitFor<GameCardArenaScene>());
  lookAt("cards");
  // Puts another screen above the card arena, so that back is a real return. The record is read at
  // opening and on return, the ranking just once.
  ASSERT_TRUE(open(45, R"({"game_id":19})"));
  press(Press::back);
  settle();
  EXPECT_EQ(client.web.count("Fight/fight_game_record"), 2);
  EXPECT_EQ(client.web.count("Fight/fight_game_rank"), 1);
}

}  // namespace
