#pragma once

#include "catalog/shop/GoodsCells.h"

class PagedGrid;

/// The goods of one tab of the shop, page by page.
class GameShopListView : public Layout {
 public:
  /// The position says what it sells: first come the head frames, then the skins, then all else.
  static GameShopListView* create(int position, const ShopTab& tab, Widget* tabButton) {
    return make<GameShopListView>(position, tab, tabButton);
  }
  GameShopListView(int position, ShopTab tab, Widget* tabButton)
      : position_(position), tab_(std::move(tab)), tabButton_(tabButton) {}
  bool init() override;

  /// The first of the goods gets the focus, now or when it comes.
  void SelectFirest();

 private:
  template <class Cell>
  int addGrid(int columns, Size cell);
  void getShopList(int page);
  void setData(int page, const std::vector<ptc::GoodsType>& goods);
  void markOwned(const ptc::GoodsType& bought, int32_t (*idOf)(const ptc::GoodsInfo&));

  const int position_;
  const ShopTab tab_;
  Widget* const tabButton_;
  std::vector<ptc::GoodsType> goods_;  // empty ones until the first page has come
  bool hasGoods_ = false, focusFirst_ = false;
  PagedGrid* grid_ = nullptr;
  Node *spinner_ = nullptr, *loadingMore_ = nullptr;
};
