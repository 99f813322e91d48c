/*
 * Moves screens on and off the director's stack and compares what they log on entering, leaving
 * and being destroyed. A request changes the stack at once, but the running screen follows only
 * when the driver runs a frame. The fixture starts with "home" running and an empty log. Further
 * tests cover time under a covered screen, a stopped loop, the end of the program and captures.
 */
#include "scene/Director.h"

#include <gtest/gtest.h>

#include "base/MainThread.h"
#include "scene/Action.h"
#include "scene/Layer.h"
#include "scene/VirtualScene.h"
#include "testing/Driver.h"

using namespace engine;

namespace {

using Log = std::vector<std::string>;
// Shared by all screens here. It has to be emptied between steps, or older events would show up in
// the next comparison.
Log events;

/// A screen that notes what happens to it. Each Kind is a type of its own.
template <int Kind>
class Screen : public NorvaVirtualScene {
 public:
  // The mode belongs to the new screen; it matters when that screen is pushed or replaces another
  // while one of its type is on the stack.
  static NorvaVirtualScene* create(const std::string& name, int mode = 0) {
    auto* screen = make<Screen>();
    screen->setName(name);
    screen->stackMode = mode;
    return screen;
  }
  // Written when the last reference goes, so the log also shows how long the director keeps a
  // screen.
  ~Screen() override { events.push_back("~" + getName()); }
  void onEnter() override {
    events.push_back("+" + getName());
    NorvaVirtualScene::onEnter();
  }
  void onExit() override {
    events.push_back("-" + getName());
    NorvaVirtualScene::onExit();
  }
};

// Returns the log and leaves an empty one in its place.
Log takeEvents() {
  return std::exchange(events, {});
}

// Lists the stack from bottom to top, so the screen on show comes last once its frame has run.
Log stackNames() {
  Log names;
  for (const auto& scene : Director::getInstance().getSceneStack()) names.push_back(scene->getName());
  return names;
}

}  // namespace

/// The screen "home" on show.
class DirectorTest : public testing::Test {
 protected:
  // The frame lets "home" enter, and the events of that are thrown away so that each test sees
  // only its own.
  DirectorTest() {
    events.clear();
    director.runWithScene(Screen<0>::create("home"));
    driver.run();
    takeEvents();
  }

  Driver driver;
  Director& director = Director::getInstance();
};

TEST_F(DirectorTest, ScreensChangeWithTheNextFrame) {
  NorvaVirtualScene* home = director.getRunningVirtualScene();
  director.pushScene(Screen<1>::create("a"));
  EXPECT_EQ(director.getRunningVirtualScene(), home);
  driver.run();
  EXPECT_EQ(director.getRunningVirtualScene()->getName(), "a");
  EXPECT_EQ(takeEvents(), (Log{"-home", "+a"}));

  director.popScene();
  director.pushScene(Screen<1>::create("b"));
  driver.run();
  // The pop is carried out although a push follows it, so "home" enters and leaves again within
  // the run. "a" is destroyed only after both changes.
  EXPECT_EQ(takeEvents(), (Log{"-a", "+home", "-home", "+b", "~a"})) << "both changes, in order";

  // Replacing the running screen by itself changes nothing and logs nothing. "home" is covered and
  // has already left, so removing it logs its destruction but no second exit.
  director.replaceScene(director.getRunningVirtualScene());
  director.removeScene(home);
  driver.run();
  EXPECT_EQ(takeEvents(), (Log{"~home"}));
  EXPECT_EQ(stackNames(), (Log{"b"}));

  Node* root = director.getRunningScene();
  EXPECT_EQ(root->getChildren().front()->getName(), "NORVA_DIRECTOR_SCENE_CONTAINER");
  EXPECT_EQ(root->getChildren().front()->getContentSize(), Director::designSize);
}

