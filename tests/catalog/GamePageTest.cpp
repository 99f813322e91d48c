/*
 * Plays through the page of a game against the demo service: pictures, trailer, comments, players,
 * favourites, idle play, premium settings and invitations. openPage() opens a page and waits for
 * its rank request. The tests then change the service's state, or refuse, delay, lose or rewrite
 * coming answers, and compare what the page shows with the requests the service has counted. These
 * counts run on through a test, so an expected number includes the requests of every earlier step.
 * Screens outside the page are replaced by functions that note what they were called with. Tests
 * of GamePageByTest run once for each kind of input.
 */
#include <regex>

#include "CatalogTest.h"
#include "catalog/detail/GameDetailButtons.h"
#include "catalog/detail/GameSetting900PDialog.h"
#include "catalog/detail/comments/GameDeatilCommentSendOrModifyDialog.h"
#include "catalog/detail/comments/GameDetailCommentItem.h"
#include "catalog/detail/info/GameDetailPicLoopDisplayLayout.h"
#include "catalog/detail/info/GamePicDialog.h"
#include "catalog/detail/players/GameDetailLastPlayDialog.h"
#include "catalog/detail/players/GameDetailRankDialog.h"
#include "catalog/detail/together/GameLanPlayListItem.h"
#include "catalog/detail/together/GameLanTipsLoopLayout.h"
#include "catalog/detail/together/LanPlayPopup.h"
#include "catalog/detail/videos/GameDetailShortVideoScene.h"
#include "catalog/detail/videos/GameDetailVideoListItemLayout.h"
#include "catalog/games/GameListScene.h"
#include "core/ChatLists.h"
#include "core/NumberedActions.h"
#include "core/entries/Catalog.h"
#include "core/entries/Launch.h"
#include "core/entries/Settings.h"
#include "core/entries/Social.h"
#include "core/entries/Tasks.h"
#include "core/entries/Video.h"
#include "core/events/Catalog.h"
#include "core/events/Social.h"
#include "core/events/Tasks.h"
#include "core/screen/NorvaScene.h"
#include "core/user/MyUser.h"
#include "core/user/UserProfile.h"
#include "demo/world/Players.h"
#include "demo/world/Videos.h"
#include "support/EarlyPress.h"
#include "ui/controls/TextInput.h"
#include "ui/list/PagedGrid.h"

