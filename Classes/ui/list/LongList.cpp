/*
 * Changes of item count or scroll position end in one pass that tells each entry whether it is
 * near.
 */
#include "ui/list/LongList.h"

void LongList::setItemCount(int count, const std::function<Widget*()>& make) {
  if (count == getItemCount()) return;
  isChanging_ = true;
  while (getItemCount() > count) removeItem(getItemCount() - 1);
  while (getItemCount() < count) pushBackItem(make());
  isChanging_ = false;
  layOutItems();
  tellWhoIsNear();
}

void LongList::layOutItems() {
  if (!isChanging_) ListView::layOutItems();
}

void LongList::onScrolled() {
  if (!isChanging_) tellWhoIsNear();
}

void LongList::tellWhoIsNear() {
  // With a view 800 high and offset -2000, an item at 3000 to 3100 is 3000 - 2000 - 800 = 200
  // above the view, hence near.
  const float view = getContentSize().height, offset = getInnerContainer()->getPosition().y;
  for (Widget* item : getItems()) {
    const Rect box = item->getBoundingBox();
    const float away = std::max(box.y + offset - view, -box.top() - offset);
    dynamic_cast<LongListEntry&>(*item).setNear(away < view);
  }
}