TEST_F(DirectorTest, TheStackModeDecidesAboutScreensOfTheSameType) {
  struct Case {
    const char* what;
    bool replace;
    int mode;
    Log stack;  // the new screen "new" has the type of "a"
    Log over;   // ... with "a" on top
  };
  // Mode 0 simply adds the new screen. Mode 1 drops it and brings up the "a" that is there: home,
  // a, b becomes home, b, a. Mode 2 takes the old "a" out in favour of "new". The unknown mode 3
  // refuses the push and leaves the stack alone. A replace also removes the top screen, so in mode
  // 1 home, a, b becomes home, a.
  const Case cases[] = {
      {"push", false, 0, {"home", "a", "b", "new"}, {"home", "b", "a", "new"}},
      {"push, reuse", false, 1, {"home", "b", "a"}, {"home", "b", "a"}},
      {"push, replace", false, 2, {"home", "b", "new"}, {"home", "b", "new"}},
      {"push, unknown", false, 3, {"home", "a", "b"}, {"home", "b", "a"}},
      {"replace", true, 0, {"home", "a", "new"}, {"home", "b", "new"}},
      {"replace, reuse", true, 1, {"home", "a"}, {"home", "b", "a"}},
      {"replace, replace", true, 2, {"home", "new"}, {"home", "new"}},
  };
  for (const Case& c : cases) {
    for (const bool over : {false, true}) {
      SCOPED_TRACE(c.what);
      while (director.getSceneStack().size() > 1) director.popScene();
      // The stack is down to "home" here. "a" and "b" differ in type and have mode 0, so building
      // the stack never triggers the rule under test.
      director.pushScene(over ? Screen<2>::create("b") : Screen<1>::create("a"));
      director.pushScene(over ? Screen<1>::create("a") : Screen<2>::create("b"));
      driver.run();
      auto* scene = Screen<1>::create("new", c.mode);
      c.replace ? director.replaceScene(scene) : director.pushScene(scene);
      // Compared before the frame runs, since the stack must already be right by then.
      EXPECT_EQ(stackNames(), over ? c.over : c.stack);
      driver.run();
      EXPECT_EQ(director.getRunningVirtualScene(), director.getSceneStack().back().get());
    }
  }
}

TEST_F(DirectorTest, OfTwoWhoPressAtOnceOneOpensAScreen) {
  auto* keys = KeyListener::create();
  keys->onKeyPressed = [](int, Event&) {};
  keys->onKeyReleased = [this](int key, Event&) { director.pushScene(Screen<1>::create(std::to_string(key))); };
  EventDispatcher::getInstance().addListener(keys, director.getRunningVirtualScene());
  driver.keyDown(1);
  driver.keyDown(2);
  // Both keys are down before the first is released. Key 1 opens its screen, and the release of
  // key 2 that follows must not add another.
  driver.keyUp(1);
  driver.keyUp(2);
  driver.run();
  EXPECT_EQ(stackNames(), (Log{"home", "1"}));
}

TEST_F(DirectorTest, ACoveredScreenRestsAndItsActionsEnd) {
  auto* home = director.getRunningVirtualScene();
  auto* child = Node::create();
  home->addChild(child);
  int ticks = 0;
  child->schedule(
      "k", [&](float) { ++ticks; }, 1);
  child->runAction(action::moveBy(1, {100, 0}));
  driver.run(0.5);
  director.pushScene(Screen<1>::create("a"));
  driver.run(5);
  EXPECT_FALSE(child->isRunningAction());
  director.popScene();
  driver.run();
  EXPECT_EQ(ticks, 0);
  // The timer kept its first 0.5 s through the 5 s under cover, so another 0.5 s fills its
  // interval of 1 s. Had the covered time counted, it would have fired earlier; had it started
  // afresh, it would still be at 0.
  driver.run(0.5);
  EXPECT_EQ(ticks, 1);
  // The move of 100 in 1 s was cut off after 0.5 s, and coming back does not resume it.
  EXPECT_NEAR(child->getPosition().x, 50, 0.1);
}

