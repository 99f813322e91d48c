#pragma once

#include "widget/Layout.h"
#include "widget/Text.h"

namespace engine {

/// A web page. A desktop has no pages of its own: it shows where the page lies, and a tap or Enter hands it to the
/// system's browser. Without a window it remembers the address.
class WebView : public Widget {
 public:
  static WebView* create() { return make<WebView>(); }
  bool init() override;

  void loadURL(const std::string& url);
  const std::string& getURL() const { return url_; }
  void setScalesPageToFit(bool fit) { scales_ = fit; }
  void pageUp() {}
  void pageDown() {}
  void setInputFocus(bool focus) { inputFocus_ = focus; }

  /// Before loading; false keeps the page from loading.
  void setOnShouldStartLoading(std::function<bool(WebView*, const std::string&)> callback) {
    onStart_ = std::move(callback);
  }
  /// After each loading exactly one of these two; where no page can be shown it is the second.
  void setOnDidFinishLoading(std::function<void(WebView*, const std::string&)> callback) {
    onFinish_ = std::move(callback);
  }
  void setOnDidFailLoading(std::function<void(WebView*, const std::string&)> callback) {
    onFail_ = std::move(callback);
  }

 protected:
  void onSizeChanged() override;
  void onPressStateChangedToNormal() override;
  void onPressStateChangedToPressed() override;

 private:
  void openInBrowser();

  std::string url_;
  RefPtr<Layout> page_;
  RefPtr<Text> address_;
  std::function<bool(WebView*, const std::string&)> onStart_;
  std::function<void(WebView*, const std::string&)> onFinish_, onFail_;
  bool scales_ = false;
  bool inputFocus_ = false;
};

}  // namespace engine
