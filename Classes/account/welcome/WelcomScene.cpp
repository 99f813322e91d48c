#include "account/welcome/WelcomScene.h"

#include "account/welcome/InitialLayer.h"
#include "account/welcome/LoginLayer.h"
#include "account/welcome/LoginTypeLayer.h"
#include "account/welcome/WeChatIdentity.h"
#include "core/screen/Pending.h"
#include "core/user/SignOut.h"
#include "core/user/UserProfile.h"
#include "ui/dialog/DialogMessage.h"

bool WelcomScene::init() {
  if (!NorvaScene::init()) return false;
  setBackGroudPic(false);
  setBackEnable(true);
  setOnBackFunc([this] { askWhetherToExit(this); });

  LayerSwitcher* pages = LayerSwitcher::create();
  if (relogin_) {
    if (bindMode_) visitorToken_ = UserProfile::getLoginToken();
    signOut();
    Pending::clear();
    weChatToBind = {};
    pages->addLayer(LoginLayer::create(pages, bindMode_));
  } else {
    if (singleGameStart.gameId == -1) UserProfile::restoreLogin();
    pages->addLayer(InitialLayer::create(pages));
    pages->addLayer(LoginTypeLayer::create(pages));
  }
  pages->switchTo(0);
  addChild(pages);
  return true;
}
