/*
 * Fills a dialog with a web view that loads url_, and closes when a login event reports a nonzero
 * code. onEnter() and onExit() keep weChatLoginAwaited true just while the dialog is on stage.
 */
#include "account/welcome/WxQrCodeDialog.h"

#include "core/Screens.h"
#include "core/events/Account.h"
#include "ui/Build.h"
#include "ui/focus/FocusManager.h"

bool WxQrCodeDialog::init() {
  if (!Dialog::init()) return false;
  setDismissOnControllerKey(BUTTON_B);
  setBackgroundType(BACKGROUND_SHADE);
  Layout* content = addLayout(nullptr, {0, 0, {}, Director::designSize});
  auto* page = add(content, WebView::create(), {960, 540, anchor::center, Director::designSize});
  page->loadURL(url_);
  setContentNode(content);
  FocusManager::ChangeFocus(page);
  // Who isn't known by WeChat logs in on the page below, or registers.
  on(this, events::wechat_qrcode_login, [this](const ptc::WxLoginInfo& login) {
    // Code 0 leaves the dialog open; any other code uncovers the page below.
    if (login.get_code() != 0) dismiss();
  });
  return true;
}

void WxQrCodeDialog::onEnter() {
  Dialog::onEnter();
  weChatLoginAwaited = true;
}

void WxQrCodeDialog::onExit() {
  weChatLoginAwaited = false;
  Dialog::onExit();
}
