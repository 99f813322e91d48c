/*
 * Draws a membership offer as a tile with its name, the price to pay and, if formerPrice gives
 * more than 0, the original price struck through.
 */
#include "pay/vip/BuyVipChargePointItemLayout.h"

#include "pay/Look.h"

bool BuyVipChargePointItemLayout::init() {
  if (!OfferTile::init()) return false;
  Layout* content = setShape({{254, 234}, {210, 171}, 273, {1.0289855f, 1.0427351f}});
  addText(content, item_.get_name(), 30, {127, 145, anchor::bottom})->setOneLine(200);
  addSeparator(content, {127, 126, anchor::bottom, {194, 5}});
  const bool byCoupon = item_.get_buy_way() == "coupon";
  // With a coupon the price moves 19 to the right, which leaves room for the icon.
  const float x = byCoupon ? 146 : 127;
  RichText* price = add(content, RichText::create(), {x, 76, anchor::bottom});
  price->append(RichText::text(std::to_string(priceToPay(item_)), 30, colors::price));
  price->append(RichText::picture("image/norva_small_kcoin.png"));
  if (formerPrice(item_.get_origin_gold(), priceToPay(item_)) > 0)
    addStruckText(content, std::to_string(item_.get_origin_gold()), 26, {x, 56});
  // Measured after the number and the coin are appended, since the icon ends 6 before the price's
  // left edge.
  const Rect box = price->getBoundingBox();
  if (byCoupon) addPicture(content, "coupon_icon.png", {box.x - 6, box.center().y, anchor::right});
  return true;
}
