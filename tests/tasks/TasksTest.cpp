/*
 * Walks through tasks, achievements, invitations, adverts and coupons in the whole client against
 * the demo service, after two plain tests of rules. A test queues the service's next replies with
 * answerNext(), refuseNext(), tamperNext() or spoilNext() before the step that asks for them, acts
 * through choose(), press() or the functions in `screens`, and then compares texts, coins and
 * requests. Request counts are totals within a test, so a wait for the second includes the one
 * that opening the page has caused. TasksWalk repeats its tests by touch, keys and gamepad;
 * TasksTest uses touch unless a test sets `by`.
 */
#include <regex>

#include "core/NodeTools.h"
#include "core/Utils.h"
#include "core/entries/Account.h"
#include "core/entries/Tasks.h"
#include "core/text/NorvaLanguage.h"
#include "core/user/MyUser.h"
#include "core/user/UserProfile.h"
#include "net/http/ClientInfo.h"
#include "protocol/AllProtocols.h"
#include "support/Finding.h"
#include "support/WholeClientTest.h"
#include "tasks/achievements/AchievementLevel.h"
#include "tasks/achievements/AchievementRankingListView.h"
#include "tasks/achievements/PersonalAchievementItem.h"
#include "tasks/adverts/AdvertDialog.h"
#include "tasks/adverts/OfferDialogs.h"
#include "tasks/invitations/InviteListItem.h"
#include "tasks/invitations/InviteScene.h"
#include "tasks/list/TaskItem.h"
#include "tasks/list/TasksScene.h"
#include "ui/focus/FocusManager.h"
#include "ui/player/Membership.h"

namespace {

// A failed parse is reported but doesn't end the test, because a function that returns a value
// can't use ASSERT_TRUE. The caller then works with whatever the record holds.
template <class Record>
Record parsed(const std::string& json) {
  Record record;
  EXPECT_TRUE(record.from_json(json));
  return record;
}

// Digits are cut off, not rounded: 123456 gives 123.4K, not 123.5K. Beyond a million it stays with
// K, as 1234K.
TEST(TaskRules, ProgressKeepsFourDigits) {
  for (const auto& [value, text] : {std::pair{"999", "999"},
                                    {"1000", "1K"},
                                    {"1234", "1.234K"},
                                    {"12345", "12.34K"},
                                    {"123456", "123.4K"},
                                    {"1234567", "1234K"}}) {
    Task task;
    task.set_accumulate_value(value);
    task.set_accumulate_goal("5");
    EXPECT_EQ(progressText(task), std::string(text) + "/5");
  }
}

TEST(AchievementLevel, CopesWithTheEndOfItsTable) {
  // Level 2 ends the table, its next_score being no higher than its own score. Level 9 isn't in
  // the table, and the last achievement has no score at all.
  const auto data = parsed<Achievements>(R"({
      "achievement_level": [{"level":"1","title":"a","score":0,"next_score":100}, {"level":"2","title":"b","score":100,"next_score":100}],
      "achievements": [{"level":"1","score":25}, {"level":"2","score":100}, {"level":"9","score":5}, {"level":"2"}]})");
  const auto level = [&](int game) { return levelOf(data.get_achievements()[game], data.get_achievement_level()); };
  EXPECT_EQ(level(0).nextName, "b");
  // 25 points on the way from 0 to 100 make 25 percent; at the end of the table it is 100 and
  // there is no next name.
  EXPECT_EQ(level(0).percent(), 25);
  EXPECT_EQ(level(1).nextName, "");
  EXPECT_EQ(level(1).percent(), 100);
  EXPECT_EQ(level(2).name, "");
  EXPECT_EQ(level(3).current, 0) << "unknown";
}

using TasksTest = WholeClientTest;
using TasksWalk = ByEachInput<>;
INSTANTIATE_FOR_EACH_INPUT(TasksWalk);

