/*
 * Draws one dot per page and swaps the picture of the one whose page is in view. Each dot's tag is
 * its page index, which is how select() finds it.
 */
#include "ui/list/PageIndicator.h"

#include "ui/Build.h"

bool PageIndicator::init() {
  if (!Layer::init()) return false;
  // The pages may outlive the dots and would still call this listener.
  pages_->addPageTurnedListener([this, alive = aliveFlag()](PageView* pages) {
    if (*alive) pageViewEvent(pages);
  });
  const int count = pages_->getPageCount();
  if (count == 0) return true;

  ImageView* background = addNineSlice(this, "pageIndicator_bk.png", {0, 0, anchor::bottomLeft});
  for (int i = 0; i < count; ++i)
    addPicture(this, "pageIndicator_normal.png", {15 + 24 * static_cast<float>(i), 3, anchor::bottomLeft})->setTag(i);
  // Three dots 14 wide give 20 + 3 * 24 = 92: the last ends at 77, which leaves 15 at either side.
  setContentSize(20 + static_cast<float>(count) * (getChildByTag(0)->getContentSize().width + 10), 20);
  background->setContentSize(getContentSize());
  select(std::max(pages_->getCurrentPageIndex(), 0));
  return true;
}

void PageIndicator::select(int page) {
  // The old dot goes back to normal first, so selecting the same page twice still leaves it lit.
  if (selected_) selected_->loadTexture("pageIndicator_normal.png");
  selected_ = page < 0 ? nullptr : static_cast<ImageView*>(getChildByTag(page));
  if (selected_) selected_->loadTexture("pageIndicator_select.png");
}

void PageIndicator::pageViewEvent(PageView* pages) {
  select(pages->getCurrentPageIndex());
  if (onTurned_) onTurned_(pages);
}
