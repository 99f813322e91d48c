#pragma once

#include <set>
#include <vector>

#include "widget/ScrollView.h"

namespace engine {

class TableView;

/// A cell keeps its children when it is used again for another index. Out of sight it is off stage.
class TableViewCell : public Node {
 public:
  static TableViewCell* create() { return make<TableViewCell>(); }
  /// -1 while it waits for use.
  int getIdx() const { return index_; }
  void setIdx(int index) { index_ = index; }
  virtual void reset() { index_ = -1; }

 private:
  int index_ = -1;
};

class TableViewDataSource {
 public:
  virtual ~TableViewDataSource() = default;
  virtual Size cellSizeForTable(TableView*) { return {}; }
  virtual Size tableCellSizeForIndex(TableView* table, ssize_t /*index*/) { return cellSizeForTable(table); }
  virtual TableViewCell* tableCellAtIndex(TableView* table, ssize_t index) = 0;
  virtual ssize_t numberOfCellsInTableView(TableView* table) = 0;
};

class TableViewDelegate {
 public:
  virtual ~TableViewDelegate() = default;
  virtual void tableCellTouched(TableView*, TableViewCell*) {}
  virtual void tableCellHighlight(TableView*, TableViewCell*) {}
  virtual void tableCellUnhighlight(TableView*, TableViewCell*) {}
  virtual void tableCellWillRecycle(TableView*, TableViewCell*) {}
  /// On every change of the offset.
  virtual void scrollViewDidScroll(TableView*) {}
  virtual void scrollViewDidZoom(TableView*) {}
};

/// Asks a data source for the cells that show and uses them again. One column here; a subclass may replace the geometry
/// (the operations with an underscore). Its cost does not grow with cells that do not show.
///
/// Vertical: the offset's y goes from view height - content height at the top to 0 at the end. Content shorter than the
/// view stays at the top.
class TableView : public ScrollView {
 public:
  enum class VerticalFillOrder { topDown, bottomUp };

  static TableView* create(TableViewDataSource* source, Size viewSize, Layout* container = nullptr);
  TableView();
  ~TableView() override;
  bool init() override;
  virtual bool initWithViewSize(Size size, Layout* container);

  void setDataSource(TableViewDataSource* source) { source_ = source; }
  TableViewDataSource* getDataSource() const { return source_; }
  void setDelegate(TableViewDelegate* delegate) { delegate_ = delegate; }
  TableViewDelegate* getDelegate() const { return delegate_; }
  void setVerticalFillOrder(VerticalFillOrder order);
  VerticalFillOrder getVerticalFillOrder() const { return fillOrder_; }

  /// Builds the visible cells before it returns, off stage too. Happens by itself when a new table is first asked for a
  /// cell.
  void reloadData();
  void updateCellAtIndex(ssize_t index);
  void insertCellAtIndex(ssize_t index);
  void removeCellAtIndex(ssize_t index);
  /// Null when it does not show.
  TableViewCell* cellAtIndex(ssize_t index);
  /// A cell to use again, or null.
  TableViewCell* dequeueCell();

  Point getContentOffset() const { return getInnerContainer()->getPosition(); }
  void setContentOffset(Point offset, bool animated = false);
  Point minContainerOffset() const { return lowestOffset(); }
  Point maxContainerOffset() const { return highestOffset(); }
  Size getViewSize() const { return getContentSize(); }

  virtual void scrollViewDidScroll();
  virtual void scrollViewDidZoom() {}

 protected:
  bool onTouchBegan(const Touch& touch, Event& event) override;
  void onTouchMoved(const Touch& touch, Event& event) override;
  void onTouchEnded(const Touch& touch, Event& event) override;
  void onTouchCancelled(const Touch& touch, Event& event) override;
  bool interceptTouch(TouchPhase phase, const Touch& touch, Widget* sender) override;
  Point lowestOffset() const override;
  Point highestOffset() const override;
  void onScrolled() override { scrollViewDidScroll(); }
  void onSizeChanged() override;

  // Geometry: with and without the turn for the top-down order.
  virtual long __indexFromOffset(Point offset);
  virtual long _indexFromOffset(Point offset);
  virtual Point __offsetFromIndex(ssize_t index);
  virtual Point _offsetFromIndex(ssize_t index);
  virtual void _setIndexForCell(ssize_t index, TableViewCell* cell);
  virtual void _updateCellPositions();
  virtual void _updateContentSize();

  /// Takes a cell that shows out of sight, ready for use.
  void _moveCellOutOfSight(TableViewCell* cell);
  /// Brings in the cell of this index unless it is there.
  void _updateCell(ssize_t index);
  void _sortUsedCells();
  void _highlightTouched(TableViewCell* cell);

  TableViewDataSource* source_ = nullptr;
  TableViewDelegate* delegate_ = nullptr;
  VerticalFillOrder fillOrder_ = VerticalFillOrder::bottomUp;
  Axis previousDirection_ = Axis::none;
  std::set<ssize_t> indices_;                     // of the cells in use
  std::vector<RefPtr<TableViewCell>> usedCells_;  // by index
  std::vector<RefPtr<TableViewCell>> freeCells_;
  std::vector<float> cellPositions_;  // start of each cell along the axis, and the end of the last
  RefPtr<TableViewCell> touchedCell_;
  bool usedCellsDirty_ = false;
  bool loaded_ = false;
};

}  // namespace engine
