/*
 * Checks how measured delays turn into bitrate steps, and how a running session keeps its bitrate
 * within bounds and in keeping with the picture. The adapter is first fed with delay samples on
 * its own, while a listener collects the events that carry its steps. The session tests then send
 * delays or emit such steps themselves, and read the result from the last message that reached the
 * server.
 */
#include "SessionTest.h"
#include "core/events/Stream.h"
#include "core/user/UserProfile.h"
#include "demo/world/GamePage.h"
#include "stream/GameAutoBitrate.h"
#include "streaming/ffmpeg/FFMpegEncoders.h"
#include "support/Heard.h"

namespace {

TEST(AutoBitrateTest, DelaysBecomeSteps) {
  struct Samples {
    int count, delay;
    int secondsLater = 0;
  };
  // Rows in pairs mark the edges. For size 3, five samples of 1000 make a step of -2000, five of
  // 999 none. Eleven of 400 and a twelfth 60 seconds later still count together, at 61 they do
  // not. A steady 20 raises the bitrate with sample 5001, not with 5000.
  const struct {
    int displaySize;
    std::vector<Samples> samples;
    std::vector<int> steps;
  } cases[] = {
      {3, {{5, 1000}}, {-2000}},
      {3, {{66, 3000}}, {-2000}},  // one stall, whose samples come together
      {3, {{3, 1000}, {3, 1000, 1}}, {-2000, -2000}},
      {3, {{5, 999}}, {}},
      {3, {{11, 599}}, {}},
      {2, {{6, 600}}, {-640}},
      {1, {{12, 400}}, {-220}},
      {5, {{12, 300}}, {-780}},
      {3, {{11, 400}, {1, 400, 60}}, {-500}},
      {3, {{11, 400}, {1, 400, 61}}, {}},
      {3, {{2, 1000}, {1, 12000}}, {-2000, -200}},
      {3, {{5000, 20}, {900, 14}, {900, 50}}, {}},
      {3, {{5001, 20}}, {200}},
      {2, {{2001, 33}, {101, 100}}, {150, -100}},
      {1, {{5001, 40}, {101, 100}}, {100, -150}},
  };
  Driver driver;
  for (const auto& [displaySize, samples, steps] : cases) {
    // Listener and adapter are made anew for each row, so nothing of the row before counts.
    Heard changes(events::scene::GAME_STANDARD_CHANGE_BITRATE);
    GameAutoBitrate adapter(displaySize);
    for (const auto& [count, delay, secondsLater] : samples) {
      Clock::advance(secondsLater * 1000);
      for (int i = 0; i < count; ++i) adapter.update(delay);
    }
    driver.run();
    std::vector<int> heard;
    for (const BitrateChange& change : changes.values) heard.push_back(change.value);
    EXPECT_EQ(heard, steps) << "size " << displaySize << ", " << adapter.getLog();
  }
}

class BitrateTest : public SessionTest {
 protected:
  bool playAt(int displaySize) {
    // The class name is needed because the new local already hides the member in its own
    // initialiser. Size and quality are set before play(), so the session starts with them.
    const GameSceneParam single = record(SessionTest::single);
    UserProfile::setDisplaySize(displaySize);
    UserProfile::setVideoQuality(UserProfile::QUALITY_MEDIUM);
    return play(single);
  }
  int bitrate() const { return last<game::Bitrate>().kbps; }
};

TEST_F(BitrateTest, StepsStayBetweenTheFloorAndWhatTheMembershipAllows) {
  ASSERT_TRUE(playAt(UserProfile::DISPLAY_720P));
  EXPECT_EQ(bitrate(), 4000);
  for (int i = 0; i < 3; ++i) send<Gs::kDelay>(1000);
  EXPECT_EQ(bitrate(), 2000);

  // From 2000, a step of -2000 would give 0 and stops at 1500; 9000 would then give 10500 and
  // stops at 4000.
  const std::tuple<int, int, std::string> steps[] = {
      {-2000, 1500, tr("game_auto_bitrate_tips1")},
      {-200, 1500, tr("game_auto_bitrate_tips3")},
      {9000, 4000, tr("game_auto_bitrate_tips1")},
      {200, 4000, ""},
  };
  for (const auto& [step, expected, toast] : steps) {
    // One empty text keeps back() valid and stands for no toast.
    toasts->assign(1, "");
    emit(events::scene::GAME_STANDARD_CHANGE_BITRATE, {true, true, step});
    EXPECT_EQ(bitrate(), expected) << step;
    EXPECT_EQ(toasts->back(), toast) << step;
  }

  UserProfile::setAutoDropRate(false);
  emit(events::scene::GAME_STANDARD_CHANGE_BITRATE, {true, true, -500});
  EXPECT_EQ(bitrate(), 4000);
  // The test value goes below the floor of 1500, and 0 switches it off.
  UserProfile::setHackTestBitrate(123);
  EXPECT_EQ(bitrate(), 123);
  UserProfile::setHackTestBitrate(0);
  EXPECT_EQ(bitrate(), 4000);
}

TEST_F(BitrateTest, AnHevcStreamKeepsItsBitrateWhenTheGamesRecordIsReadAnew) {
  ASSERT_TRUE(playAt(UserProfile::DISPLAY_720P));
  emit(events::GAMESCENE_STARNARD_CHANGE_BITRATE, true);  // HEVC
  // Read after the switch to HEVC, since the step of -100 has to start from this value. Level 77
  // shows that the new record has arrived.
  const int before = bitrate();
  client.web.withState(
      [](demo::State& state) { state.part<demo::GamePages>().changeRecord = [](Game& game) { game.set_level(77); }; });
  emit(events::GAMESCENE_STARNARD_BUYGAME_SUCCESS);
  ASSERT_TRUE(waitFor([this] { return session().game().get_level() == 77; }));
  emit(events::scene::GAME_STANDARD_CHANGE_BITRATE, {true, true, -100});
  EXPECT_EQ(bitrate(), before - 100);
}

TEST_F(BitrateTest, TheAutomaticSizeIsTheGamesOwn) {
  ASSERT_TRUE(play(record(single, [](Game& game) {
    game.set_def_video_width(1280);
    game.set_def_video_height(720);
  })));
  for (const auto& [size, width] : {std::pair{UserProfile::DISPLAY_480P, 848}, {UserProfile::DISPLAY_OF_GAME, 1280}}) {
    emit(events::GAME_STANDARD_CHANGE_SIZE, size);
    EXPECT_EQ(last<game::Resolution>().width, width);
  }
}

TEST_F(BitrateTest, ANewSizeGetsItsBitrateAndRendererWhilePicturesKeepComing) {
  ASSERT_TRUE(playAt(UserProfile::DISPLAY_576P));
  const int before = bitrate();
  // The jthread stops and joins its thread when the test is left, also by a failed assertion.
  std::jthread stream([link = server.link()](std::stop_token stop) {
    DiriziDara::VideoEncoder encoder({DiriziDara::kStreamH264, 320, 180, 30, 500});
    const std::vector<uint8_t> grey(320 * 180 * 4, 128);
    for (; !stop.stop_requested(); std::this_thread::sleep_for(std::chrono::milliseconds(1)))
      link->sendVideo(encoder.encode(grey.data(), true).bytes, true);
  });
  const auto shownWidth = [&] { return client.findByName("VideoRender")->getContentSize().width; };
  for (const auto& [width, height] : {std::pair{848, 480}, {1600, 900}, {1280, 720}}) {
    send<Gs::kPictureSize>({0, 0, width, height});
    ASSERT_TRUE(waitFor([&, width = width] { return shownWidth() == width; }));
    EXPECT_NEAR(client.findByName("VideoRender")->getWorldBoundingBox().height, 1080, 0.01);
  }
  // 576 / 720 squared is 0.64, the ratio of the pixels: 2560 at 576p would become 4000 at 720p.
  EXPECT_NEAR(bitrate(), before / 0.64, 4);

  send<Gs::kPictureSize>({0, 0, 100'000, -1});
  EXPECT_EQ(session().description().width, 1280);
}

}  // namespace
