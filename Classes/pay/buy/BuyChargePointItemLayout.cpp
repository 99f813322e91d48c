/*
 * Draws one offer of play time as a tile and wraps it in a cell for a dialog's row. The frame is
 * made once, while the texts and pictures in it are rebuilt with each new offer, so init has to
 * come before setData.
 */
#include "pay/buy/BuyChargePointItemLayout.h"

#include "core/text/NorvaLanguage.h"
#include "pay/Look.h"

namespace {
std::string durationText(int seconds) {
  constexpr int day = 86400;
  // Only exact lengths get a name of their own: 604800 seconds is the week, but 30 days, 2592000
  // seconds, goes on to the general wording.
  if (seconds == 31 * day) return tr("buychargepoint_month_day_lab");
  if (seconds == 7 * day) return tr("buychargepoint_week_day_lab");
  if (seconds == day) return tr("buychargepoint_day_day_lab");
  return timeOnOffer(seconds, "buygame_day_lab", "buygame_hours_lab");
}
}  // namespace

bool BuyChargePointItemLayout::init() {
  if (!OfferTile::init()) return false;
  content_ = setShape({{330, 272}, {280, 210}, 342, {22.f / 21, 22.f / 21}});
  addSeparator(this, {165, 119, anchor::bottom, {165, 5}});
  return true;
}

void BuyChargePointItemLayout::setData(const ChargePoint& item, Currency currency, bool showOrigin) {
  const bool gold = currency == Currency::gold;
  const int amount = gold ? priceToPay(item) : item.get_coin();
  const int former = formerPrice(gold ? item.get_origin_gold() : item.get_origin_coin(), amount);
  const bool isReduced = showOrigin && former > 0;
  const bool byCoupon = gold && item.get_buy_way() == "coupon";

  // The separator hangs on the tile itself and so outlives this.
  content_->removeAllChildren();
  addText(content_, item.get_show_name(), 30, {165, 183, anchor::bottom})->setOneLine(264);
  addText(content_, durationText(item.get_deadline_time_increase()), 26, {165, 137, anchor::bottom});
  // The price moves right, from 165 to 186, to make room for the coupon mark, and up, from 58 to
  // 74, to make room for the struck price at 40. Both are then placed by its measured box.
  const Rect price =
      addAmount(content_, "", amount, 32, {byCoupon ? 186.f : 165.f, isReduced ? 74.f : 58.f, anchor::bottom}, currency)
          ->getBoundingBox();
  if (isReduced) addStruckText(content_, std::to_string(former), 26, {price.center().x, 40, anchor::bottom});
  if (byCoupon) addPicture(content_, "coupon_icon.png", {price.x - 6, price.center().y, anchor::right});
}

Layout* makeOfferCell(float width, const ChargePoint& item, Currency currency, std::function<void()> onClick) {
  Layout* cell = addLayout(nullptr, {0, 0, {}, {width, 410}});
  auto* offer = add(cell, BuyChargePointItemLayout::create(), {width / 2, 138, anchor::bottom});
  offer->setData(item, currency);
  offer->addClickEventListener(OnClick(std::move(onClick)));
  return cell;
}
