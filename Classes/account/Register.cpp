#include "account/Register.h"

#include "account/WebViewScene.h"
#include "account/welcome/WelcomScene.h"
#include "core/NumberedActions.h"
#include "core/entries/Account.h"
#include "core/text/NorvaLanguage.h"
#include "ui/dialog/DialogMessage.h"

static void showRelogin(const std::string& message) {
  const auto logIn = [] {
    // Each reply that was refused has its own dialog.
    if (runningScreenKind() != ScreenKind::welcome) Director::getInstance().replaceScene(make<WelcomScene>(true));
  };
  askUser(aboveAll(), message, {{tr("common_sure"), logIn, true}})
      ->setDismissOnBackKey(false)
      ->setDismissOnTouchOutside(false);
}

void registerAccount() {
  screens::createWelcomeScreen = [] { return make<WelcomScene>(); };
  screens::showRelogin = showRelogin;
  screens::openWebPage = [](const std::string& url) { WebViewUtils::getInstance()->OpenWebView(url); };
  clientActions().add<ptc::WebviewEntity>(
      18, [](const ptc::WebviewEntity& page) { WebViewUtils::getInstance()->OpenWebView(page.get_url()); });
}
