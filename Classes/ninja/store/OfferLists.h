/*
 * Lays records out in rows of tiles and keeps those tiles from one update to the next. The pages
 * parse in show and call update, which fits the number of rows to the records, lets each tile in
 * use take its record by Reset and hides the spare ones. The list's tiles_ points to nodes that
 * live in the rows, so rows and pointers have to change together.
 */
#pragma once

// The pages of the store that list souls and scrolls.

#include "ninja/store/NinjaStorePage.h"
#include "ninja/store/OfferItems.h"
#include "ui/Build.h"
#include "ui/focus/FocusManager.h"

/// Tiles in rows.
template <class Item>
class NinjaStoreList : public ListView {
 public:
  explicit NinjaStoreList(int gameId) : gameId_(gameId) {}
  static constexpr Place place{42, 122, anchor::bottomLeft, {1350, 815}};

  /// Uses its rows again, and stays where it is scrolled to.
  void update(const typename Item::Page& page) {
    const size_t count = Item::count(page), columns = Item::grid.columns;
    // Equals tiles_.size() if no tile has the focus. Found out before rows are removed, as the
    // focused tile may go with them.
    const auto focused = static_cast<size_t>(std::ranges::find_if(tiles_, &Item::isFocused) - tiles_.begin());
    // With the focus on tile 5 and 5 records left, that tile is hidden or gone, and the focus
    // moves to tile 4.
    const bool losesFocus = focused < tiles_.size() && focused >= count;
    // Rounded up: 6 souls at 5 to a row give (6 + 4) / 5 = 2 rows, and none give 0.
    const auto rows = static_cast<int>((count + columns - 1) / columns);
    while (getItemCount() < rows) addRow();
    while (getItemCount() > rows) removeItem(getItemCount() - 1);
    // Forgets the tiles of removed rows before the loop below could touch them; addRow has already
    // entered those of new rows.
    tiles_.resize(static_cast<size_t>(rows) * columns);
    for (size_t i = 0; i < tiles_.size(); ++i) {
      tiles_[i]->setVisible(i < count);
      if (i < count) tiles_[i]->Reset(page, i);
    }
    if (losesFocus && count > 0) FocusManager::ChangeFocus(tiles_[count - 1]);
  }
  using ListView::update;
  Item* getTile(size_t index) const { return tiles_.at(index); }

 private:
  void addRow() {
    constexpr NinjaStoreItem::Grid grid = Item::grid;
    constexpr float height = grid.tile.height + 15;
    Layout* row = addLayout(this, {0, 0, {}, {1310, height}});
    for (size_t column = 0; column < grid.columns; ++column) {
      const float x = static_cast<float>(column) * (grid.tile.width + grid.gap);
      // Added from left to right and row by row, so that tiles_[i] shows record i.
      tiles_.push_back(add(row, make<Item>(gameId_), {x, height / 2, anchor::left}));
    }
  }

  const int gameId_;
  std::vector<Item*> tiles_;
};

using NinjaStoreSoulList = NinjaStoreList<NinjaStoreSoulItem>;
using NinjaStoreScrollList = NinjaStoreList<NinjaStoreScrollItem>;
using NinjaStoreMyScrollList = NinjaStoreList<NinjaStoreMyScrollItem>;

class NinjaStoreDailyNinjaSoul : public NinjaStorePage {
 public:
  using NinjaStorePage::NinjaStorePage;
  void show(const std::string& infoJson) override;

 private:
  NinjaStoreSoulList* list_ = nullptr;
};

class NinjaStoreMysteryScroll : public NinjaStorePage {
 public:
  using NinjaStorePage::NinjaStorePage;
  void show(const std::string& infoJson) override;

 private:
  NinjaStoreScrollList* list_ = nullptr;
};

/// The user's own scrolls; one that was opened goes.
class NinjaStoreMyScroll : public NinjaStorePage {
 public:
  using NinjaStorePage::NinjaStorePage;
  void show(const std::string& infoJson) override;

 private:
  void showScrolls();
  void drop(int index);

  ptc::NinjaStoreInfo4 page_;
  NinjaStoreMyScrollList* list_ = nullptr;
  Layout* emptyHint_ = nullptr;
};
