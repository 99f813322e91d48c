#pragma once

#include "ui/focus/FocusManager.h"

/// Heights on the screen: a row that keys lead to at or beyond an edge comes to rest with its bottom at that edge's
/// `rest`.
struct FocusBand {
  float bottom, bottomRest, top, topRest;

  void keep(Widget* row, ScrollView* list) const {
    row->setFocusChangedCallback([band = *this, row, list](Widget*, Widget* gained) {
      if (gained != row || FocusManager::getFocusMode() != FocusManager::FOCUS_MODE_KEY) return;
      const Rect box = row->getWorldBoundingBox();
      const float range = list->getInnerContainerSize().height - list->getContentSize().height;
      if (range <= 0 || (box.y > band.bottom && box.top() < band.top)) return;
      const float distance = (box.y <= band.bottom ? band.bottomRest : band.topRest) - box.y;
      list->scrollToPercent(list->getScrolledPercent() + 100 * distance / range, 0.15f);
    });
  }
};
