#include "settings/options/AdvSetTypeLayer.h"

#include "ui/Build.h"
#include "ui/controls/CHorizRollLayer.h"

bool AdvSetTypeLayer::init() {
  if (!Layout::init()) return false;
  constexpr float rowHeight = 118, foot = 14;
  float y = foot + rowHeight * rows_.size();
  setContentSize(Size{1409, y + 100});
  addText(this, title_, 36, {8, y + 40, anchor::left});
  addNineSlice(this, "advset_item_bk.png", {8, foot, anchor::bottomLeft, {1401, y - foot}, -1});
  for (const AdvSetEntity& row : rows_) {
    if (!rollers_.empty()) addPicture(this, "gamedetail_rank_line.png", {708.5, y, anchor::center, {1311, 2}, -1});
    y -= rowHeight;
    auto* roller = add(this, CHorizRollLayer::create(), {708.5, y + rowHeight / 2, anchor::center});
    roller->setData(&row);
    roller->addClickEventListener(row.getClickEvenListener());
    rollers_.push_back(roller);
  }
  return true;
}

void AdvSetTypeLayer::follow(std::vector<AdvSetEntity> rows) {
  rows_ = std::move(rows);
  for (size_t i = 0; i < rows_.size(); ++i)
    if (!rows_[i].getClickEvenListener()) rollers_[i]->setData(&rows_[i]);
}

void AdvSetTypeLayer::reloadDisplay() {
  for (size_t i = rows_.size(); i-- > 0;) rollers_[i]->setPagePostion(rows_[i].getDefaultSetPostion());
}
