/*
 * Moves lists by percent of their scroll range, measured from world boxes whose y grows upward.
 * Lists around a focused widget shift just far enough to show it, while a row taller than its list
 * is stepped through in parts. Nothing is kept between calls.
 */
#include "ui/focus/FocusScroll.h"

#include <algorithm>

static constexpr float seconds = 0.15f;

void scrollIntoView(const Widget* widget) {
  constexpr float focusFrame = 16;  // reaches this far beyond its widget
  for (Node* node = widget->getParent(); node && !dynamic_cast<PageView*>(node); node = node->getParent()) {
    auto* list = dynamic_cast<ListView*>(node);
    if (!list || !list->isClippingEnabled()) continue;
    const Rect box = widget->getWorldBoundingBox(), view = list->getWorldBoundingBox();
    const Size inner = list->getInnerContainerSize();
    const bool upright = list->getDirection() == ScrollView::Axis::vertical;
    const float range = upright ? inner.height - view.height : inner.width - view.width;
    // The rim shrinks when the box nearly fills the view: 380 in a view of 400 leaves 10 on either
    // side, not 16.
    const float rim = std::clamp((upright ? view.height - box.height : view.width - box.width) / 2, 0.f, focusFrame);
    // A widget larger than the view shows its beginning.
    const float distance = upright ? std::min(std::max(0.f, view.y - box.y + rim), view.top() - box.top() - rim)
                                   : std::min(std::max(0.f, box.right() - view.right() + rim), box.x - view.x - rim);
    // A positive distance leads towards the end. With a view from 100 to 500, a box from 60 to 140
    // and a range of 800, it is 100 - 60 + 16 = 56, so 7 percent. Content that just fits has a
    // range of 0, which must not become the divisor.
    if (range > 0 && distance != 0) list->scrollToPercent(list->getScrolledPercent() + 100 * distance / range, seconds);
  }
}

bool isScrolledAway(const Widget* widget) {
  const auto* list = GetParentWithType<ListView>(widget);
  if (!list || !list->isClippingEnabled() || dynamic_cast<const PageView*>(list)) return false;
  return !widget->getWorldBoundingBox().intersects(list->getWorldBoundingBox());
}

bool scrollWithin(const Widget* row, FocusMoveAction action) {
  constexpr float part = 0.8f;  // of the view, so that the last lines stay
  ListView* list = row && action <= FOCUS_DOWN ? GetParentWithType<ListView>(row) : nullptr;
  if (!list || list->getDirection() != ScrollView::Axis::vertical || !list->isClippingEnabled()) return false;
  const Rect box = row->getWorldBoundingBox(), view = list->getWorldBoundingBox();
  const float hidden = action == FOCUS_DOWN ? view.y - box.y : box.top() - view.top();
  if (box.height <= view.height || hidden < 1) return false;
  // A row 1000 high with its top at the top of a 400 high view hides 600: two finished steps move
  // 320 and 280, and the next call returns false.
  const float way = std::min(hidden, part * view.height), range = list->getInnerContainerSize().height - view.height;
  list->scrollToPercent(list->getScrolledPercent() + (action == FOCUS_DOWN ? 100 : -100) * way / range, seconds);
  return true;
}