namespace {

constexpr char comments[] = "GameList/get_game_comment_by_detail", publish[] = "GameList/publish_comment";
constexpr Point rightColumn{1600, 500};

class GamePageTest : public CatalogTest {
 protected:
  GameDetailPicLoopDisplayLayout* carousel() const { return client.find<GameDetailPicLoopDisplayLayout>(); }
  /// The one that has such items.
  template <class Item>
  PagedGrid* gridOf() const {
    // Starts from the first such item on the screen and climbs to the grid around it, so an item
    // has to be there already; callers wait for one first.
    return GetParentWithType<PagedGrid>(client.find<Item>());
  }
  // Adds to what the field already holds: "!" after "好玩 a&b=c" is later sent as "好玩 a&b=c!". The
  // keyboard is closed and given a moment to go, so that the next choice meets the dialog again.
  void write(const std::string& text) {
    ASSERT_TRUE(choose(waitFor<TextInput>()));
    client.type(text);
    client.find<TextInput>()->closeKeyboard();
    client.run(0.3);
  }
};

using GamePageByTest = ByEachInput<GamePageTest>;
INSTANTIATE_FOR_EACH_INPUT(GamePageByTest);

TEST_P(GamePageByTest, LeadsFromTheListThroughPicturesTrailerAndPlayers) {
  ASSERT_TRUE(open(19));
  ASSERT_TRUE(choose("灰塔守夜人"));
  ASSERT_TRUE(waitForText(tr("gameinfo_rank_more_lab")));
  lookAt("page");

  // Entry 0 opens what the other entries select. Entry 1 is the trailer, so entry 3 is the second
  // picture, and the dialog, which counts pictures alone, says 2 of 4.
  const std::vector<Widget*> entries = carousel()->GetAllWidget();
  ASSERT_TRUE(choose(entries[3]));
  ASSERT_TRUE(choose(entries[0]));
  ASSERT_TRUE(shows("2 / 4"));
  lookAt("picture");
  // One step more than there are pictures left: 2, 3, 4, and then it stays at 4 instead of going
  // round to 1.
  press(Press::right, 3);
  EXPECT_TRUE(shows("4 / 4"));
  by == By::touch ? client.tap(Point{960, 540}) : press(Press::back);
  EXPECT_TRUE(waitUntilGone<GamePicDialog>());

  ASSERT_TRUE(choose(entries[1]));
  ASSERT_TRUE(choose(entries[0]));
  ASSERT_TRUE(waitForText("00:24"));
  lookAt("trailer");
  press(Press::back);
  settle();
  EXPECT_EQ(client.web.count(record), 1) << "a trailer changes nothing";

  int profile = 0;
  replace(screens::openProfile, [&](int account) { profile = account; });
  ASSERT_TRUE(choose(tr("gameinfo_lastplay_btn_title")));
  ASSERT_TRUE(waitFor<GameDetailLastPlayDialog>());
  lookAt("players");
  ASSERT_TRUE(choose(demo::somePlayer(6).nickname));
  EXPECT_EQ(profile, demo::somePlayer(6).id);
  // Choosing a player also closes the dialog, so that it is not in the way at the return.
  EXPECT_FALSE(client.find<GameDetailLastPlayDialog>());

  ASSERT_TRUE(reach(client.findByText(tr("gameinfo_rank_more_lab")), rightColumn));
  lookAt("ranks");
  EXPECT_FALSE(shows(demo::somePlayer(12).nickname)) << "ten at most";
  ASSERT_TRUE(choose(demo::somePlayer(11).nickname));
  EXPECT_EQ(profile, demo::somePlayer(11).id);
  lookAt("page-scrolled");
}

TEST_P(GamePageByTest, ACommentIsWrittenChangedAndDeleted) {
  ASSERT_TRUE(openPage(1));
  ASSERT_TRUE(choose(tr("game_comment_with_player_title")));
  ASSERT_TRUE(waitFor<GameDetailCommentItem>());
  lookAt("comments");
  // Waits for the page to come to rest first, because the dialog before may still be closing when
  // its request has been counted.
  const auto openDialog = [&] {
    settle();
    return choose(tr("gameinfo_send_or_modify_comment")) && waitFor<GameDeatilCommentSendOrModifyDialog>();
  };
  const auto sent = [&] {
    return std::pair(lastRequest(publish).text("action"), lastRequest(publish).text("content"));
  };

  ASSERT_TRUE(openDialog());
  // Blanks and line breaks alone count as nothing written, so no request may go out.
  client.find<TextInput>()->setText(" \n ");
  ASSERT_TRUE(choose(tr("gameinfo_send_comment_lab")));
  EXPECT_EQ(client.web.count(publish), 0) << "nothing was written";
  client.find<TextInput>()->setText("");
  // The characters & and = separate the fields of a form, so they show whether the text is encoded
  // on its way.
  write("好玩 a&b=c");
  lookAt("comment-new");
  ASSERT_TRUE(choose(tr("gameinfo_send_comment_lab")));
  // The tab has read the comments once, the dialog reads them when it opens, and the page reads
  // them after the change: 1 + 1 + 1. Each further round of dialog and change adds two, hence 5
  // and 7 below.
  ASSERT_TRUE(waitForRequest(comments, 3));
  EXPECT_EQ(sent(), std::pair(std::string("new"), std::string("好玩 a&b=c")));

  ASSERT_TRUE(openDialog());
  write("!");
  lookAt("comment-change");
  ASSERT_TRUE(choose(tr("gameinfo_update_comment_lab")));
  ASSERT_TRUE(waitForRequest(comments, 5));
  EXPECT_EQ(sent(), std::pair(std::string("update"), std::string("好玩 a&b=c!")));

  ASSERT_TRUE(openDialog());
  ASSERT_TRUE(choose(tr("gameinfo_del_comment_lab")));
  ASSERT_TRUE(waitForRequest(comments, 7));
  EXPECT_EQ(sent().first, "del");
  ASSERT_TRUE(openDialog());
  // With the comment gone the dialog offers to send a new one, not to change the old.
  EXPECT_TRUE(shows(tr("gameinfo_send_comment_lab")));
}

TEST_F(GamePageTest, ATrailerThatCantPlaySaysSoAndCanBeTriedAgain) {
  by = By::keys;
  ASSERT_TRUE(loggedIn());
  const std::string trailer =
      client.web.withState([](demo::State& state) { return demo::videoUrl(demo::videoId(1, 0), state); });
  const size_t host = client.web.url().size();
  // Cuts off the host and the query, because faults are laid on a path.
  const std::string file = trailer.substr(host, trailer.find('?') - host);
  // More failures than one, so that further tries of the player fail too, until endFaults() clears
  // the rest.
  for (int i = 0; i < 20; ++i) client.web.spoilNext(file, demo::Fault::HangUp);
  openScreen<GameDetailShortVideoScene>(trailer);
  ASSERT_TRUE(waitForText(tr("gamevide_download_fail")));
  lookAt("no-trailer");
  client.web.endFaults();
  press(Press::enter);
  // The duration is known once the file has been opened, so it tells that the second try got
  // through.
  ASSERT_TRUE(waitFor([this] { return client.find<VideoPlayer>()->getDuration() > 0; }));
  EXPECT_FALSE(shows(tr("gamevide_download_fail")));

  screens::showChat();
  ASSERT_TRUE(waitFor<Dialog>());
  client.run(0.1);
  // A dialog above the trailer pauses it, and closing the dialog lets it go on without a key for
  // that.
  EXPECT_FALSE(client.find<VideoPlayer>()->isPlaying());
  press(Press::back);
  client.run(0.1);
  EXPECT_TRUE(client.find<VideoPlayer>()->isPlaying());
}

TEST_F(GamePageTest, CommentsThatDidNotComeAreAskedForWhenTheyShowNext) {
  client.web.refuseNext(comments, 1, "busy");
  ASSERT_TRUE(openPage(1));
  ASSERT_TRUE(choose(tr("game_comment_with_player_title")));
  ASSERT_TRUE(waitForRequest(comments));
  settle();
  // Leaving the tab and coming back is all it takes: the refused request left no comments, so the
  // tab asks again.
  ASSERT_TRUE(choose(tr("gameinfo_intro_lab")));
  ASSERT_TRUE(choose(tr("game_comment_with_player_title")));
  EXPECT_TRUE(waitFor<GameDetailCommentItem>());
}

TEST_F(GamePageTest, AListThatComesWithTheSecondTryIsNotAskedForAnewAndKnowsItsGame) {
  constexpr char videos[] = "video/share_video_list_by_game_id";
  ASSERT_TRUE(openPage(1));
  // The first parameter is a null pointer that is not used; it carries the type of the items into
  // the lambda. pages is the number of requests that are to succeed.
  const auto check = [&]<class Item>(Item*, const std::string& tab, const char* request, int pages) {
    client.web.refuseNext(request, 1, "busy");
    ASSERT_TRUE(choose(tab) && choose(tr("common_retry")) && waitFor<Item>());
    ASSERT_TRUE(choose(tr("gameinfo_intro_lab")) && choose(tab));
    gridOf<Item>()->getTable()->jumpToBottom();
    settle();
    // The refused request and the pages. Changing the tab and back adds none, and neither does the
    // jump to the bottom when the list has no further page, as with the videos.
    EXPECT_EQ(client.web.count(request), 1 + pages);
    // The second try and the pages after it must still name the game, not just the first request.
    EXPECT_EQ(lastRequest(request).text("game_id"), "1");
  };
  check(static_cast<GameDetailVideoListItemLayout*>(nullptr), tr("short_video_lab"), videos, 1);
  check(static_cast<GameDetailCommentItem*>(nullptr), tr("game_comment_with_player_title"), comments, 2);
  ASSERT_TRUE(choose(tr("gameinfo_send_or_modify_comment")));
  write("好玩");
  ASSERT_TRUE(choose(tr("gameinfo_send_comment_lab")) && waitForRequest(publish));
  EXPECT_EQ(lastRequest(publish).text("game_id"), "1");
}

TEST_F(GamePageTest, OfTwoReadingsOfTheRecordTheNewerOneStays) {
  ASSERT_TRUE(openPage(1));
  // Holds back the answer to the next reading, which is the second, until endFaults().
  client.web.spoilNext(record, demo::Fault::Late);
  // Covering the page and uncovering it makes it read its record again.
  const auto comeBack = [this](int readings) {
    Director::getInstance().pushScene(make<NorvaScene>());
    client.run(0.1);
    Director::getInstance().popScene();
    return waitForRequest(record, readings);
  };
  ASSERT_TRUE(comeBack(2));
  changeRecords([](GameRecord& game) { game.set_game_name("新的"); });
  ASSERT_TRUE(comeBack(3) && waitForText("新的"));
  const int before = client.web.count(ranks);
  // Now the second answer arrives, after the third. It still has the old name and must be dropped:
  // it may neither bring that name back nor set off a new rank request.
  client.web.endFaults();
  settle();
  EXPECT_EQ(client.web.count(ranks), before);
  EXPECT_TRUE(shows("新的"));
}

TEST_F(GamePageTest, ATileWithoutAPictureStillOpensWhatItIsFor) {
  changeRecords([](GameRecord& game) {
    // Action 19 leads to the game list, here without a category. The tile gets no picture, and has
    // to work all the same.
    game.get_game_action().emplace_back().set_type(19);
    game.get_game_action().back().set_param("{}");
  });
  ASSERT_TRUE(openPage(1));
  ASSERT_TRUE(choose(carousel()));
  EXPECT_TRUE(client.find<GameListScene>());
}

TEST_F(GamePageTest, APageOfNoGameIsEmpty) {
  // Uses open(), since openPage() would wait for the ranks of a game that does not exist.
  ASSERT_TRUE(open(1, R"({"game_id":0})"));
  EXPECT_TRUE(shows(tr("list_empty_tips")));
}

TEST_P(GamePageByTest, AVideoOpensTheWholeListAndGetsTheFocusBack) {
  ASSERT_TRUE(openPage(1));
  ShortVideos played;
  int index = -1;
  replace(screens::playShortVideos, [&](ShortVideos videos, int first) {
    played = videos, index = first;
    // Covers the page as the real screen would, so that the return can be tested.
    Director::getInstance().pushScene(make<NorvaScene>());
  });
  ASSERT_TRUE(choose(tr("short_video_lab")));
  ASSERT_TRUE(waitFor<GameDetailVideoListItemLayout>());
  lookAt("videos");
  Widget* fifth = gridOf<GameDetailVideoListItemLayout>()->getItem(4);
  ASSERT_TRUE(choose(fifth));
  ASSERT_EQ(index, 4);
  // The player gets the whole list and the position in it, not just the chosen video.
  EXPECT_GT(played->size(), 4u);
  Director::getInstance().popScene();
  settle();
  // The very same widget, so the list was neither rebuilt nor scrolled back to its beginning.
  EXPECT_EQ(FocusManager::GetFocusWidget(), fifth);
}

TEST_P(GamePageByTest, EverySectionCanBeReached) {
  ASSERT_TRUE(openPage(7));
  lookAt("rich");
  std::string searched;
  replace(screens::searchFor, [&](const std::string& tag) { searched = tag; });
  ASSERT_TRUE(choose(tr("gameinfo_mark_btn_title")));
  lookAt("tags");
  ASSERT_TRUE(choose("狩猎"));
  EXPECT_EQ(searched, "狩猎");
  // Both this and the shop button may lie below the visible part. By touch the wheel turned at
  // this point brings them up; with the other inputs the focus does it.
  ASSERT_TRUE(reach(client.find<GameDetailTipsBtn>(), {900, 200}));
  if (by != By::touch) press(Press::up);  // onto the text
  lookAt("notes");
  ASSERT_TRUE(shows(tr("gameinfo_special_tips_lab")));
  press(Press::back);
  ASSERT_TRUE(reach(client.find<GameDetailSteamBtn>(), {900, 200}));
  EXPECT_TRUE(waitFor([] { return runningScreenKind() == ScreenKind::webPage; }));
  press(Press::back);
  settle();
  lookAt("rich-foot");
}

TEST_F(GamePageTest, ShowsOnlyWhatTheGameHas) {
  changeRecords([](GameRecord& game) {
    // Takes away recording, saving, the trailer and the style, and then the pictures. The carousel
    // shows the trailer as well as pictures, so both have to go before it disappears.
    game.set_can_record(0), game.set_save_enabled(0), game.set_video_url(""), game.set_game_style("");
    game.get_pics().clear();
  });
  ASSERT_TRUE(openPage(1));
  lookAt("bare");
  EXPECT_FALSE(carousel() || shows(tr("short_video_lab")) || shows(tr("save_scene_title")) ||
               shows(tr("gameinfo_mulit_game_lab")));
  // Pins where the remaining entries stand when the others are missing. A change to the layout has
  // to change 387 here and 940 below as well.
  EXPECT_EQ(client.findByText(tr("gameinfo_favorites_game_lab"))->getParent()->getPosition().y, 387);
  EXPECT_EQ(client.findByText(tr("game_comment_with_player_title"))->getWorldBoundingBox().center().x, 940);
  ASSERT_TRUE(choose(tr("game_comment_with_player_title")));
  EXPECT_TRUE(waitFor<GameDetailCommentItem>());
}

TEST_F(GamePageTest, ATabStaysAsLongAsItsPage) {
  ASSERT_TRUE(openPage(1));
  ASSERT_TRUE(choose(tr("game_comment_with_player_title")) && waitFor<GameDetailCommentItem>());
  // The new name is the sign that the changed record has arrived. Without it the tab might still
  // be there just because the page had not read anything yet.
  changeRecords([](GameRecord& game) { game.set_is_comment(0), game.set_game_name("新的"); });
  Director::getInstance().pushScene(make<NorvaScene>());
  client.run(0.1);
  Director::getInstance().popScene();
  ASSERT_TRUE(waitForText("新的"));
  EXPECT_TRUE(shows(tr("game_comment_with_player_title")));
}

TEST_F(GamePageTest, ALongNameLeavesRoomForWhatStandsBesideIt) {
  std::string name;
  for (int i = 0; i < 60; ++i) name += "长";
  changeRecords([&](GameRecord& game) { game.set_game_name(name); });
  ASSERT_TRUE(openPage(4));
  lookAt("long-name");
  // The label is found by its full text, so the name itself is kept whole and just its box is
  // limited.
  EXPECT_LT(client.findByText(name)->getWorldBoundingBox().right(), 1520);
}

TEST_F(GamePageTest, PicturesAdvanceWhileTheFocusIsElsewhere) {
  by = By::keys;
  ASSERT_TRUE(openPage(1));
  // Tells whether another picture came up by itself. The 3.1 seconds are a little more than the
  // time one picture stays.
  const auto advances = [&] {
    const int before = carousel()->getShownIndex();
    client.run(3.1);
    return carousel()->getShownIndex() != before;
  };
  EXPECT_TRUE(advances());
  ASSERT_TRUE(moveFocusTo(carousel()->GetAllWidget().front()));
  // With the focus on them the pictures stand still, so that the one the user is about to open
  // doesn't change under their hand.
  EXPECT_FALSE(advances());
  press(Press::left);
  EXPECT_TRUE(advances());
}

TEST_F(GamePageTest, TheTrailerSeeksPausesAndBeginsAgain) {
  ASSERT_TRUE(openPage(1));
  ASSERT_TRUE(choose(carousel()->GetAllWidget()[1]));
  ASSERT_TRUE(choose(carousel()));
  ASSERT_TRUE(waitForText("00:24"));
  VideoPlayer* player = client.find<VideoPlayer>();
  // Gives the change of the playing position in milliseconds. While the trailer plays this
  // includes the time the action itself takes, which is why the first check allows 300 and those
  // during the pause 100.
  const auto moves = [&](const std::function<void()>& act) {
    const int before = player->getCurrentTime();
    act();
    return player->getCurrentTime() - before;
  };
  const auto swipe = [&] { client.drag({600, 500}, {900, 500}, 0.05); };
  EXPECT_NEAR(moves(swipe), 5800, 300);
  client.tap({960, 700});
  client.run(0.1);
  ASSERT_FALSE(player->isPlaying());
  // While the trailer is paused a swipe moves nothing, but the triggers still do.
  EXPECT_EQ(moves(swipe), 0);
  EXPECT_NEAR(moves([&] { client.pad(AXIS_RIGHT_TRIGGER); }), 5800, 100);
  // Back goes twice as far as forward. The swipe and the right trigger have brought the position
  // to 11600 or more, so this step is not cut short at the beginning.
  EXPECT_NEAR(moves([&] { client.pad(AXIS_LEFT_TRIGGER); }), -11600, 100);

  // Half a second before the end of the 24 seconds. The tap lets it play out, and the next tap
  // must begin from the start, not stay at the end.
  player->seekTo(23500);
  client.tap({960, 700});
  ASSERT_TRUE(waitFor([&] { return !player->isPlaying(); }));
  settle();
  client.tap({960, 700});
  EXPECT_TRUE(waitFor([&] { return player->isPlaying() && player->getCurrentTime() < 20000; }));
}

TEST_F(GamePageTest, CommentsComePageByPageAndCountLikes) {
  ASSERT_TRUE(openPage(1));
  ptc::CommentEntity clicked;
  // Keeps the comment that was opened, to send it back changed as its own screen would.
  replace(screens::showComment, [&](const ptc::CommentEntity& comment, int) { clicked = comment; });
  ASSERT_TRUE(choose(tr("game_comment_with_player_title")));
  ASSERT_TRUE(waitFor<GameDetailCommentItem>());
  PagedGrid* grid = gridOf<GameDetailCommentItem>();
  ASSERT_TRUE(choose(grid->getItem(0)));
  clicked.set_is_laud(1);
  emit(events::update_comment_list, clicked);
  // The event carries the new flag with the old number, so the item itself has to add the one.
  EXPECT_TRUE(shows(std::to_string(clicked.get_laud_num() + 1)));

  // One jump more than needed: the second request completes the 30 comments, and after the last
  // page another jump may not ask again.
  for (int i = 0; i < 3; ++i) {
    grid->getTable()->jumpToBottom();
    settle();
  }
  EXPECT_TRUE(grid->getItem(29));
  EXPECT_EQ(client.web.count(comments), 2);
}

/// On another device.
static void writeOwnComment(demo::State& state, const std::string& text) {
  // Written straight into the service's state for game 1, so the client learns of it no sooner
  // than it asks.
  ptc::CommentEntity& comment = state.part<demo::GamePages>().ownComments[1];
  comment.set_id(4711);
  comment.set_account_id(state.accountId);
  comment.set_content(text);
}

TEST_F(GamePageTest, WhatTheUserHasWrittenOnThePhoneIsWhatTheyChange) {
  ASSERT_TRUE(openPage(1) && choose(tr("game_comment_with_player_title")) && waitFor<GameDetailCommentItem>());
  // The first round brings a comment the client has not seen, the second a new text for one it
  // has. Both times the dialog has to ask the service instead of relying on the page.
  for (const char* text : {"手机写的", "手机改的"}) {
    settle();
    client.web.withState([text](demo::State& state) { writeOwnComment(state, text); });
    client.tap(client.findByText(tr("gameinfo_send_or_modify_comment")));
    ASSERT_TRUE(outlastsEarlyTap(client, tr("gameinfo_del_comment_lab")));
    EXPECT_EQ(client.find<TextInput>()->getText(), text);
    press(Press::back);
  }
}

TEST_F(GamePageTest, AFirstCommentCanBeBegunAtOnce) {
  ASSERT_TRUE(openPage(1) && choose(tr("game_comment_with_player_title")) && waitFor<GameDetailCommentItem>());
  settle();
  client.tap(client.findByText(tr("gameinfo_send_or_modify_comment")));
  ASSERT_TRUE(client.runUntil([this] { return client.find<TextInput>() != nullptr; }));
  client.run(0.5);
  client.tap(client.find<TextInput>());
  // The attached field is the one that receives what is typed, so it shows that the tap was not
  // lost to the answer that comes in meanwhile.
  EXPECT_TRUE(TextField::getAttached()) << "the user can type";
}

TEST_F(GamePageTest, AfterADeletionTheNextPageLeavesNoCommentOut) {
  // Makes 31 comments with the user's own. Deleting that one moves the others up by one place, so
  // a next page counted from the old length would skip the comment that has moved into the first
  // page.
  client.web.withState([](demo::State& state) { writeOwnComment(state, "我的"); });
  ASSERT_TRUE(openPage(1) && choose(tr("game_comment_with_player_title")) && waitFor<GameDetailCommentItem>());
  PagedGrid* grid = gridOf<GameDetailCommentItem>();
  ASSERT_TRUE(choose(tr("gameinfo_send_or_modify_comment")) && choose(tr("gameinfo_del_comment_lab")));
  ASSERT_TRUE(waitUntilGone<GameDeatilCommentSendOrModifyDialog>());
  for (int i = 0; i < 3; ++i) {
    grid->getTable()->jumpToBottom();
    settle();
  }
  // Positions 0 to 29 are the 30 that are left. A position 30 would mean that one was listed
  // twice.
  EXPECT_TRUE(grid->getItem(29));
  EXPECT_FALSE(grid->getItem(30)) << "each once";
}

TEST_F(GamePageTest, ALikeThatIsLostOrRefusedIsReadAnewAndCanBeTakenBack) {
  const std::string like = "GameList/laud_report";
  ASSERT_TRUE(openPage(1));
  ASSERT_TRUE(choose(tr("game_comment_with_player_title")));
  ASSERT_TRUE(waitFor<GameDetailCommentItem>());
  // In the first round the service takes the like but its answer is lost; in the second it refuses
  // the like because there is one already. The client can't know the state in either case and has
  // to read it.
  for (const bool isRefused : {false, true}) {
    settle();
    ASSERT_TRUE(choose(gridOf<GameDetailCommentItem>()->getItem(0)));
    isRefused ? client.web.refuseNext(like, 5, "已经点过赞") : client.web.spoilNext(like, demo::Fault::LoseAnswer);
    // Rewrites the answer to the reading that follows: the first comment is liked, with 4711
    // likes. That number on the screen shows that the item took over what was read instead of
    // counting by itself.
    client.web.tamperNext(comments, [](const std::string& body) {
      ptc::getCommentByGameDetail::response reply;
      reply.from_json(body);
      ptc::getCommentByGameDetail::response::Comment page = reply.get_comment();
      page.get_comment_list().at(0).set_is_laud(1);
      page.get_comment_list().at(0).set_laud_num(4711);
      // The changed page has to be put back, since page is a variable of its own.
      reply.set_comment(page);
      return reply.to_json();
    });
    ASSERT_TRUE(choose(tr("game_comment_support_lab")));
    ASSERT_TRUE(waitForText("4711"));
    settle();
    ASSERT_TRUE(choose(gridOf<GameDetailCommentItem>()->getItem(0)));
    ASSERT_TRUE(choose(tr("game_comment_cancel_support_lab")));
    // 4711 less the one that was taken back. The comment is then without a like again, which the
    // second round needs for its start.
    EXPECT_TRUE(waitForText("4710"));
  }
}

TEST_F(GamePageTest, ACommentWhoseAnswerIsLostIsSentAgainOnlyIfItDidNotArrive) {
  ASSERT_TRUE(openPage(1) && choose(tr("game_comment_with_player_title")));
  ASSERT_TRUE(waitFor<GameDetailCommentItem>() && choose(tr("gameinfo_send_or_modify_comment")));
  write("好玩");
  int sent = 0;
  // After HangUp the service has nothing, so the dialog keeps the text and the user sends it
  // again. After LoseAnswer the service has the comment, so the dialog must find that out and
  // close.
  for (const auto fault : {demo::Fault::HangUp, demo::Fault::LoseAnswer}) {
    ASSERT_TRUE(shows("好玩"));
    client.web.spoilNext(publish, fault);
    ASSERT_TRUE(choose(tr("gameinfo_send_comment_lab")));
    // One request for each press: the client may not repeat the sending by itself, or the comment
    // could arrive twice.
    ASSERT_TRUE(waitForRequest(publish, ++sent));
    settle();
  }
  EXPECT_FALSE(client.find<GameDeatilCommentSendOrModifyDialog>());
  ASSERT_TRUE(choose(tr("gameinfo_send_or_modify_comment")));
  // The dialog now speaks of changing, so the service did keep the comment.
  EXPECT_TRUE(waitForText(tr("gameinfo_modify_comment_dialog_tips")));
}

TEST_F(GamePageTest, ACommentWhoseDeletionIsAnsweredBelowAnotherScreenIsGoneAtTheReturn) {
  ASSERT_TRUE(openPage(1) && choose(tr("game_comment_with_player_title")));
  ASSERT_TRUE(waitFor<GameDetailCommentItem>() && choose(tr("gameinfo_send_or_modify_comment")));
  write("好玩");
  ASSERT_TRUE(choose(tr("gameinfo_send_comment_lab")));
  ASSERT_TRUE(waitForRequest(comments, 3));
  settle();
  ASSERT_TRUE(choose(tr("gameinfo_send_or_modify_comment")));
  // Holds back the answer to the deletion until the settings cover the page.
  client.web.spoilNext(publish, demo::Fault::Late);
  ASSERT_TRUE(choose(tr("gameinfo_del_comment_lab")));
  ASSERT_TRUE(waitForRequest(publish, 2));
  screens::openAdvancedSettings();
  client.run(0.1);
  client.web.endFaults();
  settle();
  // The tab, the dialog, the reading after the sending and the second dialog make 4. The fifth
  // waits until the page is uncovered.
  EXPECT_EQ(client.web.count(comments), 4) << "Nobody waits there for this page's comments";
  Director::getInstance().popScene();
  ASSERT_TRUE(waitForRequest(comments, 5));
  EXPECT_FALSE(client.find<GameDeatilCommentSendOrModifyDialog>());
  ASSERT_TRUE(choose(tr("gameinfo_send_or_modify_comment")));
  EXPECT_TRUE(waitForText(tr("gameinfo_send_comment_dialog_tips")));
}

TEST_F(GamePageTest, ACommentThatAnotherDeviceHasDeletedIsNoLongerOffered) {
  ASSERT_TRUE(openPage(1));
  // Holds for one reading. The demo itself has no comment of the user for this game, so any later
  // reading finds none.
  client.web.answerNext(comments, R"({"ret":0,"comment":{"comment":{"id":5,"content":"旧的"}}})");
  screens::writeComment(1);
  client.web.refuseNext(publish, 4, "评论不存在");
  ASSERT_TRUE(choose(tr("gameinfo_del_comment_lab")));
  // A refused deletion would normally leave the dialog open, but here there is nothing left to
  // delete or change.
  EXPECT_TRUE(waitUntilGone<GameDeatilCommentSendOrModifyDialog>());
}

TEST_F(GamePageTest, AnUnfinishedCommentOutlastsTheGameThatAQueueBrings) {
  ASSERT_TRUE(openPage(1));
  screens::writeComment(1);
  // Holds the dialog, so that isShowing() can still be asked if it should have been closed.
  const RefPtr<Dialog> comment(waitFor<GameDeatilCommentSendOrModifyDialog>());
  // The queue brings game 2 while the comment belongs to game 1; starting the one must not throw
  // away the text for the other.
  screens::showConnectGS({.regionId = 1, .gsId = 4711, .gameId = 2});
  ASSERT_TRUE(choose(tr("nls_start_game")));
  EXPECT_TRUE(comment->isShowing());
}

TEST_F(GamePageTest, WhoMayNotWriteHearsWhy) {
  ASSERT_TRUE(openPage(1));
  // The reason comes once, with the list of comments, and has to be kept until the button is
  // pressed.
  client.web.answerNext(comments, R"({"ret":0,"comment":{"audit_status":4,"refuse_reason":"禁言中"}})");
  ASSERT_TRUE(choose(tr("game_comment_with_player_title")));
  ASSERT_TRUE(waitForText(tr("game_comment_list_empty_tips")));
  ASSERT_TRUE(choose(tr("gameinfo_send_or_modify_comment")));
  EXPECT_TRUE(waitForText("禁言中"));
}

TEST_F(GamePageTest, AGameWithoutCommentsSaysSoAlsoAfterAFailure) {
  constexpr char none[] = R"({"ret":0,"comment":{}})";
  ASSERT_TRUE(openPage(1));
  client.web.answerNext(comments, none);
  ASSERT_TRUE(choose(tr("game_comment_with_player_title")) && waitForText(tr("game_comment_list_empty_tips")));
  client.web.refuseNext(comments, 5, "稍后再试");
  emit(events::update_gamedetail_comment_list);  // one was written
  // The message is followed by the code of the refusal. The failure must replace the notice that
  // there are no comments, because it is no longer known whether there are any.
  ASSERT_TRUE(waitForText("稍后再试(5)") && !shows(tr("game_comment_list_empty_tips")));
  client.web.answerNext(comments, none);
  ASSERT_TRUE(choose(tr("common_retry")));
  EXPECT_TRUE(waitForText(tr("game_comment_list_empty_tips")));
  lookAt("no-comments");
}

TEST_F(GamePageTest, AChangeInReviewIsTakenBackByItsOwnId) {
  ASSERT_TRUE(openPage(1));
  // Two answers are laid ready, so that a second reading after the refusal finds the same state as
  // the first.
  for (int asked = 0; asked < 2; ++asked)
    client.web.answerNext(comments, R"({"ret":0,"comment":{"comment":{"id":5,"content":"旧的"},
                                                           "commenting":{"id":6,"content":"新的"}}})");
  screens::writeComment(1);
  ASSERT_TRUE(waitForText("新的"));
  lookAt("comment-in-review");
  client.web.refuseNext(publish, 3, "太快了");
  ASSERT_TRUE(choose(tr("gameinfo_calcel_update_comment_lab")));
  ASSERT_TRUE(waitForText("太快了(3)"));
  // 5 is the comment that everyone sees and 6 the change that waits for its review. Sending 5
  // would touch the wrong one.
  EXPECT_EQ(lastRequest(publish).number("id"), 6);
  EXPECT_TRUE(client.find<GameDeatilCommentSendOrModifyDialog>()) << "with what was written";
}

