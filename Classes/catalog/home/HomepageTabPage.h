#pragma once

#include "protocol/WebProtocol2.h"
#include "ui/Build.h"

class HomepageTabModule;

/// What one tab of the home page shows: a row of modules that scrolls sideways. A long swipe at an end of the row
/// opens the next tab.
class HomepageTabPage : public ListView {
 public:
  using Record = ptc::homepage_content::response::content::tabpage;

  static HomepageTabPage* create(const Record& tab) { return make<HomepageTabPage>(tab); }
  /// The record is read by init() only.
  explicit HomepageTabPage(const Record& tab) : tab_(&tab) {}
  bool init() override;

  // Show this end of the row, and give its module the focus.
  void setLeftFocus();
  void setRightFocus();
  /// Where the user has got to. The tile is that with the focus, or -1.
  struct Place {
    float scrolled = 0;
    int tile = -1;
  };
  Place getPlace();
  /// Gives the tile, or null when there is none any more.
  Widget* goTo(const Place& place);
  /// What has the focus by keys moves into sight, and a part of its neighbour with it. False when it is there.
  bool follow(const Widget* focused);

 private:
  void addSpacer();
  void swipe(TouchPhase phase);
  bool showsLeftEnd() const;
  bool showsRightEnd() const;

  const Record* tab_;
  HomepageTabModule* left_ = nullptr;
  HomepageTabModule* right_ = nullptr;
  bool swiping_ = false;
  Point swipeStart_;
};
