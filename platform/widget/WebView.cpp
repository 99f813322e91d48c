/*
 * Shows a page's address in place of the page and passes the full one to the system's browser on a
 * click. loadURL() stores and shows it, asks the start callback and, unless that refuses, posts a
 * failure, since nothing is loaded here.
 */
#include "widget/WebView.h"

#include "base/MainThread.h"
#include "host/Application.h"
#include "host/View.h"

namespace engine {

bool WebView::init() {
  if (!Widget::init()) return false;
  // A widget of its own: a real page takes its touches whatever the widget around it does.
  page_ = Layout::create();
  page_->setBackgroundColor({17, 22, 31, 255});
  page_->setTouchEnabled(true);
  page_->addClickEventListener([this](Widget*) { openInBrowser(); });
  address_ = Text::create("", 36);
  onPressStateChangedToNormal();
  address_->setTextHorizontalAlignment(HorizontalAlignment::center);
  page_->addChild(address_.get());
  addChild(page_.get());
  setFocusEnabled(true);
  // For Enter while this widget has the focus; touches land on page_.
  addClickEventListener([this](Widget*) { openInBrowser(); });
  return true;
}

void WebView::openInBrowser() {
  if (View::getInstance()) Application::openURL(url_);
}

void WebView::onPressStateChangedToNormal() {
  if (address_) address_->setTextColor({200, 208, 220, 255});
}

void WebView::onPressStateChangedToPressed() {
  address_->setTextColor({60, 214, 90, 255});
}

void WebView::loadURL(const std::string& url) {
  // Kept whole for the browser, whatever is shown: of "page?id=1" the text has "page".
  url_ = url;
  // What follows the page's name may hold the user's login.
  address_->setString("点击在浏览器中打开\n" + url.substr(0, url.find_first_of("?#")) + "\n\n按返回键或 Esc 键关闭");
  // Called through a copy, so the callback may set another one while it runs.
  if (const auto onStart = onStart_; onStart && !onStart(this, url)) return;
  // Each call reports its own address, after loadURL() has returned.
  postToMainThread([this, alive = aliveFlag(), url] {
    if (!*alive) return;
    const RefPtr<WebView> self(this);
    if (const auto onFail = onFail_) onFail(this, url);
  });
}

void WebView::onSizeChanged() {
  const Size size = getContentSize();
  page_->setContentSize(size);
  address_->setTextAreaSize({size.width * 0.9f, 0});
  address_->setPosition(size.width / 2, size.height / 2);
}

}  // namespace engine
