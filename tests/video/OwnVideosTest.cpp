/*
 * Drives the screen of the player's own videos against the demo service: playing, publishing,
 * renaming, deleting, buying a place and handling saved battles. A test opens the screen with
 * open(37), picks entries through list(), fills in names through giveName(), then checks both what
 * is on show and what the service was asked. Faults, refusals and changed replies are set on
 * client.web before the step that sends the request, because they apply to the next request for
 * that path. Tests written with TEST_P are repeated for the inputs of ByEachInput, those with
 * TEST_F are not.
 */
#include <regex>

#include "core/events/Pay.h"
#include "core/events/Video.h"
#include "demo/WebService.h"
#include "support/JavaCalls.h"
#include "ui/controls/TextInput.h"
#include "ui/list/PagedGrid.h"
#include "video/VideoTest.h"
#include "video/own/MyShortVideoScene.h"
#include "video/own/OwnVideoView.h"
#include "video/own/ProcessBattleVideoDialog.h"
#include "video/own/SelectionDialogs.h"

namespace {

struct OwnVideosTest : VideoTest {
  // False if no input field comes or the button cannot be chosen, so that a caller can assert on
  // it. The comma expression drops what settle() gives and yields true; it is reached only after a
  // successful choice.
  [[nodiscard]] bool giveName(const std::string& name, const std::string& button) {
    TextInput* input = waitFor<TextInput>();
    if (input) input->setText(name);
    return input && choose(button) && (settle(), true);
  }
  // Finds the layer by its type and takes its last child for the grid. Neither step is checked, so
  // the screen has to be open, and a child added to the layer after the grid would be cast
  // wrongly.
  PagedGrid* list(VIDEOTYPE type) const {
    const Node* layer = client.findIf([type](Node* node) {
      const auto* list = dynamic_cast<ShortVideoListLayer*>(node);
      return list && list->type == type;
    });
    return static_cast<PagedGrid*>(layer->getChildren().back().get());
  }
  // Puts a single entry in place of the whole list, which must hold a video beforehand because the
  // first one is copied. The copy has an id of its own, 9000 plus the type, and is item 0
  // afterwards.
  void showOne(VIDEOTYPE type, const std::string& url) {
    auto* entries = static_cast<ShortVideoListLayer*>(list(type)->getParent());
    ptc::MyShortGameVideo video = *entries->firstVideo();
    video.set_id(9000 + type);
    video.set_video_url(url);
    entries->setData({video});
  }
};

using OwnVideosWalk = ByEachInput<OwnVideosTest>;
INSTANTIATE_FOR_EACH_INPUT(OwnVideosWalk);

// Takes one video through its whole life. The blank names before the real ones must send nothing,
// which is why the counts are still 0 at that point.
TEST_P(OwnVideosWalk, PlaysPublishesRenamesAndDeletes) {
  ASSERT_TRUE(open(37));
  lookAt("lists");
  ASSERT_TRUE(choose(list(VT_MINE)->getItem(1)) && plays());
  // Choosing the entry that plays already stops it. It stays the chosen one, so the button for
  // publishing acts on video 552.
  ASSERT_TRUE(choose(list(VT_MINE)->getItem(1)));
  EXPECT_FALSE(player()->isPlaying());

  ASSERT_TRUE(choose(tr("myvideo_join_selection_lab")));
  lookAt("publish");
  ASSERT_TRUE(giveName("   ", tr("common_sure")));
  EXPECT_EQ(client.web.count("video/account_convert_video"), 0);
  ASSERT_TRUE(giveName("萤 火", tr("common_sure")));
  EXPECT_EQ(lastRequest("video/account_convert_video").text("video_name"), "萤 火");
  EXPECT_EQ(lastRequest("video/account_convert_video").number("video_id"), 552);
  ASSERT_TRUE(waitForText("萤 火"));  // when the lobby says that it is converted
  settle();

  // After publishing, item 2 is the older video 254 and not the new one, as the names checked
  // below prove: 254 becomes "新名字" while "萤 火" is still there.
  ASSERT_TRUE(choose(list(VT_SELECTION)->getItem(2)) && plays());
  lookAt("published");
  ASSERT_TRUE(choose(tr("gamevideo_edit_lab")));
  lookAt("edit");
  ASSERT_TRUE(giveName("  ", tr("gamevidoe_submit_modify_lab")));
  EXPECT_EQ(client.web.count("video/modify_video_name"), 0);
  ASSERT_TRUE(giveName("新 名字", tr("gamevidoe_submit_modify_lab")));
  EXPECT_EQ(lastRequest("video/modify_video_name").number("video_id"), 254);
  // A new name loses its inner space here, whereas the name given at publishing kept it.
  EXPECT_TRUE(shows("新名字") && shows("萤 火"));

  ASSERT_TRUE(choose(tr("gamevideo_edit_lab")) && choose(tr("gamevidoe_del_video_lab")) && choose(tr("common_sure")));
  ASSERT_TRUE(waitFor([this] { return !shows("新名字"); }));
  // The same request deletes from either list, so the type has to say which one is meant.
  EXPECT_EQ(lastRequest("video/del_video").number("type"), VT_SELECTION);
}

// The video must pause while the dialog is open and go on by itself once it is closed, without
// another click.
TEST_F(OwnVideosTest, AVideoStandsStillBelowTheChat) {
  ASSERT_TRUE(open(37));
  ASSERT_TRUE(choose(list(VT_MINE)->getItem(1)) && plays());
  client.pad(BUTTON_RIGHT_SHOULDER);
  ASSERT_TRUE(waitFor<Dialog>());
  client.run(0.1);
  EXPECT_FALSE(player()->isPlaying());
  back();
  EXPECT_TRUE(plays());
}

// Cells are reused while the list scrolls, so one widget stands for several videos in turn. If the
// view remembered the cell, a click on the reused one would count as a second click on the playing
// video and stop it.
TEST_F(OwnVideosTest, AVideoIsKnownByItsIdNotByItsCell) {
  ASSERT_TRUE(open(37));
  auto* own = static_cast<ShortVideoListLayer*>(list(VT_MINE)->getParent());
  std::vector<ptc::MyShortGameVideo> many(20, *own->firstVideo());
  // Entry 0 keeps its original id; the others get 9001 to 9019, so that the id in a request tells
  // the index.
  for (int n = 1; n < 20; ++n) many[n].set_id(9000 + n), many[n].set_game_name("录像" + std::to_string(n));
  own->setData(many);
  ASSERT_TRUE(choose(list(VT_MINE)->getItem(0)) && plays());
  const Widget* firstCell = list(VT_MINE)->getItem(0);

  // Scrolls on by one until the cell of entry 0 turns up under another index. If it came back at
  // 8, for example, the deletion below would have to name 9008. Reaching 20 means that no cell was
  // reused and the test would prove nothing.
  int index = 1;
  for (; index < 20 && list(VT_MINE)->getItem(index) != firstCell; ++index)
    list(VT_MINE)->getTable()->scrollToCellIndex(index + 1, false);
  ASSERT_LT(index, 20);
  list(VT_MINE)->getItem(index)->click();
  EXPECT_TRUE(plays());
  ASSERT_TRUE(choose(tr("myvideo_del_video_lab")) && choose(tr("common_sure")) && waitForRequest("video/del_video"));
  EXPECT_EQ(lastRequest("video/del_video").number("video_id"), 9000 + index);
}

// Nothing is served at the address at first, so the download fails. The file is then put at the
// same address, and one tap must be enough to fetch and play it.
TEST_F(OwnVideosTest, AFailedDownloadSaysSoAndTheNextClickTriesAgain) {
  ASSERT_TRUE(open(37));
  const auto* view = client.find<OwnVideoView>();
  const std::string file = videoFile();
  for (const VIDEOTYPE type : {VT_SELECTION, VT_MINE}) {
    const std::string path = sf("/late%d.mp4", type);
    showOne(type, client.web.url() + path);
    ASSERT_TRUE(choose(list(type)->getItem(0)) && waitFor([view] { return !view->isWatched(); })) << type;
    EXPECT_TRUE(shows(tr("gamevide_download_fail"))) << type;

    served(path, file);
    client.tap({960, 600});
    EXPECT_TRUE(plays()) << type;
  }
}

// Three taps fall into the time of loading. If each of them switched between stop and start, the
// third would leave the video stopped, and a fresh start could show up as a second request for the
// file.
TEST_F(OwnVideosTest, ImpatientClicksNeitherStopAVideoThatLoadsNorBeginItsDownloadAnew) {
  ASSERT_TRUE(open(37));
  const std::string file = videoFile();
  for (const VIDEOTYPE type : {VT_MINE, VT_SELECTION}) {
    const std::string path = sf("/slow%d.mp4", type);
    showOne(type, served(path, file));
    client.web.spoilNext(path, demo::Fault::Late);
    ASSERT_TRUE(choose(list(type)->getItem(0)) && waitForRequest(path));
    for (int click = 0; click < 3; ++click) {
      client.run(0.5);
      client.tap({960, 600});
    }
    client.web.endFaults();
    EXPECT_TRUE(plays()) << type;
    if (type == VT_MINE) EXPECT_EQ(client.web.count(path), 1);
  }
}

// The player is held before the push, so that the check still looks at the covered one. The click
// follows with no run in between, and the video has to stay still until the time limit of 2 is
// over.
TEST_F(OwnVideosTest, ADownloadDoesNotStartPlayingUnderAnotherScreen) {
  ASSERT_TRUE(open(37));
  const RefPtr<VideoPlayer> covered(player());
  Director::getInstance().pushScene(make<NorvaScene>());
  list(VT_MINE)->getItem(0)->click();
  EXPECT_FALSE(client.runUntil([&] { return covered->isPlaying(); }, 2));
}

// The empty reply waits for the next reading of the list. Coming back from another screen and the
// purchase event must not use it up while the dialog is open, or the video to publish would be
// gone and its id with it. Once the name is submitted the list is read, and the hint for an empty
// list appears.
TEST_F(OwnVideosTest, TheListsAreReadAgainOnlyWhenNoDialogIsAboutAVideo) {
  ASSERT_TRUE(open(37));
  ASSERT_TRUE(choose(tr("myvideo_join_selection_lab")));
  client.web.refuseNext("video/get_my_video", 0, "");  // a success without videos
  Director::getInstance().pushScene(make<NorvaScene>());
  client.run();
  Director::getInstance().popScene();
  emit(events::UPDATE_BUYGAMESCENE_INFO);  // something was bought elsewhere
  settle();
  ASSERT_TRUE(giveName("萤火", tr("common_sure")));
  EXPECT_GT(lastRequest("video/account_convert_video").number("video_id"), 0);
  EXPECT_TRUE(waitForText(tr("gamevideo_togamelist_lab")));
}

// The lists are read again after a conversion, which must neither stop the video nor lose the
// choice. The second half repeats this with a stopped video, and the deletion must still name 552.
TEST_F(OwnVideosTest, AFinishedConversionLeavesTheVideoPlaying) {
  ASSERT_TRUE(open(37));
  ASSERT_TRUE(choose(list(VT_MINE)->getItem(1)) && plays());
  const int asked = client.web.count("video/get_my_video");
  emit(events::account_convert_video);
  ASSERT_TRUE(waitForRequest("video/get_my_video", asked + 1));
  settle();
  EXPECT_TRUE(player()->isPlaying());

  client.find<OwnVideoView>()->stop();
  emit(events::account_convert_video);
  ASSERT_TRUE(waitForRequest("video/get_my_video", asked + 2));
  settle();
  ASSERT_TRUE(choose(tr("myvideo_del_video_lab")) && choose(tr("common_sure")));
  ASSERT_TRUE(waitForRequest("video/del_video"));
  EXPECT_EQ(lastRequest("video/del_video").number("video_id"), 552) << "the one that was chosen";
}

// Item 2 is a place for sale here. The refusal with -108 holds for one purchase only, so the same
// steps succeed the second time.
TEST_F(OwnVideosTest, SellsAnotherPlaceAndSaysWhatIsMissing) {
  ASSERT_TRUE(open(37));
  ASSERT_TRUE(choose(list(VT_SELECTION)->getItem(2)));
  lookAt("place");
  client.web.refuseNext("money/purchase", -108, "余额不足");
  ASSERT_TRUE(choose(tr("buy_now_lab")) && waitForText(tr("recharge_lab")));
  settle();
  ASSERT_TRUE(choose(tr("common_cancel")));
  ASSERT_TRUE(choose(list(VT_SELECTION)->getItem(2)) && choose(tr("buy_now_lab")));
  EXPECT_TRUE(waitForText(sf(tr("my_shortvideo_omnibus_lab"), 1, 4)));
}

TEST_F(OwnVideosTest, WhatIsUsedUpTodayIsReadAnewBeforeItIsRefused) {
  // Changes one number in the next reply, for example "select_limit_num":4 into
  // "select_limit_num":1. The pattern wants digits right after the colon. The inner lambda copies
  // field and value because it runs after this one has returned.
  const auto nextListHas = [this](const std::string& field, int value) {
    client.web.tamperNext("video/get_my_video", [=](const std::string& reply) {
      return std::regex_replace(reply, std::regex("\"" + field + "\":\\d+"), sf("\"%s\":%d", field, value));
    });
  };
  // The first reply says that nothing is left for today. Choosing to publish must read the list
  // once more, and as that reply is unchanged, the dialog for the name opens instead of a refusal.
  nextListHas("today_remained_convert_num", 0);  // yesterday's
  ASSERT_TRUE(open(37) && choose(tr("myvideo_join_selection_lab")));
  EXPECT_TRUE(waitForText(tr("gamevideo_addto_selection_title")));
  press(Press::back);
  settle();

  nextListHas("select_limit_num", 1);
  // The event makes the screen read its list again, which is what brings the limit of 1 into it.
  emit(events::account_convert_video);
  settle();
  ASSERT_TRUE(choose(tr("myvideo_join_selection_lab")) && waitForText(tr("gamevideo_selection_full_tips")));
  lookAt("full");
  ASSERT_TRUE(choose(tr("gamevideo_selection_full_dialog_buy_lab")));
  EXPECT_TRUE(waitFor<BuyVideoSelectPostionDialog>());
}

// An empty list is a success and not an error: the way to the games is offered, and there is no
// button to delete anything.
TEST_F(OwnVideosTest, WithoutVideosItLeadsToTheGames) {
  client.web.refuseNext("video/get_my_video", 0, "");
  ASSERT_TRUE(open(37));
  EXPECT_TRUE(shows(tr("gamevideo_togamelist_lab")));
  EXPECT_FALSE(shows(tr("myvideo_del_video_lab")));
  lookAt("empty");
}

// Item 0 of the selection leads to the saved battles. The name loses its spaces but must keep the
// plus sign, which would arrive as a space if it were not encoded in the query.
TEST_P(OwnVideosWalk, RenamesAndDeletesABattle) {
  ASSERT_TRUE(open(37) && choose(list(VT_SELECTION)->getItem(0)));
  ASSERT_TRUE(waitFor<MyArenaVideoListItem>() && choose("十连胜纪念"));
  lookAt("battle-choices");
  ASSERT_TRUE(choose(tr("my_arena_video_update_name")));
  lookAt("rename");
  ASSERT_TRUE(giveName(" a+b 决赛", tr("common_submit")));
  EXPECT_EQ(lastRequest("video/process_saved_arena_video").text("name"), "a+b决赛");
  lookAt("battles");

  // The answer comes while another screen covers the list.
  client.web.spoilNext("video/process_saved_arena_video", demo::Fault::Stall);
  ASSERT_TRUE(choose("a+b决赛") && choose(tr("my_arena_video_delete")) && choose(tr("common_sure")));
  // The renaming was the first request of this kind, so the deletion is the second.
  ASSERT_TRUE(waitForRequest("video/process_saved_arena_video", 2));
  Director::getInstance().pushScene(make<NorvaScene>());
  client.run();
  client.web.endFaults();
  // A condition that is never met lets the full 0.3 pass, time enough for the answer to arrive
  // under the other screen.
  client.runUntil([] { return false; }, 0.3);
  Director::getInstance().popScene();
  settle();
  EXPECT_FALSE(shows("a+b决赛"));
  EXPECT_TRUE(shows("最后一秒反杀"));
  back();
  EXPECT_TRUE(client.find<MyShortVideoScene>());
}

// With LoseAnswer the service carries out the request but its answer does not arrive. The screen
// cannot know the outcome, so it has to show what the service lists afterwards.
TEST_F(OwnVideosTest, AfterALostAnswerNamesAndBattlesAreReadAnew) {
  ASSERT_TRUE(open(37) && choose(list(VT_SELECTION)->getItem(1)) && choose(tr("gamevideo_edit_lab")));
  client.web.spoilNext("video/modify_video_name", demo::Fault::LoseAnswer);
  ASSERT_TRUE(giveName("漂移", tr("gamevidoe_submit_modify_lab")));
  back();
  EXPECT_TRUE(waitForText("漂移"));

  settle();
  ASSERT_TRUE(choose(list(VT_SELECTION)->getItem(0)) && waitForText("十连胜纪念"));
  client.web.spoilNext("video/process_saved_arena_video", demo::Fault::LoseAnswer);
  ASSERT_TRUE(choose("十连胜纪念") && choose(tr("my_arena_video_delete")) && choose(tr("common_sure")));
  EXPECT_TRUE(waitFor([this] { return !shows("十连胜纪念") && shows("最后一秒反杀"); }));
}

// HangUp leaves the video undeleted, LoseAnswer deletes it unheard. In both cases the list is read
// again, and the message may come only if the video has gone from it.
TEST_F(OwnVideosTest, AfterALostAnswerADeletionIsToldIfItHappened) {
  const Toasts toasts = catchToasts();
  ASSERT_TRUE(open(37));
  for (const auto fault : {demo::Fault::HangUp, demo::Fault::LoseAnswer}) {
    const int asked = client.web.count("video/get_my_video");
    client.web.spoilNext("video/del_video", fault);
    ASSERT_TRUE(choose(tr("myvideo_del_video_lab")) && choose(tr("common_sure")));
    ASSERT_TRUE(waitForRequest("video/get_my_video", asked + 1));
    settle();
    // The toasts add up over both rounds and the comparison counts as 0 or 1, so HangUp has to
    // come first: 0 messages after it, 1 after LoseAnswer.
    EXPECT_EQ(std::ranges::count(*toasts, tr("gamevideo_del_success_tips")), fault == demo::Fault::LoseAnswer);
  }
}

// The list that is read afterwards shows the video, so the dialog must close and no second request
// may follow.
TEST_F(OwnVideosTest, AfterALostAnswerAVideoIsNotPublishedAgain) {
  ASSERT_TRUE(open(37) && choose(tr("myvideo_join_selection_lab")));
  client.web.spoilNext("video/account_convert_video", demo::Fault::LoseAnswer);
  ASSERT_TRUE(giveName("萤火", tr("common_sure")));
  EXPECT_TRUE(waitForText("萤火"));
  EXPECT_FALSE(client.find<TextInput>());
  EXPECT_EQ(client.web.count("video/account_convert_video"), 1);
}

// A refusal also leads to a new reading of the battles, which brings No. 7 in place of the one
// that no longer exists.
TEST_F(OwnVideosTest, ABattleThatAnotherDeviceHasDeletedGoesWithTheRefusal) {
  ASSERT_TRUE(open(37) && choose(list(VT_SELECTION)->getItem(0)) && waitForText("十连胜纪念"));
  client.web.refuseNext("video/process_saved_arena_video", 4, "视频不存在");
  client.web.answerNext("video/my_arena_video_list", R"({"ret":0,"result":[{"fight_id":7,"video_name":"No. 7"}]})");
  ASSERT_TRUE(choose("十连胜纪念") && choose(tr("my_arena_video_delete")) && choose(tr("common_sure")));
  EXPECT_TRUE(waitFor([this] { return !shows("十连胜纪念") && shows("No. 7"); }));
}

// Once a battle is deleted, those behind it move up by one. Carrying on with the following page
// would skip the battle that slipped into the page already read.
TEST_F(OwnVideosTest, ADeletedBattleHidesNoneOfTheNextPage) {
  const std::string battles = "video/my_arena_video_list", process = "video/process_saved_arena_video";
  // A reply with ten battles numbered from first: tenFrom(1) holds 1 to 10, tenFrom(2) holds 2 to
  // 11, which is the same page after No. 1 has gone.
  const auto tenFrom = [](int first) {
    std::string entries;
    for (int n = first; n < first + 10; ++n)
      entries += sf(R"(%s{"fight_id":%d,"video_name":"No. %d"})", n == first ? "" : ",", n, n);
    return R"({"ret":0,"result":[)" + entries + "]}";
  };
  client.web.answerNext(battles, tenFrom(1));
  ASSERT_TRUE(open(37) && choose(list(VT_SELECTION)->getItem(0)) && waitForText("No. 1"));
  client.web.answerNext(process, R"({"ret":0,"msg":""})");
  client.web.answerNext(battles, tenFrom(2));
  ASSERT_TRUE(choose("No. 1") && choose(tr("my_arena_video_delete")) && choose(tr("common_sure")));
  ASSERT_TRUE(waitForRequest(process));
  settle();
  client.drag({960, 300}, {960, 800});
  EXPECT_TRUE(waitForText("No. 11"));
  std::vector<int> pages;
  for (const demo::Query& query : client.web.queries())
    if (query.action == battles) pages.push_back(query.number("page"));
  ASSERT_GE(pages.size(), 2u);
  // The request after the deletion must be for page 1, where No. 11 is now to be found.
  EXPECT_EQ(pages[1], 1);
}

}  // namespace
