#pragma once

#include "widget/Text.h"
#include "widget/Widget.h"

namespace engine {

/// A web page. A desktop shows its address and can hand it to the system's browser; without a window it remembers the
/// address.
class WebView : public Widget {
 public:
  static WebView* create() { return make<WebView>(); }
  bool init() override;

  void loadURL(const std::string& url);
  const std::string& getURL() const { return url_; }
  void setScalesPageToFit(bool fit) { scales_ = fit; }
  void pageUp();
  void pageDown();
  void setInputFocus(bool focus) { inputFocus_ = focus; }

  /// Before loading; false keeps the page from loading.
  void setOnShouldStartLoading(std::function<bool(WebView*, const std::string&)> callback) {
    onStart_ = std::move(callback);
  }
  /// After each loading exactly one of these two, also where no page can be shown.
  void setOnDidFinishLoading(std::function<void(WebView*, const std::string&)> callback) {
    onFinish_ = std::move(callback);
  }
  void setOnDidFailLoading(std::function<void(WebView*, const std::string&)> callback) {
    onFail_ = std::move(callback);
  }

 protected:
  void onSizeChanged() override;

 private:
  std::string url_;
  Text* address_ = nullptr;
  std::function<bool(WebView*, const std::string&)> onStart_;
  std::function<void(WebView*, const std::string&)> onFinish_, onFail_;
  bool scales_ = false;
  bool inputFocus_ = false;
};

}  // namespace engine
