// The way of a new user, from the first start to the games, and what may stand in it. Each screen leaves its picture in
// road/ of the folder in which the tests run.

#include <gmock/gmock.h>

#include <chrono>
#include <regex>
#include <thread>

#include "ClientRun.h"
#include "catalog/games/GameListItemLayout.h"
#include "catalog/home/HomepageTabItem.h"
#include "core/text/NorvaLanguage.h"
#include "core/user/MyUser.h"
#include "core/user/UserProfile.h"
#include "demo/Catalogue.h"
#include "lobby/NLS.h"
#include "ui/controls/TextInput.h"
#include "ui/dialog/DialogMessage.h"
#include "ui/dialog/LoadingDialog.h"
#include "ui/focus/FocusManager.h"

namespace {

enum Input { touch, keys, gamepad };

struct Key {
  int keyboard, gamepad;
};
constexpr Key left{KEY_LEFT_ARROW, BUTTON_DPAD_LEFT}, right{KEY_RIGHT_ARROW, BUTTON_DPAD_RIGHT},
    up{KEY_UP_ARROW, BUTTON_DPAD_UP}, down{KEY_DOWN_ARROW, BUTTON_DPAD_DOWN}, enter{KEY_ENTER, BUTTON_A},
    back{KEY_BACK, BUTTON_B};

class RoadTest : public testing::Test {
 protected:
  // --- Seeing

  /// The client's time passes faster than the real one, so that animations cost none.
  bool waitFor(const std::function<bool()>& condition) {
    const auto end = std::chrono::steady_clock::now() + std::chrono::seconds(30);
    while (!condition()) {
      if (std::chrono::steady_clock::now() > end) return false;
      client.run(0.05);
      std::this_thread::sleep_for(std::chrono::milliseconds(2));
    }
    return true;
  }
  template <class T>
  bool waitFor() {
    return waitFor([&] { return client.find<T>() && !client.find<LoadingDialog>(); });
  }
  bool waitForText(const std::string& text) {
    return waitFor([&] { return client.findByText(text) != nullptr; });
  }

  /// Takes a picture once the screen's own have come.
  void lookAt(const std::string& name) {
    client.runUntil([] { return false; }, 0.6);
    files::createFolder("road");
    EXPECT_TRUE(client.picture("road/" + name + ".png"));
    const std::regex key("[a-z0-9]+(_[a-z0-9]+)+");
    client.findIf([&](Node* node) {
      const auto* text = dynamic_cast<Text*>(node);
      EXPECT_FALSE(text && std::regex_match(text->getString(), key)) << name << " shows " << text->getString();
      return false;
    });
  }

  Node* tileOfAllGames() const {
    return client.findIf([](Node* node) {
      const auto* tile = dynamic_cast<HomepageTabItem*>(node);
      return tile && tile->isFocusEnabled() && tile->getItem().get_image().find("all-games") != std::string::npos;
    });
  }

  // --- Doing

  void press(Key key) {
    input == gamepad ? client.pad(key.gamepad) : client.key(key.keyboard);
    client.run(0.4);
  }

  /// Taps it, or moves the focus towards it and presses Enter.
  [[nodiscard]] bool choose(Node* target) {
    if (!target) return false;
    if (input == touch) return client.tap(target), true;
    for (int steps = 0; FocusManager::GetFocusWidget() != target; ++steps) {
      const Widget* focused = FocusManager::GetFocusWidget();
      if (steps == 20) return false;
      if (!focused) {  // any direction brings it
        press(down);
        continue;
      }
      const Rect from = focused->getWorldBoundingBox(), to = target->getWorldBoundingBox();
      if (to.center().y > from.top() || to.center().y < from.y)
        press(to.y > from.y ? up : down);
      else
        press(to.x > from.x ? right : left);
    }
    press(enter);
    return true;
  }
  [[nodiscard]] bool choose(const std::string& text) { return choose(client.findByText(text)); }

  void turnPage() {
    input == touch ? client.drag({1500, 700}, {300, 700}) : press(right);
    client.run(1);
  }
  [[nodiscard]] bool enterAsVisitor() {
    client.launch();
    if (!waitFor<PageView>()) return false;
    turnPage();
    turnPage();
    return choose(tr("visitor_login"));
  }

