/*
 * Lays out table cells in lines, which are rows when scrolling is vertical and columns when it is
 * horizontal, and keeps cells for the lines in view plus a set margin. _updateCellPositions() has
 * to run before _updateContentSize(), because it fills the count and positions that the latter
 * reads. Point lookups and scrollViewDidScroll() then work from those stored positions. They count
 * from the first cell, so fromFirst() and _offsetFromIndex() flip them for a top-down grid.
 */
#include "ui/list/GridView.h"

#include <algorithm>
#include <cmath>

GridView* GridView::create(TableViewDataSource* source, Size viewSize, ScrollContainer* container) {
  const auto grid = RefPtr<GridView>::adopt(new GridView);
  if (!grid->initWithViewSize(viewSize, container)) return nullptr;
  grid->setDataSource(source);
  grid->roller();
  // The local reference ends with this function; the extra one, handed to the autorelease pool,
  // keeps the grid alive for the caller.
  grid->retain();
  grid->autorelease();
  return grid.get();
}

bool GridView::initWithViewSize(Size size, ScrollContainer* container) {
  // A second finger makes the first one's touch no tap. Heard first: the table's own listener swallows it.
  auto* fingers = TouchListener::create();
  fingers->onTouchBegan = [this](const Touch& touch, Event&) {
    if (touchedCell_ && hitTest(touch.point)) _touchCell(nullptr);
    return false;
  };
  EventDispatcher::getInstance().addListener(fingers, this);

  if (!TableView::initWithViewSize(size, container)) return false;
  setWheelEnabled(false);
  return true;
}

// --- Rows and columns

int GridView::rowOfIndex(ssize_t index) const {
  if (perLine() <= 0) return 0;
  // Index 9 is in row 2 and column 1 of a vertical grid with 4 columns, but in row 0 and column 3
  // of a horizontal one with 3 rows.
  return static_cast<int>(isVertical() ? index / columns_ : index % rows_);
}

int GridView::colOfIndex(ssize_t index) const {
  if (perLine() <= 0) return 0;
  return static_cast<int>(isVertical() ? index % columns_ : index / rows_);
}

int GridView::maxRowIdx() const {
  return isVertical() ? std::max(lineCount() - 1, 0) : rows_ - 1;
}

int GridView::maxColIdx() const {
  return isVertical() ? columns_ - 1 : std::max(lineCount() - 1, 0);
}

int GridView::rowFromOffset(Point point) const {
  const float distance = fromFirst(point).y;
  return isVertical() ? lineAt(distance) : placeInLine(distance, cellSize_.height);
}

int GridView::colFromOffset(Point point) const {
  return isVertical() ? placeInLine(point.x, cellSize_.width) : lineAt(point.x);
}

int GridView::placeInLine(float distance, float cell) const {
  if (perLine() <= 0 || cell <= 0) return 0;
  // Clamping gives the nearest place for points outside: a negative distance gives 0, one beyond
  // the end the last place.
  return static_cast<int>(std::clamp(distance / cell, 0.f, static_cast<float>(perLine() - 1)));
}

/// The last line that starts at this distance from the first cell, or before.
int GridView::lineAt(float distance) const {
  int line = 0, end = std::max(lineCount(), 1);
  while (end - line > 1) {
    const int middle = line + (end - line) / 2;
    (along(cellPositions_[middle * perLine()]) <= distance ? line : end) = middle;
  }
  return line;
}

Point GridView::fromFirst(Point point) const {
  if (getVerticalFillOrder() == VerticalFillOrder::topDown) point.y = getInnerContainerSize().height - point.y;
  return point;
}

// --- Geometry for the table

void GridView::readCells() {
  cellCount_ = static_cast<int>(cellCount());
  cellSize_ = cellCount_ > 0 ? source_->tableCellSizeForIndex(this, 0) : Size{};
}

void GridView::_updateCellPositions() {
  readCells();
  cellPositions_.assign(std::max(cellCount_, 0), {});
  const int line = perLine();
  if (line <= 0) return;
  Point place;
  for (int i = 1; i < cellCount_; ++i) {
    const Size size = source_->tableCellSizeForIndex(this, i);
    // Within a line the place moves on by the cell's size. A new row starts above the height of
    // the previous row's first cell: with 3 columns and a first row 50 high, cell 3 is at (0, 50).
    if (i % line != 0)
      place = place + (isVertical() ? Point{size.width, 0} : Point{0, size.height});
    else if (isVertical())
      place = {0, place.y + source_->tableCellSizeForIndex(this, i - line).height};
    else
      place = {place.x + size.width, 0};
    cellPositions_[i] = place;
  }
}

