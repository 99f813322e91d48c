#include "host/Application.h"

#include <gtest/gtest.h>
#include <signal.h>

#include <chrono>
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
      postToMainThread([] { heard.push_back("posted"); });
    });
    return true;
  }
  void applicationDidEnterBackground() override {
    heard.push_back("background");
    Director::getInstance().stopLoop();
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
      postToMainThread([] { heard.push_back("too late"); });
    });
  }

  static inline std::vector<std::string> heard;
};

}  // namespace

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
