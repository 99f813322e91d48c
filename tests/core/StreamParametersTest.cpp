/*
 * Checks how a game's data, the user's settings and membership and the measured speed become the
 * description of a stream: size, frame rate, bitrate, format and port. Most tests change one
 * condition and call describe(), which passes the fixture's game to ProcessBasicGameDescription().
 * That call can also write to the stored settings and to the game, so the order of the steps
 * within a test matters.
 */
#include "core/user/StreamParameters.h"

#include <gtest/gtest.h>

#include "core/Global.h"
#include "core/Utils.h"
#include "core/entries/Lobby.h"
#include "core/user/MyUser.h"
#include "core/user/UserProfile.h"

/// A user without membership, in a region of a known speed, about to play a game.
struct StreamParametersTest : testing::Test {
  StreamParametersTest() {
    game.from_json(R"({"game": {"game_id": 9, "category": 1, "in_fluxer_level": 0, "low_bitrate": 2000,
                       "mid_bitrate": 4000, "high_bitrate": 8000, "hevc_low_bitrate": 0,
                       "def_video_width": 640, "def_video_height": 360}})");
    MyUser::Reset();
    UserProfile::setDisplaySize(UserProfile::DISPLAY_720P);
    UserProfile::setVideoQuality(UserProfile::QUALITY_AUTOMATIC);
    // Only region 1 has a measured speed. It is read from the member at each call, so a test can
    // change it midway; the destructor must remove the function, as it holds this.
    screens::regionSpeed = [this](int region) { return region == 1 ? std::optional(speed) : std::nullopt; };
  }
  ~StreamParametersTest() {
    // Settings and membership are static and would reach the next test.
    MyUser::Reset();
    UserProfile::setDisplaySize(UserProfile::DISPLAY_OF_DEVICE);
    UserProfile::setVideoQuality(UserProfile::QUALITY_AUTOMATIC);
    UserProfile::SetFluxerLevel(9, 0);
    screens::regionSpeed = nullptr;
  }
  DiriziDara::GsConnect::Description describe(int gameMode = 1, int observe = 0) {
    DiriziDara::GsConnect::Description description;
    // Set before the call, because watching instead of playing changes the result.
    description.observe = observe;
    ProcessBasicGameDescription(description, &game, 100, 200, 1, gameMode);
    return description;
  }

  ptc::get_gameinfo::response game;
  int speed = 10'000;
};

TEST_F(StreamParametersTest, BitratesFollowSizeAndFrameRate) {
  EXPECT_FLOAT_EQ(GetDisplaySizeBitrateRate(UserProfile::DISPLAY_720P, 30), 1.0f);
  EXPECT_FLOAT_EQ(GetDisplaySizeBitrateRate(UserProfile::DISPLAY_480P, 60), 0.88f);
  EXPECT_FLOAT_EQ(GetDisplaySizeBitrateRate(UserProfile::DISPLAY_900P, 30), 1.56f);
}

TEST_F(StreamParametersTest, TheAutomaticBitrateLeavesRoomInTheMeasuredSpeed) {
  const auto automatic = [&](int region) { return GetBitrate(&game, 0, region, false, true); };
  // Without membership the mid bitrate of 4000 is the limit. An SVIP gets 7000 of the measured
  // 10,000, which leaves 3000 spare and is below the high bitrate of 8000.
  EXPECT_EQ(automatic(1), 4000);
  MyUser::setSVIPValid(true);
  EXPECT_EQ(automatic(1), 7000);
  EXPECT_EQ(automatic(2), 4000) << "nobody has measured it";
  EXPECT_EQ(GetBitrate(nullptr, 0, 1, false, true), 2000);
}

TEST_F(StreamParametersTest, HighQualityIsForSVIPs) {
  EXPECT_EQ(GetBitrate(&game, UserProfile::QUALITY_HIGH, 1, false, true), 4000);
  // The refusal also lowers the stored setting, not just this one bitrate.
  EXPECT_EQ(UserProfile::getVideoQuality(), UserProfile::QUALITY_MEDIUM);
  MyUser::setSVIPValid(true);
  EXPECT_EQ(GetBitrate(&game, UserProfile::QUALITY_HIGH, 1, false, true), 8000);
}

TEST_F(StreamParametersTest, A720pStreamIsForVIPs) {
  Utils::ISPHONE = true;
  EXPECT_EQ(describe().width, 848);
  // describe() has stored the smaller size, so the wish for 720p must be set again before the next
  // call.
  EXPECT_EQ(UserProfile::getDisplaySize(), UserProfile::DISPLAY_480P);
  Utils::ISPHONE = false;
  UserProfile::setDisplaySize(UserProfile::DISPLAY_720P);
  EXPECT_EQ(describe().width, 1024);
  UserProfile::setDisplaySize(UserProfile::DISPLAY_720P);
  MyUser::setVIPValid(true);
  EXPECT_EQ(describe().width, 1280);
}

