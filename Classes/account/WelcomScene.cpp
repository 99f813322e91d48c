/*
 * Builds the login screen as a set of pages, chosen by whether an earlier login has to be
 * replaced.
 */
#include "account/WelcomScene.h"

#include "account/InitialLayer.h"
#include "account/LoginLayer.h"
#include "account/LoginTypeLayer.h"
#include "account/WeChatIdentity.h"
#include "core/MyUser.h"
#include "core/UserContacts.h"
#include "ui/DialogMessage.h"

bool WelcomScene::init() {
  if (!NorvaScene::init()) return false;
  setBackGroudPic(false);
  setBackEnable(true);
  setOnBackFunc([this] { askWhetherToExit(this); });

  LayerSwitcher* pages = LayerSwitcher::create();
  if (relogin_) {
    // Clears what belongs to the user before, ahead of making the page that logs the next one in.
    MyUser::Reset();
    UserContacts::clear();
    weChatToBind = {};
    homeTabsOutdated = true;
    pages->addLayer(LoginLayer::create(pages, bindMode_));
  } else {
    pages->addLayer(InitialLayer::create(pages));
    pages->addLayer(LoginTypeLayer::create(pages));
  }
  // Page 0 is LoginLayer after a lost login, otherwise InitialLayer.
  pages->switchTo(0);
  addChild(pages);
  return true;
}
