/*
 * Runs whole applications in the test process and drives them with real signals: SIGUSR1 sends
 * them to the background, SIGUSR2 brings them back, and others may end them. Small Application
 * subclasses record what happens or count frames, and the tests compare that after run has
 * returned. The Director is shared by all of them, so tests that shorten its frame interval set it
 * back to 1/60 at their end.
 */
#include "host/Application.h"

#include <gtest/gtest.h>
#include <signal.h>

#include <chrono>
#include <csignal>
#include <cstring>
#include <thread>

#include "base/MainThread.h"
#include "scene/Director.h"
#include "scene/VirtualScene.h"
#include "testing/Driver.h"

using namespace engine;

namespace {

class TestApplication : public Application {
 public:
  ~TestApplication() override { heard.push_back("shut down"); }

  bool applicationDidFinishLaunching() override {
    Director::getInstance().setFrameInterval(0.002);
    auto* screen = make<NorvaVirtualScene>();
    screen->schedule("tick", [](float) { heard.push_back("frame"); });
    screen->setDestructionHook([](Node*) { heard.push_back("screen gone"); });
    Director::getInstance().runWithScene(screen);
    postToMainThread([] {
      raise(SIGUSR1);
      // Posted just after the signal, so it is still waiting when the loop stops. In the expected
      // order it comes after "foreground".
      postToMainThread([] { heard.push_back("posted"); });
    });
    return true;
  }
  void applicationDidEnterBackground() override {
    heard.push_back("background");
    Director::getInstance().stopLoop();
    // The stopped loop can't wake itself, so another thread has to. It uses kill to address the
    // process, as raise would address only this short-lived thread.
    std::thread([] {
      std::this_thread::sleep_for(std::chrono::milliseconds(100));
      kill(getpid(), SIGUSR2);
    }).detach();
  }
  void applicationWillEnterForeground() override {
    heard.push_back("foreground");
    Director::getInstance().startLoop();
    postToMainThread([] {
      Director::getInstance().end();
      // Posted after the end, it must never run; "too late" is missing from the expected list.
      postToMainThread([] { heard.push_back("too late"); });
    });
  }

  // Static, because the destructor adds the last entry and the test reads the list when the
  // application is gone.
  static inline std::vector<std::string> heard;
};

/// Runs until the signal ends it, or for a few frames.
class Signalled : public Application {
 public:
  explicit Signalled(int signal) : signal_(signal) {}
  bool applicationDidFinishLaunching() override {
    Director::getInstance().setFrameInterval(0.002);
    auto* screen = make<NorvaVirtualScene>();
    screen->schedule("tick", [this](float) {
      // If the signal ends the application, the count stays at 1; otherwise the fifth frame ends
      // it.
      if (++frames == 1) raise(signal_);
      if (frames == 5) Director::getInstance().end();
    });
    Director::getInstance().runWithScene(screen);
    return true;
  }
  int frames = 0;

 private:
  const int signal_;
};

/// Its process stands still for a while, as in standby.
class Sleeper : public Application {
 public:
  bool applicationDidFinishLaunching() override {
    auto* screen = make<NorvaVirtualScene>();
    screen->schedule(
        "tick",
        [this](float) {
          if (++ticks == 1) {
            std::this_thread::sleep_for(std::chrono::milliseconds(1500));
            // Two posts deep, so that the loop goes on a little after the pause and a timer that
            // catches up would have the chance to do so.
            postToMainThread([] { postToMainThread([] { Director::getInstance().end(); }); });
          }
        },
        0.1f);
    Director::getInstance().runWithScene(screen);
    return true;
  }
  int ticks = 0;
};

}  // namespace

TEST(ApplicationTest, NoTimerMakesUpForAStandby) {
  Driver driver;
  Sleeper application;
  EXPECT_EQ(application.run(), 0);
  // The pause of 1.5 s spans 15 intervals of 0.1 s. Making up for them would take the count beyond
  // 12.
  EXPECT_LE(application.ticks, 12);
}

TEST(ApplicationTest, NothingMovesWhileItIsSuspendedAndScreensGoBeforeTheServices) {
  Driver driver;
  {
    TestApplication application;
    EXPECT_EQ(application.run(), 0);
  }
  Director::getInstance().setFrameInterval(1.0 / 60);
  EXPECT_EQ(TestApplication::heard, (std::vector<std::string>{"frame", "background", "foreground", "posted", "frame",
                                                              "screen gone", "shut down"}));
}

TEST(ApplicationTest, EndsWithItsTerminalButNotWithWhoReadsItsLog) {
  const struct {
    int signal;
    bool ignored;  ///< at the start, as nohup does
    int frames;
  } cases[] = {{SIGHUP, false, 1}, {SIGHUP, true, 5}, {SIGPIPE, false, 5}};
  for (const auto& [signal, ignored, frames] : cases) {
    Driver driver;
    // Set before the application starts, since it has to respect a SIGHUP that was ignored from
    // the beginning. SIGPIPE by default ends a process, yet here all five frames are expected.
    std::signal(signal, ignored ? SIG_IGN : SIG_DFL);
    Signalled application(signal);
    EXPECT_EQ(application.run(), 0);
    EXPECT_EQ(application.frames, frames) << strsignal(signal);
  }
  Director::getInstance().setFrameInterval(1.0 / 60);
}