TEST_F(DirectorTest, AStoppedLoopHoldsTimeAndPostedFunctions) {
  int ticks = 0, posted = 0;
  director.getRunningScene()->schedule("k", [&](float) { ++ticks; });
  director.stopLoop();
  postToMainThread([&] { ++posted; });
  driver.run(1);
  EXPECT_EQ(ticks + posted, 0);
  director.startLoop();
  driver.run();
  // One frame gives one tick: the second spent stopped is not made up for, while the posted
  // function was kept and runs now.
  EXPECT_EQ(ticks, 1);
  EXPECT_EQ(posted, 1);
}

TEST_F(DirectorTest, EndingFinishesTheFrameAndDropsWhatIsPosted) {
  director.pushScene(Screen<1>::create("a"));
  driver.run();
  takeEvents();
  // The stack holds "home" and "a", so two pops empty it, which ends the program. The other
  // function due in this frame must still run.
  director.getRunningScene()->scheduleOnce("k", 0, [&](float) {
    director.popScene();
    director.popScene();
    postToMainThread([] { events.push_back("posted"); });
  });
  director.getRunningScene()->scheduleOnce("l", 0, [&](float) { events.push_back("same frame"); });
  driver.run(1);
  EXPECT_TRUE(director.isEnding());
  EXPECT_EQ(takeEvents(), (Log{"same frame"}));
  director.shutDown();
  // The screens stay alive until the shutdown. "home" was covered and is destroyed without an
  // exit, while "a" was still on show and leaves first.
  EXPECT_EQ(takeEvents(), (Log{"~home", "-a", "~a"}));
  EXPECT_EQ(director.getRunningScene(), nullptr);
  // Nothing may be left to run here, as a function posted at the end could reach objects that are
  // gone.
  runPosted();
  EXPECT_TRUE(events.empty());
}

TEST(DirectorPictures, CaptureShowsTheNodeAlone) {
  for (const auto renderer : {Driver::Renderer::none, Driver::Renderer::offscreen}) {
    Driver driver(renderer);
    Director& director = Director::getInstance();
    auto* screen = make<NorvaVirtualScene>();
    auto* box = SolidBox::create({255, 0, 0, 255}, {100, 50});
    box->setPosition(700, 300);
    screen->addChild(SolidBox::create({0, 0, 255, 255}, Director::designSize));
    screen->addChild(box);
    director.runWithScene(screen);
    driver.run();
    RefPtr<Image> image;
    director.capture(box, [&](RefPtr<Image> result) { image = result; });
    // Hidden only after the capture was asked for. The capture still shows the box, while the
    // window at (750, 325), the middle of the box, shows the blue behind it.
    box->setVisible(false);
    driver.run();
    ASSERT_TRUE(image);
    ASSERT_EQ(image->width(), 1920);
    ASSERT_EQ(image->height(), 1080);
    const auto pixel = [](const Image& image, int x, int y) {
      // Rows are stored from the top, but y counts from the bottom: in a height of 1080, y = 25 is
      // row 1054. A pixel takes 4 bytes.
      const uint8_t* p = &image.pixels()[4 * (static_cast<size_t>(image.height() - 1 - y) * image.width() + x)];
      return Color{p[0], p[1], p[2], p[3]};
    };
    const bool drawn = renderer == Driver::Renderer::offscreen;
    // The box stands at (700, 300) on the screen but at the origin of its capture, so (50, 25) is
    // inside it and (150, 25) outside. Without a renderer the picture still comes, in full size
    // and transparent.
    EXPECT_EQ(pixel(*image, 50, 25), drawn ? (Color{255, 0, 0, 255}) : (Color{0, 0, 0, 0}));
    EXPECT_EQ(pixel(*image, 150, 25), (Color{0, 0, 0, 0}));
    const RefPtr<Image> window = director.screenshot();
    ASSERT_EQ(static_cast<bool>(window), drawn);
    if (drawn) {
      EXPECT_EQ(pixel(*window, 750, 325), (Color{0, 0, 255, 255}));
    }
  }
}
