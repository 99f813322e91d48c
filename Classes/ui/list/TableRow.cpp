/*
 * Builds a table line from a stretched highlight, a thin rule along its bottom and, on request, a
 * check box that the row operates.
 */
#include "ui/list/TableRow.h"

#include "ui/Build.h"
#include "ui/controls/CheckBoxItem.h"

bool TableRow::init() {
  if (!Tile::init()) return false;
  constexpr Size size{985, 2 * middle};
  setContentSize(size);
  ImageView* highlight = addNineSlice(this, "game_queue_item_press.png", {0, 0, anchor::bottomLeft, size});
  addPicture(this, "gamedetail_rank_line.png", {size.width / 2, 1, anchor::center, {950, 2}});
  // The box may come later or never, so it is looked up at each call.
  setLook([this, highlight](bool pressed) {
    highlight->setVisible(pressed);
    if (box_) box_->onFocusStateChanged(pressed);
  });
  return true;
}

CheckBoxItem* TableRow::addCheckBox(bool ticked) {
  box_ = add(this, CheckBoxItem::create(""), {895, middle, anchor::right});
  // The box takes neither touch nor focus itself, so the row's click listener turns it.
  box_->setTouchEnabled(false);
  box_->setFocusEnabled(false);
  box_->setCheck(ticked, false);
  addClickEventListener([this](Widget*) { box_->setCheck(!box_->isCheck(), isHighlighted()); });
  return box_;
}