void GridView::_updateContentSize() {
  if (perLine() <= 0) return;
  const Size view = getViewSize();
  Size size;
  if (cellCount_ > 0 && isVertical()) {
    const int last = (lineCount() - 1) * columns_;
    const float end = cellPositions_[last].y + source_->tableCellSizeForIndex(this, last).height;
    // At least as high as the view, so that a short top-down grid still begins at the view's top.
    size = {cellSize_.width * static_cast<float>(columns_), std::max(end, view.height)};
  } else if (cellCount_ > 0) {
    size = {std::max(cellSize_.width * static_cast<float>(lineCount()), view.width),
            cellSize_.height * static_cast<float>(rows_)};
  }
  setInnerContainerSize(size);
  // The offset is reset just when the direction has changed, so a reload otherwise keeps its
  // place.
  if (previousDirection_ == getDirection()) return;
  previousDirection_ = getDirection();
  setContentOffset({0, isVertical() ? minContainerOffset().y : 0});
}

long GridView::__indexFromOffset(Point offset) {
  if (cellCount_ <= 0 || perLine() <= 0) return -1;
  // Beside the last column, or above the last row, lies nothing.
  const float across = isVertical() ? offset.x / cellSize_.width : offset.y / cellSize_.height;
  if (across >= static_cast<float>(perLine())) return -1;
  const int line = lineAt(along(offset));
  const Size size = source_->tableCellSizeForIndex(this, line * perLine());
  // Content stretched to the view's size has room after the last line, where no cell lies.
  if (along(offset) >= along(cellPositions_[line * perLine()]) + along(size)) return -1;
  return line * perLine() + std::max(static_cast<int>(across), 0);
}

long GridView::_indexFromOffset(Point offset) {
  const long index = __indexFromOffset(fromFirst(offset));
  // The last line may be part full: with 10 cells in 4 columns, its fourth place would be 11 and
  // gives -1.
  return index < cellCount_ ? index : -1;
}

Point GridView::__offsetFromIndex(ssize_t index) {
  return index >= 0 && index < std::ssize(cellPositions_) ? cellPositions_[index] : Point{};
}

Point GridView::_offsetFromIndex(ssize_t index) {
  Point offset = __offsetFromIndex(index);
  if (getVerticalFillOrder() == VerticalFillOrder::topDown)
    offset.y = getInnerContainerSize().height - offset.y - source_->tableCellSizeForIndex(this, index).height;
  return offset;
}

// --- Scrolling

void GridView::scrollViewDidScroll() {
  if (cellCount_ <= 0 || perLine() <= 0) return;
  if (delegate_) delegate_->scrollViewDidScroll(this);
  // The delegate may have reloaded the table, so the count is tested again.
  if (cellCount_ <= 0) return;

  // The offset is the container's position, so its negative is the view's lower left corner in
  // container points.
  const Point corner = -getContentOffset();
  const Size view = getViewSize();
  const auto lineOf = [this](Point point) { return isVertical() ? rowFromOffset(point) : colFromOffset(point); };
  // In a top-down grid the lower corner gives the later row, so the two are put in order.
  const auto [first, last] = std::minmax({lineOf(corner), lineOf(corner + Point{view.width, view.height})});
  // With 3 columns, rows 4 to 7 in view and one row around, cells 9 to 26 are kept; the end, 27,
  // is exclusive.
  const int from = std::max(first - linesAround_, 0) * perLine();
  const int to = std::min((last + linesAround_ + 1) * perLine(), cellCount_);

  // Sorting puts the outermost cells at the ends, so each loop can stop at the first cell that
  // stays.
  _sortUsedCells();
  while (!usedCells_.empty() && usedCells_.front()->getIdx() < from) _moveCellOutOfSight(usedCells_.front().get());
  while (!usedCells_.empty() && usedCells_.back()->getIdx() >= to) _moveCellOutOfSight(usedCells_.back().get());
  for (int index = from; index < to; ++index)
    if (!indices_.contains(index)) updateCellAtIndex(index);
}

void GridView::scrollToCellIndex(ssize_t index, bool animated) {
  if (index < 0 || index >= cellCount_) return;
  // A scroll still running would go on moving the container away from the new place.
  getInnerContainer()->stopAllActions();
  const Point cell = _offsetFromIndex(index);
  setContentOffset(isVertical() ? Point{0, -cell.y} : Point{-cell.x, 0}, animated);
}

void GridView::roller() {
  setWheelEnabled(true);
}
