/*
 * Shows the played games as cells of a horizontal table and keeps the table, the marked day and
 * the focus in step. setGames() rebuilds the entries and reloads; the table then asks for cells,
 * which fill() sets up from entries_. A focused cell reports its day to selectDay(), while the
 * listener from init() calls keepInView(), which scrolls to it. Scrolling by hand comes in through
 * scrollViewDidScroll(), which moves the focus instead.
 */
#include "catalog/played/TimeLine.h"

#include <algorithm>
#include <set>

#include "catalog/games/Games.h"
#include "core/NodeTools.h"
#include "core/text/Dates.h"
#include "ui/Build.h"
#include "ui/focus/FocusManager.h"
#include "ui/focus/FocusMoves.h"

namespace {

constexpr float margin = 85;
/// The table reaches so far beyond the screen on both sides: the focus moves to the cells there.
constexpr float around = PlayListItemLayout::size.width;

}  // namespace

TimeLine::~TimeLine() {
  // Whoever still holds the table doesn't ask for cells any more.
  if (!table_) return;
  table_->setDataSource(nullptr);
  table_->setDelegate(nullptr);
}

bool TimeLine::init() {
  if (!Layout::init()) return false;
  const float width = Director::designSize.width, height = PlayListItemLayout::size.height;
  setContentSize(width, height);
  table_ = add(this, TableView::create(this, {width + 2 * around, height}), {-around, 0, anchor::bottomLeft});
  table_->setDirection(ScrollView::Axis::horizontal);
  table_->setDelegate(this);
  onFocusMoved(this, [this](Widget* gained) {
    if (ContainChild(table_, gained)) keepInView(gained);
  });
  return true;
}

void TimeLine::setGames(const std::vector<Game>& games) {
  std::set<std::string> days;
  entries_.clear();
  for (const Game& game : games) {
    const std::string day = LongTime2YMD(game.get_last_end_time());
    // insert() tells whether the day is new: days A, A, B give true, false, true, so each day is
    // labelled at its first game only.
    entries_.push_back({game, day, days.insert(day).second});
  }
  table_->reloadData();
  // Only after the reload can the table have a cell to give the focus to.
  if (Widget* first = getItem(0)) FocusManager::ChangeFocus(first);
}

// --- Cells: the games between two margins

Size TimeLine::tableCellSizeForIndex(TableView*, ssize_t index) {
  // The margin cells also cover the part off the screen: 487 + 85 = 572, counted from -487, puts
  // the first game at 85.
  const bool isMargin = index == 0 || index > std::ssize(entries_);
  return {isMargin ? around + margin : PlayListItemLayout::size.width, PlayListItemLayout::size.height};
}

ssize_t TimeLine::numberOfCellsInTableView(TableView*) {
  return entries_.empty() ? 0 : std::ssize(entries_) + 2;
}

TableViewCell* TimeLine::tableCellAtIndex(TableView* table, ssize_t index) {
  TableViewCell* cell = table->dequeueCell();
  if (!cell) {
    cell = TableViewCell::create();
    add(cell, PlayListItemLayout::create(), {0, 0, anchor::bottomLeft});
  }
  auto* item = static_cast<PlayListItemLayout*>(cell->getChildren().front().get());
  // Cell 0 is a margin, so cell 1 shows entry 0.
  const int entry = static_cast<int>(index) - 1;
  const bool isGame = entry >= 0 && entry < std::ssize(entries_);
  item->setVisible(isGame);
  cell->setName(isGame ? std::to_string(entries_[entry].game.get_game_id()) : "");
  if (isGame) fill(item, entry);
  return cell;
}