TEST_P(TasksWalk, ARewardIsCollectedOnce) {
  ASSERT_TRUE(open(22, "{}"));
  ASSERT_TRUE(waitFor<TaskItem>());
  lookAt("daily");
  // Both are read before the first choice, so that the checks below compare with what the login
  // itself has brought about.
  const int coins = MyUser::getCoin(), logins = client.web.count("User/login");
  ASSERT_TRUE(choose("每日登录"));
  ASSERT_TRUE(waitForRequest("Task/get_task_list", 2));
  settle();
  // The row is chosen a second time after the list has come anew, yet the reward may be asked for
  // just once and the 20 coins be added once.
  ASSERT_TRUE(choose("每日登录"));
  EXPECT_TRUE(waitFor([&] { return MyUser::getCoin() == coins + 20; }));
  EXPECT_EQ(client.web.count("Task/get_task_reward"), 1);
  EXPECT_EQ(client.web.count("User/login"), logins) << "it would end the token that the next reward is collected with";

  ASSERT_TRUE(choose("呼朋唤友"));
  ASSERT_TRUE(waitFor<InviteScene>());
  press(Press::back);
  ASSERT_TRUE(waitFor<TasksScene>());
  ASSERT_TRUE(choose(tr("tasks_task_grow")));
  ASSERT_TRUE(choose("初来乍到"));
  // The collected task makes room for the next one, so both halves must hold at the same moment.
  EXPECT_TRUE(waitFor([this] { return !shows("初来乍到") && shows("收藏家"); }));
  ASSERT_TRUE(choose(tr("tasks_task_promotion")));
  lookAt("none");
}

TEST_F(TasksTest, TheListStaysWhereARewardWasCollected) {
  std::string tasks;
  // Ids 1 to 11, with a comma before each but the first. So many rows put the ninth far enough
  // down for a jump to the top to be noticed.
  for (int id = 1; id < 12; ++id)
    tasks +=
        sf(R"(%s{"id":"%d","task_type":"2","task_name":"任务 %d","complete_date":"1"})", id > 1 ? "," : "", id, id);
  for (int loaded = 0; loaded < 2; ++loaded)
    client.web.answerNext("Task/get_task_list", R"({"ret":0,"task_list":[)" + tasks + "]}");
  // The same list is queued for both loads, so a moved focus can't be put down to changed rows.
  client.web.answerNext("Task/get_task_reward", R"({"ret":0})");
  by = By::keys;
  ASSERT_TRUE(open(22, "{}") && choose("任务 9") && waitForRequest("Task/get_task_list", 2));
  settle();
  const Widget* row = FocusManager::GetFocusWidget();
  ASSERT_TRUE(row);
  // Two things are checked: the focus is still on the row of that task, and the middle of the row
  // is within the screen.
  EXPECT_TRUE(ContainChild(row, client.findByText("任务 9")));
  EXPECT_TRUE(Rect({}, Director::designSize).contains(row->getWorldBoundingBox().center()));
}

TEST_F(TasksTest, OnlyATaskThatTheClientCanOpenHasAButton) {
  // 22 is the number by which these tests open the task list, so the client knows it; it has no
  // screen for 99999. The first task must offer to go there, the second just says that it is
  // unfinished.
  client.web.answerNext("Task/get_task_list", R"({"ret":0,"task_list":[
      {"id":"1","task_type":"2","task_name":"旧","action_page":"22"},
      {"id":"2","task_type":"2","task_name":"新","action_page":"99999"}]})");
  ASSERT_TRUE(open(22, "{}") && waitForText("新"));
  EXPECT_TRUE(shows(tr("tasks_taskitem_todo")) && shows(tr("tasks_taskitem_unfinished")));
}

TEST_F(TasksTest, ALoginThatHasExpiredIsToldOnce) {
  ASSERT_TRUE(open(22, "{}") && waitForText("每日登录"));
  client.web.refuseNext("Task/get_task_reward", ptc::LOGIN_EXPIRED, "登录已过期");
  ASSERT_TRUE(choose("每日登录") && waitForText("登录已过期"));
  // The service's own words are shown; the client's wording for a refused task must not come on
  // top of them.
  EXPECT_FALSE(shows(taskRefusalText("登录已过期", "", ptc::LOGIN_EXPIRED)));
}