TEST_F(GamePageTest, FavouritesFollowTheServiceAndASharedPictureIsAskedForOnce) {
  ASSERT_TRUE(openPage(1));
  client.web.refuseNext("GameList/collect_game", 1, "稍后再试");
  // The first press is refused and changes nothing, the second adds the game and the third removes
  // it.
  for (const char* shown :
       {"gameinfo_favorites_btn_desc", "gameinfo_cancel_favorites_btn_desc", "gameinfo_favorites_btn_desc"}) {
    ASSERT_TRUE(choose(tr("gameinfo_favorites_game_lab")));
    settle();
    EXPECT_TRUE(shows(tr(shown)));
  }
  // The service has stored this one although its answer is lost, so the page has to show the game
  // as a favourite.
  client.web.spoilNext("GameList/collect_game", demo::Fault::LoseAnswer);
  ASSERT_TRUE(choose(tr("gameinfo_favorites_game_lab")));
  EXPECT_TRUE(waitForText(tr("gameinfo_cancel_favorites_btn_desc")));

  std::vector<std::string> shared;
  replace(screens::showShareTitled,
          [&](const std::string&, const screens::Shared& what) { shared.push_back(what.picture); });
  // With premium support the button at this place would be the one for the premium settings, which
  // another test taps at the same point.
  changeRecords([](GameRecord& game) { game.set_is_support_fluxer(0); });
  ASSERT_TRUE(openPage(2));
  client.web.answerNext("GameList/game_share_invite", R"({"ret":0})");
  for (int i = 0; i < 3; ++i) {
    client.tap({1777, 894});
    settle();
  }
  // Three taps share twice: the first gets an answer without a picture and shares nothing, the
  // second asks again and gets one, and the third uses that picture without asking.
  EXPECT_THAT(shared, testing::AllOf(testing::SizeIs(2), testing::Each(testing::EndsWith(".png"))));
  EXPECT_EQ(client.web.count("GameList/game_share_invite"), 2) << "the first answer had none";
}

