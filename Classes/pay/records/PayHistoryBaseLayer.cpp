/*
 * Shows records in a table and turns its pages by buttons or triggers. LoadData() checks the page
 * number and calls ask(), which a subclass implements; the reply comes back through showPage(),
 * which replaces the rows. The content stays hidden until a page with records arrives. Since that
 * can be later than the user's wish to enter the table, enter() notes the wish and showPage()
 * fulfils it.
 */
#include "pay/records/PayHistoryBaseLayer.h"

#include "Android/Toast.h"
#include "core/Capped.h"
#include "core/text/NorvaLanguage.h"
#include "pay/Look.h"
#include "ui/FitWidth.h"
#include "ui/Keys.h"
#include "ui/controls/LoadState.h"
#include "ui/controls/ScreenFrame.h"
#include "ui/focus/FocusManager.h"

namespace {
// Twelve rows of 57 take 684, so the last one starts at 806 - 684 = 122, just above the table's
// lower edge at 121.
constexpr float width = 1301, rowHeight = 57, tableTop = 806;
}

bool PayHistoryBaseLayer::init() {
  if (!Layout::init()) return false;
  setContentSize(width, 876);
  content_ = addLayout(this, {});
  content_->setVisible(false);
  addNineSlice(content_, "payhistory_tableivew_bk.png", {0, 121, anchor::bottomLeft, {width, 685}});
  addNineSlice(content_, "pay_history_tab_title_bk.png", {0, tableTop, anchor::bottomLeft, {width, 70}});
  rows_ = addLayout(content_, {});
  for (const HistoryColumn& column : columns_) {
    addText(content_, tr(column.title), 26, {column.x + column.width / 2, 841});
    if (column.x > 0) addPicture(content_, "gamedetail_rank_line.png", {column.x, 121, anchor::bottomRight, {2, 755}});
  }
  // Steps count from the page last shown, so a second press before the reply asks for the same
  // page again.
  const auto turn = [this](int step) { LoadData(cappedSum(page_, step)); };
  previous_ = addButton(content_, smallTitleButton, tr("prepage_lab"), {404, 56}, [turn] { turn(-1); });
  next_ = addButton(content_, smallTitleButton, tr("nexpage_lab"), {895, 56}, [turn] { turn(1); });
  previous_->setLeftFocusWidget(tab_);
  pageText_ = addText(content_, "", 32, {650, 56}, colors::grey);
  emptyHint_ = addEmptyHint(this, tr("pay_history_empty_tips"), {650.5, 438});
  onKey(this, keys::triggers, [turn](int key) { turn(key == AXIS_LEFT_TRIGGER ? -1 : 1); });
  // Page 1 passes the check because pageCount_ starts at 1.
  LoadData(1);
  return true;
}

void PayHistoryBaseLayer::enter() {
  // Once a page has arrived there is nothing to wait for, even if it was empty.
  wantsFocus_ = !hasArrived_;
  if (content_->isVisible()) FocusManager::ChangeFocus(next_);
}

void PayHistoryBaseLayer::LoadData(int page) {
  if (page < 1) return PopToast(tr("not_page_up"));
  if (page > pageCount_) return PopToast(tr("not_page_down"));
  ask(page);
}

void PayHistoryBaseLayer::showPage(const HistoryPage& page) {
  hasArrived_ = true;
  page_ = page.page;
  pageCount_ = page.pageCount;
  const bool empty = page.records.empty();
  content_->setVisible(!empty);
  emptyHint_->setEmpty(empty);
  pageText_->setString(sf(tr("payhistory_page_tips_lab"), page_, pageCount_));
  fitWidth(pageText_, 180);

  rows_->removeAllChildren();
  for (size_t row = 0; row < std::min<size_t>(page.records.size(), HistoryPage::rows); ++row) {
    const float y = tableTop - rowHeight * static_cast<float>(row + 1);
    const bool odd = row % 2 == 1;
    if (odd) addNineSlice(rows_, "pay_history_tab_item_bk.png", {0, y, anchor::bottomLeft, {width, rowHeight}});
    for (size_t i = 0; i < columns_.size(); ++i) {
      const HistoryColumn& column = columns_[i];
      // Each record needs at least as many texts as there are columns.
      addText(rows_, page.records[row][i], 26, {column.x + 16, y, anchor::bottomLeft, {column.width - 32, rowHeight}},
              odd ? Color::white : colors::grey,
              i + 1 == columns_.size() ? HorizontalAlignment::center : HorizontalAlignment::left)
          ->setWrap(false);
    }
  }
  // The wish is dropped if the user has left the tab meanwhile. hasArrived_ is already set, so
  // enter() doesn't renew it.
  if (std::exchange(wantsFocus_, false) && tab_->isFocused()) enter();
  // The buttons are hidden with the content, so the focus must not stay on them.
  if (empty && (previous_->isFocused() || next_->isFocused())) FocusManager::ChangeFocus(tab_);
}
