/*
 * Lays out a strip of tabs and the pages they open, and slides from one page to the next. AddTab()
 * builds the strip with the first tab and wires each tab's click and focus to setCurrentIndex(),
 * which is the one place where the current page changes. RefreshLayout() derives the sizes of
 * strip and pages from the largest tab so far, and pagePosition() gives the place where both a
 * slide and a layout put the page.
 */
#include "ui/tabs/TabWidget.h"

#include <cmath>

#include "ui/Build.h"
#include "ui/focus/FocusManager.h"
#include "ui/focus/FocusMoves.h"

bool TabWidget::init() {
  if (!Layout::init()) return false;
  setClippingEnabled(true);
  onFocusMoved(this, [this](Widget* gained) {
    if (autoSwitch_ && getWhetherTabContainWidget(gained)) setCurrentIndex(indexOf(gained), true);
  });
  return true;
}

int TabWidget::indexOf(const Widget* tab) const {
  for (int i = 0; i < getCount(); ++i)
    if (getTab(i) == tab) return i;
  return -1;
}

int TabWidget::AddTab(Widget* tab, Node* page) {
  if (!header_) {
    header_ = add(this, ListView::create(), {0, 0, anchor::bottomLeft});
    header_->setScrollBarEnabled(false);
  }
  const int index = getCount();
  // The tab's former click function is kept and runs after the switch, so it already finds the new
  // index.
  tab->addClickEventListener([this, index, before = tab->getClickEventListener()](Widget* clicked) {
    setCurrentIndex(index, true);
    if (before) before(clicked);
  });
  FocusManager::getInstance()->RegisteFocusFilter(tab, [this](Widget* from, Widget*) {
    // Moves within the strip go ahead, as do those made while no tab is current. Others end on the
    // current tab, or with auto switch the nearest tab would open its page.
    if (getWhetherTabContainWidget(from) || !getTab(current_)) return false;
    FocusManager::ChangeFocus(getTab(current_));
    return true;
  });
  const Size size = tab->getContentSize();
  largestTab_ = {std::max(largestTab_.width, size.width), std::max(largestTab_.height, size.height)};
  tab->setAnchorPoint(0, 0);
  header_->pushBackItem(tab);

  page->setVisible(false);
  add(this, page, {0, 0, anchor::bottomLeft});
  tabs_.emplace_back(tab, page);
  // Before the first page is shown, because its slide is measured from the strip's size, which
  // this tab may have changed.
  RefreshLayout();
  if (current_ == -1) setCurrentIndex(0, true);
  return index;
}

void TabWidget::setContentSize(Size size) {
  Layout::setContentSize(size);
  RefreshLayout();
}

Point TabWidget::pagePosition() const {
  const auto margin = static_cast<float>(nodeMargin_);
  // Only strips at the bottom and on the left push the page away from the origin; at the top and
  // on the right the page merely gets smaller.
  if (position_ == TAB_BOTTOM) return {0, std::trunc(margin + largestTab_.height)};
  if (position_ == TAB_LEFT) return {std::trunc(margin + largestTab_.width), 0};
  return {};
}

void TabWidget::RefreshLayout() {
  // A size may be set before the first tab, when there is no strip to lay out.
  if (!header_) return;
  const float width = std::trunc(getContentSize().width), height = std::trunc(getContentSize().height);
  const auto start = static_cast<float>(start_), margin = static_cast<float>(nodeMargin_);
  header_->setDirection(isUpright() ? ScrollView::Axis::vertical : ScrollView::Axis::horizontal);
  header_->setItemsMargin(static_cast<float>(margin_));
  Size page{width, height};
  if (isUpright()) {
    header_->setContentSize(Size{largestTab_.width, height});
    header_->setPosition(Point{position_ == TAB_LEFT ? 0 : width - largestTab_.width, start});
    page.width -= largestTab_.width + margin;
  } else {
    header_->setContentSize(Size{width, largestTab_.height});
    header_->setPosition(Point{start, position_ == TAB_TOP ? height - largestTab_.height : 0});
    // In a widget of 1000 by 600 with tabs 80 high and a margin of 10, a strip at the top lies at
    // height 520 and the page is 1000 by 510.
    page.height -= largestTab_.height + margin;
  }
  for (const auto& [tab, node] : tabs_) node->setContentSize(page);
  placeShownPage();
}

void TabWidget::placeShownPage() {
  // A page that is still sliding is left to its action, which sets the position itself.
  if (Node* shown = getNode(current_); shown && !shown->isRunningAction()) shown->setPosition(pagePosition());
}

void TabWidget::onEnter() {
  placeShownPage();  // a screen that covered this one may have ended a slide half way
  Layout::onEnter();
}

void TabWidget::setCurrentIndex(int index, bool animate) {
  // A click on the current tab ends here, so it neither slides the page again nor calls the
  // listener.
  if (!has(index) || index == current_) return;
  const int old = current_;
  Node* page = getNode(index);
  if (Node* before = getNode(old)) {
    // A slide cut short would otherwise go on moving the hidden page.
    before->stopAllActions();
    before->setVisible(false);
  }
  page->stopAllActions();

  const Point place = pagePosition();
  if (animate) {
    // From tab 0 to tab 2 in a widget 1000 wide, the page starts 300 to the right of its place; on
    // the way back it starts 300 to the left. With an upright strip a later page comes from below.
    const float way = old < index ? 0.3f : -0.3f;  // of the widget's size
    const Point aside = isUpright() ? Point{0, -way * std::trunc(getContentSize().height)}
                                    : Point{way * std::trunc(getContentSize().width), 0};
    page->setPosition(place + aside);
    page->runAction(action::moveTo(0.25f, place));
  } else {
    page->setPosition(place);
  }
  page->setVisible(true);
  current_ = index;
  // The index is set by now, so the listener can read it or switch again. The copy lets it put
  // another function in its own place while it runs.
  if (const auto function = onIndexChanged_) function(old, index);
}
