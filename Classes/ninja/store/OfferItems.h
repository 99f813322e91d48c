/*
 * Gives NinjaStoreList what it asks of a tile at compile time: a Page type, a grid, count, and
 * Reset for one index of a page. A tile is made with the game's id alone, and init creates its
 * picture and price tag. Reset writes to these, so it must come after init, and may then be called
 * again for other records.
 */
#pragma once

// The tiles of the store's lists. Each kind knows its page's record, and how its rows are laid out.

#include <array>

#include "ninja/store/StoreRecords.h"

class AnyImageView;
class Dialog;
class NinjaStroeCoinLayout;

class NinjaStoreItem : public Button {
 public:
  struct Grid {
    Size tile;
    size_t columns;
    float gap;
  };

  explicit NinjaStoreItem(int gameId) : gameId_(gameId) {}

 protected:
  void build(Size size, const std::string& ground, std::function<Dialog*()> makeDialog);
  NinjaStroeCoinLayout* addPrice(float y);

  const int gameId_;
  AnyImageView* picture_ = nullptr;
};

class NinjaStoreSoulItem : public NinjaStoreItem {
 public:
  using Page = ptc::NinjaStoreInfo2;
  // Five tiles of 250 and four gaps of 15 make 1310, the width of a row in NinjaStoreList.
  static constexpr Grid grid{{250, 362}, 5, 15};
  static size_t count(const Page& page) { return page.get_ninja_infos().size(); }

  using NinjaStoreItem::NinjaStoreItem;
  bool init() override;
  void Reset(const Page& page, size_t index);

 private:
  void showPrice();

  SoulOffer offer_;
  // For one by gold, ten by gold, one by coins, ten by coins; the dialog relies on this order.
  std::array<int, 4> chargePoints_{-1, -1, -1, -1};
  NinjaStroeCoinLayout* price_ = nullptr;
};

class NinjaStoreScrollItem : public NinjaStoreItem {
 public:
  using Page = ptc::NinjaStoreInfo3;
  // Again 1310 in all: 4 * 317 + 3 * 14.
  static constexpr Grid grid{{317, 420}, 4, 14};
  static size_t count(const Page& page) { return page.get_scroll().size(); }

  using NinjaStoreItem::NinjaStoreItem;
  bool init() override;
  void Reset(const Page& page, size_t index);

 private:
  ScrollOffer offer_;
  NinjaStroeCoinLayout* price_ = nullptr;
};

class NinjaStoreMyScrollItem : public NinjaStoreItem {
 public:
  using Page = ptc::NinjaStoreInfo4;
  static constexpr Grid grid = NinjaStoreScrollItem::grid;
  static size_t count(const Page& page) { return page.get_scroll().size(); }

  using NinjaStoreItem::NinjaStoreItem;
  bool init() override;
  void Reset(const Page& page, size_t index);

 private:
  OwnScroll scroll_;
  // The place in the page last given to Reset; it moves when a scroll before it goes.
  int itemIndex_ = -1;
};