TEST_F(GamePageTest, IdlePlayTakesAnAdvertByTouchAndAQuestionByKeys) {
  constexpr char claim[] = "GameList/get_free_game";
  ASSERT_TRUE(openPage(3));
  replace(screens::GetPlayVideoAd, [](int, int, int) { emit(events::encourage_video_rules, 1); });
  ASSERT_TRUE(choose(tr("gameinfo_idel_btn_title")));
  ASSERT_TRUE(shows(tr("gameinfo_idel_video_ad_tips")));
  press(Press::back);

  Director::getInstance().pushScene(make<NorvaScene>());
  client.run();
  // The event reaches everyone who listens. The page is covered at this moment, so the award
  // belongs to another screen and may not claim the game, neither now nor at the return.
  emit(events::get_video_ad_award_success);
  Director::getInstance().popScene();
  settle();
  EXPECT_EQ(client.web.count(claim), 0) << "that advert was watched elsewhere";

  by = By::keys;
  ASSERT_TRUE(choose(tr("gameinfo_idel_btn_title")));
  lookAt("idle");
  ASSERT_TRUE(choose(tr("gameinfo_idel_get_game_lab")));
  EXPECT_TRUE(waitForText("剩余 1 小时"));
}

TEST_F(GamePageTest, OffersThatHaveEndedLeaveThePageAndTheFocusStays) {
  // On means that the free time is running and no Steam account is bound, so both offers show. Off
  // ends both at once.
  const auto offer = [this](bool on) {
    changeRecords([on](GameRecord& game) {
      game.set_is_free(1), game.set_is_in_time_interval(on), game.set_steam_bind_level(2), game.set_is_bind_steam(!on);
    });
  };
  offer(true);
  ASSERT_TRUE(openPage(3));
  EXPECT_TRUE(shows(tr("gameinfo_steam_tips")));
  by = By::keys;
  ASSERT_TRUE(choose(tr("gameinfo_idel_btn_title")));
  // The page still shows the old offers and learns of the end by claiming one of them.
  offer(false);
  ASSERT_TRUE(choose(tr("gameinfo_idel_get_game_lab")));
  EXPECT_TRUE(waitFor([this] { return !shows(tr("gameinfo_idel_btn_title")); }));
  EXPECT_FALSE(shows(tr("gameinfo_steam_tips")));
  // The button that had the focus has gone, so the focus must have found another place, or the
  // keys would lead nowhere.
  EXPECT_TRUE(FocusManager::GetFocusWidget());
}

