#include "pay/coupons/CardRows.h"

#include "core/NodeTools.h"
#include "core/text/NorvaLanguage.h"
#include "ui/list/PagedGrid.h"
#include "ui/picture/AnyImageView.h"

void CardRow::build(Size size, float pictureWidth) {
  setContentSize(size);
  const Place whole{0, 0, anchor::bottomLeft, size}, left{0, 0, anchor::bottomLeft, {pictureWidth, size.height}};
  ImageView* normal = addNineSlice(this, "tasksscene_taskitem_normal.png", whole, Rect{4, 4, 12, 12});
  ImageView* pressed = addNineSlice(this, "tasksscene_taskitem_press.png", whole, Rect{64, 32, 175, 64});
  picture_ = add(this, AnyImageView::create(), left);
  greyPicture_ = add(this, AnyImageView::create(), left);
  NodeToGray(greyPicture_);
  newMark_ = addPicture(this, "new_card_tick_flag_icon.png", {0, size.height, anchor::topLeft});
  const Size around{size.width + 2 * frameMargin, size.height + 2 * frameMargin};
  ImageView* frame = addNineSlice(this, "tasksscene_taskitem_frame.png",
                                  {-frameMargin, -frameMargin, anchor::bottomLeft, around, 1}, Rect{35, 35, 28, 28});
  setLook([=](bool lit) {
    normal->setVisible(!lit);
    pressed->setVisible(lit);
    frame->setVisible(lit);
  });
}

void CardRow::showCard(const ptc::CardTickEntity& card, const std::string& picture, bool spent) {
  picture_->setVisible(!spent);
  greyPicture_->setVisible(spent);
  (spent ? greyPicture_ : picture_)->reuse("image/norva_default_image.png", picture);
  newMark_->setVisible(card.get_is_new() == 1 && card.get_coupon_status() == 0);
}

PagedGrid* addCardList(Node* screen, GridItems items, float rowHeight) {
  const GridShape shape{.view = {1391, 870},
                        .cell = {1391, rowHeight},
                        .item = {695.5, rowHeight / 2, anchor::center},
                        .bar = Point{1385, 435}};
  PagedGrid* list = add(screen, PagedGrid::create(shape, std::move(items)), {481, 123});
  list->setEmptyText(tr("card_tick_empty_tips"));
  return list;
}
