/*
 * Tests the video player in three layers: PlayList, which decides what comes next and fills
 * requests; the small rules for seeking, comment times and places; and the whole screen, driven
 * through the demo service. A screen test starts with playShortVideos() or playArenaVideos(),
 * waits with plays(), then acts by text, tap, drag or pad and reads the result from player() and
 * from the requests. Many of them delay, lose or falsify one answer, which has to be set before
 * the step that asks for it. Two tests need more control over addresses and files and serve their
 * own content.
 */
#include <atomic>
#include <filesystem>
#include <thread>

#include "core/Global.h"
#include "core/NodeTools.h"
#include "core/entries/Social.h"
#include "core/events/Core.h"
#include "core/events/Video.h"
#include "protocol/WebProtocol5.h"
#include "support/LocalServer.h"
#include "ui/controls/TextInput.h"
#include "video/VideoTest.h"
#include "video/player/ArenaVideoOverlay.h"
#include "video/player/SendDanmuDialog.h"
#include "video/player/VideoEndLayouts.h"

namespace {

// From 7 the list passes -1 and 0 to reach 8, then passes the entries with -1 and goes around to
// 7, and so on.
TEST(PlayListTest, NextPassesAllThatIsNoVideoAndGoesAround) {
  const auto list = std::make_shared<ShortVideos::element_type>();
  for (const int id : {7, -1, 0, 8, -1}) list->emplace_back().set_id(id);
  PlayList videos(list, 0, SVT_SHORT);
  // The new entries are copies of the last one with -1, so the order of videos stays the same.
  // Growing may move the elements, which would break a PlayList that kept a pointer or reference
  // to one of them.
  list->resize(500, list->back());  // the opener's list grows and moves
  for (const int id : {8, 7, 8}) {
    ASSERT_TRUE(videos.next());
    EXPECT_EQ(videos.current().id, id);
  }
  // Two entries without an id hold nothing to play, so next() has to give up with false instead of
  // going around for ever.
  EXPECT_FALSE(PlayList(std::make_shared<ShortVideos::element_type>(2), 0, SVT_SHORT).next());
  // The last index of 500 entries is 499.
  EXPECT_FALSE(PlayList(list, 500, SVT_SHORT).hasCurrent());
}

// A battle whose status is not empty is passed over, so next() goes from 0 to 2. That one has no
// game name, and the name given to the constructor takes its place.
TEST(PlayListTest, EachBattleHasItsOwnGameAndIsSkippedUntilItsVideoIsMade) {
  std::vector<ptc::ArenaVideoListItemEntity> battles(3);
  for (auto& battle : battles) battle.set_game_id(1);
  battles[0].set_game_name("银杏小镇");
  battles[1].set_video_status("处理中");
  PlayList videos(battles, 0, "极光公路", VE_ARENA);
  EXPECT_EQ(videos.current().gameName, "银杏小镇");
  ASSERT_TRUE(videos.next());
  EXPECT_TRUE(videos.battle()->get_video_status().empty());
  EXPECT_EQ(videos.current().gameName, "极光公路") << "its own is missing";
}

// For VE_ACCOUNT the same 5 goes out as fight_video_id when watching but as fight_account_video_id
// when liking. The other field must then be absent, not merely 0. For VE_ARENA the like uses
// fight_video_id.
TEST(PlayListTest, AnOwnBattleIsLikedByAnotherFieldThanItIsWatchedBy) {
  std::vector<ptc::ArenaVideoListItemEntity> battles(1);
  battles[0].set_fight_video_id(5);
  const PlayList own(battles, 0, "", VE_ACCOUNT);
  EXPECT_EQ(own.request<ptc::PlayVideoAndGetCanThumb>().get_fight_video_id(), 5);
  EXPECT_EQ(own.request<ptc::ThumbVideo>().get_fight_account_video_id(), 5);
  EXPECT_FALSE(own.request<ptc::ThumbVideo>().has_fight_video_id());
  EXPECT_EQ(PlayList(battles, 0, "", VE_ARENA).request<ptc::ThumbVideo>().get_fight_video_id(), 5);
}

// Times for seeking are in milliseconds. One step back is 19'000, as 30'000 becomes 11'000, and
// both ends are limits: 15'000 gives 0 and not -4'000.
TEST(PlayerRulesTest, SeeksCommentTimesAndPlaces) {
  EXPECT_EQ(seekTarget(60'000, 65'000, true), 65'000);
  EXPECT_EQ(seekTarget(30'000, 65'000, false), 11'000);
  EXPECT_EQ(seekTarget(15'000, 65'000, false), 0);

  // The extra parentheses are needed because the preprocessor would take the commas inside the
  // braces for separators of macro arguments. With 58 and 60 an SVT_FIGHT comment is moved forward
  // to 55, while 4 and 5 leave it at 4; SVT_ACCOUNT_FIGHT keeps the 58.
  EXPECT_EQ((DanmuPlace{1, SVT_FIGHT, 58, 60}.showTime()), 55);
  EXPECT_EQ((DanmuPlace{1, SVT_FIGHT, 4, 5}.showTime()), 4);
  EXPECT_EQ((DanmuPlace{1, SVT_ACCOUNT_FIGHT, 58, 60}.showTime()), 58);
  EXPECT_LE((DanmuPlace{1, SVT_SHORT, 58, 60}.showTime()), 15);

  // Both numbers have to be there, and a negative one is allowed.
  EXPECT_EQ(readPoint("720,-5"), (Point{720, -5}));
  for (const char* text : {"", "720", "720,", ",5", "a,b"}) EXPECT_FALSE(readPoint(text)) << text;
}

using PlayerWalk = ByEachInput<VideoTest>;
INSTANTIATE_FOR_EACH_INPUT(PlayerWalk);

// One visit from the first picture to leaving the screen. The player writes likes and views into
// the list that the caller passed, so the opener sees the new numbers without asking the service.
TEST_P(PlayerWalk, PausesLikesCommentsAndGoesOn) {
  const ShortVideos list = videos(2);
  // A copy, not a reference, for the entry itself is changed by the player.
  const auto before = list->front();
  screens::playShortVideos(list, 0);
  ASSERT_TRUE(plays());
  ASSERT_TRUE(waitForText("来了来了"));
  client.run(2);
  lookAt("playing");

  ASSERT_TRUE(choose(tr("short_video_pause_lab")));
  // Pausing asks for an advertisement. Its request is awaited and settled first, so that the like
  // below does not meet a screen that is still changing.
  ASSERT_TRUE(waitForRequest(std::string(Global::WEB_M_AD) + "/ad_show"));
  settle();
  EXPECT_FALSE(player()->isPlaying());
  ASSERT_TRUE(choose(tr("short_video_support_lab")));
  ASSERT_TRUE(waitForText(tr("short_video_cancel_support_lab")));
  EXPECT_EQ(list->front().get_inner_thumb_up(), before.get_inner_thumb_up() + 1);
  EXPECT_EQ(list->front().get_inner_played_time(), before.get_inner_played_time() + 1);
  settle();

  ASSERT_TRUE(choose(tr("short_video_next_lab")));
  ASSERT_TRUE(plays());
  EXPECT_TRUE(shows(list->back().get_video_name()));
  // The like belonged to the first video, so the second offers it again.
  EXPECT_TRUE(shows(tr("short_video_support_lab")));

  ASSERT_TRUE(choose(tr("short_video_sendcomment_lab")));
  ASSERT_TRUE(waitFor<SendDanmuDialog>());
  EXPECT_FALSE(player()->isPlaying());
  lookAt("comment");
  client.find<TextInput>()->setText("a&b 好");
  ASSERT_TRUE(choose(tr("common_submit")));
  ASSERT_TRUE(plays());
  // The & must arrive as part of the text and not end the parameter. The message is sent with a
  // space at its end, which the shown comment does not need.
  EXPECT_EQ(lastRequest("video/up_danmaku").text("msg"), "a&b 好 ");
  EXPECT_TRUE(shows("a&b 好"));

  back();
  EXPECT_FALSE(client.find<PlayGameShortVideoScene>());
  EXPECT_FALSE(shows("a&b 好"));
}

TEST_P(PlayerWalk, SharesListsCommentsAndReportsOnce) {
  screens::playShortVideos(videos(1), 0);
  // Runs through one dialog: it comes, the video pauses, back closes it, the video goes on. The
  // order of the operands is the order of the steps, and the first that fails ends the check.
  const auto closes = [this] { return waitFor<Dialog>() && !player()->isPlaying() && (back(), plays()); };
  ASSERT_TRUE(plays() && choose(tr("short_video_share_lab")));
  ASSERT_TRUE(closes());
  ASSERT_TRUE(choose(tr("short_video_moreoption_lab")) && choose(tr("gamevideo_moreoption_dialog_comment_lab")));
  ASSERT_TRUE(waitForText("再看一遍"));
  settle();
  lookAt("comments");
  // Announces the choice to delete comment 7, the one with the text "再看一遍".
  emit(events::del_danmaku, 7);
  ASSERT_TRUE(waitForText("弹幕已删除") && closes());

  ASSERT_TRUE(choose(tr("short_video_moreoption_lab")) && choose(tr("gamevideo_moreoption_dialog_reportvideo_lab")));
  lookAt("report");
  ASSERT_TRUE(choose("含有广告") && choose(tr("common_submit")) && waitForRequest("video/complain_video") && plays());
  // The second attempt for the same video must get the hint instead of the list of reasons.
  ASSERT_TRUE(choose(tr("short_video_moreoption_lab")) && choose(tr("gamevideo_moreoption_dialog_reportvideo_lab")));
  EXPECT_TRUE(waitForText(tr("gamevideo_notreport_tips")));
}

// The first request for the reasons is cut off, yet the list has to appear. In the second half the
// deletion happens but its answer is lost, so the comments must be read again when they are next
// opened.
TEST_F(VideoTest, WhatGotNoAnswerIsAskedForAgain) {
  client.web.spoilNext("video/get_all_complain_reason", demo::Fault::HangUp);
  screens::playShortVideos(videos(1), 0);
  ASSERT_TRUE(plays() && choose(tr("short_video_moreoption_lab")));
  ASSERT_TRUE(choose(tr("gamevideo_moreoption_dialog_reportvideo_lab")) && waitForText("含有广告"));
  settle();
  back();

  // Waits for "求带！", another comment than the deleted one. Without that, the final check for a
  // missing text would also pass on a list that has not arrived.
  const auto listComments = [this] {
    return choose(tr("short_video_moreoption_lab")) && choose(tr("gamevideo_moreoption_dialog_comment_lab")) &&
           waitForText("求带！");
  };
  ASSERT_TRUE(plays() && listComments());
  settle();
  client.web.spoilNext("video/del_danmaku", demo::Fault::LoseAnswer);
  emit(events::del_danmaku, 7);
  settle();
  back();
  ASSERT_TRUE(plays() && listComments());
  EXPECT_FALSE(shows("再看一遍")) << "the deleted one";
}

// The first tap only puts away the introduction and clears its flag; pausing needs another one.
TEST_F(VideoTest, SwipesAndTriggersSeekAndTheEndPanelReplays) {
  UserProfile::setFirestEnterPlayVideoSceneDialog(true);
  screens::playShortVideos(videos(1), 0);
  ASSERT_TRUE(plays());
  lookAt("first-use");
  client.tap({960, 300});
  EXPECT_FALSE(UserProfile::isFirestEnterPlayVideoSceneDialog());

  client.tap({800, 400});  // pauses
  const int position = player()->getCurrentTime();
  // 90 wide is too short to count as a swipe and leaves the position alone. The next one is 200
  // wide and moves by 9500, or to the end if that is nearer.
  client.drag({500, 400}, {590, 400});
  EXPECT_EQ(player()->getCurrentTime(), position);
  client.drag({500, 400}, {700, 400});
  EXPECT_EQ(player()->getCurrentTime(), std::min(position + 9500, player()->getDuration()));
  client.pad(AXIS_LEFT_TRIGGER);
  EXPECT_LT(player()->getCurrentTime(), position + 9500);
  EXPECT_FALSE(player()->isPlaying());

  // Jumps close to the end and lets the video run out, so that the end panel comes by itself.
  player()->seekTo(22'000);
  client.tap({800, 400});
  ASSERT_TRUE(waitFor<GameShortVideoMasterInfoLayout>());
  lookAt("end");
  // The event for the advertisement must not take the end panel away.
  emit(events::ad_show, 0);
  settle();
  ASSERT_TRUE(client.find<VideoEndLayout>());
  client.tap({200, 400});
  ASSERT_TRUE(plays());
  EXPECT_FALSE(client.find<VideoEndLayout>());
  // A replay starts from the beginning; going on from the place sought above would show more than
  // 22'000.
  EXPECT_LT(player()->getCurrentTime(), 20'000);
}

// Stars and token are set on a copy of the first fighter, which therefore has to be put back into
// the battle before it is played.
TEST_F(VideoTest, ABattleShowsItsFightersAndTheWinner) {
  auto battle = client.web.withState([](demo::State& state) { return demo::battleVideo(1003, state, 200003); });
  auto first = battle.get_p1_account_info();
  first.set_star_level(3);
  first.set_use_token(1);
  battle.set_p1_account_info(first);
  screens::playArenaVideos({battle}, 0, "游戏", VE_ACCOUNT);
  ASSERT_TRUE(plays());
  EXPECT_TRUE(shows(tr("my_arena_video_author") + first.get_nickname()));
  lookAt("battle");
  player()->seekTo(23'000);
  ASSERT_TRUE(waitFor<ArenaVideoEndLayout>());
  lookAt("battle-end");
}

// The cut-off request must leave the dialog open with its text. The second submit sends the same
// text without typing and closes the dialog.
TEST_F(VideoTest, ACommentThatCouldNotBeSentStaysInItsField) {
  screens::playShortVideos(videos(1), 0);
  ASSERT_TRUE(plays() && choose(tr("short_video_sendcomment_lab")) && waitFor<SendDanmuDialog>());
  client.find<TextInput>()->setText("写了很久");
  client.web.spoilNext("video/up_danmaku", demo::Fault::HangUp);
  ASSERT_TRUE(choose(tr("common_submit")) && waitForRequest("video/up_danmaku"));
  settle();
  ASSERT_TRUE(client.find<SendDanmuDialog>());
  EXPECT_EQ(client.find<TextInput>()->getText(), "写了很久");
  ASSERT_TRUE(choose(tr("common_submit")));
  EXPECT_TRUE(waitFor([this] { return !client.find<SendDanmuDialog>(); }));
}

// The service refuses the like because it exists already. The player must then ask about the video
// again and show the like as given.
TEST_F(VideoTest, ALikeThatAnotherDeviceHasGivenShowsAfterTheRefusal) {
  screens::playShortVideos(videos(1), 0);
  ASSERT_TRUE(plays());
  client.web.refuseNext("video/thumb_up_video", 5, "已经点过赞");
  client.web.tamperNext("video/look_a_video", [](std::string reply) {
    const std::string liked = R"("is_thumb_today":)";
    // Overwrites the single character after the key with 1. The key has to be in the reply, and
    // its value must be one digit long.
    return reply.replace(reply.find(liked), liked.size() + 1, liked + "1");
  });
  ASSERT_TRUE(choose(tr("short_video_support_lab")));
  ASSERT_TRUE(waitForText(tr("short_video_cancel_support_lab")));
  // The button has just changed its meaning from like to take back. A press so soon after is taken
  // for a repeated like and must not send the opposite request.
  client.run(0.5);
  client.tap(client.findByText(tr("short_video_cancel_support_lab")));
  settle();
  EXPECT_EQ(client.web.count("video/cancel_thumb_up_video"), 0) << "an impatient press";
}

// A switch value of 1 means that the comments are off, as the empty picture afterwards shows. The
// run of 1.1 gives a comment time to appear if it were still going to.
TEST_F(VideoTest, OptionsSwitchTheCommentsOffAndPlayingGoesOnAfterAnotherScreen) {
  screens::playShortVideos(videos(1), 0);
  ASSERT_TRUE(waitForText("来了来了"));
  ASSERT_TRUE(choose(tr("short_video_moreoption_lab")));
  lookAt("options");
  ASSERT_TRUE(choose(tr("gamevideo_moreoption_dialog_switchdanmu_lab_win")));
  EXPECT_EQ(UserProfile::getDanmuSwitch(), 1);
  back();
  ASSERT_TRUE(plays());
  client.run(1.1);
  EXPECT_FALSE(shows("来了来了"));

  // Another screen on top pauses the video; coming back must resume it at this position and not
  // begin anew.
  const int position = player()->getCurrentTime();
  screens::openVideoCenter("");
  settle();
  back();
  ASSERT_TRUE(plays());
  EXPECT_GE(player()->getCurrentTime(), position);
}

// The second round opens another screen from the chat. A single back() has to lead straight to the
// playing video in both rounds.
TEST_F(VideoTest, AVideoStandsStillForTheChatAlsoWhenThatLeadsElsewhere) {
  screens::playShortVideos(videos(1), 0);
  ASSERT_TRUE(plays());
  for (const bool leadsElsewhere : {false, true}) {
    screens::showChat();
    ASSERT_TRUE(waitFor<Dialog>());
    client.run(0.5);
    EXPECT_FALSE(player()->isPlaying());
    const int position = player()->getCurrentTime();
    if (leadsElsewhere) screens::openVideoCenter(""), settle();
    back();
    ASSERT_TRUE(plays());
    EXPECT_GE(player()->getCurrentTime(), position);
  }
}

// The chat opens before the service has said where the video is. The address must be accepted
// meanwhile, but playing has to wait until the chat is closed.
TEST_F(VideoTest, AVideoThatComesBelowTheChatBeginsAfterIt) {
  client.web.spoilNext("video/look_a_video", demo::Fault::Late);
  screens::playShortVideos(videos(1), 0);
  ASSERT_TRUE(waitForRequest("video/look_a_video") && waitFor([this] { return player(); }));
  screens::showChat();
  client.run(0.1);
  client.web.endFaults();
  // An address in the player is the sign that the late answer has been dealt with; checking
  // earlier would prove nothing.
  ASSERT_TRUE(waitFor([this] { return !player()->getURL().empty(); }));
  client.run(0.5);
  EXPECT_FALSE(player()->isPlaying());
  back();
  EXPECT_TRUE(plays());
}

TEST_F(VideoTest, AVideoThatLoadsIsNotStoppedByAPressAndAfterAFailureBeginsWithItsComments) {
  // Cuts off the server's own address and then the query, as faults are set by path alone. Without
  // a question mark, find() gives npos and substr() keeps the whole.
  const std::string address = video(1).get_video_url().substr(client.web.url().size());
  const std::string file = address.substr(0, address.find('?'));
  client.web.spoilNext(file, demo::Fault::Late);
  screens::playShortVideos(videos(1), 0);
  ASSERT_TRUE(waitForRequest(file));
  client.tap({800, 400});
  client.web.endFaults();
  ASSERT_TRUE(plays());

  // Seeks forward first, so that the comment awaited at the end can only come if the comments
  // start over together with the video.
  client.pad(AXIS_RIGHT_TRIGGER);
  client.run(2);
  player()->stop();  // as when its address fails
  ASSERT_TRUE(waitForText(tr("gamevide_download_fail")));
  client.web.spoilNext(file, demo::Fault::Late);
  client.tap({800, 400});
  EXPECT_TRUE(shows(tr("gamevideo_loading_tips")));
  // The tap before has started the loading; this one comes too early and must not cancel it.
  client.tap({800, 400});
  client.web.endFaults();
  ASSERT_TRUE(plays());
  EXPECT_TRUE(waitForText("来了来了"));
}

// The list arrives while another screen is on top. It must not open there, but has to be shown as
// soon as its own screen is back.
TEST_F(VideoTest, ALateListOfCommentsOpensOnItsOwnScreen) {
  screens::playShortVideos(videos(1), 0);
  ASSERT_TRUE(plays());
  client.web.spoilNext("video/danmaku_list", demo::Fault::Late);
  ASSERT_TRUE(choose(tr("short_video_moreoption_lab")) && choose(tr("gamevideo_moreoption_dialog_comment_lab")));
  ASSERT_TRUE(waitForRequest("video/danmaku_list"));
  Director::getInstance().pushScene(make<NorvaScene>());
  client.run();
  client.web.endFaults();
  client.runUntil([] { return false; }, 0.3);
  EXPECT_FALSE(shows("再看一遍"));
  Director::getInstance().popScene();
  EXPECT_TRUE(waitForText("再看一遍"));
}

// A refused view does not start the video by itself, though the play button still does. The rest
// goes through further answers for the following videos: refused again, unreadable twice, and
// refused without a reason.
TEST_F(VideoTest, ARefusedViewSaysWhyAndThePlayButtonStillStarts) {
  client.web.refuseNext("video/look_a_video", 5, "视频已下架");
  screens::playShortVideos(videos(1), 0);
  ASSERT_TRUE(waitForText("视频已下架"));
  settle();
  EXPECT_FALSE(player()->isPlaying());
  ASSERT_TRUE(choose(tr("short_video_play_lab")));
  EXPECT_TRUE(plays());
  ASSERT_TRUE(choose(tr("short_video_moreoption_lab")) && choose(tr("gamevideo_moreoption_dialog_reportvideo_lab")));
  EXPECT_TRUE(waitForText("含有广告")) << "nobody has said that it was reported";
  settle();
  back();

  client.web.refuseNext("video/look_a_video", 5, "视频已下架");
  ASSERT_TRUE(choose(tr("short_video_next_lab")) && waitForText("视频已下架"));
  client.web.spoilNext("video/look_a_video", demo::Fault::Nonsense);
  ASSERT_TRUE(choose(tr("short_video_next_lab")));
  // Time for the old message to go. It may not come back with an unreadable answer, which carries
  // no message of its own.
  client.run(5);
  client.web.spoilNext("video/look_a_video", demo::Fault::Nonsense);
  ASSERT_TRUE(choose(tr("short_video_next_lab")));
  client.run(5);
  EXPECT_FALSE(shows("视频已下架")) << "of the last video";
  // With an empty reason the player has to put together a text from the code 5.
  client.web.refuseNext("video/look_a_video", 5, "");
  ASSERT_TRUE(choose(tr("short_video_next_lab")));
  EXPECT_TRUE(waitForText(sf(tr("common_refused"), 5)));

  // Unreadable comments must not hold the video back: the hint for loading goes away, and a tap
  // starts it.
  client.web.spoilNext("video/danmaku", demo::Fault::Nonsense);
  ASSERT_TRUE(choose(tr("short_video_next_lab")));
  settle();
  EXPECT_FALSE(shows(tr("gamevideo_loading_tips"))) << "for ever";
  client.tap({800, 400});
  EXPECT_TRUE(plays());
}

// The first three addresses are bad in different ways: nothing there, text instead of a video, and
// only the first tenth of one. After each the player must stand still, drop the hint for loading
// and accept the button for the next; the fourth video is left as it was and plays.
TEST_F(VideoTest, VideosThatAreMissingCutOffOrNoneLeaveThePlayerUsable) {
  const std::string whole = videoFile();
  const ShortVideos list = videos(4);
  (*list)[0].set_video_url(client.web.url() + "/videos/none.mp4");
  (*list)[1].set_video_url(served("/text.mp4", "<html>"));
  (*list)[2].set_video_url(served("/cut.mp4", whole.substr(0, whole.size() / 10)));
  screens::playShortVideos(list, 0);
  for (int bad = 0; bad < 3; ++bad) {
    // The address is compared too, since a player that is not playing could still be the one that
    // stopped at the entry before.
    ASSERT_TRUE(waitFor(
        [&] { return player() && player()->getURL() == (*list)[bad].get_video_url() && !player()->isPlaying(); }));
    settle();
    EXPECT_FALSE(shows(tr("gamevideo_loading_tips"))) << bad;
    ASSERT_TRUE(choose(tr("short_video_next_lab")));
  }
  EXPECT_TRUE(plays());
}

// The video starts from the first part of the file and then runs dry. It has to show the hint,
// keep its position, and go on from there when data comes again.
TEST_F(VideoTest, AVideoThatWaitsForTheLineSaysSoAndGoesOnWhereItWas) {
  const std::string whole = videoFile();
  // Read by the server's handler while the test changes it, hence atomic. It and the file are
  // declared before the server, which refers to both and so must be destroyed first.
  std::atomic<bool> isSlow = true;
  // Each answer breaks off after a third of the file.
  const LocalServer line([&](const LocalServer::Request& request) -> LocalServer::Reply {
    // With a file of 900, the first request from 0 is answered at once with 300 bytes, and the one
    // from 300 lies beyond 225 and waits. The wait ends when isSlow is cleared, or after 1500
    // times 10 ms, about 15 seconds, so that a failed test cannot hang.
    for (int i = 0; i < 1500 && isSlow && request.from > whole.size() / 4; ++i)
      std::this_thread::sleep_for(std::chrono::milliseconds(10));
    // The headers promise everything up to the end of the file although only a third follows, so
    // the player has to ask again from where the answer broke off.
    return {.body = whole.substr(request.from, whole.size() / 3),
            .status = 206,
            .headers = {{"Content-Range", sf("bytes %d-%d/%d", request.from, whole.size() - 1, whole.size())},
                        {"Content-Length", std::to_string(whole.size() - request.from)},
                        {"Connection", "close"}}};
  });
  const ShortVideos list = videos(1);
  list->front().set_video_url(line.url() + "/slow.mp4");
  screens::playShortVideos(list, 0);
  ASSERT_TRUE(plays());
  ASSERT_TRUE(waitForText(tr("gamevideo_loading_tips")));
  lookAt("waits");
  const int position = player()->getCurrentTime();
  // Opening and closing a dialog during the wait must change neither the position nor the wish to
  // play.
  ASSERT_TRUE(position > 0 && choose(tr("short_video_moreoption_lab")));
  back();
  EXPECT_TRUE(player()->isPlaying());
  EXPECT_EQ(player()->getCurrentTime(), position);
  ASSERT_TRUE(waitForText(tr("gamevideo_loading_tips")));
  isSlow = false;
  EXPECT_TRUE(waitFor([&] { return player()->getCurrentTime() > position + 2000; }));
  EXPECT_FALSE(shows(tr("gamevideo_loading_tips")));
}

// Looks for threads and nodes that are left behind with each change of video.
TEST_F(VideoTest, FiftyVideosInTurnLeaveThreadsAndNodesAsTheyWere) {
  // Linux keeps one directory entry here for each thread of the process.
  const auto threads = [] { return std::distance(std::filesystem::directory_iterator("/proc/self/task"), {}); };
  // Counts the nodes of the running scene except those of type Text.
  const auto nodes = [] {
    int count = 0;
    FindAllNodeWithNode(
        Director::getInstance().getRunningScene(), [&](Node* node) { count += !dynamic_cast<Text*>(node); }, true);
    return count;
  };
  const auto playNext = [this] {
    client.findByText(tr("short_video_next_lab"))->click();
    return plays();
  };
  screens::playShortVideos(videos(3), 0);
  // One change of video comes before the first count, so that whatever is created on that occasion
  // is already included.
  ASSERT_TRUE(plays() && playNext());
  const auto threadsBefore = threads();
  const int nodesBefore = nodes();
  for (int turn = 0; turn < 50; ++turn) ASSERT_TRUE(playNext());
  // Waits, as old players may need a moment to go. Two more threads are tolerated, but no more
  // nodes; a single one lost per turn would give 50 too many.
  EXPECT_TRUE(waitFor([&] { return threads() <= threadsBefore + 2 && nodes() <= nodesBefore; }))
      << threads() << " threads of " << threadsBefore << ", " << nodes() << " nodes of " << nodesBefore;
}

}  // namespace
