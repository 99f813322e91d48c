#include "widget/PageView.h"

#include <algorithm>
#include <cmath>

namespace engine {

bool PageView::init() {
  if (!ListView::init()) return false;
  setDirection(Axis::horizontal);
  setScrollBarEnabled(false);
  return true;
}

void PageView::layOutItems() {
  for (Widget* page : getPages()) page->setContentSize(getContentSize());
  ListView::layOutItems();

  // The same page stays in view when others come and go, and its neighbour takes its place when it goes itself.
  const int index = getIndex(current_);
  const bool gone = current_ && index < 0;
  index_ = index >= 0 ? index : std::min(std::max(index_, 0), getPageCount() - 1);
  current_ = getPage(index_);
  if (!isDragging()) scrollToItem(index_, 0);
  if (gone && current_) raiseTurned();
}

void PageView::scrollToPage(int index, float seconds) {
  if (getPages().empty() || (isDragging() && seconds > 0)) return;  // the finger decides, not a timer
  index = std::clamp(index, 0, getPageCount() - 1);
  scrollToItem(index, seconds);
  if (index == index_) return;
  index_ = index;
  current_ = getPage(index);
  raiseTurned();
}

void PageView::raiseTurned() {
  const RefPtr<PageView> keep = this;
  const auto listeners = turnedListeners_;
  for (const auto& listener : listeners) listener(this);
}

void PageView::onReleased(float speed) {
  constexpr float flick = 300;  // points a second that turn a page whatever the distance
  const float forward = isVertical() ? speed : -speed;
  const float place = getScrolledPercent() / 100 * static_cast<float>(getPageCount() - 1);
  const float page = forward > flick    ? std::floor(place) + 1
                     : forward < -flick ? std::ceil(place) - 1
                                        : std::round(place);
  scrollToPage(static_cast<int>(page));
}

void PageView::onWheel(float turns) {
  // One page at a time, however fast the wheel turns.
  if (!isScrolling()) scrollToPage(index_ + (turns > 0 ? 1 : -1));
}

}  // namespace engine