void TimeLine::fill(PlayListItemLayout* item, int entry) {
  const auto& [game, day, isFirstOfDay] = entries_[entry];
  const int count = static_cast<int>(entries_.size());
  const bool isLast = entry == count - 1;
  // A cell used again still has the settings of another game, so each of them is set here either
  // way, also to false or null.
  item->setData(game);
  item->ShowDateLab(isFirstOfDay);
  item->setCurrentDatePointSelect(day == selectedDay_);
  // A line that wouldn't fill the screen runs on.
  const float rest = Director::designSize.width - 2 * margin - item->getContentSize().width * static_cast<float>(count);
  // Relies on the width that ShowDateLab() has just reset. On a screen 1920 wide, two games leave
  // 1920 - 170 - 974 = 776 to add; four leave less than nothing.
  if (isLast && rest > 0) item->lengthenLine(rest);
  item->setFocuseCallback([this, day = day] { selectDay(day); });
  item->addClickEventListener([game = game](Widget*) { openGame(game, "HistoryToGameDetailScene"); });
  item->setLeftFocusWidget(entry == 0 ? Widget::INVALIDP : nullptr);
  item->setRightFocusWidget(isLast ? Widget::INVALIDP : nullptr);
}

PlayListItemLayout* TimeLine::getItem(int entry) const {
  const TableViewCell* cell = entry >= 0 && entry < std::ssize(entries_) ? table_->cellAtIndex(entry + 1) : nullptr;
  return cell ? static_cast<PlayListItemLayout*>(cell->getChildren().front().get()) : nullptr;
}

void TimeLine::selectDay(const std::string& day) {
  selectedDay_ = day;
  // Games without a cell at the moment get their mark from selectedDay_ once fill() reaches them.
  for (int entry = 0; entry < std::ssize(entries_); ++entry)
    if (PlayListItemLayout* item = getItem(entry)) item->setCurrentDatePointSelect(entries_[entry].day == day);
}

// --- Focus

void TimeLine::keepInView(Widget* focused) {
  // Kept even when nothing is scrolled, because scrollViewDidScroll() needs to know it.
  focused_ = focused;
  if (passingOn_ || FocusManager::getFocusMode() != FocusManager::FOCUS_MODE_KEY) return;
  const Rect box = focused->getWorldBoundingBox();
  const float beyondLeft = std::max(0.f, margin - box.x);
  const float beyondRight = std::max(0.f, box.right() - (Director::designSize.width - margin));
  // For a cell narrower than the view, equal means that both are 0 and it lies within the margins.
  // On a screen 1920 wide, a cell from 1500 to 1987 goes 152 beyond 1835, so the content moves by
  // -152.
  if (beyondLeft == beyondRight) return;
  table_->setContentOffset(table_->getContentOffset() + Point{beyondLeft - beyondRight, 0}, true);
}

/// A game that a finger or a wheel takes off the screen leaves the focus to the next one that shows whole.
void TimeLine::scrollViewDidScroll(TableView*) {
  const float offset = table_->getContentOffset().x;
  const bool towardsEnd = offset < std::exchange(offset_, offset);
  if (!focused_ || !focused_->isFocused()) return;
  const float width = Director::designSize.width;
  const Rect box = focused_->getWorldBoundingBox();
  // Part of the cell hasn't yet passed the edge that it is moving towards.
  if (towardsEnd ? box.right() > 0 : box.x < width) return;

  Widget* next = nullptr;
  for (int entry = 0; entry < std::ssize(entries_); ++entry) {
    Widget* item = getItem(entry);
    const bool showsWhole = item && item->getWorldBoundingBox().x >= 0 && item->getWorldBoundingBox().right() <= width;
    // Towards the end the first whole cell wins, otherwise the last: either way the one nearest to
    // the edge where the focus went off.
    if (showsWhole && (!next || !towardsEnd)) next = item;
  }
  FocusManager::ClearFocus(std::exchange(focused_, nullptr).get());
  // ChangeFocus() leads back to keepInView(), which must store the new cell but not scroll against
  // the user's hand.
  passingOn_ = true;
  if (next) FocusManager::ChangeFocus(next);
  passingOn_ = false;
}
