/*
 * Tests calls from C++ into Java: how arguments and results are converted, what a call gives when
 * Java lacks the method, and which calls a few helpers make in which order. Each test registers
 * the Java methods it wants with a JavaSide and then compares the lines noted there.
 */
#include <gmock/gmock.h>

#include <thread>

#include "Android/Apps.h"
#include "Android/Device.h"
#include "Android/GameHooks.h"
#include "Android/Im.h"
#include "Android/Toast.h"
#include "JavaSide.h"
#include "core/user/MyUser.h"
#include "core/user/UserProfile.h"

using testing::ElementsAre;
using testing::IsEmpty;

constexpr char util[] = "app/activity/Util", activity[] = "app/activity/AppActivity";

TEST(JavaCallTest, BringsEachKindOfArgumentAndResult) {
  JavaSide side;
  static constexpr java::Method<std::string(bool, int, float, std::string)> all("app/Test", "all");
  static constexpr java::Method<bool(std::string)> ask("app/Test", "ask");
  side.has("app/Test", "all", "(ZIFLjava/lang/String;)Ljava/lang/String;", JavaHost::newString("诺瓦🎮"));
  side.has("app/Test", "ask", "(Ljava/lang/String;)Z", JavaHost::flag(true));
  EXPECT_EQ(all(true, -3, 1.5f, "text"), "诺瓦🎮");
  bool answer = false;
  // A call from another thread is noted by way of the main thread, so its line is in the list only
  // after the run below. The empty text leaves just the blank after "ask".
  std::thread([&] { answer = ask(""); }).join();
  EXPECT_TRUE(answer);
  side.run();
  EXPECT_THAT(side.calls, ElementsAre("all true -3 1.5 text", "ask "));
}

TEST(JavaCallTest, AMissingMethodGivesItsDefault) {
  JavaSide side;
  // No method is registered yet, so the fallback of this call answers: 100 here, while the next
  // ones give 0, an empty text and false.
  EXPECT_EQ(GetMediaVol(), 100);
  EXPECT_EQ(GetDeviceDisplayWidth(), 0);
  EXPECT_EQ(GetDeviceModel(), "");
  EXPECT_FALSE(CheckAppExistWithPackageName("com.example"));
  ShockClient(20);
  side.has(activity, "getMediaVol", "()I", JavaHost::number(30));
  // The earlier failure to find the method must not be remembered, or this would still be 100.
  EXPECT_EQ(GetMediaVol(), 30);
}

TEST(JavaCallTest, TheHelperIsAnnouncedAfterItsAccountIsKnown) {
  JavaSide side;
  side.has(util, "JsetPhoneHelperInfo", "(Ljava/lang/String;I)V");
  side.has(util, "JmDNSStart", "()V");
  UserProfile::setLoginToken("token");
  MyUser::setAccountID(12);
  JmDNSStart();
  EXPECT_THAT(side.calls, ElementsAre("JsetPhoneHelperInfo token 12", "JmDNSStart"));
  // The account outlives the test, so it is cleared for those that follow.
  MyUser::Reset();
}

TEST(JavaCallTest, ToastsShowWithTheirText) {
  JavaSide side;
  side.has(util, "PopToast", "(Ljava/lang/String;)V");
  PopToast("Saved");
  EXPECT_THAT(side.calls, ElementsAre("PopToast Saved"));
}

TEST(JavaCallTest, TheGameTakesTheDeviceOnlyWithTheOptionOn) {
  JavaSide side;
  side.has(util, "TakeBFMode", "()V");
  side.has(util, "ReleaseBFMode", "()V");
  OnGameStart();
  EXPECT_THAT(side.calls, IsEmpty());
  UserProfile::setBFMOn(true);
  OnGameStart();
  OnGameEnd();
  EXPECT_THAT(side.calls, ElementsAre("TakeBFMode", "ReleaseBFMode"));
}
