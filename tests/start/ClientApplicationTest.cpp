/*
 * Checks how the client starts, ends and behaves in the background. Each test builds a ClientRun,
 * which launches at once unless told not to, and whose destructor ends the client. Frames pass
 * when the test runs the client, so effects that need frames are awaited with run or runUntil.
 * Background stays are simulated by calling the application's callbacks and moving the Clock
 * ahead, which avoids waiting for real minutes.
 */
#include <gtest/gtest.h>

#include <chrono>
#include <csignal>
#include <sstream>
#include <thread>

#include "app/ClientApplication.h"
#include "core/Events.h"
#include "core/Global.h"
#include "core/Screens.h"
#include "core/text/Texts.h"
#include "core/user/UserProfile.h"
#include "net/http/HttpGet.h"
#include "settings/diagnostics/HideMenuDialog.h"
#include "support/ClientRun.h"
#include "support/LocalServer.h"

TEST(ClientApplicationTest, StartsServicesAndShowsTheFirstScreen) {
  ClientRun client;
  EXPECT_TRUE(Director::getInstance().getRunningVirtualScene());
  EXPECT_TRUE(files::isFolder(GetTempDirtory()));
  EXPECT_EQ(UserProfile::GetClientStartCount(), 1);
  std::string answer;
  // The port is 0 until the server listens, and the address below can't be built without it, hence
  // the assertion.
  ASSERT_TRUE(client.runUntil([] { return localServerPort != 0; }));
  const auto request = HttpGet::create(
      "http://127.0.0.1:" + std::to_string(localServerPort) + "/?",
      [&](int, const std::string& body) { answer = body; }, 5000);
  request->async();
  EXPECT_TRUE(client.runUntil([&] { return !answer.empty(); }));
  EXPECT_EQ(answer, "Hello World!");
  // Ended by hand because the folder must be checked afterwards. The destructor then finds no
  // application and does nothing.
  client.end();
  EXPECT_FALSE(files::isFolder(GetTempDirtory()));
}

TEST(ClientApplicationTest, TheFirstStartOfAProcessKnowsTheCodeOfTheHiddenMenu) {
  constexpr char setting[] = "HideMenuKeyboardCode";
  // Reset before the client exists, so that the code read below stems from this start and not from
  // an earlier one.
  Global::setBuildSetting(setting, "");
  ClientRun client;
  client.run();
  std::istringstream keys(Global::getBuildSetting(setting));
  // The setting lists key codes separated by commas: "38,40" would press 38, then 40.
  for (std::string key; std::getline(keys, key, ',');) client.key(std::stoi(key));
  client.run(0.5);
  EXPECT_TRUE(client.find<HideMenuDialog>());
}

TEST(ClientApplicationTest, CountsTheStartsOfADay) {
  // The day and count must be written between creating the application and launching it, because
  // the launch is what evaluates them.
  const auto start = [](const std::string& lastDay, int count) {
    ClientRun client(false);
    UserProfile::SetClientStartTime(lastDay);
    UserProfile::SetClientStartCount(count);
    client.application->applicationDidFinishLaunching();
    const std::string today = UserProfile::GetClientStartTime();
    return std::pair(today, UserProfile::GetClientStartCount());
  };
  // A count of 7 from a past day starts again at 1, while 7 from the same day becomes 8.
  const auto [today, first] = start("2020-01-01", 7);
  EXPECT_EQ(first, 1);
  EXPECT_EQ(start(today, 7), std::pair(today, 8));
}

TEST(ClientApplicationTest, EndsAtAnyMomentOfTheStart) {
  // -2 creates the application without launching it, -1 launches it without running it further,
  // and the others run it for that many seconds. There is no expectation: the test passes if the
  // destructor gets through each time.
  for (const double seconds : {-2., -1., 0., 0.3, 3.}) {
    SCOPED_TRACE(seconds);
    ClientRun client(seconds > -2);
    if (seconds >= 0) client.run(seconds);
  }
}

