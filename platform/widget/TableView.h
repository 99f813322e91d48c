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
  /// A finger tapped the cell where no widget of the cell's took it.
  virtual void tableCellTouched(TableView*, TableViewCell*) {}
  virtual void tableCellHighlight(TableView*, TableViewCell*) {}
  virtual void tableCellUnhighlight(TableView*, TableViewCell*) {}
  virtual void tableCellWillRecycle(TableView*, TableViewCell*) {}
  /// On every change of the offset.
  virtual void scrollViewDidScroll(TableView*) {}
  virtual void scrollViewDidZoom(TableView*) {}
};

/// Asks a data source for the cells that show and uses them again. One column or row here; a subclass may replace the
/// geometry (the operations with an underscore). Its cost does not grow with cells that do not show.
///
/// Vertical: the offset's y goes from view height - content height at the top to 0 at the end. Content shorter than the
/// view stays at the top.
class TableView : public ScrollView {
 public:
  enum class VerticalFillOrder { topDown, bottomUp };

  static TableView* create(TableViewDataSource* source, Size viewSize, ScrollContainer* container = nullptr);
  ~TableView() override;
  bool init() override { return initWithViewSize({}, nullptr); }
  /// Without a container it makes its own.
  virtual bool initWithViewSize(Size size, ScrollContainer* container);

  void setDataSource(TableViewDataSource* source) { source_ = source; }
  TableViewDataSource* getDataSource() const { return source_; }
  void setDelegate(TableViewDelegate* delegate) { delegate_ = delegate; }
  /// Bottom-up unless set.
  void setVerticalFillOrder(VerticalFillOrder order);
  VerticalFillOrder getVerticalFillOrder() const { return fillOrder_; }

  /// Builds the visible cells before it returns, off stage too. Happens by itself when a new table is first asked for a
  /// cell, and with its first frame on stage.
  void reloadData();
  /// Asks for this cell anew, whether it shows or not; nothing beyond the count.
  void updateCellAtIndex(ssize_t index);
  /// Null when it does not show.
  TableViewCell* cellAtIndex(ssize_t index);
  /// A cell to use again, or null. After a reload each index gets the cell that it had, as long as the same ones show.
  TableViewCell* dequeueCell();

  Point getContentOffset() const { return getInnerContainer()->getPosition(); }
  /// Limited to the range.
  void setContentOffset(Point offset, bool animated = false) { scrollTo(offset, animated ? 0.15f : 0); }
  Point minContainerOffset() const { return lowestOffset(); }
  Point maxContainerOffset() const { return highestOffset(); }
  void setViewSize(Size size) { setContentSize(size); }
  Size getViewSize() const { return getContentSize(); }

  /// Tells the delegate, then brings in the cells that show and puts away the others.
  virtual void scrollViewDidScroll();
  virtual void scrollViewDidZoom() {}

  void update(float seconds) override;

 protected:
  bool onTouchBegan(const Touch& touch, Event& event) override;
  void onTouchMoved(const Touch& touch, Event& event) override;
  void onTouchEnded(const Touch& touch, Event& event) override;
  void onTouchCancelled(const Touch& touch, Event& event) override;
  void onScrolled() override;
  void onSizeChanged() override;
  Widget* createCloneInstance() const override { return make<TableView>(); }

  // Geometry, in the container's space. Those with two underscores count from the lower left corner; the others turn
  // that for the top-down order. An index is -1 beyond the last cell.
  virtual long __indexFromOffset(Point offset);
  virtual long _indexFromOffset(Point offset);
  virtual Point __offsetFromIndex(ssize_t index);
  virtual Point _offsetFromIndex(ssize_t index);
  virtual void _setIndexForCell(ssize_t index, TableViewCell* cell);
  virtual void _updateCellPositions();
  virtual void _updateContentSize();

  /// Takes a cell that shows out of sight, ready for use.
  void _moveCellOutOfSight(TableViewCell* cell);
  void _sortUsedCells();
  /// The cell under the finger; null lets go of the one before.
  void _touchCell(TableViewCell* cell);

  ssize_t cellCount() { return source_ ? source_->numberOfCellsInTableView(this) : 0; }

  TableViewDataSource* source_ = nullptr;
  TableViewDelegate* delegate_ = nullptr;
  VerticalFillOrder fillOrder_ = VerticalFillOrder::bottomUp;
  Axis previousDirection_ = Axis::none;
  std::set<ssize_t> indices_;                     // of the cells in use
  std::vector<RefPtr<TableViewCell>> usedCells_;  // by index, unless marked
  std::vector<RefPtr<TableViewCell>> freeCells_;  // the last one is the next to be used
  RefPtr<TableViewCell> touchedCell_;
  bool usedCellsDirty_ = false;

 private:
  std::vector<float> cellPositions_;  // start of each cell along the axis, and the end of the last
  bool loaded_ = false;
  bool loading_ = false;
};

}  // namespace engine
