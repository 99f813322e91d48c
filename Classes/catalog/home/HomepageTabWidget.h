#pragma once

#include <map>

#include "protocol/WebProtocol2.h"
#include "ui/tabs/TabWidget.h"

class HomepageTabPage;

/// The middle of the home page as the service describes it: tabs, each with a page. The focus opens a tab once it has
/// rested there; triggers and the ends of a page lead to the tabs beside it.
class HomepageTabWidget : public TabWidget {
 public:
  using Content = ptc::homepage_content::response;

  static HomepageTabWidget* create(const Content& content) { return make<HomepageTabWidget>(content); }
  /// The content is read by init() only.
  explicit HomepageTabWidget(const Content& content) : content_(&content) {}
  bool init() override;
  void update(float seconds) override;

  // To the tab beside the shown one; at the last one to that end of its page.
  void MoveToPre();
  void MoveToNext();
  /// By its number in the service's data; -1 when no such tab shows.
  int indexOf(int tabId) const;
  /// The number of the one that shows; -1 when it has none.
  int getCurrentId() const;
  HomepageTabPage* shownPage() const;

 private:
  void addTabs();
  void listenToTriggers();
  /// False when there is no tab there.
  bool step(int by);

  const Content* content_;
  std::map<int, int> indexes_;  // by the tab's number
  int lastFocused_ = -1;
  float rested_ = 0;
};