// --- In the background

namespace {

void passMinutes(double minutes) {
  // The Clock counts in milliseconds, so 15 minutes are 900,000. The sleep is real time, since the
  // worker runs on a thread of its own.
  Clock::advance(static_cast<int64_t>(minutes * 60'000));
  std::this_thread::sleep_for(std::chrono::milliseconds(400));  // the worker looks at its clock now and then
}

}  // namespace

TEST(BackgroundDeathTest, EndsTheProcessAfterAQuarterOfAnHour) {
  // This style starts the test program afresh for the child instead of only forking, which matters
  // in a process that has threads.
  testing::FLAGS_gtest_death_test_style = "threadsafe";
  EXPECT_EXIT(
      {
        ClientRun client(false);
        postToMainThread([] { raise(SIGUSR1); });  // how a desktop suspends a program
        std::thread([] {
          // The thread starts before the main loop, so the first jumps may come before the
          // suspension. Repeating them gives later ones a chance to count.
          for (int i = 0; i < 50; ++i) passMinutes(15);
          // Reached after about 20 real seconds if the process is still there. The abort makes the
          // test fail instead of hang.
          std::abort();
        }).detach();
        client.application->run();
      },
      testing::ExitedWithCode(254), "");  // -2
}

// By the end of the second stay, 2 + 2 + 12 = 16 minutes have passed since the first began, but
// just 12 since the second. A limit counted from the first stay would end the process here. The
// last 15 minutes are spent in the foreground, and surviving them is the test.
TEST(BackgroundTest, EachStayCountsFromItsOwnStart) {
  ClientRun client;
  client.application->applicationDidEnterBackground();
  EXPECT_TRUE(Director::getInstance().isLoopStopped());
  passMinutes(2);
  client.application->applicationWillEnterForeground();
  EXPECT_FALSE(Director::getInstance().isLoopStopped());
  passMinutes(2);
  client.application->applicationDidEnterBackground();
  passMinutes(12);  // the first job is due, and leaves the process alone
  client.application->applicationWillEnterForeground();
  passMinutes(15);
}

TEST(BackgroundTest, AConnectionThatMayHaveDiedMeanwhileIsNotTakenAgain) {
  ClientRun client;
  LocalServer server([](const LocalServer::Request&) { return LocalServer::Reply(); });
  const auto read = [&] {
    bool isRead = false;
    const auto reader = HttpGet::create(
        server.url() + "/?", [&](int, const std::string&) { isRead = true; }, 5000);
    reader->setRepeatable(true);
    reader->async();
    EXPECT_TRUE(client.runUntil([&] { return isRead; }));
    return server.requests().back().connection;
  };
  const int first = read();
  // Shows that connections are normally reused; without this, the different number at the end
  // would prove nothing.
  EXPECT_EQ(read(), first);
  client.application->applicationDidEnterBackground();
  client.application->applicationWillEnterForeground();
  EXPECT_NE(read(), first);
}

TEST(BackgroundTest, AHeldKeyPressesNothingAnyMore) {
  ClientRun client;
  client.run(0.1);
  std::string heard;
  auto* keys = KeyListener::create();
  keys->onKeyPressed = [&](int, Event&) { heard += "pressed "; };
  keys->onKeyReleased = [&](int, Event&) { heard += "released "; };
  keys->onKeyCancelled = [&](int, Event&) { heard += "cancelled "; };
  EventDispatcher::getInstance().addListener(keys, Director::getInstance().getRunningVirtualScene());
  client.keyDown(KEY_SPACE);
  client.application->applicationDidEnterBackground();
  // The key goes up while the client is in the background. Comparing the whole text also shows
  // that no release follows the cancellation, not even after the return.
  client.keyUp(KEY_SPACE);
  client.application->applicationWillEnterForeground();
  EXPECT_EQ(heard, "pressed cancelled ");
}
