/*
 * Walks through the lists and the small settings dialogs of the social screens against a demo
 * service and checks both what is shown and which requests went out. Answers, refusals and faults
 * are queued on client.web for the next request to an address, so each is set before the step that
 * sends that request. The ListWalk tests run once for each kind of input, while the SocialTest
 * ones use the fixture's input or set `by` themselves. A settle() stands between steps wherever a
 * list may still move or load, since a tap or a key would otherwise meet another row.
 */
#include "core/NumberedActions.h"
#include "core/SocialShare.h"
#include "core/entries/Pay.h"
#include "core/entries/Video.h"
#include "core/user/MyUser.h"
#include "core/user/UserProfile.h"
#include "demo/world/Offers.h"
#include "demo/world/Videos.h"
#include "protocol/WebProtocol6.h"
#include "social/SocialTest.h"
#include "social/comments/GameCommentListGridView.h"
#include "social/comments/GameCommentListScene.h"
#include "social/friends/FriendChatItem.h"
#include "social/profile/FollowDialog.h"
#include "social/profile/MoreDialog.h"
#include "social/profile/UserProfileScene.h"
#include "ui/dialog/TvShareVideoQrDialog.h"
#include "ui/focus/FocusManager.h"
#include "ui/list/PagedGrid.h"

namespace {

class ListWalk : public ByEachInput<SocialTest> {
 protected:
  /// Until the text lies above this height; `x` is where a finger drags.
  bool scrollDownTo(const std::string& text, float x, float bottom) {
    // shows() comes first because the result of findByText is used without a check; with paged
    // lists the text may not exist yet.
    const auto inView = [&] { return shows(text) && client.findByText(text)->getWorldBoundingBox().y > bottom; };
    for (int step = 0; step < 60 && !inView(); ++step) {
      by == By::touch ? client.drag({x, 300}, {x, 800}, 0.5) : press(Press::down);
      settle();
    }
    // The position is checked again after the list has had time to come to rest, so a text that
    // slid back below the limit counts as not reached. The loop gives up after 60 steps, which
    // keeps a list without that text from hanging the test.
    client.run(1);
    return inView();
  }
};
INSTANTIATE_FOR_EACH_INPUT(ListWalk);

TEST_P(ListWalk, CommentsComeInPagesEachOnce) {
  openScreen<GameCommentListScene>("灰塔守夜人", 1);
  ASSERT_TRUE(waitForText(tr("game_comment_new_lab")));
  settle();
  EXPECT_EQ(client.web.count("GameList/get_comment_list"), 1);
  ASSERT_TRUE(scrollDownTo("32 小时", 500, 300));
  lookAt("comments-end");
  EXPECT_EQ(client.web.count("GameList/get_comment_list"), 2);
  // The items are rows with room for two comments: 3 selected ones fill 2 rows and the other 27
  // fill 14, so 16 in all. A page taken in twice would raise this number.
  EXPECT_EQ(client.find<GameCommentListGridView>()->getItemCount(), 2 + 14) << "3 selected ones, and 27";
  ASSERT_TRUE(choose("31"));
  ASSERT_TRUE(choose(tr("game_comment_support_lab")));
  ASSERT_TRUE(waitForRequest("GameList/laud_report"));
  // The comment was picked by a text on it after much scrolling, so the id shows that the row
  // still led to the comment it displayed.
  EXPECT_EQ(lastRequest("GameList/laud_report").number("id"), 129);
}

TEST_P(ListWalk, CommentsThatDontComeCanBeAskedForAgainWhenNoneIsSelected) {
  // An answer with no comments in it leaves the selected part empty. The refusal of the other list
  // then has no rows to stand beside, and the page itself has to show the message with its code in
  // brackets, along with the button for another try.
  client.web.answerNext("GameList/get_select_comment_list", R"({"ret":0})");
  client.web.refuseNext("GameList/get_comment_list", 7, "Busy");
  openScreen<GameCommentListScene>("灰塔守夜人", 1);
  ASSERT_TRUE(waitForText("Busy(7)"));
  ASSERT_TRUE(choose(tr("common_retry")));
  EXPECT_TRUE(waitForText(tr("game_comment_new_lab")));
  EXPECT_FALSE(shows("Busy(7)"));
}

TEST_P(ListWalk, BulletCommentsComeInPagesUntilOneFails) {
  // Builds 20 rows numbered from `first`. Multiples of three get the long text, which makes rows
  // of unequal height; the others read "弹幕 n". The test scrolls to 22 and 40, which both leave a
  // remainder of 1 and so have the short text that can be looked up.
  const auto page = [](int first) {
    std::vector<ptc::userinfo> rows;
    for (int n = first; n < first + 20; ++n)
      rows.emplace_back(player(xiaoman + n % 30))
          .set_danmu_msg(sf(n % 3 ? "弹幕 %d" : "这一段太精彩了，我已经反复看了 %d 遍还想再看", n));
    return rows;
  };
  ptc::GetDanmuList::response second;
  // `auto` makes a copy here, so the filled list has to be put back with set_account_info before
  // the response is turned into JSON.
  auto info = second.get_account_info();
  info.get_danma_data() = page(21);
  second.set_account_info(info);
  second.set_ret(0);
  client.web.answerNext("video/danmaku_list", second.to_json());
  client.web.refuseNext("video/danmaku_list", 1, "no");

  // The first author of page two gets a remark in the local records. The page carries the same
  // player and page() sets no remark, so taking over its rows must not wipe out the one that is
  // stored, as the last check tells.
  const int author = page(21).front().get_id();
  ptc::userinfo friendOfUser = player(author);
  friendOfUser.set_remark_name("满");
  ChatLists::SaveUserinfo(friendOfUser);

  const auto rows = std::make_shared<std::vector<ptc::userinfo>>(page(1));
  screens::showDanmuList(rows, 101, "compete");
  client.run(1);
  // The 20 rows handed in count as page one, so nothing is asked for until the list is scrolled.
  // Page 2 is then answered and page 3 refused.
  EXPECT_EQ(client.web.count("video/danmaku_list"), 0);
  ASSERT_TRUE(scrollDownTo("弹幕 22", 1500, 60));
  lookAt("danmu-page-2");
  ASSERT_TRUE(scrollDownTo("弹幕 40", 1500, 60));
  ASSERT_TRUE(toasted("no(1)"));
  by == By::touch ? client.drag({1500, 300}, {1500, 800}) : press(Press::down, 2);
  settle();
  // Scrolling on at the end after the refusal must not ask a third time. The shared vector has
  // grown from 20 to 40 rows by then, and the failed page has added none.
  EXPECT_EQ(client.web.count("video/danmaku_list"), 2);
  EXPECT_EQ(lastRequest("video/danmaku_list").number("page"), 3);
  EXPECT_EQ(lastRequest("video/danmaku_list").text("type"), "compete");
  EXPECT_EQ(rows->size(), 40u);
  EXPECT_EQ(ChatLists::getUserinfoById(author).get_remark_name(), "满");
}

TEST_P(ListWalk, SharesAVideoThatPlaysOnAfterItsCode) {
  UserProfile::setFirestEnterPlayVideoSceneDialog(false);
  const auto video =
      client.web.withState([](demo::State& state) { return demo::shortVideo(demo::videoId(2, 1), state); });
  screens::playShortVideos(std::make_shared<ShortVideos::element_type>(1, video), 0);
  const auto plays = [this] { return client.find<VideoPlayer>() && client.find<VideoPlayer>()->isPlaying(); };
  ASSERT_TRUE(waitFor(plays));
  settle();
  ASSERT_TRUE(choose(tr("short_video_share_lab")));
  // This host stands in for the share library and reports success at once, inside the call. It is
  // taken out again right after the tap, before the next way of sharing is tried.
  getUmSocialSdk()->setHost([](const Share::Request& shared) { getUmSocialSdk()->complete(shared.platform, 200, ""); });
  EXPECT_TRUE(choose(tr("wxfriend_lab")));
  getUmSocialSdk()->setHost(nullptr);
  ASSERT_TRUE(toasted(tr("gamevideo_share_success_tips")));
  ASSERT_TRUE(choose(tr("myvideo_tvuser_btn_title")));
  ASSERT_TRUE(waitFor<TvShareVideoQrDialog>());
  const auto* code = client.find<AnyImageView>();
  ASSERT_TRUE(waitFor([&] { return code->getSpriteFrame()->getSize() == Size{1040, 1040}; })) << "drawn aside";
  lookAt("video-code");
  // Both ways of sharing are reported to the service: the first request belongs to the share with
  // a friend, the second to the code on the screen.
  ASSERT_TRUE(waitForRequest("video/share_video", 2));
  EXPECT_EQ(lastRequest("video/share_video").number("video_id"), video.get_id());
  // The video has to pause while the code covers it and go on by itself once the dialog is closed.
  EXPECT_FALSE(plays());
  press(Press::back);
  EXPECT_TRUE(waitFor(plays));
}

TEST_P(ListWalk, PlayTimeGoesToAFollowedPlayerUnlessTheServiceObjects) {
  constexpr int game = 3, maple = 200013;
  ptc::get_gameinfo::response::game record;
  client.web.withState([&](demo::State& state) { demo::describeOffers(*demo::findGame(game), state, record); });
  for (ptc::chargepoint_entity& offer : record.get_chargepoints()) offer.set_chargepoint_id(-1);  // `id` names it, too
  const auto gold = [this] { return client.web.withState([](demo::State& state) { return state.gold; }); };
  const auto before = gold();
  screens::giveToFriend(record.get_chargepoints(), false);
  ASSERT_TRUE(waitForText(sf(tr("friend_mulitgame_lab"), "暮色骑士团")));
  ASSERT_TRUE(waitForRequest("Friend/online_status", 2));
  // The list is sorted by the players' states. Tapping before Maple's state has arrived could hit
  // a row that is about to move.
  ASSERT_TRUE(waitFor([&] { return ChatLists::statusOf(maple).state == 1; })) << "the states sort the list";
  settle();
  ASSERT_TRUE(choose(tr("my_flow_lab")));
  EXPECT_TRUE(dynamic_cast<FriendChatItem*>(FocusManager::GetFocusWidget())) << "a click leads into the list";
  lookAt("picker");

  // Three purchase requests follow from here. The first is refused and leaves the picker open, the
  // second is accepted but takes no gold and brings up the gift dialog, and the third, after the
  // agreement, pays.
  client.web.refuseNext("money/purchase", 5, "no");
  ASSERT_TRUE(choose("Maple"));
  ASSERT_TRUE(toasted("no(5)"));
  ASSERT_TRUE(choose("Maple"));
  ASSERT_TRUE(waitForText(sf(tr("gift_to_user_tips"), "Maple")));
  lookAt("gift");
  EXPECT_EQ(gold(), before);
  ASSERT_TRUE(choose("日卡"));
  ASSERT_TRUE(agreeUntil([&] { return gold() < before; }));
  EXPECT_EQ(client.web.count("money/purchase"), 3);
  EXPECT_EQ(lastRequest("money/purchase").number("to_account_id"), maple);
}

TEST_F(SocialTest, WithoutAnAnswerPageAndCardOfferToAskAgain) {
  by = By::gamepad;
  client.web.refuseNext("Friend/relation", 3, "no");
  client.web.refuseNext("User/get_users_info", 4, "no");
  screens::openProfile(stranger);
  for (const char* refused : {"Friend/relation", "User/get_users_info"}) ASSERT_TRUE(waitForRequest(refused));
  // Two requests were refused and either message may be the one that stays, so both are accepted.
  ASSERT_TRUE(waitFor([this] { return shows("no(3)") || shows("no(4)"); }));
  settle();
  lookAt("unanswered");
  press(Press::enter);
  ASSERT_TRUE(waitForText(tr("userprofile_follow")));
  EXPECT_TRUE(shows(tr("userprofile_more")));
  press(Press::back);
  EXPECT_FALSE(client.find<UserProfileScene>());

  client.web.spoilNext("Friend/relation", demo::Fault::Nonsense);
  screens::showPlayerCard(player(xiaoman));
  // Third request for a relation: the refused one, the one repeated by the enter key, and now the
  // card's, which gets an unreadable answer. Such an answer must leave the known relation as it
  // was, so the player is still a friend.
  ASSERT_TRUE(waitForRequest("Friend/relation", 3));
  settle();
  lookAt("unanswered-card");
  EXPECT_EQ(relationOf(xiaoman), Relation::friends);
  ASSERT_TRUE(choose(tr("common_retry")));
  ASSERT_TRUE(waitForText(tr("userprofile_chat")));
  ASSERT_TRUE(choose(tr("userprofile_more")));
  ASSERT_TRUE(client.find<MoreDialog>());
  press(Press::back);
  EXPECT_TRUE(shows(tr("game_player_infomation")));
}

TEST_F(SocialTest, ARefusedListSaysWhyAndIsAskedForAgain) {
  client.web.refuseNext("Friend/my_friend", 2, "busy");
  // Action 52 opens the lists and social_type picks one of them; 1 asks for Friend/my_friend. The
  // reason for the refusal belongs on the page, and a toast with the same words would be a
  // repetition.
  ASSERT_TRUE(open(52, R"({"social_type":1})"));
  EXPECT_TRUE(waitForText("busy(2)"));
  EXPECT_THAT(*toasts, testing::Not(testing::Contains(testing::HasSubstr("busy")))) << "told twice";
  ASSERT_TRUE(choose(tr("common_retry")));
  EXPECT_TRUE(waitForText("阿树"));
}

TEST_F(SocialTest, RecommendedPlayersThatDidNotComeAreAskedForAgain) {
  client.web.refuseNext("Friend/get_recommend_friends", 2, "busy");
  ASSERT_TRUE(open(52, R"({"social_type":4})") && waitForText("busy(2)"));
  ASSERT_TRUE(type("十一月") && choose(tr("chat_find_friend_btn_title")) && waitForText("十一月的雪"));
  EXPECT_FALSE(shows("busy(2)")) << "on what was found";
  settle();
  // A search without a hit offers the retry button as well. Pressing it leads back to the
  // recommended players, whose first request had been refused.
  ASSERT_TRUE(type("无此人") && choose(tr("chat_find_friend_btn_title")) && choose(tr("common_retry")));
  EXPECT_TRUE(waitForText(tr("chat_recomment_friend_lab")));
}

TEST_F(SocialTest, EnterLeadsFromATabToItsPlayers) {
  by = By::keys;
  ASSERT_TRUE(open(52, R"({"social_type":2})"));
  ASSERT_TRUE(waitForText("Maple"));
  settle();
  press(Press::left);  // takes up the keys
  press(Press::enter);
  EXPECT_TRUE(dynamic_cast<FriendChatItem*>(FocusManager::GetFocusWidget()));
}

TEST_F(SocialTest, KeysComeBackToTheirPlaceInAListAndIntoOneThatHasLoadedAnew) {
  by = By::keys;
  // Compares the row around the name with the focused widget. The name is checked first, because
  // findByText has to find something for the parent to be looked up.
  const auto focusedPlayerIs = [this](const std::string& name) {
    return shows(name) && GetParentWithType<FriendChatItem>(client.findByText(name)) == FocusManager::GetFocusWidget();
  };
  ASSERT_TRUE(open(52, R"({"social_type":2})"));
  ASSERT_TRUE(waitForText(sf(tr("chat_current_online_lab"), 4, 5)));
  ASSERT_TRUE(choose("Maple"));
  ASSERT_TRUE(waitForText(tr("userprofile_chat")));
  settle();
  const auto* button = dynamic_cast<Button*>(FocusManager::GetFocusWidget());
  EXPECT_TRUE(button && button->getTitleText() == tr("userprofile_chat"));
  // Blanking the local states makes the later text meaningful: "正在玩 极光公路" can then come only from
  // asking for the states again.
  for (const demo::Player& player : demo::players()) ChatLists::setActivity(player.id, "", false);  // hours ago
  press(Press::back);
  EXPECT_TRUE(waitForText("正在玩 极光公路")) << "as the lobby has it";
  settle();
  ASSERT_TRUE(focusedPlayerIs("Maple"));

  press(Press::enter);
  ASSERT_TRUE(unfollowAndGoBack());
  // Maple was online, so both numbers drop by one, from 4 of 5 to 3 of 4. The list is loaded anew,
  // and the focus has to land on the row that moved up.
  ASSERT_TRUE(waitForText(sf(tr("chat_current_online_lab"), 3, 4)));
  settle();
  lookAt("reloaded");
  EXPECT_TRUE(focusedPlayerIs("白露为霜")) << "who has taken the place";
}

TEST_F(SocialTest, WhoFollowsAFanFarDownKeepsTheirPlace) {
  ASSERT_TRUE(open(52, R"({"social_type":3})"));
  for (int step = 0; step < 9; ++step) client.drag({1200, 300}, {1200, 800}), settle();
  const GridView* list = client.find<PagedGrid>()->getTable();
  // Measures the distance scrolled from the top, which doesn't depend on the height of the
  // content. An offset of -500 with a lower bound of -1200 gives 700; the raw offset would jump as
  // soon as a row goes.
  const auto fromTop = [&] { return list->getContentOffset().y - list->minContainerOffset().y; };
  const float before = fromTop();
  ASSERT_TRUE(choose("桃子乌龙") && choose(tr("userprofile_follow")));
  ASSERT_TRUE(waitFor<FollowDialog>());
  client.find<FollowDialog>()->getButton(1)->click();
  ASSERT_TRUE(waitForText(tr("userprofile_chat")));
  settle();
  press(Press::back);
  settle();
  ASSERT_TRUE(waitFor([this] { return !shows("桃子乌龙"); }));
  settle();
  EXPECT_NEAR(fromTop(), before, 194) << "one row less";
}

TEST_F(SocialTest, SettingsBeginWithWhatTheServiceHasAndAreReadAnewAfterALostAnswer) {
  UserProfile::setFriendMsgPermission("4");  // others were let in on another device
  screens::showMessagePrivacy();
  client.web.spoilNext("Friend/set_friend_privacy", demo::Fault::LoseAnswer);
  ASSERT_TRUE(choose(tr("my_fans_lab")) && choose(tr("common_submit")));
  // Only one group was touched, yet the result has two more entries than the local "4". The dialog
  // must therefore have started from the service's list, and the lost answer must have led to
  // reading it again.
  EXPECT_TRUE(waitFor([] { return UserProfile::getFriendMsgPermission() == "4,1,0"; }));
  settle();
  press(Press::back);

  MyUser::setBackgroud(client.web.url() + "/avatars/2.png");
  screens::showSetBackground();
  client.web.spoilNext("User/set_background_image", demo::Fault::LoseAnswer);
  ASSERT_TRUE(choose(tr("recovery_lab")));
  EXPECT_TRUE(waitFor([] { return MyUser::getBackgroud().empty(); }));
}

TEST_F(SocialTest, NobodyPermittedAndNoRemarkAreSentAsEmptyFields) {
  client.web.answerNext("Friend/get_friend_privacy",
                        R"({"ret":0,"content":{"new_message_remind":"4","personal_info_lookup":"4"}})");
  screens::showProfilePrivacy();
  // Friends are the one group let in by the prepared answer, so this choice takes it away and
  // leaves nobody. An empty field must be sent for that, because leaving it out would say nothing
  // about the setting. The setting for messages belongs to another dialog and must not be sent
  // along.
  ASSERT_TRUE(choose(tr("my_friend_lab")));
  ASSERT_TRUE(choose(tr("common_submit")));
  ASSERT_TRUE(waitFor([] { return UserProfile::getFriendPagePermission().empty(); }));
  const auto privacy = lastRequest("Friend/set_friend_privacy").fields;
  EXPECT_THAT(privacy, testing::Contains(testing::Pair("personal_info_lookup", "")));
  EXPECT_FALSE(privacy.contains("new_message_remind"));

  ASSERT_TRUE(chatWith(stranger));
  ASSERT_TRUE(menu("chat_send_more_lab", "userprofile_revise_remarks"));
  ASSERT_TRUE(waitForRequest("Friend/get_remark"));
  settle();
  ASSERT_TRUE(choose(tr("userprofile_revise_remarks_save")));
  ASSERT_TRUE(waitForRequest("Friend/remark"));
  EXPECT_THAT(lastRequest("Friend/remark").fields, testing::Contains(testing::Pair("remark", "")));
}

}  // namespace
