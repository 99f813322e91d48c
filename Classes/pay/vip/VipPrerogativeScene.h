#pragma once

#include "core/screen/NorvaScene.h"
#include "protocol/WebProtocol8.h"

/// The members' privileges in a list, and beside it the web page that explains one.
class VipPrerogativeScene : public NorvaScene {
 public:
  explicit VipPrerogativeScene(int privilege = -1) : privilege_(privilege) {}
  bool init() override;
  void onEnter() override;
  void onExit() override;

 private:
  using Page = ptc::GetVipPermissionList::response::VipInfoPage;

  void addWebView();
  void getPromissionPics();
  void showPages(const std::vector<Page>& pages);
  void addItem(const Page& page);
  void AutoClick();
  void stopWaiting();

  const int privilege_;
  ListView* list_ = nullptr;
  WebView* web_ = nullptr;
  Button* buy_ = nullptr;
  std::string focusedUrl_;
  std::function<void()> endWait_;  // while a page loads
};
