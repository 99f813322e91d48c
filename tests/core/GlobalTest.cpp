/*
 * Checks the client's global values: version and channel, the editions that follow from the
 * channel, states announced to listeners, HEVC support and the scene. These values are static and
 * outlive a test, so the fixture resets the version info and tests put back some of what they
 * change. Announcements are queued, and runPosted() delivers them.
 */
#include "core/Global.h"

#include <gmock/gmock.h>

#include <thread>

#include "ClientTest.h"
#include "core/Utils.h"
#include "core/events/Core.h"
#include "java/JavaHost.h"
#include "support/Heard.h"

using testing::ElementsAre;

class GlobalTest : public ClientTest {
 protected:
  GlobalTest() {
    addResource(
        "version/version.xml",
        "<?xml version=\"1.0\"?><resources><!-- built --><channelname>official</channelname>"
        "<versionname>3.4</versionname><versioncode>304</versioncode><buildtime>today</buildtime>"
        "<ClientRenderFPS>60</ClientRenderFPS><InternationalChannel>worldwide</InternationalChannel></resources>");
    // Clears what an earlier test set, or init() would not take the values of the file.
    Global::setVersionInfo(0, "", "", "");
  }
};

TEST_F(GlobalTest, TheVersionFileCountsUnlessTheJavaSideHasSpoken) {
  JavaHost::getInstance().set("app/activity/Util", "GenerateDeviceID", "()Ljava/lang/String;",
                              [](const JavaHost::Call&) { return JavaHost::newString("device"); });
  Global::init();
  EXPECT_EQ(Global::getChannelName(), "official");
  EXPECT_EQ(Global::getVersionName(), "3.4");
  EXPECT_EQ(Global::getVersionCode(), 304);
  EXPECT_FLOAT_EQ(Director::getInstance().getFrameInterval(), 1.f / 60);
  EXPECT_EQ(Global::getDeviceID(), "device");

  // Once these values are set, the second init() keeps them and leaves the frame interval at 0.5
  // instead of 1/60. Build settings are still answered from the file.
  Global::setVersionInfo(9, "9.9", "store", "now");
  Director::getInstance().setFrameInterval(0.5);
  Global::init();
  EXPECT_EQ(Global::getChannelName(), "store");
  EXPECT_EQ(Global::getVersionCode(), 9);
  EXPECT_EQ(Director::getInstance().getFrameInterval(), 0.5);
  EXPECT_EQ(Global::getBuildSetting("InternationalChannel"), "worldwide");
  JavaHost::getInstance().clear();
}

TEST_F(GlobalTest, EditionsFollowTheChannel) {
  // After the channel, the flags stand in the order in which the loop checks them.
  struct {
    const char* channel;
    bool tibrexo, english, channelPay, hideTaoBao, recharge;
  } const cases[] = {
      {"", false, false, false, false, false},        {"tibrexo_tv", true, false, false, true, true},
      {"vemuro2", false, false, true, true, false},   {"zoruzaz", false, true, false, false, true},
      {"worldwide", false, true, false, false, true},
  };
  Global::init();
  for (const auto& expected : cases) {
    SCOPED_TRACE(expected.channel);
    Global::setVersionInfo(1, "", expected.channel, "");
    EXPECT_EQ(IsTibrexo(), expected.tibrexo);
    EXPECT_EQ(IsEnglishClient(), expected.english);
    EXPECT_EQ(UseChannelPay(), expected.channelPay);
    EXPECT_EQ(HideTaoBaoCode(), expected.hideTaoBao);
    EXPECT_EQ(ToRechargeNotChargePoint(), expected.recharge);
  }
}

TEST_F(GlobalTest, StatesOfAnyThreadAreAnnouncedOnTheMainThread) {
  Heard game(events::GameStateFlag), observe(events::ObserveStateFlag), network(events::NetworkStateFlag);
  std::thread([] {
    Global::setGameState(Global::GAME_PLAYING);
    Global::setObserveState(Global::GAME_ENDED);
  }).join();
  EXPECT_EQ(Global::getGameState(), Global::GAME_PLAYING);
  // The new state can be read at once, but the listeners hear of it only when the main thread runs
  // what was posted.
  EXPECT_EQ(game.count + observe.count, 0);
  runPosted();
  Global::setNetworkState(Global::NETWORK_WIFI);
  runPosted();
  EXPECT_THAT((std::vector{game.count, observe.count, network.count}), ElementsAre(1, 1, 1));
  // Puts the states back and delivers the news while the listeners still live, so that nothing
  // stays queued for the next test.
  Global::setGameState(Global::GAME_NONE);
  Global::setObserveState(Global::GAME_NONE);
  runPosted();
}

TEST_F(GlobalTest, HevcNeedsADecoderThatIsOnTheList) {
  Global::HevcOmxList = {"a", "b"};
  Global::OmxList = {"c", "b"};
  // Works out the answer from both lists, so it must run again after a change. One shared name,
  // "b", is enough, and case counts: "B" doesn't match it.
  Global::SetSupportHevc();
  EXPECT_TRUE(Global::IsSupportHevc());
  Global::OmxList = {"c", "B"};
  Global::SetSupportHevc();
  EXPECT_FALSE(Global::IsSupportHevc());
}

TEST_F(GlobalTest, TellsWhereTheUserIs) {
  for (const std::string scene : {"game", "others"}) {
    Global::SetActionScene(scene);
    EXPECT_EQ(Global::GetOdditionalInfo(), R"({"scene":")" + scene + "\"}");
  }
}
