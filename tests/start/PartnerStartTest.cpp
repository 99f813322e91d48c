// A partner's app starts the client for one game, with the device's account.

#include <regex>

#include "core/Global.h"
#include "core/Screens.h"
#include "core/entries/Account.h"
#include "core/text/NorvaLanguage.h"
#include "core/user/MyUser.h"
#include "core/user/UserProfile.h"
#include "lobby/NLS.h"
#include "lobby/status/TooltipWidget.h"
#include "streaming/demo/DemoService.h"
#include "support/JavaCalls.h"
#include "support/WholeClientTest.h"

namespace {

class PartnerStartTest : public WholeClientTest {
 protected:
  static constexpr char partnersName[] = "合作方玩家", ownName[] = "山间来客";

  // The client ends while the partner's start is still set; the global is then emptied for the
  // next test.
  ~PartnerStartTest() override {
    client.end();
    singleGameStart = {};
  }

  void launch(const SingleGameStart& how) {
    // A client that still runs is ended first, so each launch after the first is a restart with
    // what the profile has kept.
    if (Director::getInstance().getRunningScene()) client.end();
    singleGameStart = how;
    client.launch();
  }
  /// Until the first screen after the login, whose user it gives.
  std::string start(const SingleGameStart& how) {
    launch(how);
    UserProfile::setPreVersionName(Global::getVersionName());  // no guide
    return isIn() ? MyUser::getNickname() : "nobody";
  }
  std::string startForGame() { return start({1, "partner-1", partnersName}); }
  std::string startOrdinarily() { return start({}); }

  bool isIn() {
    // A start for one game ends on the game's page, an ordinary one at home; either means that the
    // login is done.
    const bool in = waitFor([] {
      return std::set{ScreenKind::home, ScreenKind::gamePage}.contains(runningScreenKind());
    });
    settle();
    return in;
  }
  [[nodiscard]] bool logIn(const std::string& phone) {
    screens::openLogin(false);
    // The steps run from left to right and stop at the first that fails.
    return fill(tr("login_account_hit"), phone) && fill(tr("login_pwd_hint"), "123456") && choose(tr("welcom_login")) &&
           isIn();
  }
};

TEST_F(PartnerStartTest, WhatRunsBesideTheScreensBeginsWithTheGamesPage) {
  setLocalAddress("127.0.0.1");
  // Zero beforehand, so another value can only come from this start.
  Global::setHelperPort(0);
  ASSERT_EQ(startForGame(), partnersName);
  EXPECT_NE(Global::getHelperPort(), 0) << "no phone finds the client";
  EXPECT_TRUE(waitForRequest("GooglePay/return_google_pem"));
  EXPECT_TRUE(waitFor([] { return !MyUser::getImLoginSign().empty(); })) << "the chat has no login";
  ASSERT_TRUE(waitFor([] { return NLS::getInstance()->WhetherRunning(); }));
  client.lobby->playElsewhere(MyUser::getAccountID(), 2, false);
  EXPECT_TRUE(waitFor<TooltipWidget>());
  lookAt("game-page");

  press(Press::back);
  ASSERT_TRUE(choose(tr("common_sure")) && waitFor([] { return runningScreenKind() == ScreenKind::home; }));
  settle();
  for (const char* once : {"Tim/test_login_to_tim", "GooglePay/return_google_pem"})
    EXPECT_EQ(client.web.count(once), 1) << once;
}

TEST_F(PartnerStartTest, TheNextOrdinaryStartFindsWhoWasLoggedIn) {
  startOrdinarily();
  ASSERT_TRUE(logIn("13800000002"));
  // Twice, because the second start finds the partner's login in place and must not take it for
  // the user's own.
  for (int i = 0; i < 2; ++i) ASSERT_EQ(startForGame(), partnersName);
  launch({});  // and closed before anybody is in
  ASSERT_EQ(startForGame(), partnersName);
  EXPECT_EQ(startOrdinarily(), ownName);

  ASSERT_EQ(startForGame(), partnersName);
  ASSERT_TRUE(logIn("13800000001"));
  // A login by hand ends the partner's start, so the next ordinary one keeps this account.
  EXPECT_TRUE(singleGameStart.account.empty()) << "or the device is made known for the partner's account";
  EXPECT_EQ(startOrdinarily(), partnersName) << "a login by hand counts";
}

TEST_F(PartnerStartTest, AVisitorKeepsTheNewestLogin) {
  startOrdinarily();
  // Changes the token in the next login's reply from demo-100086 to demo-newer-100086, so that the
  // two can be told apart.
  client.web.tamperNext("User/login", [](const std::string& reply) {
    return std::regex_replace(reply, std::regex("demo-100086"), "demo-newer-100086");
  });
  startForGame();
  launch({});
  // The partner's start renewed the visitor's login, so the token kept from before must not be put
  // back.
  EXPECT_EQ(UserProfile::getLoginToken(), "demo-newer-100086") << "the older one may have ended";
}

}  // namespace
