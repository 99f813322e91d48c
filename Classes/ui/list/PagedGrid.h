#pragma once

#include "protocol/Record.h"
#include "ui/Build.h"
#include "ui/list/GridView.h"
#include "ui/list/Pages.h"

class LoadState;

/// Where the items of a grid lie.
struct GridShape {
  /// An item that gets the focus at or beyond an edge scrolls so far that its own edge comes to rest within. On the
  /// screen, from below.
  struct Band {
    float bottom, restBottom, restTop, top;
  };

  Size view;
  int columns = 1;
  Size cell;
  Place item = {};                          ///< in its cell
  std::optional<Band> band = std::nullopt;  ///< the view and 40 points within unless set
  std::optional<Point> bar = std::nullopt;  ///< middle of the scroll bar; beside the view unless set
  float ahead = 0;  ///< so near to its end the next page is asked for; a row's height unless set
};

/// What a grid shows. Items are used again, so `fill` sets everything that differs. A key that was pressed on an item
/// does nothing to it once it has another `entry`.
struct GridItems {
  std::function<int()> count;
  std::function<Widget*()> make;
  std::function<void(Widget* item, int index)> fill;
  std::function<std::string(int index)> entry = nullptr;
};

/// Differs between two entries.
template <class Entry>
std::string entryText(const Entry& entry) {
  if constexpr (std::is_pointer_v<Entry>)
    return entryText(*entry);
  else if constexpr (requires { entry.to_json(); })
    return entry.to_json(ptc::Unset::LeaveOut);  // differs as well, and is short
  else if constexpr (std::is_arithmetic_v<Entry>)
    return std::to_string(entry);
  else
    return std::string(entry);
}

/// One Item for each entry. The list outlives the grid; `fill` gets (Item*, entry, index) or (Item*, entry).
template <class Item, class Entry, class F>
GridItems gridItems(const std::vector<Entry>& entries, F fill) {
  return {[&entries] { return static_cast<int>(entries.size()); }, [] { return Item::create(); },
          [&entries, fill = std::move(fill)](Widget* item, int index) {
            if constexpr (std::invocable<const F&, Item*, const Entry&, int>)
              fill(static_cast<Item*>(item), entries[index], index);
            else
              fill(static_cast<Item*>(item), entries[index]);
          },
          [&entries](int index) { return entryText(entries[index]); }};
}

/// A grid of items with its scroll bar, filled from the top, that asks for more as it is scrolled to its end.
///
///   grid_ = add(this, PagedGrid::create({.view = {1880, 833}, .columns = 2, .cell = {900, 215}, .item = {60, 25}},
///                                       gridItems<VideoItem>(videos_, [this](VideoItem* item, const Video& video) {
///                                         item->setData(video);
///                                         item->addClickEventListener([=, this](Widget*) { play(video); });
///                                       })),
///               {30, 122});
///   grid_->setPages(10, [this](int page) { ...askServer(..., [this](const auto& reply) {
///     append(videos_, reply.get_video_list());
///     grid_->pageArrived(reply.get_video_list().size());
///   }); });
///
/// Items reach their neighbours by keys whether those show or not, and the focus stays in view.
class PagedGrid : public Layout, private TableViewDataSource, private TableViewDelegate {
 public:
  static PagedGrid* create(const GridShape& shape, GridItems items) { return make<PagedGrid>(shape, std::move(items)); }
  PagedGrid(const GridShape& shape, GridItems items) : shape_(shape), items_(std::move(items)) {}
  ~PagedGrid() override;
  bool init() override;

  /// Shows the entries as they are now. Rows stay where they are on the screen, and the focus on its place.
  void reload();

  /// Asks for the first page at once and for others when they are needed. `load` ends in pageArrived(), and reports a
  /// failure on the page (FAILURE_ON_PAGE or loadPage): later ones are then asked for again when the user scrolls on.
  void setPages(size_t entriesPerPage, std::function<void(int page)> load);
  /// Its entries are in the list.
  void pageArrived(size_t entries);
  /// Asks for the next page, if there is one, wherever the user is.
  void loadMore();
  /// No pages were set yet, or the first has failed. A list that loads when its tab shows asks this each time.
  bool isMissing() const;

  /// Null when it doesn't show.
  Widget* getItem(int index) const;
  template <class Item>
  Item* getItem(int index) const {
    return dynamic_cast<Item*>(getItem(index));
  }
  /// Scrolls there if need be. Nothing beyond the last.
  void focusItem(int index);
  /// Back to where the focus was last, at first to the first item.
  void focusLast() { focusItem(std::max(focusedIndex_, 0)); }
  int getFocusedIndex() const { return focusedIndex_; }

  /// What lies beside the grid for the focus: left of the first column, right of the last, above the first row. Null:
  /// whatever is nearest there.
  void setNeighbours(Widget* left, Widget* right = nullptr, Widget* up = nullptr);
  /// Shown when the list has come and is empty; so far above the middle.
  void setEmptyText(const std::string& text, float above = 0);
  /// LT and RT scroll by the height of the view while the grid shows.
  void useTriggers();

  GridView* getTable() const { return table_; }

 private:
  Size cellSizeForTable(TableView*) override { return shape_.cell; }
  TableViewCell* tableCellAtIndex(TableView* table, ssize_t index) override;
  ssize_t numberOfCellsInTableView(TableView*) override { return items_.count(); }
  void scrollViewDidScroll(TableView*) override { loadNextPage(); }

  void addState(const std::string& emptyText, float above = 0);
  void loadNextPage();
  void pageFailed();
  void linkNeighbours(Widget* item, int index) const;
  void cellsChanged();
  int indexOf(const Node* inside) const;
  void focusMoved(Widget* gained);
  void keepInView(const Widget* widget);
  void followFocus();

  const GridShape shape_;
  const GridItems items_;
  GridView* table_ = nullptr;
  LoadState* state_ = nullptr;
  std::optional<Pages> pages_;
  std::function<void(int page)> load_;
  RefPtr<Widget> left_, right_, up_;
  RefPtr<Widget> focused_;  // the last one in here that got the focus
  int focusedIndex_ = -1;
  bool paged_ = false;  // since the user last moved the focus
  bool busy_ = false;   // the grid itself moves cells or the focus
};
