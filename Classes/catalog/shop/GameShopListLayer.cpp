/*
 * Loads the shop's tabs and puts a list of goods beside them. The reply goes to showTabs(), which
 * fills the column and opens the first tab to show; the column then calls showGoods() with a
 * position. That position indexes tabs_, grids_ and the buttons alike, so their order must stay
 * the same.
 */
#include "catalog/shop/GameShopListLayer.h"

#include "catalog/shop/GameShopListView.h"
#include "core/text/NorvaLanguage.h"
#include "ui/ServerRequest.h"
#include "ui/controls/LoadState.h"
#include "ui/controls/ScreenFrame.h"
#include "ui/hints/JoystickTipsWidget.h"
#include "ui/tabs/TabColumn.h"

/// The position says what a tab sells, not its type.
static GameShopListView* gridAt(int position, const ShopTab& tab, Widget* button) {
  // Positions are those of the service's reply: head frames come first, skins second.
  if (position == 0) return make<GameShopHeadListView>(tab, button);
  if (position == 1) return make<GameShopSkipListView>(tab, button);
  return make<GameShopAboutListView>(tab, button);
}

bool GameShopListLayer::init() {
  if (!Layer::init()) return false;
  column_ = addTabColumn(this, {}, [this](int position, bool entered) { showGoods(position, entered); });
  column_->setListArea(53, 880);
  column_->getTabs()->setColors({35, 175, 55, 255}, colors::darkGrey);
  column_->getTabs()->setOnEnter([this] { grid_->SelectFirest(); });
  addScreenTitle(this, tr("gameshop_center_lab"));
  addHintBar(this, {AXIS_LEFT_TRIGGER, BUTTON_A, BUTTON_B, BUTTON_RIGHT_SHOULDER, AXIS_RIGHT_TRIGGER});
  loadPage(this, ptc::GetShopCenterTaps(),
           [this](const ptc::GetShopCenterTaps::response& reply) { showTabs(reply.get_goods_type()); });
  return true;
}

void GameShopListLayer::showTabs(const std::vector<ShopTab>& tabs) {
  // Must return here: the code below takes the first and the last button.
  if (tabs.empty()) return LoadState::of(this)->setEmpty(true);
  tabs_ = tabs;
  std::vector<std::string> titles;
  int first = 0;
  for (const ShopTab& tab : tabs_) {
    // The title isn't added yet, so the size is this tab's position: with ids 5, 8, 9 and category
    // 8 it is 1. An unknown id leaves 0.
    if (tab.get_id() == category_) first = static_cast<int>(titles.size());
    titles.push_back(tab.get_name());
  }
  column_->setTitles(titles, {.tabWidth = 240});

  Tabs* buttons = column_->getTabs();
  buttons->getTab(0)->setUpFocusWidget(Widget::INVALIDP);
  buttons->getTab(buttons->getCount() - 1)->setDownFocusWidget(Widget::INVALIDP);
  // Asked anew each time, since grid_ changes with the tab.
  column_->leadFocusToShownTab([this] { return grid_; });
  buttons->open(first);
  column_->focusTab(first);
}

void GameShopListLayer::showGoods(int position, bool entered) {
  if (grid_) grid_->setVisible(false);
  // A reference into the map, so the new list is stored by the assignment. A later visit finds it
  // with its goods loaded.
  GameShopListView*& grid = grids_[position];
  if (!grid) grid = add(this, gridAt(position, tabs_[position], column_->getTabs()->getTab(position)), {496, 112});
  grid_ = grid;
  grid_->setVisible(true);
  if (entered) grid_->SelectFirest();
}

bool GameShopListLayer::takeFocusBack() {
  return column_->takeFocusFromPage();
}
