#pragma once

#include "core/Screens.h"
#include "core/screen/NorvaScene.h"

/// A page of the service, which learns who the user is and where the local server listens, so that it can act for them.
class WebViewLayer : public Layer {
 public:
  explicit WebViewLayer(std::string url) : url_(std::move(url)) {}
  bool init() override;
  void onEnter() override;

  void SetWebViewVisible(bool visible);
  /// Once the page is there.
  void WebViewRequestFocuse();

 private:
  const std::string url_;
  WebView* page_ = nullptr;
  bool loaded_ = false;
};

/// Goes when a dialog opens, since a device draws the page above everything.
class WebViewScene : public NorvaScene, public ScreenOfKind {
 public:
  explicit WebViewScene(std::string url) : ScreenOfKind(ScreenKind::webPage), url_(std::move(url)) {}
  bool init() override;
  void onEnter() override;
  void onExit() override;

 private:
  const std::string url_;
  WebViewLayer* layer_ = nullptr;
};

class WebViewUtils {
 public:
  static WebViewUtils* getInstance();
  /// In VR mode the user is asked first.
  void OpenWebView(const std::string& url);
};
