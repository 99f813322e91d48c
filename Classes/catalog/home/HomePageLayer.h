#pragma once

#include <set>

#include "core/threads/Timing.h"
#include "protocol/WebProtocol2.h"
#include "ui/Build.h"

class Avatar;
class HomepageTabWidget;
class NumberBadge;

/// What the home page shows: a header with the user's account, and below it the tabs that the service describes. They
/// are asked for again when the time has come for one of them to appear or to go.
class HomePageLayer : public Layer {
 public:
  static HomePageLayer* create(int firstTab = -1) { return make<HomePageLayer>(firstTab); }
  /// The tab's number in the service's data.
  explicit HomePageLayer(int firstTab = -1) : firstTab_(firstTab) {}
  bool init() override;
  void onEnter() override;
  void update(float seconds) override;

  /// Asks for the tabs; those on show stay until there are others.
  void updateTabWidget();
  /// Both balances, and all that stands beside them.
  void UpdateRightUserInfoLayout();

 private:
  void addHeader();
  void addBalances();
  void listenToEvents();
  void showContent(const ptc::homepage_content::response& reply);
  void showNetworkState();
  void countUnread();

  Layout* balances_ = nullptr;
  Button* goldBox_ = nullptr;
  ImageView* coinBox_ = nullptr;
  Text *gold_ = nullptr, *coins_ = nullptr;
  Avatar* avatar_ = nullptr;
  Layout *avatarArea_ = nullptr, *messageArea_ = nullptr;
  ImageView *separator_ = nullptr, *network_ = nullptr, *messages_ = nullptr;
  NumberBadge* unread_ = nullptr;
  Layout* tabBox_ = nullptr;
  HomepageTabWidget* tabs_ = nullptr;
  int firstTab_;

  std::set<int> pendingTimes;  ///< in seconds since the content came
  GTimer contentTimer;
  bool hadPassedTimes_ = false;  ///< the content before
};
