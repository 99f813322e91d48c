#include "ui/list/PagedGrid.h"

#include <algorithm>
#include <cmath>

#include "ui/Keys.h"
#include "ui/controls/LoadState.h"
#include "ui/focus/FocusManager.h"
#include "ui/focus/FocusMoves.h"
#include "ui/focus/FocusSearch.h"
#include "ui/list/ScrollBar.h"

PagedGrid::~PagedGrid() {
  // Whoever still holds the table doesn't ask for cells any more.
  if (!table_) return;
  table_->setDataSource(nullptr);
  table_->setDelegate(nullptr);
}

bool PagedGrid::init() {
  if (!Layout::init()) return false;
  setContentSize(shape_.view);
  table_ = add(this, GridView::create(this, shape_.view), {0, 0});
  table_->setVerticalFillOrder(TableView::VerticalFillOrder::topDown);
  table_->setColumns(shape_.columns);
  table_->setRowsAround(1);
  table_->setDelegate(this);
  table_->addScrollListener([this, alive = aliveFlag()](ScrollView*) {
    if (*alive) cellsChanged();
  });

  const Point bar = shape_.bar.value_or(Point{shape_.view.width + 5, shape_.view.height / 2});
  add(this, ScrollBar::create("image/vr_slider_bk.png", "image/vr_slider.png", table_), {bar.x, bar.y});

  addState("");
  onFocusMoved(this, [this](Widget* gained) { focusMoved(gained); });
  // At the end nothing scrolls any more that would ask again for a page that has failed.
  onKey(this, keys::down, [this] {
    loadNextPage();
    return false;
  });
  return true;
}

void PagedGrid::reload() {
  busy_ = true;
  table_->reloadData();
  busy_ = false;
  cellsChanged();
  state_->setEmpty(items_.count() == 0);
}

TableViewCell* PagedGrid::tableCellAtIndex(TableView* table, ssize_t index) {
  TableViewCell* cell = table->dequeueCell();
  if (!cell) {
    cell = TableViewCell::create();
    cell->setContentSize(shape_.cell);
    add(cell, items_.make(), shape_.item);
  }
  auto* item = static_cast<Widget*>(cell->getChildren().front().get());
  items_.fill(item, static_cast<int>(index));
  if (items_.entry) cell->setName(items_.entry(static_cast<int>(index)));
  linkNeighbours(item, static_cast<int>(index));
  return cell;
}

Widget* PagedGrid::getItem(int index) const {
  const TableViewCell* cell = table_->cellAtIndex(index);
  return cell ? static_cast<Widget*>(cell->getChildren().front().get()) : nullptr;
}

void PagedGrid::setEmptyText(const std::string& text, float above) {
  state_->removeFromParent();
  addState(text, above);
}

void PagedGrid::addState(const std::string& emptyText, float above) {
  state_ = add(this, LoadState::create(emptyText), {shape_.view.width / 2, shape_.view.height / 2 + above});
  state_->setHasContent([this] { return items_.count() > 0; });
  state_->setTakeFocus([this] { focusLast(); });
  state_->setOnFailure([this] { pageFailed(); });
}

// --- Pages

void PagedGrid::setPages(size_t entriesPerPage, std::function<void(int page)> load) {
  pages_.emplace(entriesPerPage);
  load_ = std::move(load);
  load_(*pages_->take());  // also for a list that is read anew
}

void PagedGrid::pageArrived(size_t entries) {
  if (pages_) pages_->arrived(entries);
  reload();
}

bool PagedGrid::isMissing() const {
  return !pages_ || (items_.count() == 0 && state_->hasFailed());
}

void PagedGrid::loadNextPage() {
  const float ahead = shape_.ahead > 0 ? shape_.ahead : shape_.cell.height;
  if (table_->getContentOffset().y + ahead > table_->maxContainerOffset().y) loadMore();
}

void PagedGrid::loadMore() {
  if (!pages_) return;
  if (const auto page = pages_->take()) load_(*page);
}

void PagedGrid::pageFailed() {
  if (items_.count() == 0) return;  // there is a button for that
  // The list may still be rolling, and would ask at once.
  constexpr float rest = 1;
  scheduleOnce("ask again", rest, [this](float) {
    if (pages_) pages_->failed();
  });
}

// --- Focus

