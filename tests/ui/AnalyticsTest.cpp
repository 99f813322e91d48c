/*
 * Runs the reporting and advertisement functions against scripted web replies and checks which
 * queries they send and what follows from the answers. A test puts a reply under the action's
 * name, calls a function and runs the stage until a query, an event or a platform call appears.
 * Hooks in screens take the place of real screens. They capture locals of the test and outlive it,
 * so they are set back to nullptr at the end.
 */
#include "core/Analytics.h"

#include "core/Global.h"
#include "core/entries/Tasks.h"
#include "core/events/Core.h"
#include "core/screen/AdChecks.h"
#include "core/user/MyUser.h"
#include "core/user/UserProfile.h"
#include "ui/WebTest.h"
#include "ui/dialog/Dialog.h"
#include "ui/focus/PressRules.h"

using testing::AllOf;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::Not;

TEST_F(WebTest, ReportsWhatTheUserDoesWhileTheServiceWantsToKnow) {
  NorvaAnalytics(1);
  replies["is_return_action"] = R"({"ret":1})";
  CanReportNorvaAnalytics();
  ASSERT_TRUE(stage.runUntil([] { return Utils::CanReportNorvaAnalytics; }));

  MyUser::setAccountID(7);
  UserProfile::SetLimitStepCount(99);
  // This report counts the step itself, so the limit of 99 goes out as 100; the next one carries
  // no limit.
  NorvaAnalytics(2, "two words");
  NorvaAnalytics(3);
  ASSERT_TRUE(waitForQueries(Global::WEB_A_ACTION_RECORD, 2));
  auto reports = queries(Global::WEB_A_ACTION_RECORD);
  // The two requests may arrive in either order; sorting puts step 1 first.
  std::sort(reports.begin(), reports.end());
  EXPECT_THAT(
      reports,
      ElementsAre(AllOf(HasSubstr("action_step=1&"), HasSubstr("action_id=2&"), HasSubstr("action_content=two%20words"),
                        HasSubstr("limit_step=100"), HasSubstr("account_id=7")),
                  AllOf(HasSubstr("action_step=2&"), Not(HasSubstr("action_content")), Not(HasSubstr("limit_step")))));
  MyUser::setAccountID(-1);
}

TEST_F(WebTest, TheServicesPromotionComesBeforeOtherAdvertisements) {
  stage.has("app/activity/AppActivity", "ShowSpotAd", "()V");
  stage.has("cn/norva/client/ad/AdMobSpotAd", "ShowInterstitialAd", "()V");
  int promotions = 0;
  screens::showPromotion = [&](const ptc::BalanceAction&) { ++promotions; };
  Global::_GameEndTime = 0;
  replies["get_advert"] = R"({"ret":0,"content":{"action":5,"now_time":5000,"space_time":600}})";
  replies["ad_show"] = R"({"ret":0,"show_ad":1,"show_type":1})";

  CheckSpotAd("exit_game");
  EXPECT_TRUE(stage.runUntil([&] { return promotions == 1; }));
  EXPECT_TRUE(comesTooSoon()) << "a press now is meant for what lies below";
  CheckSpotAd("exit_game");
  EXPECT_TRUE(stage.runUntil([&] { return !stage.calls.empty(); }));
  EXPECT_EQ(promotions, 1);
  // Two checks but one query: the promotion took the place of the first check's advertisement.
  EXPECT_THAT(queries("ad_show"), ElementsAre(HasSubstr("checkpoint=exit_game")));
  ClickSpotAd();
  EXPECT_TRUE(waitForQueries(Global::WEB_A_CLICKAD));
  EXPECT_THAT(queries(Global::WEB_A_CLICKAD), ElementsAre(HasSubstr("checkpoint=ExitGame")));

  replies["ad_show"] = R"({"ret":0,"show_type":3})";  // only 0 says no
  CheckSpotAd("home");
  EXPECT_TRUE(stage.runUntil([&] { return stage.calls.size() == 2; }));
  // show_type picks the platform method: 1 led to ShowSpotAd, 3 to ShowInterstitialAd.
  EXPECT_THAT(stage.calls, ElementsAre("ShowSpotAd", "ShowInterstitialAd"));
  for (const char* none : {R"({"ret":0,"show_ad":0})", R"({"ret":9})", "<html>"}) {
    replies["ad_show"] = none;
    EXPECT_TRUE(waitForEvent(events::ad_show, [] { CheckSpotAd("home"); })) << none;
  }
  screens::showPromotion = nullptr;
}

TEST_F(WebTest, ARewardedVideoIsOfferedWithTheServicesWords) {
  std::string offer;
  screens::showVideoAdOffer = [&](int type, const std::string& picture, const std::string& text) {
    offer = std::to_string(type) + picture + text;
  };
  // The blanks inside the values separate the parts of the joined string, and show that the words
  // arrive unaltered.
  replies["get_encourage_video_info"] = R"({"ret":0,"advert_data":{"advert_img":" a.png","advert_text":" Look"}})";
  GetVideoAdDialogInfos(4);
  EXPECT_TRUE(stage.find<Dialog>());
  EXPECT_TRUE(stage.runUntil([this] { return !stage.find<Dialog>(); }));
  EXPECT_EQ(offer, "4 a.png Look");
  screens::showVideoAdOffer = nullptr;
}
