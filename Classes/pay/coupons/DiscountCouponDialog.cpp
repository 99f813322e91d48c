#include "pay/coupons/DiscountCouponDialog.h"

#include "core/Utils.h"
#include "core/entries/Pay.h"
#include "core/events/Pay.h"
#include "core/text/NorvaLanguage.h"
#include "core/user/MyUser.h"
#include "pay/Buy.h"
#include "pay/Look.h"
#include "pay/LowBalance.h"
#include "ui/controls/Tile.h"
#include "ui/focus/FocusManager.h"

bool DiscountCouponDialog::init() {
  if (!Dialog::init()) return false;
  Layout* panel =
      addFrame(this, {1149, 786}, tr(buys_ ? "card_tick_use_dialog_title" : "card_tick_change_dialog_title"), 685);
  const Place place{574.5, 65, anchor::bottom, {984, 576}};
  addNineSlice(panel, "advset_item_bk.png", place);
  ListView* list = add(panel, ListView::create(), place);

  const int type = item_.get_type();
  const bool isMembership = type == 6 || type == 10 || type == 11;
  Row plain{withoutCoupon(item_), tr("not_use_cart_tick_lab"), "", item_.get_origin_gold() - item_.get_gold()};
  if (MyUser::getSVIPValid() && !isMembership) plain.savingLabel = "use_coupon_svip_save_gold_lab";
  addRow(list, plain);
  for (const ptc::CouponEntity& coupon : item_.get_coupon())
    addRow(list, {withCoupon(item_, coupon), coupon.get_title(), coupon.get_time_str(), coupon.get_save_gold()});
  FocusManager::ChangeFocus(list->getItem(0));
  return true;
}

void DiscountCouponDialog::addRow(ListView* list, const Row& row) {
  constexpr Size size{984, 118};
  Tile* tile = add(list, Tile::create(), {0, 0, {}, size});
  ImageView* highlight = addNineSlice(tile, "game_queue_item_press.png", {0, 0, anchor::bottomLeft, size});
  tile->setLook([highlight](bool pressed) { highlight->setVisible(pressed); });
  addPicture(tile, "gamedetail_rank_line.png", {492, 0, anchor::bottom, {905, 2}});
  addText(tile, row.title, 36, {43, 84, anchor::left});
  addText(tile, row.validity, 30, {445, 35, anchor::left}, colors::grey);
  RichText* price = addAmount(tile, "", row.choice.get_less_gold(), 30, {43, 35, anchor::left});
  if (row.saving > 0) {
    price->append(RichText::text(tr(row.savingLabel), 30, colors::grey));
    price->append(RichText::text(std::to_string(row.saving), 30, colors::price));
    price->append(currencyPicture(Currency::gold));
    price->append(RichText::text(")", 30, colors::grey));
  }
  addText(tile, tr(buys_ ? "gameinfo_buy_lab" : "change_lab"), 36, {828, 59, anchor::left});
  addPicture(tile, "horizroll_arrow_right_icon.png", {918, 59, anchor::left});
  tile->addClickEventListener([this, choice = row.choice](Widget*) { choose(choice); });
}

void DiscountCouponDialog::choose(const ChargePoint& choice) {
  if (buys_) return BuyCheckPoint(choice);
  emit(events::update_buyvip_dialog_coupon, choice);
  dismiss();
}

void DiscountCouponDialog::BuyCheckPoint(const ChargePoint& item) {
  BuyChargePointUtils(item, this, Currency::gold, [this, item](const Purchase& purchase) {
    const RefPtr<Dialog> self(this);
    if (purchase.succeeded()) {
      if (!caller_) Director::getInstance().popScene();
      closeWithCaller();
      tellGameOfPurchase();
    } else if (purchase.refusal() == Refusal::balanceTooLow) {
      answerLowBalance(item);
    } else if (purchase.refusal() == Refusal::membershipOffered) {
      offerMembership(this, purchase.message, [this] {
        closeWithCaller();  // they would lie above the next screen
        screens::openBuyVip();
      });
    }
  });
}

void DiscountCouponDialog::answerLowBalance(const ChargePoint& item) {
  if (runningScreenKind() == ScreenKind::game) {
    closeWithCaller();
    GameBuyKCoinDialog(item);
  } else if (!UseChannelPay() && !IsTibrexo()) {
    closeWithCaller();
    screens::showNoEnoughMoney(PayPlace::orderPage, item, nullptr, true);
  } else {
    if (caller_) caller_->dismiss();
    askToRecharge(aboveAll(this), item.get_gold(), [this, item] { UseGoldBuyGame(item); });
  }
}

void DiscountCouponDialog::UseGoldBuyGame(const ChargePoint& item) {
  if (item.get_gold() <= MyUser::getGold()) return BuyCheckPoint(item);
  payOrRecharge(item, nullptr, false);
  dismiss();
}

void DiscountCouponDialog::closeWithCaller() {
  if (caller_) caller_->dismiss();
  dismiss();
}
