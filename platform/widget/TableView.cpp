#include "widget/TableView.h"

#include <algorithm>

namespace engine {

TableView* TableView::create(TableViewDataSource* source, Size viewSize, ScrollContainer* container) {
  const auto table = RefPtr<TableView>::adopt(new TableView);
  if (!table->initWithViewSize(viewSize, container)) return nullptr;
  table->setDataSource(source);
  table->retain();
  table->autorelease();
  return table.get();
}

TableView::~TableView() = default;

bool TableView::initWithViewSize(Size size, ScrollContainer* container) {
  if (!ScrollView::init()) return false;
  if (container) setInnerContainer(container);
  letContainerBeSmaller();
  setScrollBarEnabled(false);
  setContentSize(size);
  return true;
}

void TableView::setVerticalFillOrder(VerticalFillOrder order) {
  if (order == fillOrder_) return;
  fillOrder_ = order;
  if (!usedCells_.empty()) reloadData();
}

// --- Cells

void TableView::reloadData() {
  loaded_ = loading_ = true;
  _touchCell(nullptr);
  _sortUsedCells();
  // The last ones first: cells are taken from the end, so each index gets its own back.
  while (!usedCells_.empty()) _moveCellOutOfSight(usedCells_.back().get());
  _updateCellPositions();
  _updateContentSize();
  loading_ = false;
  scrollViewDidScroll();
}

void TableView::update(float seconds) {
  if (!loaded_ && source_) reloadData();
  ScrollView::update(seconds);
}

TableViewCell* TableView::cellAtIndex(ssize_t index) {
  if (!loaded_ && source_) reloadData();
  if (!indices_.contains(index)) return nullptr;
  for (const auto& cell : usedCells_)
    if (cell->getIdx() == index) return cell.get();
  return nullptr;
}

TableViewCell* TableView::dequeueCell() {
  if (freeCells_.empty()) return nullptr;
  const RefPtr<TableViewCell> cell = std::move(freeCells_.back());
  freeCells_.pop_back();
  cell->retain();
  cell->autorelease();
  return cell.get();
}

void TableView::updateCellAtIndex(ssize_t index) {
  if (index < 0 || index >= cellCount()) return;
  if (TableViewCell* old = cellAtIndex(index)) _moveCellOutOfSight(old);
  const RefPtr<TableViewCell> cell = source_->tableCellAtIndex(this, index);
  if (!cell) return;
  std::erase(freeCells_, cell);  // a source may keep cells of its own
  _setIndexForCell(index, cell.get());
  usedCells_.push_back(cell);
  indices_.insert(index);
  usedCellsDirty_ = true;
  if (!cell->getParent()) addChild(cell.get());
}

void TableView::_moveCellOutOfSight(TableViewCell* cell) {
  const RefPtr<TableViewCell> keep = cell;
  if (delegate_) delegate_->tableCellWillRecycle(this, cell);
  if (touchedCell_ == cell) _touchCell(nullptr);
  std::erase(usedCells_, keep);
  indices_.erase(cell->getIdx());
  cell->reset();
  freeCells_.push_back(keep);
  removeChild(cell, false);
}

void TableView::_sortUsedCells() {
  if (!usedCellsDirty_) return;
  usedCellsDirty_ = false;
  std::sort(usedCells_.begin(), usedCells_.end(),
            [](const auto& a, const auto& b) { return a->getIdx() < b->getIdx(); });
}

void TableView::onScrolled() {
  if (loaded_ && !loading_) scrollViewDidScroll();
}

void TableView::onSizeChanged() {
  ScrollView::onSizeChanged();
  if (!loaded_ || loading_) return;
  _updateContentSize();
  scrollViewDidScroll();
}

void TableView::scrollViewDidScroll() {
  if (cellCount() <= 0) return;
  if (delegate_) delegate_->scrollViewDidScroll(this);
  // Cells that the source has gained since the last reload have no place yet.
  const ssize_t count = std::min(cellCount(), std::ssize(cellPositions_) - 1);
  if (count <= 0) return;

  // Half a point inside the edges: what only touches them does not show.
  const Point corner = -getContentOffset() + Point{0.5f, 0.5f};
  const Size view = getViewSize();
  Point start = corner, end = corner + Point{view.width - 1, view.height - 1};
  if (isVertical() && fillOrder_ == VerticalFillOrder::topDown) std::swap(start, end);
  const auto indexAt = [&](Point offset) {
    const ssize_t index = _indexFromOffset(offset);
    return index < 0 ? count - 1 : index;
  };
  const ssize_t first = indexAt(start), last = indexAt(end);

  _sortUsedCells();
  while (!usedCells_.empty() && usedCells_.front()->getIdx() < first) _moveCellOutOfSight(usedCells_.front().get());
  while (!usedCells_.empty() && usedCells_.back()->getIdx() > last) _moveCellOutOfSight(usedCells_.back().get());
  for (ssize_t index = first; index <= last; ++index)
    if (!indices_.contains(index)) updateCellAtIndex(index);
}

// --- Geometry

void TableView::_updateCellPositions() {
  const ssize_t count = cellCount();
  cellPositions_.assign(1, 0);
  for (ssize_t i = 0; i < count; ++i)
    cellPositions_.push_back(cellPositions_.back() + along(source_->tableCellSizeForIndex(this, i)));
}

void TableView::_updateContentSize() {
  const Size view = getViewSize();
  const float length = cellPositions_.empty() ? 0 : cellPositions_.back();
  setInnerContainerSize(isVertical() ? Size{view.width, length} : Size{length, view.height});
  if (previousDirection_ == getDirection()) return;
  previousDirection_ = getDirection();
  setContentOffset({0, isVertical() ? minContainerOffset().y : 0});
}

long TableView::__indexFromOffset(Point offset) {
  const auto next = std::upper_bound(cellPositions_.begin(), cellPositions_.end(), along(offset));
  return next == cellPositions_.end() ? -1 : next - cellPositions_.begin() - 1;
}

long TableView::_indexFromOffset(Point offset) {
  if (fillOrder_ == VerticalFillOrder::topDown) offset.y = getInnerContainerSize().height - offset.y;
  if (along(offset) < 0) return 0;
  return __indexFromOffset(offset);
}

Point TableView::__offsetFromIndex(ssize_t index) {
  const float start = cellPositions_.at(static_cast<size_t>(index));
  return isVertical() ? Point{0, start} : Point{start, 0};
}

Point TableView::_offsetFromIndex(ssize_t index) {
  Point offset = __offsetFromIndex(index);
  if (fillOrder_ == VerticalFillOrder::topDown)
    offset.y = getInnerContainerSize().height - offset.y - source_->tableCellSizeForIndex(this, index).height;
  return offset;
}

void TableView::_setIndexForCell(ssize_t index, TableViewCell* cell) {
  cell->setAnchorPoint(0, 0);
  cell->setPosition(_offsetFromIndex(index));
  cell->setIdx(static_cast<int>(index));
}

// --- Fingers

void TableView::_touchCell(TableViewCell* cell) {
  const RefPtr<TableViewCell> before = touchedCell_;
  touchedCell_ = cell;
  if (before && delegate_) delegate_->tableCellUnhighlight(this, before.get());
  if (cell && delegate_) delegate_->tableCellHighlight(this, cell);
}

bool TableView::onTouchBegan(const Touch& touch, Event& event) {
  if (!isVisible() || !ScrollView::onTouchBegan(touch, event)) return false;
  const ssize_t index = _indexFromOffset(getInnerContainer()->convertToNodeSpace(touch.point));
  _touchCell(index < 0 ? nullptr : cellAtIndex(index));
  return true;
}

void TableView::onTouchMoved(const Touch& touch, Event& event) {
  ScrollView::onTouchMoved(touch, event);
  if (touchedCell_ && isDragged()) _touchCell(nullptr);
}

void TableView::onTouchEnded(const Touch& touch, Event& event) {
  const RefPtr<TableViewCell> cell = touchedCell_;
  _touchCell(nullptr);
  if (cell && delegate_ && hitTest(touch.point)) delegate_->tableCellTouched(this, cell.get());
  ScrollView::onTouchEnded(touch, event);
}

void TableView::onTouchCancelled(const Touch& touch, Event& event) {
  ScrollView::onTouchCancelled(touch, event);
  _touchCell(nullptr);
}

}  // namespace engine
