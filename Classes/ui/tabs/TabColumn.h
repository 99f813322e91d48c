#pragma once

#include "ui/tabs/Tabs.h"

/// A row of the column, and the tab in it.
struct TabRow {
  float height = 86;
  float tabX = 230;  ///< its middle
  float tabWidth = 300;
  const char* pressedPicture = "cat_select_bk.png";
};

/// The column on a screen's left whose tabs open its pages. It scrolls when there are many. A click on the shown tab
/// leads to what lies on its right, unless the screen sets something else. From there the focus returns to the shown
/// tab, whichever is nearest: another would open.
///
///   tabs_ = addTabColumn(this, {tr("my_friend_lab"), tr("my_fans_lab")}, [this](int tab, bool entered) { ... });
///   tabs_->getTabs()->open(0);
///   setOnBackFunc([this] { if (!tabs_->takeFocusBack()) leave(); });
class TabColumn : public Layout {
 public:
  static constexpr float width = 460;

  static TabColumn* create() { return make<TabColumn>(); }
  bool init() override;

  void setTitles(const std::vector<std::string>& titles, const TabRow& shape = {});
  Tabs* getTabs() const { return tabs_; }
  ListView* getList() const { return list_; }
  /// Where the tabs lie, for screens that have more in the column.
  void setListArea(float bottom, float height);
  /// Scrolls there if need be. Nothing without such a tab.
  void focusTab(int index);

  /// What the back key does on such a screen: from the page the focus returns to the shown tab. False when it is there
  /// already or the user works by touch, and the screen is to be left.
  bool takeFocusBack();
  /// The same only from beside the column, for screens that have more in it than tabs.
  bool takeFocusFromPage();
  /// Beyond the last row of a page whose items know their tab the focus stays. The function gives the page that shows,
  /// or null.
  void leadFocusToShownTab(std::function<const Node*()> page) { page_ = std::move(page); }

 private:
  bool turnsBack(const Widget* from, const Widget* to);

  std::function<const Node*()> page_;
  Tabs* tabs_ = nullptr;
  ListView* list_ = nullptr;
};

/// None is shown until open().
TabColumn* addTabColumn(Node* screen, const std::vector<std::string>& titles, Tabs::OnOpen onOpen);
