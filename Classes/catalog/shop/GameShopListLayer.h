#pragma once

#include "catalog/shop/GoodsCells.h"

class GameShopListView;
class TabColumn;

/// The shop's tabs on the left, the goods of one on the right. Each tab keeps its goods while others show.
class GameShopListLayer : public Layer {
 public:
  explicit GameShopListLayer(int category) : category_(category) {}
  bool init() override;

  /// From the goods to their tab. False when the focus isn't there.
  bool takeFocusBack();

 private:
  void showTabs(const std::vector<ShopTab>& tabs);
  void showGoods(int position, bool entered);

  const int category_;
  std::vector<ShopTab> tabs_;
  TabColumn* column_ = nullptr;
  std::map<int, GameShopListView*> grids_;  // by position
  GameShopListView* grid_ = nullptr;        // the one on show
};