TEST_P(TasksWalk, AchievementsHaveDetailsRankingsAndRules) {
  ASSERT_TRUE(open(63));
  ASSERT_TRUE(waitFor<PersonalAchievementItem>());
  lookAt("medals");
  ASSERT_TRUE(choose("第七信标"));
  EXPECT_TRUE(shows(sf(tr("game_achievement_top_level"), "传奇")));
  lookAt("medal");
  press(Press::back);
  client.web.refuseNext("achievement/get_achievement_by_type", 1, "维护中");  // is asked for again
  // The first choice meets the refusal. Coming back to that tab has to ask again, while a ranking
  // that has arrived is shown from what is there.
  for (const char* tab : {"本周排行", "总排行", "本周排行", "总排行", "本周排行"}) ASSERT_TRUE(choose(tab));
  lookAt("ranking");
  // The frame is looked up once, in the capture, and then compared by pointer with that of each
  // picture on the screen.
  EXPECT_TRUE(client.findIf([vip = findPicture(markOf(Membership::vip))](Node* node) {
    const auto* picture = dynamic_cast<ImageView*>(node);
    return picture && picture->getSpriteFrame() == vip;
  })) << "the first is a VIP of level 4";
  ASSERT_TRUE(choose("成就规则"));
  settle();
  lookAt("rules");
  // Medals, five choices of a ranking and the rules make seven views, but no more than five
  // requests, the refused one included.
  EXPECT_EQ(client.web.count("achievement/get_achievement_by_type"), 5);
}

TEST_F(TasksTest, AchievementsOpenWithTheirFirstTabWhereThereAreNoMedals) {
  // The only tab offered is a ranking, so its caption has to appear without anything being chosen.
  client.web.answerNext("achievement/get_achievement_tabs",
                        R"({"ret":0,"content":[{"type":"total_ranking","title":"总排行"}]})");
  ASSERT_TRUE(open(63));
  EXPECT_TRUE(waitForText(tr("game_achievement_total_score_in_ranking")));
}

TEST_F(TasksTest, AchievementRowsShowOnlyWhatAPlayerHas) {
  ASSERT_TRUE(loggedIn());
  auto* list = add(Director::getInstance().getRunningScene(), AchievementRankingListView::create(), {285, 100});
  list->setBackgroundColor({15, 20, 28, 255});
  list->setAchievementRankingProperty("120", "1234");
  // Adds a row and returns two counts: the parts in its "baseInfo" and the pictures in its
  // "countInfo". The second leaves out the texts that stand between the medals.
  const auto row = [list](int place, int vip, const std::string& name, const std::vector<int>& medals) {
    auto* item = AchievementRankingItem::create();
    item->setItemProperty(place, "", "", vip, 0, "", name, 12, medals, "980");
    list->pushAchievementRanking(item);
    const auto isMedal = [](const auto& part) { return dynamic_cast<const ImageView*>(part.get()) != nullptr; };
    return std::pair(item->getChildByName("baseInfo")->getChildren().size(),
                     std::ranges::count_if(item->getChildByName("countInfo")->getChildren(), isMedal));
  };
  // With a name and VIP 2 there are two parts and six medals. Without either there are none, and
  // of six medal counts only the one that isn't zero gets a picture.
  EXPECT_THAT(row(0, 2, "小满", {1, 2, 3, 4, 5, 6}), testing::Pair(2, 6));
  EXPECT_THAT(row(6, 0, "", {0, 0, 0, 9, 0, 0}), testing::Pair(0, 1));
  // Places count from zero, so the row made with 6 shows 7.
  EXPECT_TRUE(shows("7"));
  lookAt("achievements");
  list->setRankingVisible(false);
  EXPECT_FALSE(shows("1234"));
}

TEST_F(TasksTest, AnEmptyRankingSaysSoEachTime) {
  ASSERT_TRUE(open(63));
  ASSERT_TRUE(waitFor<PersonalAchievementItem>());
  // One empty reply is queued, though the weekly tab is visited twice; the total ranking in
  // between must take the hint away and the return must bring it back.
  client.web.answerNext("achievement/get_achievement_by_type", R"({"ret":0,"content":{}})");
  for (const bool isEmpty : {true, false, true}) {
    ASSERT_TRUE(choose(isEmpty ? "本周排行" : "总排行"));
    settle();
    EXPECT_EQ(shows(tr("list_empty_tips")), isEmpty);
  }
}

TEST_F(TasksTest, AchievementsThatComeWithTheSecondTryAreNotAskedForAnew) {
  client.web.refuseNext("achievement/get_achievement_by_type", 1, "维护中");
  ASSERT_TRUE(open(63));
  ASSERT_TRUE(choose(tr("common_retry")) && waitFor<PersonalAchievementItem>());
  ASSERT_TRUE(choose("本周排行") && choose("个人成就"));
  settle();
  // The refusal, the retry and the weekly ranking make three; going back to the medals adds none.
  EXPECT_EQ(client.web.count("achievement/get_achievement_by_type"), 3);
}

