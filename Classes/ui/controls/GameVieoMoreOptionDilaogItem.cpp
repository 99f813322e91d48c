/*
 * A row that begins as a plain option with a right arrow and becomes a chooser once
 * setPageViewData gives it values. From then on the axis keys turn pages instead of clicking, and
 * each turn redraws the arrows and reports the new index.
 */
#include "ui/controls/GameVieoMoreOptionDilaogItem.h"

#include "ui/Build.h"
#include "ui/focus/AxisKeys.h"

bool GameVieoMoreOptionDilaogItem::init() {
  if (!Tile::init()) return false;
  setContentSize(size_);
  const float middle = size_.height / 2;
  auto* frame = addNineSlice(this, "general_input_selected.png", {0, 2, anchor::bottomLeft, {size_.width, 100}});
  addText(this, text_, 36, {57, middle, anchor::left});
  addPicture(this, "gamedetail_rank_line.png", {503, 0, anchor::bottom, {944, 2}});
  rightArrow_ = addPicture(this, "horizroll_arrow_right_icon.png", {956, middle, anchor::right});
  leftArrow_ = addPicture(this, "horizroll_arrow_left_icon.png", {757, middle, anchor::left});
  leftArrow_->setVisible(false);
  setLook([frame](bool pressed) { frame->setVisible(pressed); });
  takeAxisKeys(this, ScrollView::Axis::horizontal, [this](int direction) {
    if (pages_)
      turn(direction);
    else if (direction > 0)
      click();
  });
  return true;
}

void GameVieoMoreOptionDilaogItem::setPageViewData(const std::vector<std::string>& values, int shown,
                                                   std::function<void(int)> onTurn) {
  constexpr Size page{118, 46};
  // Values can be set again: the old view goes, together with its listener.
  if (pages_) pages_->removeFromParent();
  pages_ = add(this, PageView::create(), {916, size_.height / 2, anchor::right, page});
  // Touches are left to the row, so a finger cannot scroll the values.
  pages_->setTouchEnabled(false);
  for (const std::string& value : values)
    addText(addLayout(pages_, {0, 0, {}, page}), value, 36, {0, 0, anchor::bottomLeft, page});
  // Set before the listener is added, so that the function does not hear of the value shown first.
  pages_->setCurrentPageIndex(shown);
  pages_->addPageTurnedListener([this, onTurn = std::move(onTurn)](PageView*) {
    GoneLeftOrRithBtn();
    onTurn(getShownValue());
  });
  leftArrow_->setVisible(true);
  GoneLeftOrRithBtn();
}

void GameVieoMoreOptionDilaogItem::turn(int pages) {
  // Stops at both ends, where getPage finds nothing: with 3 values shown from 0, a turn to the
  // right on value 2 would ask for page 3.
  if (pages_ && pages_->getPage(getShownValue() + pages)) pages_->scrollToPage(getShownValue() + pages);
}

void GameVieoMoreOptionDilaogItem::GoneLeftOrRithBtn() {
  // A single value is both first and last, and dims both arrows.
  const bool first = getShownValue() <= 0, last = getShownValue() == pages_->getPageCount() - 1;
  leftArrow_->loadTexture(first ? "horizroll_arrow_left_disenable_icon.png" : "horizroll_arrow_left_icon.png");
  rightArrow_->loadTexture(last ? "horizroll_arrow_right_disenable_icon.png" : "horizroll_arrow_right_icon.png");
}
