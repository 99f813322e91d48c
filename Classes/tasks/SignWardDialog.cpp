/*
 * Lists coupons just gained and lets the user spend them from the dialog. A click goes through use
 * to followCoupon, which may open a screen or come back to ShowExchangeDialog; once the user
 * agrees there, ExchangeByCardTick sends the request. These steps pass references to coupons held
 * in gained_, so a status changed after the exchange is what the next click finds.
 */
#include "tasks/SignWardDialog.h"

#include "Android/Toast.h"
#include "core/entries/Pay.h"
#include "core/screen/AdChecks.h"
#include "core/text/NorvaLanguage.h"
#include "tasks/CouponWays.h"
#include "ui/dialog/DialogFrame.h"
#include "ui/dialog/DialogMessage.h"
#include "ui/focus/FocusManager.h"
#include "ui/picture/AnyImageView.h"

bool SignWardDialog::init() {
  if (!Dialog::init()) return false;
  Layout* panel = addFrame(this, {1149, 786}, gained_.get_title());
  addText(panel, gained_.get_desc(), 36, {574.5, 616, anchor::bottom})->setOneLine(1050);
  auto* list = add(panel, ListView::create(), {574.5, 600, anchor::top, {951, 429}});
  list->setScrollBarEnabled(false);
  list->setItemsMargin(15);
  // By reference, as the click handlers outlive this loop and must reach the coupon in gained_
  // rather than a copy. The list must not be changed while the rows exist.
  for (Coupon& coupon : gained_.get_coupon()) {
    auto* row = make<SignWardDialogItemLayout>();
    row->setData(coupon);
    row->addClickEventListener([&](Widget*) { use(coupon); });
    list->pushBackItem(row);
  }
  FocusManager::ChangeFocus(
      addButton(panel, smallTitleButton, tr("common_sure"), {345, 42, anchor::bottom}, [this] { dismiss(); }));
  addButton(panel, smallTitleButton, tr("see_option_lab"), {779, 42, anchor::bottom}, [this] {
    screens::openCoupons();
    dismiss();
  });
  return true;
}

void SignWardDialog::use(Coupon& coupon) {
  const auto explain = [this] {
    tellUser(aboveAll(), tr("coupon_use_tips1"));
    dismiss();
  };
  // followCoupon calls these functions before it returns or not at all, so capturing by reference
  // is enough.
  followCoupon(
      this, coupon, [&] { ShowExchangeDialog(coupon); }, explain);
}

void SignWardDialog::ShowExchangeDialog(Coupon& coupon) {
  const auto exchange = [&, this] {
    ExchangeByCardTick(coupon);
    // Follows as soon as the request is handed over, without waiting for the reply, and only for a
    // coupon that is exchanged for a game.
    if (coupon.get_sub_type() == COUPON_FOR_GAME) CheckSpotAd("use_coupon");
  };
  askUser(aboveAll(this), sf(tr("use_card_dialog_tips"), coupon.get_title()),
          {{tr("common_cancel")}, {tr("use_lab"), exchange, true}});
}

void SignWardDialog::ExchangeByCardTick(Coupon& coupon) {
  ptc::UseCouponExchangetGame request;
  request.set_user_coupon_id(coupon.get_user_coupon_id());
  // The game is sent only if the coupon names one with a positive id; otherwise the field stays
  // unset.
  if (!coupon.get_games().empty() && coupon.get_games().front() > 0) request.set_game_id(coupon.get_games().front());
  // The request isn't bound to this dialog, so the reply may come after it is gone. The toast
  // appears either way, but the coupon is touched only while the dialog lives, since it belongs to
  // it.
  exchangeCoupon(request, [&coupon, alive = aliveFlag()] {
    PopToast(tr("exchanget_success_tips"));
    if (*alive) coupon.set_coupon_status(1);  // used
  });
}

// Adds new children at each call, so it is meant to be called once for a row.
void SignWardDialogItemLayout::setData(const ptc::CardTickEntity& coupon) {
  setContentSize(Size{951, 154});
  setSwallowTouches(true);
  ImageView* ground = addNineSlice(this, "image/gamelist_item_normal.png", {0, 0, anchor::bottomLeft, {951, 154}},
                                   Rect(36, 36, 25, 25));
  add(this, AnyImageView::create(), {5, 5, anchor::bottomLeft, {211, 144}})->setImageURL(coupon.get_pic());
  addText(this, coupon.get_title(), 34, {246, 100, anchor::left})->setOneLine(690);
  addText(this, coupon.get_desc(), 30, {246, 48, anchor::left})->setOneLine(690);
  setLook(pictures(ground, "image/gamelist_item_normal.png", "image/gamelist_item_select.png"));
}
