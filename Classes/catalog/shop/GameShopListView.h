#pragma once

#include "catalog/shop/GoodsCells.h"
#include "core/Events.h"

class PagedGrid;

/// The goods of one tab of the shop, page by page.
class GameShopListView : public Layout {
 public:
  GameShopListView(ShopTab tab, Widget* tabButton) : tab_(std::move(tab)), tabButton_(tabButton) {}

  /// The first of the goods gets the focus, now or when it comes.
  void SelectFirest();

 protected:
  template <class Cell>
  bool initWith(int columns, Size cell);
  /// Goods that the event tells of are the user's from then on.
  void markOwnedOn(const EventOf<ptc::GoodsType>& bought, int32_t (*idOf)(const ptc::GoodsInfo&));

 private:
  void reload(std::function<void()> known);
  void getShopList(int page);
  void setData(int page, const std::vector<ptc::GoodsType>& goods);

  const ShopTab tab_;
  Widget* const tabButton_;
  std::vector<ptc::GoodsType> goods_;  // empty ones until the first page has come
  bool hasGoods_ = false, focusFirst_ = false;
  int asked_ = 0;                // the latest page
  std::function<void()> known_;  // once all is read anew
  PagedGrid* grid_ = nullptr;
  Node* loadingMore_ = nullptr;
};

/// Frames for the avatar.
struct GameShopHeadListView : GameShopListView {
  using GameShopListView::GameShopListView;
  bool init() override;
};

/// Skins of the profile page.
struct GameShopSkipListView : GameShopListView {
  using GameShopListView::GameShopListView;
  bool init() override;
};

/// All else.
struct GameShopAboutListView : GameShopListView {
  using GameShopListView::GameShopListView;
  bool init() override;
};