TEST_F(GamePageTest, WhatAnotherDeviceHasDoneShowsAfterTheRefusal) {
  ASSERT_TRUE(openPage(3));
  // The service already has the game as a favourite while the page still offers to add it. The
  // refusal has to make the page read the record again.
  changeRecords([](GameRecord& game) { game.set_is_favorites(1); });
  client.web.refuseNext("GameList/collect_game", 1, "已在收藏中");
  ASSERT_TRUE(choose(tr("gameinfo_favorites_game_lab")));
  EXPECT_TRUE(waitForText(tr("gameinfo_cancel_favorites_btn_desc")));

  by = By::keys;
  // owned holds the time at which the right to play ends, here an hour from now, which the page
  // shows as one hour left.
  client.web.withState([](demo::State& state) { state.owned[3] = std::time(nullptr) + 3600; });
  ASSERT_TRUE(choose(tr("gameinfo_idel_btn_title")) && choose(tr("gameinfo_idel_get_game_lab")));
  EXPECT_TRUE(waitForText("剩余 1 小时"));
}

TEST_F(GamePageTest, PremiumSettingsAreStoredOnYesOnly) {
  constexpr Point premiumButton{1777, 894};
  changeRecords([](GameRecord& game) {
    // Premium is supported and not yet owned, but a free trial may be claimed, so the button leads
    // to the offer instead of the settings.
    game.set_is_support_fluxer(1), game.set_in_fluxer_level(0), game.set_allow_receive_fluxer(1);
    game.set_allow_receive_fluxer_desc("");
  });
  ASSERT_TRUE(openPage(1));
  lookAt("premium-offer");
  client.tap(premiumButton);
  EXPECT_TRUE(waitForText(tr("fluxer_test_tips")));
  // What the record will say once the trial is claimed; the page reads it again for that, which is
  // the second reading awaited below.
  changeRecords([](GameRecord& game) { game.set_is_support_fluxer(1), game.set_in_fluxer_level(1); });
  client.web.answerNext("GameList/get_fluxer_demo_time_block", R"({"ret":0,"msg":"已领取"})");
  ASSERT_TRUE(choose(tr("fluxer_get_free_lab")));
  ASSERT_TRUE(waitForRequest(record, 2));
  settle();
  EXPECT_FALSE(UserProfile::GetFluxerFreeTips());

  for (const char* answer : {"game_menu_no", "game_menu_yes"}) {
    // In the second round this shows that the answer no of the first round left the stored value
    // alone.
    EXPECT_NE(UserProfile::GetFluxerFps(1), 30);
    client.tap(premiumButton);
    by = By::keys;
    ASSERT_TRUE(choose(tr("advset_gamescene_720_lab")));
    lookAt("premium");
    ASSERT_TRUE(choose("30fps"));
    ASSERT_TRUE(choose(tr(answer)));
  }
  EXPECT_EQ(UserProfile::GetFluxerFps(1), 30);
  EXPECT_EQ(UserProfile::GetFluxerDisplaySize(1), UserProfile::DISPLAY_720P);
  EXPECT_TRUE(UserProfile::GetFluxerIsOpen(1));
}

