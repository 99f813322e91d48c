/*
 * Couples a column of tabs with one list for each tab, where the index of a tab is also the index
 * of its list in lists_. build creates the column, so it must run before setTabs, and openTab
 * needs the tabs that setTabs made. The column knows which tab is open; shownList asks it each
 * time.
 */
#include "core/screen/RowPagesScene.h"

#include "ui/Keys.h"
#include "ui/controls/ScreenFrame.h"
#include "ui/focus/FocusManager.h"
#include "ui/hints/JoystickTipsWidget.h"
#include "ui/tabs/TabColumn.h"

void RowPagesScene::build(const std::string& title) {
  column_ = addTabColumn(this, {}, [this](int index, bool entered) {
    // The list is visible before tabOpened runs, and the focus moves last, so it can land on a row
    // that tabOpened has just added.
    for (ListView* list : lists_) list->setVisible(list == lists_[index]);
    tabOpened(index);
    if (entered) focusFirstRow();
  });
  column_->getTabs()->setColors(colors::green, colors::grey);
  column_->getTabs()->setOnEnter([this] { focusFirstRow(); });
  addScreenTitle(this, title);
  addHintBar(this, {AXIS_LEFT_TRIGGER, BUTTON_A, BUTTON_B, BUTTON_RIGHT_SHOULDER, AXIS_RIGHT_TRIGGER});
  onKey(this, keys::triggers, [this](int key) { turnPage(key == AXIS_LEFT_TRIGGER ? -1 : 1); });
  setBackEnable(true);
  setOnBackFunc([this] {
    if (!column_->takeFocusBack()) Director::getInstance().removeScene(this);
  });
}

void RowPagesScene::setTabs(const std::vector<std::string>& titles, const std::vector<ListView*>& lists,
                            const char* picture) {
  // lists_ already holds the new lists while the old ones leave the screen. There must be a list
  // for each title, as the loop below goes by the titles.
  for (ListView* list : std::exchange(lists_, lists)) list->removeFromParent();
  column_->setTitles(titles, {.height = 89, .tabWidth = 252, .pressedPicture = picture});
  for (int i = 0; i < std::ssize(titles); ++i) {
    ListView* list = add(this, lists_[i], {465, 152, anchor::bottomLeft, {1370, 812}});
    list->setSnapping(true);
    list->setItemsMargin(16);
    list->setVisible(false);
  }
}

void RowPagesScene::openTab(int index) {
  column_->getTabs()->open(index);
  column_->focusTab(index);
}

ListView* RowPagesScene::shownList() const {
  const int shown = column_->getTabs()->getShown();
  return shown >= 0 ? lists_[shown] : nullptr;
}

void RowPagesScene::focusFirstRow() {
  ListView* list = shownList();
  // Without rows the focus stays where it is.
  if (!list || list->getItemCount() == 0) return;
  list->jumpToTop();
  FocusManager::ChangeFocus(list->getItem(0));
}

void RowPagesScene::turnPage(int direction) {
  ListView* list = shownList();
  if (!list) return;
  // Percentages count along the way that can be scrolled, not the whole height. With a page of 812
  // and rows of 2436 in all, that way is 1624, and one page is 50 percent. A list that fits has no
  // such way, and the check also avoids dividing by zero.
  const float page = list->getContentSize().height, range = list->getInnerContainerSize().height - page;
  if (range > 0) list->scrollToPercent(list->getScrolledPercent() + direction * 100 * page / range, 0.5);
}
