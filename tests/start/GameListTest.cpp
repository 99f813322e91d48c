// From the demo's home page through its games and back, with each of the devices.

#include <gtest/gtest.h>

#include <random>

#include "catalog/home/HomepageTabWidget.h"
#include "core/Global.h"
#include "core/text/NorvaLanguage.h"
#include "core/user/UserProfile.h"
#include "support/ClientRun.h"
#include "ui/dialog/LoadingDialog.h"
#include "ui/focus/FocusSearch.h"
#include "ui/hints/JoystickTipsWidget.h"

namespace {

struct Device {
  const char* name;
  // A pointer to a Driver member, so that one walk serves both devices:
  // (client.*device.press)(code) calls Driver::key for the keyboard and Driver::pad for the
  // gamepad.
  void (Driver::*press)(int);
  int up, down, left, right, enter, back;
  // Further codes that stray mixes in; the keyboard has none, the gamepad its two triggers.
  std::vector<int> others;
};
const Device keyboard{
    "keys", &Driver::key, KEY_UP_ARROW, KEY_DOWN_ARROW, KEY_LEFT_ARROW, KEY_RIGHT_ARROW, KEY_ENTER, KEY_BACK, {}};
const Device gamepad{"gamepad",        &Driver::pad,     BUTTON_DPAD_UP,
                     BUTTON_DPAD_DOWN, BUTTON_DPAD_LEFT, BUTTON_DPAD_RIGHT,
                     BUTTON_A,         BUTTON_B,         {AXIS_LEFT_TRIGGER, AXIS_RIGHT_TRIGGER}};

class GameListTest : public testing::Test {
 protected:
  void arrive() {
    UserProfile::setPreVersionName(Global::getVersionName());  // no guide pages
    // With a token in the profile the start is expected to reach the home page with no login by
    // hand. Both values must be set before the client runs.
    UserProfile::setLoginToken("stored");
    ASSERT_TRUE(client.runUntil([&] { return isHome(); }, 60));
    settle();
  }

  bool isHome() const { return client.find<HomepageTabWidget>(); }
  // Runs on first, so that a loading dialog which the last input brings about has time to open,
  // and only then waits until none is left.
  void settle(double seconds = 0.4) {
    client.run(seconds);
    EXPECT_TRUE(client.runUntil([&] { return !client.find<LoadingDialog>(); }));
  }
  // Settles whether or not the text came, so that the next input meets a screen at rest.
  bool comes(const std::string& text) {
    const bool came = client.runUntil([&] { return client.findByText(text) != nullptr; });
    settle();
    return came;
  }
  /// The hints are pictures; they count from the left.
  void tapHint(size_t index) {
    // Only the first visible row is used. An index beyond its children throws, because at() checks
    // it.
    for (const auto& row : client.find<JoystickTipsWidget>()->getChildren())
      if (row->isVisible()) return client.tap(row->getChildren().at(index).get());
  }

  /// One widget has it, looks so, and is nowhere cut off.
  static testing::AssertionResult focusShows() {
    auto focused = FindAllWidgets(Director::getInstance().getRunningScene(), true);
    std::erase_if(focused, [](const Widget* widget) { return !widget->isFocused(); });
    if (focused.size() != 1) return testing::AssertionFailure() << focused.size() << " widgets have the focus";
    const Widget* widget = focused.front();
    const Rect box = widget->getWorldBoundingBox();
    // Begins with the part of the box inside the design area and cuts it by each clipping layout
    // above the widget. A box 300 wide with 40 beyond a list's edge keeps 260 and fails.
    Rect shown = box.overlap(Rect({}, Director::designSize));
    for (const Node* node = widget->getParent(); node; node = node->getParent())
      if (const auto* layout = dynamic_cast<const Layout*>(node); layout && layout->isClippingEnabled())
        shown = shown.overlap(layout->getWorldBoundingBox());
    // Less than one unit may be missing on either axis: 299.5 of 300 passes, 299 doesn't.
    if (widget->isHighlighted() && widget->isVisibleInTree() && shown.width > box.width - 1 &&
        shown.height > box.height - 1)
      return testing::AssertionSuccess();
    return testing::AssertionFailure() << "the focus at " << box.x << ", " << box.y << " doesn't show";
  }

  // A failed ASSERT leaves only this method: the remaining keys are dropped, but the caller goes
  // on unless it looks for failures itself.
  void press(const Device& device, const std::vector<int>& keys) {
    for (const int key : keys) {
      (client.*device.press)(key);
      settle();
      ASSERT_TRUE(focusShows()) << device.name << ", after " << key;
    }
  }
  void stray(const Device& device) {
    // Down and right stand twice and so come up twice as often as up or left. Enter and back are
    // missing, so the wandering opens and closes nothing by them.
    std::vector<int> keys{device.up, device.down, device.down, device.left, device.right, device.right};
    keys.insert(keys.end(), device.others.begin(), device.others.end());
    // The fixed seed gives the same keys on every run, so a failure can be repeated.
    std::mt19937 random(1);
    for (int i = 0; i < 80 && !HasFailure(); ++i) press(device, {keys[random() % keys.size()]});
  }

  void walk(const Device& d) {
    client.run();
    (client.*d.press)(d.down);  // as on the way through the login
    // The wrapper is needed because an ASSERT inside arrive ends only arrive.
    ASSERT_NO_FATAL_FAILURE(arrive());
    ASSERT_TRUE(focusShows());
    press(d, {d.down, d.right, d.right, d.enter});
    ASSERT_TRUE(comes("灰塔守夜人"));
    press(d, {d.down, d.down, d.enter});
    ASSERT_TRUE(comes("雾岭猎人"));
    // The first list must have been replaced, not merely added to.
    EXPECT_FALSE(client.findByText("灰塔守夜人"));
    press(d, {d.right, d.enter, d.back, d.back, d.up, d.up, d.enter});
    stray(d);
    // The first back may only move the focus within the games. The check before each press keeps a
    // second one from reaching the home page, where it would ask about leaving.
    for (int i = 0; i < 2 && !isHome(); ++i) press(d, {d.back});
    ASSERT_TRUE(isHome());
    stray(d);
  }

  ClientRun client;
};

TEST_F(GameListTest, ByKeys) {
  walk(keyboard);
}

TEST_F(GameListTest, ByGamepad) {
  walk(gamepad);
}

TEST_F(GameListTest, ByMouse) {
  constexpr size_t backHint = 1;
  ASSERT_NO_FATAL_FAILURE(arrive());
  client.tap(client.findByText("分类"));
  settle();
  client.wheel({900, 500}, 5);
  client.tap({1700, 300});  // the last category, which has come into sight
  ASSERT_TRUE(comes("节拍鼓手"));
  client.wheel({230, 500}, -5);
  client.tap(client.findByText("全部游戏"));
  ASSERT_TRUE(comes("灰塔守夜人"));
  for (int i = 0; i < 100; ++i) client.wheel({1100, 500}, 1);
  EXPECT_TRUE(comes("节拍鼓手"));
  tapHint(backHint);
  settle();
  ASSERT_TRUE(isHome());
  // On the home page the same hint leads to a question instead of a screen below.
  tapHint(backHint);
  EXPECT_TRUE(comes(tr("homepage_sure_exit")));
}

}  // namespace
