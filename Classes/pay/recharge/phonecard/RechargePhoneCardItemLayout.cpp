/*
 * Draws a phone card as a tile with its operator's logo, its price and the gold it buys. init()
 * makes the parts with placeholders, which setData() and setMobileType() then replace.
 */
#include "pay/recharge/phonecard/RechargePhoneCardItemLayout.h"

#include "pay/recharge/GoldDigits.h"
#include "pay/recharge/phonecard/PhoneCards.h"
#include "ui/Build.h"

bool RechargePhoneCardItemLayout::init() {
  if (!Tile::init()) return false;
  setContentSize(size);
  ImageView* ground = addNineSlice(this, "rechargeitem_bk.png", {210, 152, anchor::center, {390, 280}});
  ImageView* frame =
      addNineSlice(this, "image/recharge_phonecard_item_select_bk.png", {210, 152, anchor::center, {453, 343}});
  addNineSlice(this, "image/phonecard_bk.png", {210, 48, anchor::bottom, {294, 169}});
  logo_ = addPicture(this, cardOperators[0].tileLogo, {70, 167, anchor::bottomLeft, {105, 39}});
  money_ = add(this, GlyphLabel::create("0", "image/rmbnumber.png", 41, 57), {210, 91, anchor::bottom});
  gold_ = add(this, GoldDigits::create(), {210, 230});
  setLook([=, this](bool lit) {
    // The lit frame, 453 by 343, is larger than the cell of 420 by 310, so the tile has to be
    // drawn above its neighbours. The scale adds about 10 to each side length: 463 by 353.
    setLocalZOrder(lit ? INT_MAX : 0);
    ground->setVisible(!lit);
    frame->setVisible(lit);
    frame->runAction(lit ? action::scaleTo(0.1f, 1.0220751f, 1.0291545f) : action::scaleTo(0.1f, 1));
    gold_->setLit(lit);
  });
  return true;
}

void RechargePhoneCardItemLayout::setData(const Card& card) {
  gold_->setAmount(std::to_string(card.get_gold()));
  money_->setString(std::to_string(card.get_rmb()) + ":");  // the glyph after the 9 is the currency's
}

void RechargePhoneCardItemLayout::setMobileType(int cardType) {
  // An unknown type gets the first operator's logo.
  logo_->loadTexture(operatorOf(cardType).tileLogo);
}
