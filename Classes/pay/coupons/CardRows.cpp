/*
 * Draws the rows that the coupon and point card lists share, and fills those lists. A row builds
 * its layers once and showCard then refills them, so build has to run first. CardList owns the
 * cards: setList replaces them and reloads the grid, which is filled by the function that each
 * kind of list passes to the constructor.
 */
#include "pay/coupons/CardRows.h"

#include "core/NodeTools.h"
#include "core/text/NorvaLanguage.h"
#include "pay/coupons/CardTickItem.h"
#include "pay/coupons/CouponUse.h"
#include "pay/coupons/PointCardItem.h"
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
  // The frame reaches 33 beyond each edge, so a row of 1300 by 190 gets one of 1366 by 256, placed
  // at -33, -33.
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

// The base class is constructed before cards_, so the vector can only be referred to here, not
// read.
template <class Row>
CardList::CardList(float rowHeight, Fill<Row> fill)
    : PagedGrid({.view = {1391, 870},
                 .cell = {1391, rowHeight},
                 .item = {695.5, rowHeight / 2, anchor::center},
                 .bar = Point{1385, 435}},
                gridItems<Row>(cards_, std::move(fill))) {}

bool CardList::init() {
  if (!PagedGrid::init()) return false;
  setEmptyText(tr("card_tick_empty_tips"));
  return true;
}

void CardList::setList(std::vector<ptc::CardTickEntity> cards, Widget* tab) {
  cards_ = std::move(cards);
  setNeighbours(tab);
  reload();
}

CardTickLayout::CardTickLayout(Node* screen)
    : CardList(214, Fill<CardTickItem>([screen](CardTickItem* row, const ptc::CardTickEntity& coupon) {
                 row->setData(coupon);
                 // Capturing by value gives the listener its own coupon, which stays the same when
                 // setList replaces the cards.
                 row->addClickEventListener([=](Widget*) { useCoupon(screen, coupon); });
               })) {}

CardPointLayout::CardPointLayout() : CardList(174, Fill<PointCardItem>(&PointCardItem::setData)) {}
