/*
 * Checks the rules that decide whether and how a game starts, without a screen or a service. Game
 * records are built from short JSON fields and handed with an account's situation to locksOf(),
 * nextStartStep(), joinFor() and joinForChosenSave(). PremiumChoice is tested for its estimate of
 * the bandwidth and the tip that goes with it. The cases sit at the edges, where one rule gives
 * way to the next.
 */
#include "catalog/detail/StartRules.h"

#include <gmock/gmock.h>

#include "catalog/detail/PremiumChoice.h"
#include "core/user/UserProfile.h"

namespace {

using namespace DiriziDara;

// Takes the fields without their outer braces and fails the test if the record cannot be read from
// them.
GameRecord gameWith(const std::string& fields) {
  GameRecord game;
  EXPECT_TRUE(game.from_json("{" + fields + "}")) << fields;
  return game;
}

TEST(StartRulesTest, LocksFollowLevelGroupAndTime) {
  const struct {
    int level, action, expired;
    GameLocks locks;
  } cases[] = {
      {6, 3, 1, {true, true}},  {6, 3, 0, {true, false}},  {5, 2, 1, {true, false}},  {5, 1, 1, {true, true}},
      {5, 1, 0, {true, false}}, {5, 3, 1, {false, false}}, {5, 3, 0, {false, false}},
  };
  for (const auto& c : cases) {
    GameRecord game;
    game.set_level(c.level), game.set_action(c.action), game.set_expired(c.expired);
    EXPECT_EQ(locksOf(game, 5), c.locks) << c.level << " " << c.action << " " << c.expired;
  }
}

TEST(StartRulesTest, ChecksComeInTheirOrder) {
  const StartSituation ready{.accountLevel = 5, .canControl = true};
  const StartSituation mobile{.accountLevel = 5, .canControl = true, .mobileDataWarningDue = true};
  const StartSituation mobileInRegion{
      .accountLevel = 5, .canControl = true, .regionChosen = true, .mobileDataWarningDue = true};
  const struct {
    const char* game;
    StartSituation situation;
    StartStep step;
  } cases[] = {
      {R"("level":6,"action":3,"expired":1,"left_trial_time":900)", {.accountLevel = 5}, StartStep::locked},
      {R"("action":3,"expired":0,"region_list":[{"id":1}])", {.accountLevel = 5}, StartStep::askForGamepad},
      {R"("action":3,"expired":0,"region_list":[{"id":1}])", mobile, StartStep::testRegions},
      {R"("action":3,"expired":1,"region_list":[{"id":1}])", mobileInRegion, StartStep::warnOfMobileData},
      {R"("level":6,"action":0,"expired":0,"left_trial_time":900)", ready, StartStep::playPaid},
      {R"("action":3,"expired":1,"left_trial_time":301,"have_point_card":1)", ready, StartStep::playTrial},
      {R"("action":3,"expired":1,"left_trial_time":300)", ready, StartStep::offerTime},
      {R"("action":2,"expired":1,"have_point_card":1)", ready, StartStep::offerPointCard},
  };
  for (const auto& c : cases) EXPECT_EQ(nextStartStep(gameWith(c.game), c.situation), c.step) << c.game;
}

TEST(StartRulesTest, ThePremiumModeIsForPlayingAlone) {
  const GameRecord game =
      gameWith(R"("game_id":7,"single_pack_id":9,"save_enabled":1,"is_support_fluxer":1,"in_fluxer_level":2)");
  // The premium level 2 is passed on only for a game played alone and with the last argument true.
  // The room gets 0 in spite of that argument, but keeps its pack and both texts.
  EXPECT_EQ(joinFor(game, {modeOf(game, false), kPaymentPaid}, true).premiumLevel, 2);
  EXPECT_EQ(joinFor(game, {modeOf(game, false), kPaymentPaid}, false).premiumLevel, 0);
  const lobby::JoinQueue room = joinFor(game, {modeOf(game, true), kPaymentPaid, "room", "1234"}, true);
  EXPECT_EQ(std::tuple(room.premiumLevel, room.gameMode, room.packId, room.text1, room.text2),
            std::tuple(0, kModeRoomSaves, 9, "room", "1234"));
}

TEST(StartRulesTest, AChosenSaveNeedsTimeOrATrial) {
  const SaveChoice save{.writesBack = false, .serialId = 6, .saveId = 5, .modId = 0};
  // With paid time the chosen modId of 0 turns into -1, while the trial keeps 0. Without paid
  // time, 300 left gives no join at all and 301 gives a trial.
  const auto paid = joinForChosenSave(gameWith(R"("expired":0)"), save, false);
  const auto trial = joinForChosenSave(gameWith(R"("expired":1,"left_trial_time":301)"), save, false);
  EXPECT_FALSE(joinForChosenSave(gameWith(R"("expired":1,"left_trial_time":300)"), save, false));
  ASSERT_TRUE(paid && trial);
  EXPECT_EQ(std::tuple(paid->gameMode, paid->payment, paid->saveId, paid->serialId, paid->modId),
            std::tuple(kModeSingle, kPaymentPaid, 5, 6, -1));
  EXPECT_EQ(std::tuple(trial->payment, trial->modId), std::tuple(kPaymentTrial, 0));
}

TEST(PremiumChoiceTest, EstimatesTheBandwidth) {
  using P = UserProfile;
  const GameRecord game = gameWith(R"("high_bitrate":8000,"mid_bitrate":4000,"hevc_high_bitrate":6000)");
  const struct {
    PremiumChoice choice;
    PremiumChoice::Hevc hevc;
    int kbps;
    char tip;
  } cases[] = {
      {{1, P::DISPLAY_720P, P::QUALITY_HIGH, 60, P::DECODER_SOFTWARE}, {false, true}, 16000, '3'},
      {{1, P::DISPLAY_480P, P::QUALITY_MEDIUM, 30, P::DECODER_AUTOMATIC}, {false, true}, 1760, '1'},
      {{1, P::DISPLAY_900P, P::QUALITY_AUTOMATIC, 60, P::DECODER_HEVC}, {true, true}, 9360, '4'},
      {{1, P::DISPLAY_900P, P::QUALITY_HIGH, 30, P::DECODER_AUTOMATIC}, {true, false}, 6240, '2'},
  };
  for (const auto& c : cases) {
    // Allows a difference of 1 for rounding.
    EXPECT_NEAR(c.choice.estimatedKbps(game, c.hevc), c.kbps, 1);
    EXPECT_EQ(c.choice.deviceTip().back(), c.tip);
  }
}

}  // namespace
