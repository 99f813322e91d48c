#pragma once

#include "core/Base.h"

/// Scrolls by what the view shows; false when the text is at that end already.
inline bool scrollPage(ScrollView* view, bool down) {
  const float height = view->getContentSize().height;
  const float y = view->getInnerContainer()->getPosition().y;
  const float top = height - view->getInnerContainerSize().height;
  const float target = down ? std::min(0.f, y + height) : std::max(top, y - height);
  view->getInnerContainer()->setPositionY(target);
  return target != y;
}

/// So many pages on from `shown`, and around at the ends.
inline void turnAround(PageView* view, int shown, int pages) {
  const int count = view->getPageCount();
  if (count > 1) view->scrollToPage((shown + pages + count) % count);
}