TEST_F(StreamParametersTest, AGameWithoutSizeAndBitrateTakesTheSmallest) {
  UserProfile::setDisplaySize(UserProfile::DISPLAY_OF_GAME);
  EXPECT_EQ(describe().width, 640);
  // The new text lacks the size and the bitrates, and nothing of the former ones stays: 640 gives
  // way to 848 by 480.
  game.from_json(R"({"game": {"game_id": 9}})");
  const auto description = describe();
  EXPECT_EQ(description.width, 848);
  EXPECT_EQ(description.height, 480);
  EXPECT_EQ(description.bitrate, 2000);
}

TEST_F(StreamParametersTest, BattlesAreLimitedByTheMeasuredSpeed) {
  MyUser::setVIPValid(true);
  // Mode 5 looks at the speed: 10,000 is too little for 1280, 11,777 is enough, and -1 gives the
  // smallest size. The user's setting isn't lowered by this, and mode 1 keeps 720 lines at the
  // same speed.
  EXPECT_EQ(describe(5).width, 1024);
  speed = 11'777;
  EXPECT_EQ(describe(5).width, 1280);
  speed = -1;
  EXPECT_EQ(describe(5).height, 480);
  EXPECT_EQ(describe(1).height, 720);
}

TEST_F(StreamParametersTest, ThePremiumModeReplacesTheUsersSettingsForItsGame) {
  game.from_json(R"({"game": {"game_id": 9, "in_fluxer_level": 2, "mid_bitrate": 3000, "hevc_low_bitrate": 1}})");
  UserProfile::setDisplaySize(UserProfile::DISPLAY_480P);
  UserProfile::SetFluxerLevel(9, 2);
  UserProfile::SetFluxerFps(9, 60);
  UserProfile::SetFluxerVideoQuality(9, UserProfile::QUALITY_MEDIUM);
  const auto premium = describe();
  EXPECT_EQ(premium.width, 1600);
  EXPECT_EQ(premium.fps, 60);
  // This is 3.12 times the mid bitrate of 3000, or twice the rate of 1.56 that 900p has at 30
  // frames.
  EXPECT_EQ(premium.bitrate, 9360);
  // Another game mode, or watching, falls back to the user's own 480p at 30 frames.
  for (const auto& other : {describe(3), describe(1, 1)}) {
    EXPECT_EQ(other.width, 848);
    EXPECT_EQ(other.fps, 30);
  }
}

TEST_F(StreamParametersTest, HevcNeedsDeviceSessionAndSetting) {
  EXPECT_EQ(describe().encodeFormat, DiriziDara::kStreamH264);
  Global::OmxList = {"omx"};
  Global::HevcOmxList = {"omx"};
  // Must follow the two lists, since support is worked out from them here and not when the stream
  // is described.
  Global::SetSupportHevc();
  Global::SetUseHevc(true);
  const auto hevc = describe();
  EXPECT_EQ(hevc.encodeFormat, DiriziDara::kStreamHevc);
  // The game came without this value; describe() put in half of 8000.
  EXPECT_EQ(game.get_game().get_hevc_high_bitrate(), 4000) << "half of H.264's, and kept";
  UserProfile::setDecoderType(UserProfile::DECODER_SOFTWARE);
  EXPECT_EQ(describe().encodeFormat, DiriziDara::kStreamH264);
  UserProfile::setDecoderType(UserProfile::DECODER_AUTOMATIC);
  Global::_HevcErrorWithRestart = true;
  EXPECT_EQ(describe().encodeFormat, DiriziDara::kStreamH264);
  // Taken back before the last check, so that the setting alone decides there.
  Global::_HevcErrorWithRestart = false;
  Global::SetUseHevc(false);
  EXPECT_EQ(describe().encodeFormat, DiriziDara::kStreamH264);
}

TEST_F(StreamParametersTest, TheProtocolDecidesOnTheUdpPort) {
  EXPECT_EQ(describe().udpPort, 0);
  UserProfile::setProtocolType(2);
  // Type 2 passes on the port 200 that describe() gives; with the setting before it the port is 0.
  EXPECT_EQ(describe().udpPort, 200);
  UserProfile::setProtocolType(1);
}

TEST_F(StreamParametersTest, SpeedsHaveFourLevels) {
  // Each limit belongs to the better level: 10,240 is still level 1, and one less is level 2.
  const std::pair<int, int> levels[] = {{10'240, 1}, {10'239, 2}, {5'120, 2}, {5'119, 3}, {1'024, 3}, {1'023, 4}};
  for (const auto& [kbps, level] : levels) EXPECT_EQ(NetQualityLevel(kbps), level) << kbps;
}
