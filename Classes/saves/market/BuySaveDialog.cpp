/*
 * Shows what a serial costs, with the balance, its picture and name, and a button to buy it. An
 * offer that takes coupons gets a further row, where one can be chosen and the saving is spelled
 * out. What the buy button does is up to whoever opens the dialog and adds a listener.
 */
#include "saves/market/BuySaveDialog.h"

#include "core/Capped.h"
#include "core/entries/Pay.h"
#include "core/text/NorvaLanguage.h"
#include "pay/Look.h"
#include "saves/SerialPicture.h"
#include "ui/Spending.h"
#include "ui/dialog/DialogFrame.h"
#include "ui/focus/FocusManager.h"

// Both are needed: an offer sold by coupon that names no coupon is shown as a plain one.
static bool takesCoupons(const ChargePoint& offer) {
  return offer.get_buy_way() == "coupon" && !offer.get_coupon().empty();
}

bool BuySaveDialog::init() {
  if (!Dialog::init()) return false;
  closeIfOutdated(this);
  const ChargePoint& offer = serial_.get_chargepoint();
  Layout* panel = addFrame(this, {1149, 786}, tr("game_menu_buy_extend"));
  addBalance(panel, tr("blance_lab"), 36, {573.5, 579, anchor::bottom});
  showSerialPicture(add(panel, AnyImageView::create(), {78, 276, anchor::bottomLeft, {368, 207}}), serial_);
  addText(panel, serial_.get_name_for_user(), 36, {484, 483, anchor::topLeft, {590, 100}}, Color::white,
          HorizontalAlignment::left, VerticalAlignment::top);
  // The price moves down from 335 to 276 when there is a coupon row, which leaves room for the
  // former price at 365.
  addAmount(panel, tr("savemarket_now_lab"), priceToPay(offer), 30,
            {484, takesCoupons(offer) ? 276.f : 335.f, anchor::bottomLeft});
  if (takesCoupons(offer)) addCouponRow(panel);
  buy_ = addButton(panel, smallTitleButton, tr("buy_now_lab"), {574.5, 70, anchor::bottom});
  FocusManager::ChangeFocus(buy_);
  return true;
}

void BuySaveDialog::addCouponRow(Layout* panel) {
  const ChargePoint& offer = serial_.get_chargepoint();
  addButton(panel, couponButton, "", {760, 270, anchor::bottomLeft},
            [this] { screens::showCouponChoice(Director::getInstance().getRunningScene(), offerOf(serial_), this); });
  const int price = priceToPay(offer), formerly = formerPrice(offer.get_origin_gold(), price);
  // Zero means no former price to show, so the row ends with the coupon button.
  if (formerly == 0) return;
  // The mark and the saving are each placed from the right edge of what stands before them, as the
  // width of the texts varies.
  const Text* former = addStruckText(panel, sf(tr("buypackage_orgin_lab"), formerly), 30, {484, 365, anchor::left});
  const ImageView* mark =
      addPicture(panel, "coupon_icon.png", {former->getBoundingBox().right() + 24, 365, anchor::left});
  addText(panel, sf(tr("savemarket_save_gold"), cappedDifference(formerly, price)), 32,
          {mark->getBoundingBox().right() + 10, 365, anchor::left}, colors::grey);
}