TEST_P(TasksWalk, InvitationsEarnPointsThatBuyPrizes) {
  ASSERT_TRUE(open(48));
  ASSERT_TRUE(waitFor<InviteListItem>());
  lookAt("invitations");
  // Read before the points are collected, so the 700 at the end covers the whole way from the
  // guest to the prize.
  const int coins = MyUser::getCoin();
  ASSERT_TRUE(choose("小满"));
  lookAt("guest");
  ASSERT_TRUE(choose(tr("invite_exhcnage_all_btn_title")));
  ASSERT_TRUE(waitForText("80"));

  ASSERT_TRUE(choose(tr("invite_exchange_btn_title")));
  lookAt("prizes");
  ASSERT_TRUE(choose("SVIP 周卡"));
  // This prize must not lead to the question whether to go on; the coins chosen next do.
  EXPECT_FALSE(shows(tr("common_sure")));
  ASSERT_TRUE(choose("云币礼包"));
  lookAt("prize");
  ASSERT_TRUE(choose(tr("common_sure")));
  EXPECT_TRUE(waitFor([&] { return MyUser::getCoin() == coins + 700; }));
  lookAt("exchanged");
}

TEST_F(TasksTest, ARewardThatAnotherDeviceHasCollectedIsNoLongerOffered) {
  ASSERT_TRUE(open(48) && choose("小满") && waitForText(tr("invite_exhcnage_all_btn_title")));
  client.web.refuseNext("Yue/get_reward", 1, "没有可领取的奖励");
  // The reply that follows the refusal differs from the first: "vip":1 becomes "vip":2. The \b
  // keeps a longer number such as "vip":12 as it is.
  client.web.tamperNext("Yue/center", [](const std::string& reply) {
    return std::regex_replace(reply, std::regex(R"re("(level|vip)":1\b)re"), R"("$1":2)");
  });
  ASSERT_TRUE(choose(tr("invite_exhcnage_all_btn_title")));
  // The button has to go although the request failed, while the guest's page stays open.
  EXPECT_TRUE(waitFor([this] { return !shows(tr("invite_exhcnage_all_btn_title")); }));
  EXPECT_TRUE(waitForText(tr("game_player_infomation")));
}

TEST_F(TasksTest, InvitationsShowTheUserAsTheyAreNow) {
  ASSERT_TRUE(open(48));
  // The name changes while the page is open, and nothing reopens it: the page must follow the
  // user's data by itself.
  MyUser::BeginSet();
  MyUser::setNickname("新名字");
  MyUser::EndSet();
  EXPECT_TRUE(waitForText("新名字"));
}

TEST_F(TasksTest, TheInvitedFriendsPointsMayStandInTheirCaption) {
  client.web.answerNext("Yue/center", R"({"ret":0,"result":{"account_info":{"usable_point":37}}})");
  ASSERT_TRUE(loggedIn());
  // The strings must be written and their folder be on the search path before the language is set,
  // and the language be set before the page opens and builds its caption.
  files::createFolder(files::writablePath() + "strings/own");
  files::write(files::writablePath() + "strings/own/strings.xml",
               R"(<resources><string name="invite_point_count_lab">%d points</string></resources>)");
  files::addSearchPath(files::writablePath());
  NorvaLanguage::getInstance()->setLanguage("own");
  ASSERT_TRUE(open(48));
  EXPECT_TRUE(waitForText("37 points"));
}

TEST_F(TasksTest, ACompulsoryAdvertWaitsAndLeadsToItsScreen) {
  // Queued before the login, since the client asks for adverts without further action once it is
  // in.
  client.web.answerNext("advert/get_advert_entrance",
                        R"({"ret":0,"content":[{"id":7,"action":48,"is_compulsion":1,"time":30,"advert_img":")" +
                            client.web.url() + R"(/tasks/video.png"}]})");
  ASSERT_TRUE(loggedIn());
  ASSERT_TRUE(waitFor<AdvertDialog>());
  lookAt("advert");
  client.tap(Point{50, 500});
  client.tap(Point{1283, 893});  // the count, where the way out is about to show
  settle();
  // Neither the tap beside the picture nor the one on the count may close it. Enter then follows
  // the advert's action, 48, to the invitations, and the id 7 has to come back in the report of
  // the click.
  ASSERT_TRUE(client.find<AdvertDialog>());
  press(Press::enter);
  ASSERT_TRUE(waitFor<InviteScene>());
  ASSERT_TRUE(waitForRequest("banner/advert_entrance_click"));
  EXPECT_EQ(lastRequest("banner/advert_entrance_click").number("advert_entrance_id"), 7);
}

