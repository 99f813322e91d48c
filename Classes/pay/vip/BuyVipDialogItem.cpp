/*
 * Draws a membership's name and, if it lasts at least one month, the price of a month below it.
 */
#include "pay/vip/BuyVipDialogItem.h"

#include "core/text/NorvaLanguage.h"
#include "pay/Look.h"
#include "ui/FitWidth.h"

bool BuyVipDialogItem::init() {
  if (!OfferTile::init()) return false;
  // Counts whole months of 31 days: 93 days give 3, while 30 days give 0 and leave only the name,
  // centred on the line.
  constexpr int month = 31 * 86400;
  const int months = item_.get_deadline_time_increase() / month;
  Layout* content = setShape({{254, 193}, {210, 130}, 273, {1.0289855f, 1.0427351f}});
  addText(content, item_.get_name(), 30, {127, months > 0 ? 127.5f : 96.5f})->setOneLine(200);
  if (months < 1) return true;
  addSeparator(content, {127, 96.5, anchor::bottom, {192, 5}}, false);
  RichText* price = add(content, RichText::create(), {127, 66});
  if (item_.get_buy_way() == "coupon") {
    price->append(RichText::picture("coupon_icon.png", {30, 30}));
    price->append(RichText::text(" ", 20));
  }
  // Whole-number division rounds down, so 100 for 3 months shows 33. The early return above keeps
  // the divisor from being 0.
  price->append(RichText::text(std::to_string(priceToPay(item_) / months), 32, colors::price));
  price->append(RichText::picture("image/norva_small_kcoin.png"));
  price->append(RichText::text(tr("game_menu_buy_svip_vip_month"), 32, colors::price));
  fitWidth(price, 200);
  return true;
}