TEST_P(GamePageByTest, APartnerIsInvitedRightAfterThePurchase) {
  ASSERT_TRUE(openPage(16));
  ASSERT_TRUE(choose(tr("gameinfo_support_lan_title")));
  ASSERT_TRUE(waitFor<GameLanTipsLoopLayout>());
  lookAt("together");
  ASSERT_TRUE(choose(tr("gameinfo_find_frind")));
  const std::string partner = demo::somePlayer(1).nickname;
  ASSERT_TRUE(choose(partner));
  lookAt("partners");
  press(Press::back);
  // The popup lies above the list of partners, and one press of back may close just one of them.
  EXPECT_TRUE(!client.find<LanPlayPopup>() && shows(partner)) << "back closes the popup alone";

  // Used before and after the purchase: the first time it leads to the offer to buy, the second
  // time it sends the invitation.
  const auto invite = [&] { return choose(partner) && choose(tr("gameinfo_invite_join_muilt_game_lab")); };
  ASSERT_TRUE(invite());
  ASSERT_TRUE(choose(tr("gameinfo_buy_lab")));
  settle();
  ASSERT_TRUE(invite());
  EXPECT_TRUE(waitForText(tr("gameinfo_send_invite_tips")));
  // The invitation has to stand in the chat with the partner as a message of the user's own.
  const auto isOwn = [](const ptc::ChatMessageEntity& message) { return message.get_isSelf() == 1; };
  EXPECT_TRUE(waitFor([&] { return std::ranges::any_of(ChatLists::messagesOf(demo::somePlayer(1).id), isOwn); }))
      << "in their chat, too";
}

