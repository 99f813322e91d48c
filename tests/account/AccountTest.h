#pragma once

#include "core/Global.h"
#include "core/Screens.h"
#include "core/text/NorvaLanguage.h"
#include "core/user/MyUser.h"
#include "demo/world/Account.h"
#include "support/Finding.h"
#include "support/JavaCalls.h"
#include "support/WholeClientTest.h"

/// While it lives the client is the partner's edition, whose users are abroad.
class PartnerEdition {
 public:
  PartnerEdition() { setChannel("tibrexo_tv"); }  // the plain name has a service of its own
  ~PartnerEdition() { setChannel(before_); }

 private:
  static void setChannel(const std::string& channel) {
    Global::setVersionInfo(Global::getVersionCode(), Global::getVersionName(), channel, Global::getBuildTime());
  }
  const std::string before_ = Global::getChannelName();
};

/// Fills forms, and hears toasts.
class AccountTest : public WholeClientTest {
 protected:
  static constexpr char code[] = "1234", demoPassword[] = "123456";
  static constexpr char otherPhone[] = "13800000002";

  AccountTest();

  /// Starts as the demo's user, who then has a phone; and whatever else the function gives them.
  [[nodiscard]] bool loggedInWithPhone(const std::function<void(demo::Account&)>& prepare = nullptr);
  [[nodiscard]] bool onLoginPage();
  /// On the login page.
  [[nodiscard]] bool logIn(const std::string& account, const std::string& password);

  /// Waits for a toast with this text, and forgets those so far.
  [[nodiscard]] bool toasted(const std::string& text);
  bool waitForScreen(ScreenKind kind);
  demo::Account account();
  int count(const std::string& action) const { return client.web.count(action); }

  Toasts toasts;
};
