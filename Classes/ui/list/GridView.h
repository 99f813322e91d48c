#pragma once

#include "core/Base.h"

/// A table whose cells stand in rows of so many columns; when it scrolls sideways, in columns of so many rows.
///
/// Set the columns or rows, and the fill order, before the first reload. Rows may differ in height, but not the cells
/// of one row. Its cost does not grow with cells that do not show.
class GridView : public TableView {
 public:
  static GridView* create(TableViewDataSource* source = nullptr, Size viewSize = {},
                          ScrollContainer* container = nullptr);
  bool initWithViewSize(Size size, ScrollContainer* container) override;

  void setColumns(int columns) { columns_ = columns; }
  void setRows(int rows) { rows_ = rows; }
  /// So many rows beyond the view's edges have their cells, too: the focus moves to them. None unless set.
  void setRowsAround(int rows) { linesAround_ = rows; }

  // As the grid was laid out last. Rows count from the side of the first cell.
  int rowOfIndex(ssize_t index) const;
  int colOfIndex(ssize_t index) const;
  int maxRowIdx() const;
  int maxColIdx() const;
  /// Points are the container's, and the nearest row or column is meant.
  int rowFromOffset(Point point) const;
  int colFromOffset(Point point) const;

  /// The cell's lower left corner goes to the view's, as far as the grid reaches.
  void scrollToCellIndex(ssize_t index, bool animated = true);
  /// Scrolls with the mouse wheel from now on. create() has called it.
  void roller();

  void scrollViewDidScroll() override;

 protected:
  long __indexFromOffset(Point offset) override;
  long _indexFromOffset(Point offset) override;
  Point __offsetFromIndex(ssize_t index) override;
  Point _offsetFromIndex(ssize_t index) override;
  void _updateCellPositions() override;
  void _updateContentSize() override;

 private:
  // A line is what scrolls past: a row of a vertical grid, a column of a horizontal one.
  int perLine() const { return isVertical() ? columns_ : rows_; }
  int lineCount() const { return perLine() > 0 ? (cellCount_ + perLine() - 1) / perLine() : 0; }
  int lineAt(float distance) const;
  int placeInLine(float distance, float cell) const;
  Point fromFirst(Point point) const;
  void readCells();

  std::vector<Point> cellPositions_;  // from the lower left corner, whatever the fill order
  Size cellSize_;                     // of the first
  int cellCount_ = 0;
  int rows_ = 0;
  int columns_ = 0;
  int linesAround_ = 0;
};
