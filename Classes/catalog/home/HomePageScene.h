#pragma once

#include "core/Screens.h"
#include "core/screen/NorvaScene.h"
#include "protocol/WebProtocol1.h"
#include "ui/dialog/Dialog.h"

/// The first screen after the login, and the one that the user comes back to. There is one at most.
class HomePageScene : public NorvaScene, public ScreenOfKind {
 public:
  /// The tabs are asked for again with the next return.
  inline static bool& s_NeedUpdateTabWidget = homeTabsOutdated;
  /// The adverts were asked for, whatever came of it.
  inline static bool s_LoadAdvertListFinish = false;

  static HomePageScene* create() { return make<HomePageScene>(); }
  /// Begins with the tab of this number, if there is one; otherwise the service says with which.
  explicit HomePageScene(int tabNumber = -1) : ScreenOfKind(ScreenKind::home), tabNumber(tabNumber) {}
  ~HomePageScene() override;
  bool init() override;
  void onEnter() override;

  void ReportHardInfo();
  /// Shows those that are due, one after the other. Nothing once they were asked for.
  void GetAdvertList();

 private:
  void queueAdverts(const std::vector<ptc::HomePageAd>& adverts);
  void showNextAdvert();

  const int tabNumber;
  std::vector<RefPtr<Dialog>> advertDialogs;  ///< still to be shown, the one on show first
};

/// Makes the home page known to lower code, messages and web pages. Once, at start-up.
void registerHomePage();
