// The way of a new user, from the first start to the games, and what may stand in it.

#include <chrono>

#include "catalog/home/HomepageTabItem.h"
#include "core/Global.h"
#include "core/Screens.h"
#include "core/text/NorvaLanguage.h"
#include "core/user/MyUser.h"
#include "core/user/UserProfile.h"
#include "demo/world/Catalogue.h"
#include "lobby/NLS.h"
#include "support/WholeClientTest.h"
#include "tasks/GameListItemLayout.h"
#include "ui/controls/TextInput.h"
#include "ui/dialog/DialogMessage.h"
#include "ui/focus/FocusManager.h"

namespace {

class RoadTest : public WholeClientTest {
 protected:
  // Recognizes the tile by its picture, whatever its text says, and skips tiles that can't take
  // the focus. Gives null while there is none.
  Node* tileOfAllGames() const {
    return client.findIf([](Node* node) {
      const auto* tile = dynamic_cast<HomepageTabItem*>(node);
      return tile && tile->isFocusEnabled() && tile->getItem().get_image().find("all-games") != std::string::npos;
    });
  }

  // The finger moves 1200 to the left, which brings the next page as the right key does; the run
  // lets the page come to rest.
  void turnPage() {
    by == By::touch ? client.drag({1500, 700}, {300, 700}) : press(Press::right);
    client.run(1);
  }
  // Turns the guide twice to reach its last page, where the visitor's button is. False if the
  // guide or the button doesn't appear.
  [[nodiscard]] bool enterAsVisitor() {
    client.launch();
    if (!waitFor<PageView>()) return false;
    turnPage();
    turnPage();
    return choose(tr("visitor_login"));
  }
};

// --- The whole way

using WholeRoadTest = ByEachInput<RoadTest>;

TEST_P(WholeRoadTest, LeadsFromTheStartToTheGamesAndBack) {
  client.launch();
  lookAt("1-start");
  ASSERT_TRUE(waitFor<PageView>());
  lookAt("2-guide");
  turnPage();
  turnPage();
  lookAt("3-guide-end");

  ASSERT_TRUE(choose(tr("visitor_login")));
  ASSERT_TRUE(waitFor<HomepageTabItem>());
  lookAt("4-home");
  EXPECT_TRUE(client.findByText(std::to_string(MyUser::getGold())));
  EXPECT_TRUE(waitFor([&] { return client.web.count("Client/region_list") > 0; }));
  EXPECT_TRUE(NLS::getInstance()->WhetherRunning());

  ASSERT_TRUE(choose(tileOfAllGames()));
  ASSERT_TRUE(waitFor<GameListItemLayout>());
  lookAt("5-games");
  // Game and category come from the demo's own catalogue, so the test doesn't depend on particular
  // names.
  const demo::Game& racing = *std::ranges::find(demo::games(), demo::RACING, &demo::Game::category);
  ASSERT_TRUE(choose(std::ranges::find(demo::categories(), demo::RACING, &demo::CategoryName::id)->name));
  ASSERT_TRUE(waitForText(racing.name));
  lookAt("6-category");
  EXPECT_FALSE(client.findByText(demo::games().front().name)) << "a game of another category";

  // From the games the focus returns to their category first.
  for (int i = 0; i < 2 && runningScreenKind() != ScreenKind::home; ++i) press(Press::back);
  EXPECT_EQ(runningScreenKind(), ScreenKind::home);
  // Touch is left out, as this is about the focus that keys and gamepad move.
  if (by != By::touch) EXPECT_EQ(FocusManager::GetFocusWidget(), tileOfAllGames());
  // Counted over the whole way, so coming back to the home page must not ask for these again.
  for (const char* once : {"User/get_device_info", "User/login", "Banner/index", "Client/region_list"})
    EXPECT_EQ(client.web.count(once), 1) << once;
}
INSTANTIATE_FOR_EACH_INPUT(WholeRoadTest);

// --- What stands in the way

TEST_F(RoadTest, AnUnreachableServiceIsAskedAgain) {
  // Nothing listens there. The check for an update is the first to find out, and holds nothing up.
  UserProfile::setWebURL("http://127.0.0.1:1");
  client.launch();
  ASSERT_TRUE(waitFor<DialogMessage>());
  lookAt("unreachable");
  constexpr int couldNotConnect = 7;
  EXPECT_TRUE(client.findByText(sf(tr("welcom_http_error"), couldNotConnect)));

  // Set while the message is open, so the retry has to use the new address and not the one of the
  // first attempt.
  UserProfile::setWebURL(client.web.url());
  ASSERT_TRUE(choose(tr("common_retry")));
  EXPECT_TRUE(waitFor<PageView>());
}

TEST_F(RoadTest, AReplyThatMakesNoSenseIsAskedForAgain) {
  // Only the next reply is spoilt, so the retry further down gets a proper one.
  client.web.spoilNext("Banner/index", demo::Fault::Nonsense);
  ASSERT_TRUE(enterAsVisitor());
  ASSERT_TRUE(waitFor<DialogMessage>());
  lookAt("nonsense");
  EXPECT_FALSE(client.find<HomepageTabItem>());
  // Closing the message leaves a home page without tiles, which must still offer the retry.
  ASSERT_TRUE(choose(tr("common_sure")));
  lookAt("without-tiles");
  ASSERT_TRUE(choose(tr("common_retry")));
  EXPECT_TRUE(waitFor<HomepageTabItem>());
}

TEST_F(RoadTest, AnEmptyHomePageCanBeAskedForAgain) {
  // A valid reply with ret 0 but no tabs. No message is confirmed here; the page itself offers the
  // retry.
  client.web.answerNext("Banner/index", R"({"ret":0,"content":{"tabpage":[]}})");
  ASSERT_TRUE(enterAsVisitor());
  ASSERT_TRUE(choose(tr("common_retry")));
  EXPECT_TRUE(waitFor<HomepageTabItem>());
  EXPECT_FALSE(shows(tr("common_retry")));
}

TEST_F(RoadTest, ARefusedUserHearsWhyAndMayTryAgain) {
  client.web.refuseNext("User/login", 5, "服务器正在维护");
  ASSERT_TRUE(enterAsVisitor());
  // The service's text is shown with its code behind it in brackets.
  ASSERT_TRUE(waitForText("服务器正在维护(5)"));
  lookAt("refused");
  // A refused login may leave neither a token for the next start nor a running lobby connection.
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
  // Opening the tile of all games asks for this list, and the code -1024 is treated as the end of
  // the login.
  client.web.refuseNext("Client/gamecat_list", -1024, expired);
  // The reference keeps the old tile alive. Otherwise a new tile could get the same address, and
  // the comparison below would take it for the old one.
  const RefPtr<Node> oldTile = tileOfAllGames();
  ASSERT_TRUE(choose(oldTile.get()));
  ASSERT_TRUE(waitForText(expired));
  lookAt("expired");
  ASSERT_TRUE(choose(tr("common_sure")));
  ASSERT_TRUE(waitFor<TextInput>());
  lookAt("login");
  EXPECT_EQ(runningScreenKind(), ScreenKind::welcome);
  EXPECT_FALSE(NLS::getInstance()->WhetherRunning());

  // Emptied by hand, so that a sign found later must come from the new login.
  MyUser::setImLoginSign("");
  ASSERT_TRUE(choose(tr("visitor_login")));
  EXPECT_TRUE(waitFor([&] { return tileOfAllGames() && tileOfAllGames() != oldTile.get(); }))
      << "tiles of the last login";
  EXPECT_TRUE(waitFor([] { return !MyUser::getImLoginSign().empty(); })) << "the chat has no login";
}

// --- Later

TEST_F(RoadTest, AnActionOpensItsScreen) {
  ASSERT_TRUE(open(19));
  EXPECT_TRUE(waitFor<GameListItemLayout>());
  // A number without an action is reported as not opened.
  EXPECT_FALSE(open(9999));
}

TEST_F(RoadTest, TheNextStartNeedsNoHand) {
  ASSERT_TRUE(enterAsVisitor());
  ASSERT_TRUE(waitFor<HomepageTabItem>());
  client.end();
  // The profile outlives the end of the client, so neither the guide nor the login page asks for
  // anything this time.
  client.launch();
  EXPECT_TRUE(waitFor<HomepageTabItem>());
  EXPECT_EQ(UserProfile::GetClientStartCount(), 2);
}

/// With its reply on the way. The sanitizers tell what is used after its end, or never ends.
class ShutdownTest : public RoadTest, public testing::WithParamInterface<const char*> {};

TEST_P(ShutdownTest, WaitsForNoReply) {
  // The reply to the chosen request stalls, so it is still open when the client ends.
  client.web.spoilNext(GetParam(), demo::Fault::Stall);
  client.launch();
  UserProfile::setPreVersionName(Global::getVersionName());  // no guide
  // Waits until the request has reached the service; ending earlier would leave nothing to
  // interrupt.
  ASSERT_TRUE(waitFor([&] { return client.web.count(GetParam()) > 0; }));
  const auto start = std::chrono::steady_clock::now();
  client.end();
  // An end that waited for the reply would take about the whole timeout, so half of it tells the
  // two apart.
  EXPECT_LT(std::chrono::steady_clock::now() - start, std::chrono::milliseconds(Global::HTTP_REQUEST_TIMEOUT / 2));
}
// Requests from different steps of the start, each with its own state to be taken down.
INSTANTIATE_TEST_SUITE_P(During, ShutdownTest,
                         testing::Values("User/get_device_info", "User/login", "Client/region_list", "Banner/index"));

}  // namespace
