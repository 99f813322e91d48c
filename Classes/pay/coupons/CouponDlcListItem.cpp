/*
 * Shows an extension as a tile with a picture, two names and either a price or a remark. The
 * background and the picture view stay for the tile's life, while the rest is rebuilt in content_
 * by each setData.
 */
#include "pay/coupons/CouponDlcListItem.h"

#include "core/text/NorvaLanguage.h"
#include "pay/Look.h"
#include "ui/picture/AnyImageView.h"

bool CouponDlcListItem::init() {
  if (!Tile::init()) return false;
  setContentSize(410, 290);
  ImageView* ground =
      addNineSlice(this, "image/gamelist_item_normal.png", {0, 0, anchor::bottomLeft, getContentSize()});
  setLook(pictures(ground, "image/gamelist_item_normal.png", "image/gamelist_item_select.png"));
  picture_ = add(this, AnyImageView::create(), {5, 60, anchor::bottomLeft, {400, 225}});
  content_ = addLayout(this, {});
  return true;
}

void CouponDlcListItem::setData(const ptc::ModEntityForCoupon& mod) {
  enum { isNew = 1, recommended = 2, owned = 3 };
  const int weight = mod.get_type_weight();
  picture_->reuse("image/norva_default_image.png", mod.get_cp_img());
  // Without this, a tile that is filled again would show the former texts and marks under the new
  // ones.
  content_->removeAllChildren();
  const Size game = addText(content_, mod.get_game_name(), 26, {400, 280, anchor::topRight, {}, 1})
                        ->setOneLine(290)
                        ->getContentSize();
  // The strip is sized by the text, which therefore comes first. A name 200 wide spans 200 to 400,
  // and its strip 195 to 405, leaving 5 on either side.
  addNineSlice(content_, "gameitem_superscript_bk.png",
               {405, 285, anchor::topRight, {game.width + 10, game.height + 10}});
  addText(content_, mod.get_short_name(), 30, {15, 30, anchor::left})->setOneLine(240);
  if (weight == isNew || weight == recommended)
    addPicture(content_, weight == isNew ? "new_card_tick_flag_icon.png" : "image/rec_icon.png",
               {5, 285, anchor::topLeft});
  // Owned wins over any price, and a negative price means it can't be bought; a price of 0 is
  // still shown as a price.
  if (weight == owned || mod.get_gold() < 0) {
    addText(content_, tr(weight == owned ? "gameshop_haved" : "gameshop_notbuy"), 30, {393, 30, anchor::right},
            colors::grey);
  } else {
    addText(content_, sf(tr("gameshop_nowprice"), mod.get_gold()), 30, {360, 30, anchor::right}, colors::price);
    addPicture(content_, "norva_kcoin.png", {362, 30, anchor::left});
  }
}