TEST_F(GamePageTest, AGameWithoutStepsForPlayingTogetherSaysSo) {
  client.web.answerNext("GameList/select_online_accounts", R"({"ret":0})");
  ASSERT_TRUE(openPage(16) && choose(tr("gameinfo_support_lan_title")));
  EXPECT_TRUE(waitForText(tr("list_empty_tips")));
}

TEST_F(GamePageTest, TheRightToInviteThatAnotherDeviceHasBoughtCountsAfterTheRefusal) {
  ASSERT_TRUE(openPage(16) && choose(tr("gameinfo_support_lan_title")) && choose(tr("gameinfo_find_frind")));
  const std::string partner = demo::somePlayer(1).nickname;
  const auto invite = [&] { return choose(partner) && choose(tr("gameinfo_invite_join_muilt_game_lab")); };
  ASSERT_TRUE(invite());
  // The right is there on the service, but the client doesn't know it and still offers the
  // purchase, which is then refused as already made.
  client.web.withState([](demo::State& state) { state.part<demo::GamePages>().mayInvite = true; });
  client.web.refuseNext("money/purchase", 9, "已购买");
  // The second reading, after the refusal, is what tells the client of the right. Without it the
  // next invitation would end at the same offer.
  ASSERT_TRUE(choose(tr("gameinfo_buy_lab")) && waitForRequest("GameList/select_online_accounts", 2));
  ASSERT_TRUE(invite());
  EXPECT_TRUE(waitForText(tr("gameinfo_send_invite_tips")));
}

