/*
 * Fills a sideways list with a tab's modules and keeps the focused tile in sight. Focus changes
 * and a switch of the input device both lead to follow(), which scrolls in key mode. Touch takes
 * another path: swipe() measures how far the finger went while an end of the row was in view, and
 * asks the tab widget for the neighbouring page.
 */
#include "catalog/home/HomepageTabPage.h"

#include <algorithm>
#include <cmath>

#include "catalog/home/HomepageTabModule.h"
#include "catalog/home/HomepageTabWidget.h"
#include "core/NodeTools.h"
#include "core/events/Ui.h"
#include "ui/focus/FocusManager.h"
#include "ui/focus/FocusMoves.h"
#include "ui/focus/FocusSearch.h"

bool HomepageTabPage::init() {
  if (!ListView::init()) return false;
  setDirection(Axis::horizontal);
  setItemsMargin(10);
  setScrollBarEnabled(false);
  setClippingEnabled(false);

  addSpacer();
  for (const auto& record : tab_->get_module()) {
    if (record.has_show_after()) continue;
    right_ = HomepageTabModule::create(record);
    // The first and last modules that were built are the ends of the row, and the same one when
    // there is just one. Both stay null on a page without modules.
    if (!left_) left_ = right_;
    pushBackItem(right_);
  }
  addSpacer();
  tab_ = nullptr;
  onFocusMoved(this, [this](Widget* gained) { follow(gained); });
  on(this, events::USER_CONTROLLER_CHANGE_ACTION, [this] { follow(FocusManager::GetFocusWidget()); });
  addTouchEventListener([this](Widget*, TouchPhase phase) { swipe(phase); });
  return true;
}

void HomepageTabPage::addSpacer() {
  pushBackItem(addPicture(nullptr, "general_empty.png", {0, 0, std::nullopt, {90, 90}}));
}

// A tile reaching 50 past the screen's right edge needs 150 with the border; in a range of 1000
// that adds 15 percent. One starting at x = 40 gives 40 - 100 = -60 and scrolls back by 6 percent.
bool HomepageTabPage::follow(const Widget* focused) {
  const float range = getInnerContainerSize().width - getContentSize().width;
  if (range <= 0 || FocusManager::getFocusMode() != FocusManager::FOCUS_MODE_KEY || !ContainChild(this, focused))
    return false;
  constexpr float border = 100;
  Rect box = focused->getWorldBoundingBox();
  box.x -= getWorldBoundingBox().x;  // the page may be sliding in
  const float beyondRight = std::max(0.f, box.right() + border - Director::designSize.width);
  const float distance = std::min(beyondRight, box.x - border);  // one that is too wide shows its beginning
  const float percent = std::clamp(getScrolledPercent() + 100 * distance / range, 0.f, 100.f);
  constexpr float growth = 25;  // a tile that has grown under the focus needn't move again
  // The false result matters to the tile's key handling, which takes it as leave to change the
  // tab.
  if (std::abs(percent - getScrolledPercent()) * range / 100 < growth) return false;
  scrollToPercent(percent, 0.15f);
  return true;
}

void HomepageTabPage::setLeftFocus() {
  if (!left_) return;
  // The jump comes before the focus, since gaining it calls follow(), which reckons from the
  // present scroll position.
  jumpToPercent(0);
  left_->setLeftFocus();
}
void HomepageTabPage::setRightFocus() {
  if (!right_) return;
  jumpToPercent(100);
  right_->setRightFocus();
}

// The tile is kept as its position in the search result. goTo() must search in the same way, or
// the number would mean another tile.
HomepageTabPage::Place HomepageTabPage::getPlace() {
  const auto tiles = FindAllWidgets(this, true);
  const auto focused = std::ranges::find_if(tiles, &Widget::isFocused);
  return {getScrolledPercent(), focused == tiles.end() ? -1 : static_cast<int>(focused - tiles.begin())};
}

Widget* HomepageTabPage::goTo(const Place& place) {
  jumpToPercent(place.scrolled);
  const auto tiles = FindAllWidgets(this, true);
  return place.tile >= 0 && place.tile < std::ssize(tiles) ? tiles[place.tile] : nullptr;
}

// --- Swipes

bool HomepageTabPage::showsLeftEnd() const {
  // A row without modules counts as showing both ends, so an empty page can still be swiped away.
  return !left_ || GetNodeRange(left_).left >= 0;
}
bool HomepageTabPage::showsRightEnd() const {
  return !right_ || GetNodeRange(right_).right <= Director::designSize.width;
}

void HomepageTabPage::swipe(TouchPhase phase) {
  constexpr float enough = 500;
  switch (phase) {
    case TouchPhase::began:
      swipeStart_ = getTouchBeganPosition();
      swiping_ = false;
      return;
    case TouchPhase::moved:
      // Measuring starts afresh when an end comes into view. If a drag of 800 spends its first 400
      // scrolling there, 400 count, which is short of the 500 needed.
      if (const bool counts = showsLeftEnd() || showsRightEnd(); counts != swiping_) {
        swiping_ = counts;
        swipeStart_ = counts ? getTouchMovePosition() : getTouchBeganPosition();
      }
      return;
    case TouchPhase::dropped:
      swiping_ = false;
      return;
    case TouchPhase::ended:
    case TouchPhase::cancelled:
      // The flag is cleared as it is read, so one gesture can change the tab once at most.
      if (!std::exchange(swiping_, false)) return;
      const float way = getTouchEndPosition().x - swipeStart_.x;
      auto* tabs = GetParentWithType<HomepageTabWidget>(this, true);
      if (tabs && way > enough) tabs->MoveToPre();
      if (tabs && way < -enough) tabs->MoveToNext();
      return;
  }
}
