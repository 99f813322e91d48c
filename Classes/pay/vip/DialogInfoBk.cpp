/*
 * Draws a bubble from a body and a top edge in three parts: a tip of fixed width between two
 * stretched pieces. Each frame the tip is moved under the current cell and the side pieces are
 * resized to fill the rest. The four pictures change together when the look changes.
 */
#include "pay/vip/DialogInfoBk.h"

#include "ui/Build.h"

namespace {
constexpr float width = 972, height = 217, topHeight = 41;
}

bool DialogInfoBk::init() {
  if (!Tile::init()) return false;
  setContentSize(width, height);
  setLeftFocusWidget(INVALIDP);
  setRightFocusWidget(INVALIDP);
  left_ = addNineSlice(this, "", {0, height, anchor::topLeft}, Rect{21, 15, 9, 9});
  tip_ = addPicture(this, "", {width / 2, height, anchor::top});
  right_ = addNineSlice(this, "", {width, height, anchor::topRight}, Rect{19, 15, 9, 9});
  ImageView* body = addNineSlice(this, "", {0, 0, anchor::bottomLeft, {width, height - topHeight}});
  const std::array looks = {
      pictures(left_, "buy_vip_dialog_info_top_left_normal.png", "buy_vip_dialog_info_top_left_select.png"),
      pictures(tip_, "buy_vip_dialog_info_top_center_normal.png", "buy_vip_dialog_info_top_center_selectl.png"),
      pictures(right_, "buy_vip_dialog_info_top_right_normal.png", "buy_vip_dialog_info_top_right_select.png"),
      pictures(body, "buy_vip_dialog_info_bk_normal.png", "buy_vip_dialog_info_bk_select.png")};
  setLook([looks](bool pressed) {
    for (const Look& look : looks) look(pressed);
  });
  // Places the parts now, so that they are right before the first scheduled frame.
  update(0);
  scheduleUpdate();  // the cell moves while its row scrolls or its page turns
  return true;
}

void DialogInfoBk::UpdateInfoBk(Widget* cell) {
  cell_ = cell;
  setUpFocusWidget(cell);
  update(0);
}

// Keeps the tip at least 40 from either end, so both side pieces keep some width. With a tip 60
// wide, half is 30 and the margin 70: a cell centred at 50 puts the tip at 70, with 40 on its left
// and 872 on its right, together 972. Without a cell the tip rests in the middle.
void DialogInfoBk::update(float) {
  const float half = tip_->getContentSize().width / 2, margin = half + 40;
  const float wanted = cell_ ? convertToNodeSpace(cell_->getWorldBoundingBox().center()).x : width / 2;
  const float x = std::round(std::clamp(wanted, margin, width - margin));
  tip_->setPositionX(x);
  left_->setContentSize(x - half, topHeight);
  right_->setContentSize(width - x - half, topHeight);
}