TEST_F(TasksTest, AWatchedVideoIsRewarded) {
  ASSERT_TRUE(loggedIn());
  screens::showVideoAdOffer(1, client.web.url() + "/tasks/video.png", "每个视频 10 云币");
  lookAt("video_offer");
  by = By::keys;
  ASSERT_TRUE(choose(tr("homepage_go")));
  EXPECT_TRUE(client.find<ShowVideoAdTipsDialog>()) << "the kit's screens need a finger";
  press(Press::back);

  const std::string report = "video/encourage_video_report";
  const int coins = MyUser::getCoin();
  screens::GetPlayVideoAd(1, 1, -1);
  // The award is told twice, but pays 10 coins once. Together with the report that no video was
  // there this makes two requests.
  for (int told = 0; told < 2; ++told) screens::VideoAdAward(1);
  EXPECT_TRUE(waitFor([&] { return MyUser::getCoin() == coins + 10; }));
  ASSERT_TRUE(waitForRequest(report, 2)) << "the kit has told that it has no video";
  settle();
  EXPECT_EQ(client.web.count(report), 2);

  screens::GetPlayVideoAd(1, 1, -1);
  ASSERT_TRUE(waitForRequest(report, 3));
  // std::exchange returns the former function, which is called at once, so `service` is the
  // address as text. Until it is put back, requests go to a port on which the service doesn't
  // listen.
  const std::string service = std::exchange(ClientInfo::get().webUrl, [] { return "http://127.0.0.1:1"; })();
  screens::VideoAdAward(1);
  ASSERT_TRUE(waitForText(tr("common_retry"))) << "an award isn't lost with its report";
  ClientInfo::get().webUrl = [service] { return service; };
  // This time the service gets the report but its answer is lost. The coins are there all the
  // same, so another try could pay twice, and none may be offered.
  client.web.spoilNext(report, demo::Fault::LoseAnswer);
  ASSERT_TRUE(choose(tr("common_retry")) && waitForText(tr("spending_answer_lost")));
  EXPECT_FALSE(shows(tr("common_retry"))) << "it may have been paid";
  EXPECT_TRUE(waitFor([&] { return MyUser::getCoin() == coins + 20; }));
  ASSERT_TRUE(choose(tr("common_sure")));

  client.run(31);
  screens::GetPlayVideoAd(1, 1, -1);
  // The report that couldn't be sent never reached the service and isn't counted: three before,
  // the retry is the fourth, and this is the fifth.
  ASSERT_TRUE(waitForRequest(report, 5));
  client.web.refuseNext(report, ptc::LOGIN_EXPIRED, "登录已过期");
  screens::VideoAdAward(1);
  // The token changes after the report was made, so the retry succeeds only if it takes the
  // present one.
  UserProfile::setLoginToken("renewed meanwhile");
  ASSERT_TRUE(waitForText(tr("common_retry")) && choose(tr("common_retry"))) << "nor with the token of its report";
  EXPECT_TRUE(waitFor([&] { return MyUser::getCoin() == coins + 30; }));
  screens::showOfferWall(nullptr);
  lookAt("wall");
}

TEST_F(TasksTest, AVideosRewardIsNotAskedForAfterSigningOut) {
  ASSERT_TRUE(loggedIn());
  screens::GetPlayVideoAd(1, 1, -1);
  ASSERT_TRUE(waitForRequest("video/encourage_video_report")) << "the kit has told that it has no video";
  settle();
  screens::openLogin(false);
  screens::VideoAdAward(1);
  client.run(1);
  settle();
  // The one request is from before signing out; the award that comes afterwards must add none.
  EXPECT_EQ(client.web.count("video/encourage_video_report"), 1);
}

