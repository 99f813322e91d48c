#pragma once

#include "core/Base.h"

/// Pages with a strip of tabs along one side. A click on a tab slides its page in; so does the focus when auto switch
/// is on. Focus that comes from outside the strip lands on the current tab.
class TabWidget : public Layout {
 public:
  enum TabPosition { TAB_TOP = 0, TAB_BOTTOM = 1, TAB_LEFT = 2, TAB_RIGHT = 3 };

  static TabWidget* create() { return make<TabWidget>(); }
  bool init() override;

  /// Gives its index. The tab keeps its own click function; the first page shows at once.
  int AddTab(Widget* tab, Node* page);
  int getCount() const { return static_cast<int>(tabs_.size()); }
  /// Null outside the range.
  Widget* getTab(int index) const { return has(index) ? tabs_[static_cast<size_t>(index)].first : nullptr; }
  Node* getNode(int index) const { return has(index) ? tabs_[static_cast<size_t>(index)].second : nullptr; }
  bool getWhetherTabContainWidget(const Widget* widget) const { return widget && indexOf(widget) >= 0; }

  void setCurrentIndex(int index, bool animate);
  int getCurrentIndex() const { return current_; }  ///< -1 without tabs
  /// Hears the old index, -1 the first time, and the new one.
  void setOnIndexChanged(std::function<void(int, int)> function) { onIndexChanged_ = std::move(function); }
  const std::function<void(int, int)>& getOnIndexChanged() const { return onIndexChanged_; }

  void setAutoSwitch(bool on) { autoSwitch_ = on; }
  bool getAutoSwitch() const { return autoSwitch_; }

  // --- These show with the next RefreshLayout or change of size.

  void setTabPosition(TabPosition position) { position_ = position; }
  TabPosition getTabPosition() const { return position_; }
  void setTabNodeMargin(int margin) { nodeMargin_ = margin; }  ///< between strip and page
  int getTabNodeMargin() const { return nodeMargin_; }
  void setTabStartPosition(int start) { start_ = start; }  ///< where the strip begins along its side
  int getTabStartPosition() const { return start_; }
  void setTabMargin(int margin) { margin_ = margin; }  ///< between the tabs
  int getTabMargin() const { return margin_; }
  void RefreshLayout();

  void setContentSize(Size size) override;
  using Layout::setContentSize;
  void onEnter() override;

 private:
  bool has(int index) const { return index >= 0 && index < getCount(); }
  int indexOf(const Widget* tab) const;
  bool isUpright() const { return position_ == TAB_LEFT || position_ == TAB_RIGHT; }
  /// Where a page rests.
  Point pagePosition() const;
  void placeShownPage();

  std::vector<std::pair<Widget*, Node*>> tabs_;
  ListView* header_ = nullptr;
  std::function<void(int, int)> onIndexChanged_;
  Size largestTab_;
  TabPosition position_ = TAB_TOP;
  int current_ = -1;
  int nodeMargin_ = 0, start_ = 0, margin_ = 0;
  bool autoSwitch_ = false;
};