void PagedGrid::setNeighbours(Widget* left, Widget* right, Widget* up) {
  left_ = left;
  right_ = right;
  up_ = up;
  for (const auto& cell : table_->getChildren())
    if (const int index = indexOf(cell.get()); index >= 0) linkNeighbours(getItem(index), index);
}

void PagedGrid::linkNeighbours(Widget* item, int index) const {
  const int column = index % shape_.columns;
  item->setLeftFocusWidget(column == 0 ? left_.get() : nullptr);
  item->setRightFocusWidget(column == shape_.columns - 1 ? right_.get() : nullptr);
  item->setUpFocusWidget(index < shape_.columns ? up_.get() : nullptr);
  item->setDownFocusWidget(nullptr);
}

void PagedGrid::cellsChanged() {
  // Below the end of a row may lie a gap of the last one. The way down then leads to the last item.
  const int count = items_.count(), columns = shape_.columns;
  if (count % columns != 0)
    for (int index = count - columns; index < count - count % columns; ++index)
      if (Widget* item = getItem(index)) item->setDownFocusWidget(getItem(count - 1));
  followFocus();
}

void PagedGrid::focusItem(int index) {
  if (index < 0 || index >= items_.count()) return;
  if (!getItem(index)) table_->scrollToCellIndex(index, false);
  Widget* item = getItem(index);
  if (!item) return;
  const auto inside = FindAllWidgets(item, true);  // of some only a button can have it
  FocusManager::ChangeFocus(item->isFocusEnabled() || inside.empty() ? item : inside.front());
}

/// The index of the cell that a node lies in; -1 outside the grid.
int PagedGrid::indexOf(const Node* inside) const {
  for (; inside; inside = inside->getParent())
    if (inside->getParent() == table_->getInnerContainer()) return static_cast<const TableViewCell*>(inside)->getIdx();
  return -1;
}

void PagedGrid::focusMoved(Widget* gained) {
  const int index = indexOf(gained);
  if (index < 0) return;
  focused_ = gained;
  focusedIndex_ = index;
  if (!busy_) paged_ = false;
  // A finger has found its item already; it would lose it.
  if (!busy_ && FocusManager::getFocusMode() == FocusManager::FOCUS_MODE_KEY) keepInView(gained);
}

void PagedGrid::keepInView(const Widget* widget) {
  constexpr float within = 40;  // so much of the next row shows
  const Rect view = table_->getWorldBoundingBox(), box = widget->getWorldBoundingBox();
  const auto band = shape_.band.value_or(GridShape::Band{view.y, view.y + within, view.top() - within, view.top()});
  const float distance = box.y <= band.bottom    ? band.restBottom - box.y
                         : box.top() >= band.top ? band.restTop - box.top()
                                                 : 0;
  if (distance != 0) table_->setContentOffset({0, std::trunc(table_->getContentOffset().y + distance)}, true);
}

/// When the focused item has been scrolled out of sight, another in its column has the focus.
void PagedGrid::followFocus() {
  if (busy_ || !focused_ || !focused_->isFocused()) return;
  const Rect view = table_->getWorldBoundingBox(), box = focused_->getWorldBoundingBox();
  const bool pagedAway = paged_ && (box.y < view.y || box.top() > view.top());
  if (!pagedAway && indexOf(focused_.get()) == focusedIndex_) return;
  FocusManager::ClearFocus(std::exchange(focused_, nullptr).get());
  const int count = items_.count();
  if (count == 0) return;
  const float bottom = -table_->getContentOffset().y;
  const int first = table_->rowFromOffset({0, bottom + shape_.view.height}), last = table_->rowFromOffset({0, bottom});
  const int inside = last - first > 1 ? 1 : 0;  // the outer rows may show in part only
  const int row = std::clamp(focusedIndex_ / shape_.columns, first + inside, last - inside);
  busy_ = true;
  focusItem(std::min(row * shape_.columns + focusedIndex_ % shape_.columns, count - 1));
  busy_ = false;
}

void PagedGrid::useTriggers() {
  onKey(this, keys::triggers, [this](int key) {
    const float distance = key == AXIS_LEFT_TRIGGER ? -shape_.view.height : shape_.view.height;
    paged_ = true;
    table_->setContentOffset(table_->getContentOffset() + Point{0, distance}, true);
  });
}