TEST_F(TasksTest, AVideoThatIsLoadedAgainBringsWhatItsDialogOffers) {
  ASSERT_TRUE(loggedIn());
  const std::string report = "video/encourage_video_report";
  screens::GetPlayVideoAd(2, 1, 5);  // the last one was for time in a game
  screens::VideoAdAward(1);
  ASSERT_TRUE(waitForRequest(report));
  settle();
  // With this flag the dialog offers a retry. It is static and would last into other tests, so it
  // is cleared again before the award.
  Utils::VideoAdLoadFaile = true;
  screens::showVideoAdOffer(2, client.web.url() + "/tasks/video.png", "每个视频 10 云币");
  ASSERT_TRUE(choose(tr("common_retry")));
  settle();
  Utils::VideoAdLoadFaile = false;
  screens::VideoAdAward(1);
  ASSERT_TRUE(waitForRequest(report, 2));
  // The type must be that of the dialog's offer, not the 2 that the first video left behind.
  EXPECT_EQ(lastRequest(report).number("type"), 1);
}

TEST_F(TasksTest, TheServicesOwnVideoWaitsForNoKit) {
  ASSERT_TRUE(loggedIn());
  screens::showVideoAdOffer(1, client.web.url() + "/tasks/video.png", "每个视频 10 云币");
  // An unreadable reply is enough here: its error text shows that the client has asked the service
  // for a video of its own and dealt with the answer.
  client.web.spoilNext("video/encourage_video_rules", demo::Fault::Nonsense);
  ASSERT_TRUE(choose(tr("homepage_go")));
  EXPECT_TRUE(waitForRequest("video/encourage_video_rules"));
  EXPECT_TRUE(waitForText(sf(tr("common_http_error"), ptc::REPLY_UNREADABLE)));
}

TEST_F(TasksTest, APromotionNeverClosesTheLastScreen) {
  ASSERT_TRUE(loggedIn());
  screens::showPromotion(
      parsed<ptc::BalanceAction>(R"({"title":"别急着走","image_url":")" + client.web.url() + R"(/tasks/video.png"})"));
  lookAt("promotion");
  ASSERT_TRUE(choose(tr("leave_lab")));
  // The promotion is shown over the home page, the one scene on the stack. Leaving must close the
  // dialog and keep that scene.
  EXPECT_EQ(Director::getInstance().getSceneStack().size(), 1u);
}

TEST_F(TasksTest, AGainedCouponIsExchanged) {
  ASSERT_TRUE(loggedIn());
  screens::showGainedCoupons(parsed<ptc::GainCoupon>(R"({"title":"签到奖励","desc":"你获得了卡券","coupon":[
      {"user_coupon_id":507,"type":1,"sub_type":1,"title":"3 天 VIP 体验券","desc":"兑换 3 天 VIP"}]})"));
  lookAt("coupons");
  client.web.withState([](demo::State& state) { state.lobby = nullptr; });  // which tells of no membership
  const int before = MyUser::getVIPValidTime();
  ASSERT_TRUE(choose("3 天 VIP 体验券"));
  ASSERT_TRUE(choose(tr("use_lab")));
  // With the lobby gone, the longer membership can come only from the exchange itself.
  EXPECT_TRUE(waitFor([&] { return MyUser::getVIPValidTime() > before; }));
  settle();
  // The coupon stays in the list after its use. Choosing it again must bring the hint and no
  // second request, which the count of 1 confirms.
  ASSERT_TRUE(choose("3 天 VIP 体验券"));
  EXPECT_TRUE(waitForText(tr("card_used_tips")));
  EXPECT_EQ(client.web.count("Coupon/exchange_coupon"), 1);
  EXPECT_EQ(lastRequest("Coupon/exchange_coupon").number("user_coupon_id"), 507);
}

TEST_F(TasksTest, WhatIsEarnedCountsWithoutTheLobby) {
  ASSERT_TRUE(open(22, "{}") && waitForText("每日登录"));
  client.web.withState([](demo::State& state) { state.lobby = nullptr; });
  const int coins = MyUser::getCoin();
  ASSERT_TRUE(choose("每日登录"));
  EXPECT_TRUE(waitFor([&] { return MyUser::getCoin() == coins + 20; }));
  ASSERT_TRUE(open(48) && choose("小满") && choose(tr("invite_exhcnage_all_btn_title")));
  // `coins` is still the amount from the start: 20 for the daily login and 200 from the guest make
  // 220.
  EXPECT_TRUE(waitFor([&] { return MyUser::getCoin() == coins + 220; }));
}

}  // namespace
