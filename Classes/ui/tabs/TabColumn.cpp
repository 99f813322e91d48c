/*
 * Builds the column of tabs and keeps the focus tied to the tab that is shown. The buttons lie in
 * rows of the scrolling list, while Tabs decides which of them is open. Focus filters on the
 * buttons ask turnsBack() about each move onto a tab, and the back key comes in through
 * takeFocusBack(). Both ways end in focusTab(), which scrolls before it gives the focus.
 */
#include "ui/tabs/TabColumn.h"

#include <algorithm>

#include "core/NodeTools.h"
#include "ui/controls/LoadState.h"
#include "ui/focus/FocusManager.h"

bool TabColumn::init() {
  if (!Layout::init()) return false;
  setContentSize(Size{width, Director::designSize.height});
  addPicture(this, "image/gamelist_cat_tableview_bk.png", {0, 0, anchor::bottomLeft, getContentSize()});
  addPicture(this, "image/gamelist_cat_tableview_righ_line.png",
             {width, 0, anchor::bottomLeft, {2, Director::designSize.height}});
  list_ = add(this, ListView::create(), {0, 153.5, anchor::bottomLeft, {width, 799}});
  list_->setBounceEnabled(false);
  list_->setScrollBarEnabled(false);
  tabs_ = Tabs::create();
  tabs_->setOnEnter([] { FocusManager::getInstance()->MoveRight(); });
  addChild(tabs_);
  return true;
}

void TabColumn::setListArea(float bottom, float height) {
  list_->setPosition(Point{0, bottom});
  list_->setContentSize(Size{width, height});
}

void TabColumn::focusTab(int index) {
  Button* tab = tabs_->getTab(index);
  if (!tab) return;
  const Rect box = tab->getWorldBoundingBox(), view = list_->getWorldBoundingBox();
  const float below = std::max(0.f, view.y - box.y), above = std::max(0.f, box.top() - view.top());
  const float range = list_->getInnerContainerSize().height - view.height;
  // A tab that sticks out 100 below a view 799 high, in content 1199 high, has a range of 400 and
  // scrolls by 25 percent. One that sticks out equally at both ends, or content that fits, scrolls
  // nothing.
  if (below != above && range > 0) list_->jumpToPercent(list_->getScrolledPercent() + 100 * (below - above) / range);
  FocusManager::ChangeFocus(tab);
}

void TabColumn::setTitles(const std::vector<std::string>& titles, const TabRow& shape) {
  list_->removeAllItems();
  // The Tabs hold references to their buttons, so emptying the list alone would leave the old ones
  // there.
  tabs_->clear();
  for (const std::string& title : titles) {
    Layout* row = addLayout(list_, {0, 0, {}, {width, shape.height}});
    Button* tab = addButton(row, {"", shape.pressedPicture, ""}, title,
                            {shape.tabX, shape.height / 2, anchor::center, {shape.tabWidth, 75}});
    tab->setName(title);
    tabs_->addTab(tab);
    FocusManager::getInstance()->RegisteFocusFilter(tab,
                                                    [this](Widget* from, Widget* to) { return turnsBack(from, to); });
  }
}

bool TabColumn::takeFocusBack() {
  // Whoever touches the screen doesn't see the focus move.
  if (FocusManager::getFocusMode() == FocusManager::FOCUS_MODE_TOUCH) return false;
  // Focus on a tab other than the shown one counts as well: the result is false, and the focus
  // stays.
  if (!tabs_->getShownTab() || tabs_->hasFocus()) return false;
  focusTab(tabs_->getShown());
  return true;
}

bool TabColumn::takeFocusFromPage() {
  const Widget* focused = FocusManager::GetFocusWidget();
  // Moves from tab to tab begin within the column's width and so give false here, which lets them
  // go ahead.
  return focused && focused->getWorldBoundingBox().x > width && takeFocusBack();
}

bool TabColumn::turnsBack(const Widget* from, const Widget* to) {
  const Node* page = page_ ? page_() : nullptr;
  // From the page that shows, only the shown tab may be reached; a move to another is refused and
  // the focus stays. From elsewhere the focus is led to the shown tab instead.
  return page && ContainChild(page, from) ? to != tabs_->getShownTab() : takeFocusFromPage();
}

TabColumn* addTabColumn(Node* screen, const std::vector<std::string>& titles, Tabs::OnOpen onOpen) {
  TabColumn* column = add(screen, TabColumn::create(), {0, 0, anchor::bottomLeft});
  column->setTitles(titles);
  column->getTabs()->setOnOpen(std::move(onOpen));
  // Of what the column leads to.
  constexpr Size whole = Director::designSize;
  add(screen, LoadState::create(), {(TabColumn::width + whole.width) / 2, whole.height / 2});
  return column;
}
