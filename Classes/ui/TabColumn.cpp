#include "ui/TabColumn.h"

#include <algorithm>

#include "ui/FocusManager.h"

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
  addChild(tabs_);

  auto* focus = FocusListener::create();
  focus->onFocusChanged = [this](Widget*, Widget* gained) { keepInView(gained); };
  EventDispatcher::getInstance().addListener(focus, this);
  return true;
}

void TabColumn::setListArea(float bottom, float height) {
  list_->setPosition(Point{0, bottom});
  list_->setContentSize(Size{width, height});
}

void TabColumn::keepInView(const Widget* tab) {
  const Node* row = tab ? tab->getParent() : nullptr;
  Layout* inner = list_->getInnerContainer();
  if (!row || row->getParent() != inner) return;
  const Rect view = list_->getWorldBoundingBox(), box = row->getWorldBoundingBox();
  // A finger would lose the tab that it touches.
  if (FocusManager::getFocusMode() == FocusManager::FOCUS_MODE_TOUCH && box.intersects(view)) return;
  const float distance = std::max(view.y - box.y, 0.f) + std::min(view.top() - box.top(), 0.f);
  inner->setPositionY(inner->getPosition().y + distance);
}

void TabColumn::setTitles(const std::vector<std::string>& titles, float tabWidth) {
  list_->removeAllItems();
  tabs_->clear();
  for (const std::string& title : titles) {
    Layout* row = addLayout(list_, {0, 0, {}, {width, 86}});
    Button* tab = addButton(row, {"", "cat_select_bk.png", ""}, title, {230, 43, anchor::center, {tabWidth, 75}});
    tab->setName(title);
    tabs_->addTab(tab);
  }
}

bool TabColumn::takeFocusBack() {
  Button* tab = tabs_->getShownTab();
  if (!tab || tabs_->hasFocus()) return false;
  FocusManager::ChangeFocus(tab);
  return true;
}

TabColumn* addTabColumn(Node* screen, const std::vector<std::string>& titles, Tabs::OnOpen onOpen) {
  TabColumn* column = add(screen, TabColumn::create(), {0, 0, anchor::bottomLeft});
  column->setTitles(titles);
  column->getTabs()->setOnOpen(std::move(onOpen));
  return column;
}