  Input input = touch;
  ClientRun client{false};
};

// --- The whole way

std::string nameOf(Input input) {
  return input == touch ? "touch" : input == keys ? "keys" : "gamepad";
}

class WholeRoadTest : public RoadTest, public testing::WithParamInterface<Input> {};

TEST_P(WholeRoadTest, LeadsFromTheStartToTheGamesAndBack) {
  input = GetParam();
  const std::string by = nameOf(input) + "-";
  client.launch();
  lookAt(by + "1-start");
  ASSERT_TRUE(waitFor<PageView>());
  lookAt(by + "2-guide");
  turnPage();
  turnPage();
  lookAt(by + "3-guide-end");

  ASSERT_TRUE(choose(tr("visitor_login")));
  ASSERT_TRUE(waitFor<HomepageTabItem>());
  lookAt(by + "4-home");
  EXPECT_TRUE(client.findByText(std::to_string(MyUser::getGold())));
  EXPECT_TRUE(waitFor([&] { return client.web.count("Client/region_list") > 0; }));
  EXPECT_TRUE(NLS::getInstance()->WhetherRunning());

  ASSERT_TRUE(choose(tileOfAllGames()));
  ASSERT_TRUE(waitFor<GameListItemLayout>());
  lookAt(by + "5-games");
  const demo::Game& racing = *std::ranges::find(demo::games(), demo::RACING, &demo::Game::category);
  ASSERT_TRUE(choose(std::ranges::find(demo::categories(), demo::RACING, &demo::CategoryName::id)->name));
  ASSERT_TRUE(waitForText(racing.name));
  lookAt(by + "6-category");
  EXPECT_FALSE(client.findByText(demo::games().front().name)) << "a game of another category";

  // From the games the focus returns to their category first.
  for (int i = 0; i < 2 && runningScreenKind() != ScreenKind::home; ++i) press(back);
  EXPECT_EQ(runningScreenKind(), ScreenKind::home);
  if (input != touch) EXPECT_EQ(FocusManager::GetFocusWidget(), tileOfAllGames());
  for (const char* once : {"User/get_device_info", "User/login", "Banner/index", "Client/region_list"})
    EXPECT_EQ(client.web.count(once), 1) << once;
}
INSTANTIATE_TEST_SUITE_P(By, WholeRoadTest, testing::Values(touch, keys, gamepad),
                         [](const auto& input) { return nameOf(input.param); });

// --- What stands in the way

TEST_F(RoadTest, AnUnreachableServiceIsAskedAgain) {
  // Nothing listens there. The check for an update is the first to find out, and holds nothing up.
  UserProfile::setWebURL("http://127.0.0.1:1");
  client.launch();
  ASSERT_TRUE(waitFor<DialogMessage>());
  lookAt("unreachable");
  constexpr int couldNotConnect = 7;
  EXPECT_TRUE(client.findByText(sf(tr("welcom_http_error"), couldNotConnect)));

  UserProfile::setWebURL(client.web.url());
  ASSERT_TRUE(choose(tr("common_retry")));
  EXPECT_TRUE(waitFor<PageView>());
}

TEST_F(RoadTest, AReplyThatMakesNoSenseIsAskedForAgain) {
  client.web.spoilNext("Banner/index", demo::Fault::Nonsense);
  ASSERT_TRUE(enterAsVisitor());
  ASSERT_TRUE(waitFor<DialogMessage>());
  lookAt("nonsense");
  EXPECT_FALSE(client.find<HomepageTabItem>());
  ASSERT_TRUE(choose(tr("common_retry")));
  EXPECT_TRUE(waitFor<HomepageTabItem>());
}

TEST_F(RoadTest, ARefusedUserHearsWhyAndMayTryAgain) {
  client.web.refuseNext("User/login", 5, "服务器正在维护");
  ASSERT_TRUE(enterAsVisitor());
  ASSERT_TRUE(waitForText("服务器正在维护(5)"));
  lookAt("refused");
  EXPECT_EQ(UserProfile::getLoginToken(), "");
  EXPECT_FALSE(NLS::getInstance()->WhetherRunning());
  ASSERT_TRUE(choose(tr("common_retry")));
  EXPECT_TRUE(waitFor<HomepageTabItem>());
}

TEST_F(RoadTest, AnExpiredLoginLeadsBackToTheLoginPage) {
  ASSERT_TRUE(enterAsVisitor());
  ASSERT_TRUE(waitFor<HomepageTabItem>());
  ASSERT_TRUE(waitFor([] { return NLS::getInstance()->WhetherRunning(); }));
  const std::string expired = "登录已过期，请重新登录";
  client.web.refuseNext("Client/gamecat_list", -1024, expired);
  const RefPtr<Node> oldTile = tileOfAllGames();
  ASSERT_TRUE(choose(oldTile.get()));
  ASSERT_TRUE(waitForText(expired));
  lookAt("expired");
  ASSERT_TRUE(choose(tr("common_sure")));
  ASSERT_TRUE(waitFor<TextInput>());
  lookAt("login");
  EXPECT_EQ(runningScreenKind(), ScreenKind::welcome);
  EXPECT_FALSE(NLS::getInstance()->WhetherRunning());

  ASSERT_TRUE(choose(tr("visitor_login")));
  EXPECT_TRUE(waitFor([&] { return tileOfAllGames() && tileOfAllGames() != oldTile.get(); }))
      << "tiles of the last login";
}

// --- Later

TEST_F(RoadTest, TheNextStartNeedsNoHand) {
  ASSERT_TRUE(enterAsVisitor());
  ASSERT_TRUE(waitFor<HomepageTabItem>());
  client.end();
  client.launch();
  EXPECT_TRUE(waitFor<HomepageTabItem>());
  EXPECT_EQ(UserProfile::GetClientStartCount(), 2);
}

/// With its reply on the way. The sanitizers tell what is used after its end, or never ends.
class ShutdownTest : public RoadTest, public testing::WithParamInterface<const char*> {};

TEST_P(ShutdownTest, WaitsForNoReply) {
  client.web.spoilNext(GetParam(), demo::Fault::Stall);
  client.launch();
  UserProfile::setPreVersionName(Global::getVersionName());  // no guide
  ASSERT_TRUE(waitFor([&] { return client.web.count(GetParam()) > 0; }));
  const auto start = std::chrono::steady_clock::now();
  client.end();
  EXPECT_LT(std::chrono::steady_clock::now() - start, std::chrono::milliseconds(Global::HTTP_REQUEST_TIMEOUT / 2));
}
INSTANTIATE_TEST_SUITE_P(During, ShutdownTest,
                         testing::Values("User/get_device_info", "User/login", "Client/region_list", "Banner/index"));

}  // namespace
