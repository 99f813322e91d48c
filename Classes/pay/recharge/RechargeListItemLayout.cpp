/*
 * Draws one tile of the gold list, either a package with its price or the entry for an amount that
 * the user types. init() builds the parts for both and a callback that switches between the lit
 * and the unlit look. DisplayData() sets everything that depends on the package, so a tile can be
 * filled again.
 */
#include "pay/recharge/RechargeListItemLayout.h"

#include "core/text/NorvaLanguage.h"
#include "pay/recharge/GoldDigits.h"
#include "ui/Build.h"
#include "ui/picture/AnyImageView.h"

bool isCustomAmount(const ptc::PaymentGoldEntity& package) {
  return package.get_currency_value() <= 0 && package.get_code().empty();
}

bool RechargeListItemLayout::init() {
  if (!Tile::init()) return false;
  setContentSize(size);
  ImageView* ground = addNineSlice(this, "rechargeitem_bk.png", {226, 223, anchor::center, {372, 374}});
  ImageView* frame = addNineSlice(this, "image/recharge_item_select_bk.png", {226, 223, anchor::center, {433, 435}});
  ImageView* window = addNineSlice(this, "rechargeitem_gold_bk.png", {226, 223, anchor::center, {249, 214}});
  // The stencil belongs to the clipping node and is no child of the tile. The look callback keeps
  // a bare pointer to it, to widen the part of the picture that shows.
  Sprite* stencil = Sprite::create("rechargeitem_gold_bk.png");
  picture_ = add(add(this, ClippingNode::create(stencil), {226, 223}), AnyImageView::create(false),
                 {0, 0, anchor::center, {372, 374}});
  digits_ = add(this, GoldDigits::create(), {226, 350});
  custom_ = addText(this, tr("custom_gold_lab"), 36, {226, 345, anchor::bottom});
  price_ = addButton(this, {"recharge_item_rmb_normal.png", "recharge_item_rmb_select.png", "", 24}, "",
                     {226, 56, anchor::bottom, {200, 52}});
  // A button in looks alone: without focus and touch it leaves the press to the tile.
  price_->setFocusEnabled(false);
  price_->setTouchEnabled(false);

  setLook([=, this](bool lit) {
    setLocalZOrder(lit ? INT_MAX : 0);
    ground->setVisible(!lit);
    window->setVisible(!lit);
    frame->setVisible(lit);
    // The frame grows from 433 to about 443 wide, still inside the tile's 452.
    frame->runAction(action::scaleTo(0.1f, lit ? 1.0230947f : 1));
    // Dividing by the stencil's own width makes it 249 wide unlit and 372 lit, whatever the size
    // of its file. 372 is the full width of the picture.
    stencil->setScale((lit ? 372 : 249) / stencil->getContentSize().width);
    digits_->setLit(lit);
    price_->setHighlighted(lit);
    price_->setTitleColor(lit ? colors::green : Color::white);
  });
  return true;
}

void RechargeListItemLayout::DisplayData(const ptc::PaymentGoldEntity& package) {
  const bool custom = isCustomAmount(package);
  digits_->setAmount(package.get_gold_string());
  digits_->setVisible(!custom);
  custom_->setVisible(custom);
  price_->setTitleText(custom ? tr("click_to_input_lab") : package.get_currency_string());
  picture_->reuse(custom ? "image/gold_rmb_custom.png" : "image/gold_rmb_default.png", package.get_bg_url());
}
