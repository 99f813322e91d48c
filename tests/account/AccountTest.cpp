/*
 * Takes the client through launch and login for the account tests and listens to its toasts. The
 * steps report success as a bool for the caller to assert. Toasts gather in one list from
 * construction on, and toasted empties it, so that an earlier toast cannot satisfy a later check.
 */
#include "account/AccountTest.h"

#include "core/Global.h"
#include "core/entries/Account.h"
#include "core/user/UserProfile.h"
#include "java/JavaHost.h"

AccountTest::AccountTest() {
  toasts = catchToasts();
}

bool AccountTest::loggedInWithPhone(const std::function<void(demo::Account&)>& prepare) {
  client.web.withState([&](demo::State& state) {
    state.phone = "13800000001";
    // Runs before the launch, so the client finds the prepared account at its first reading.
    if (prepare) prepare(demo::currentAccount(state));
  });
  client.launch();
  UserProfile::setPreVersionName(Global::getVersionName());
  UserProfile::setLoginToken("stored");
  if (!waitForScreen(ScreenKind::home)) return false;
  settle();
  return true;
}

bool AccountTest::onLoginPage() {
  if (!loggedIn()) return false;
  screens::openLogin(false);
  return waitForScreen(ScreenKind::welcome);
}

bool AccountTest::logIn(const std::string& account, const std::string& password) {
  // Taken before the button is chosen: with two logins so far, the wait is for the third.
  const int before = count("User/login");
  if (!waitForScreen(ScreenKind::welcome) || !fill(tr("login_account_hit"), account) ||
      !fill(tr("login_pwd_hint"), password) || !choose(tr("welcom_login")) || !waitForRequest("User/login", before + 1))
    return false;
  settle();
  return runningScreenKind() == ScreenKind::home;
}

bool AccountTest::toasted(const std::string& text) {
  const bool heard = waitFor([&] { return std::ranges::count(*toasts, text) > 0; });
  // Puts the toasts that did come into the failure report, so it has to precede the clearing.
  EXPECT_THAT(*toasts, testing::Contains(text));
  toasts->clear();
  settle();
  return heard;
}

bool AccountTest::waitForScreen(ScreenKind kind) {
  return waitFor([kind] { return runningScreenKind() == kind; });
}

demo::Account AccountTest::account() {
  return client.web.withState([](demo::State& state) { return demo::currentAccount(state); });
}