TEST_F(GamePageTest, WhoIsBannedFromTheChatIsSoldNoRightToInvite) {
  ASSERT_TRUE(openPage(16) && choose(tr("gameinfo_support_lan_title")) && choose(tr("gameinfo_find_frind")));
  MyUser::setChatDisEnable(1);
  // The next login reply reports the ban too, so that reading the user's data anew does not lift
  // what was set above.
  client.web.tamperNext("User/login", [](const std::string& reply) {
    return std::regex_replace(reply, std::regex(R"("forbidden_speak"\s*:\s*0)"), R"("forbidden_speak":1)");
  });
  ASSERT_TRUE(choose(demo::somePlayer(1).nickname) && choose(tr("gameinfo_invite_join_muilt_game_lab")));
  EXPECT_TRUE(waitForText(tr("welcome_chat_ban_title")));
}

TEST_F(GamePageTest, AStartForOneGameEndsOnItsPageAndAsksBeforeItLeaves) {
  singleGameStart.gameId = 2;
  client.launch();
  EXPECT_TRUE(waitForText("极光公路"));
  settle();
  press(Press::back);
  // The page is the only thing this start was for, so leaving it asks first, and a yes leads to
  // the home screen.
  EXPECT_TRUE(choose(tr("common_sure")));
  EXPECT_TRUE(waitFor([] { return runningScreenKind() == ScreenKind::home; }));

  // From there on other games have a page that they come back to.
  ASSERT_TRUE(open(1, R"({"game_id":3})"));
  press(Press::back);
  // No question this time: the home screen is there directly after the press.
  EXPECT_EQ(runningScreenKind(), ScreenKind::home);
  // This is global, so it is reset for the tests that start the client after this one.
  singleGameStart = {};
}

}  // namespace
