/*
 * Shows a web page in a screen of its own. OpenWebView() passes the address to a WebViewScene,
 * whose layer adds the user's data to it and loads it. The page is a view of the platform, so the
 * screen shows and hides it by hand on entering and leaving, and passes the input focus to it and
 * back.
 */
#include "account/WebViewScene.h"

#include "Android/JavaCall.h"
#include "core/Analytics.h"
#include "core/Global.h"
#include "core/NumberedActions.h"
#include "core/events/Ui.h"
#include "core/text/NorvaLanguage.h"
#include "core/user/MyUser.h"
#include "core/user/UserProfile.h"
#include "net/http/Secrets.h"
#include "ui/Build.h"
#include "ui/dialog/LeaveVR.h"
#include "ui/focus/FocusManager.h"

// --- The page

bool WebViewLayer::init() {
  constexpr int pageOpened = 47;
  if (!Layer::init()) return false;
  page_ = add(this, WebView::create(), {960, 540, anchor::center, Director::designSize});
  page_->setScalesPageToFit(true);
  page_->setOnDidFinishLoading([this](WebView*, const std::string&) {
    loaded_ = true;
    WebViewRequestFocuse();
  });
  // Behind a query of its own, too: the service's pages know it so.
  const std::string url =
      sf("%s?port=%d&deviceid=%s&logintoken=%s&account_id=%d&pid=%s", url_, localServerPort.load(),
         UserProfile::getDeviceID(), UserProfile::getLoginToken(), MyUser::getAccountID(), Global::getChannelName());
  page_->loadURL(url);
  // The address carries the login token, so it is masked before it is logged.
  LOG(INFO) << "url==" << maskSecrets(url);
  NorvaAnalytics(pageOpened, url_);  // the rest is secret
  return true;
}

void WebViewLayer::onEnter() {
  Layer::onEnter();
  FocusManager::ChangeFocus(page_);
  WebViewRequestFocuse();
}

void WebViewLayer::SetWebViewVisible(bool visible) {
  page_->setEnabled(visible);
  page_->setVisible(visible);
}

void WebViewLayer::WebViewRequestFocuse() {
  // Asked for on entering and again when loading ends. Whichever comes first, the request made
  // once the page is loaded and the layer entered takes effect.
  if (loaded_) page_->setInputFocus(true);
}

// --- The screen

bool WebViewScene::init() {
  if (!NorvaScene::init()) return false;
  setBackEnable(true);
  layer_ = make<WebViewLayer>(url_);
  addChild(layer_);
  on(this, events::WEBVIEW_EXIT_BECAUSE_DIALOG, [this] { Director::getInstance().removeScene(this); });
  return true;
}

void WebViewScene::onEnter() {
  NorvaScene::onEnter();
  // Undoes the hiding in onExit() when the user comes back to this screen.
  layer_->SetWebViewVisible(true);
}

void WebViewScene::onExit() {
  static constexpr java::Method<void()> requestFocus(java::activity, "requestFocusGLSurfaceView");
  LOG(INFO) << "WebViewScene::onExit.........................";
  // Gives the input focus back to the game's own view, which the page took it from.
  requestFocus();
  NorvaScene::onExit();
  layer_->SetWebViewVisible(false);
}

// --- Opening it

WebViewUtils* WebViewUtils::getInstance() {
  static WebViewUtils instance;
  return &instance;
}

void WebViewUtils::OpenWebView(const std::string& url) {
  // The address is captured by value, since the caller's string may be gone when the user answers.
  CheckVRQuitMessageDialog([url] { openScreen<WebViewScene>(url); });
}
