/*
 * Lists the ways to pay for an offer: first without a coupon, then one row for each usable coupon.
 * A click goes to choose, which either buys at once or, if buys_ is false, only emits the choice
 * and closes. After a purchase attempt BuyCheckPoint closes the dialog and whatever has to close
 * with it.
 */
#include "pay/coupons/DiscountCouponDialog.h"

#include "core/Capped.h"
#include "core/Screens.h"
#include "core/events/Pay.h"
#include "core/text/NorvaLanguage.h"
#include "core/user/MyUser.h"
#include "pay/Buy.h"
#include "pay/Look.h"
#include "ui/FitWidth.h"
#include "ui/Spending.h"
#include "ui/controls/Tile.h"
#include "ui/dialog/DialogFrame.h"
#include "ui/focus/FocusManager.h"
#include "ui/focus/FocusSearch.h"

namespace {

/// One way to pay.
struct Row {
  int price;
  std::string title, validity;
  int saving;
  const char* savingLabel = "use_coupon_save_gold_lab";
};

class DisountCouponDialogItem : public Tile {
 public:
  DisountCouponDialogItem(Row row, bool buys) : row_(std::move(row)), buys_(buys) {}

  bool init() override {
    if (!Tile::init()) return false;
    constexpr Size size{984, 118};
    setContentSize(size);
    ImageView* highlight = addNineSlice(this, "game_queue_item_press.png", {0, 0, anchor::bottomLeft, size});
    setLook([highlight](bool pressed) { highlight->setVisible(pressed); });
    addPicture(this, "gamedetail_rank_line.png", {492, 0, anchor::bottom, {905, 2}});
    addText(this, row_.title, 36, {43, 84, anchor::left})->setOneLine(770);
    addText(this, row_.validity, 30, {445, 35, anchor::left}, colors::grey)->setOneLine(368);
    RichText* price = addAmount(this, "", row_.price, 30, {43, 35, anchor::left});
    // A saving of 0 or less leaves this part out. Only the closing bracket is added here, so the
    // label's text has to bring the opening one.
    if (row_.saving > 0)
      price->append({RichText::text(tr(row_.savingLabel), 30, colors::grey),
                     RichText::text(std::to_string(row_.saving), 30, colors::price), currencyPicture(Currency::gold),
                     RichText::text(")", 30, colors::grey)});
    // This follows the append because the whole line has to fit: from 43 it reaches 433 at most,
    // short of the validity text at 445.
    fitWidth(price, 390);
    addText(this, tr(buys_ ? "gameinfo_buy_lab" : "change_lab"), 36, {828, 59, anchor::left});
    addPicture(this, "horizroll_arrow_right_icon.png", {918, 59, anchor::left});
    return true;
  }

 private:
  const Row row_;
  const bool buys_;
};

}  // namespace

bool DiscountCouponDialog::init() {
  if (!Dialog::init()) return false;
  closeIfOutdated(this);
  Layout* panel =
      addFrame(this, {1149, 786}, tr(buys_ ? "card_tick_use_dialog_title" : "card_tick_change_dialog_title"), 685);
  const Place place{574.5, 65, anchor::bottom, {984, 576}};
  addNineSlice(panel, "advset_item_bk.png", place);
  ListView* list = add(panel, ListView::create(), place);
  // The choice is made when it is needed: each holds all coupons.
  const auto addRow = [this, list](const Row& row, const ptc::CouponEntity* coupon) {
    Widget* item = add(list, make<DisountCouponDialogItem>(row, buys_), {});
    item->addClickEventListener(
        [this, coupon](Widget*) { choose(coupon ? withCoupon(item_, *coupon) : withoutCoupon(item_)); });
  };

  const int type = item_.get_type();
  const bool isMembership = type == 6 || type == 10 || type == 11;
  Row plain{item_.get_gold(), tr("not_use_cart_tick_lab"), "",
            cappedDifference(item_.get_origin_gold(), item_.get_gold())};
  // The SVIP label is only for the row without a coupon, and not for types 6, 10 and 11; coupon
  // rows keep the default label.
  if (MyUser::getSVIPValid() && !isMembership) plain.savingLabel = "use_coupon_svip_save_gold_lab";
  addRow(plain, nullptr);
  for (const ptc::CouponEntity& coupon : item_.get_coupon())
    if (coupon.get_gold() >= 0)  // else the full price would be charged for it
      addRow({coupon.get_gold(), coupon.get_title(), coupon.get_time_str(), coupon.get_save_gold()}, &coupon);
  // The list is never empty here, since the row without a coupon is added unconditionally.
  FocusManager::ChangeFocus(list->getItem(0));
  return true;
}

void DiscountCouponDialog::choose(const ChargePoint& choice) {
  if (buys_) return BuyCheckPoint(choice);
  emit(events::update_buyvip_dialog_coupon, choice);
  dismiss();
}

void DiscountCouponDialog::BuyCheckPoint(const ChargePoint& offer) {
  const SoldAt place = runningScreenKind() == ScreenKind::game ? SoldAt::inGame : SoldAt::screen;
  BuyChargePointUtils(saleOf(offer, place), this, Currency::gold, [this](const Purchase& purchase) {
    // Removing the scene or dismissing the dialogs may drop the last other reference to this one,
    // whose members are still used afterwards.
    const RefPtr<Dialog> self(this);
    // The scene is looked up through the dialog's parents, so this has to come before dismiss.
    // After a failure the scene stays, while the dialog and its caller close all the same.
    if (purchase.succeeded() && !caller_)
      Director::getInstance().removeScene(GetParentWithType<NorvaVirtualScene>(this));
    if (caller_) caller_->dismiss();
    dismiss();
    if (purchase.succeeded()) tellGameOfPurchase();
  });
}
