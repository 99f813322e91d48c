/*
 * Shows an offer's price, type and name and buys it with gold once the user agrees. init() builds
 * the panel, and buy() starts the purchase and handles its result in a callback.
 * offerRechargeFor() stands apart from the dialog and leads to recharging.
 */
#include "ninja/cards/BuyPlaygroudOrSubstituteDialog.h"

#include "core/entries/Pay.h"
#include "core/text/NorvaLanguage.h"
#include "pay/Look.h"
#include "pay/LowBalance.h"
#include "ui/Spending.h"
#include "ui/dialog/DialogFrame.h"
#include "ui/focus/FocusManager.h"

bool BuyPlaygroudOrSubstituteDialog::init() {
  if (!Dialog::init()) return false;
  closeInDoubt(this);
  Layout* panel = addFrame(this, {809, 448});
  RichText* line =
      addAmount(panel, tr("ninja_buy_playgroud_dialog_lab1"), offer_.get_gold(), 36, {404.5, 290, anchor::bottom});
  line->append(RichText::text(tr("ninja_buy_lab"), 36));
  line->append(RichText::text(offer_.get_type_name(), 36));
  addText(panel, offer_.get_name(), 36, {404.5, 230, anchor::bottom})->setOneLine(740);
  // The focus starts on the cancel button, so a hasty confirmation buys nothing.
  FocusManager::ChangeFocus(
      addButton(panel, plainButton, tr("common_cancel"), {61, 56, anchor::bottomLeft}, [this] { dismiss(); }));
  addButton(panel, plainButton, tr("common_sure"), {455, 56, anchor::bottomLeft}, [this] { buy(); });
  return true;
}

void BuyPlaygroudOrSubstituteDialog::buy() {
  screens::BuyChargePointUtils(plainSaleOf(offer_, SoldAt::balance), parentNode(), Currency::gold,
                               [this, alive = aliveFlag()](const Purchase& result) {
                                 // The dialog may be gone when the result arrives; no member may
                                 // be touched before this check.
                                 if (!*alive) return;
                                 if (result.succeeded() && onSuccess_) onSuccess_();
                                 // Every refusal but Refusal::other leaves the dialog open.
                                 if (result.refusal() != Refusal::other) return;
                                 if (onRefused_) onRefused_();
                                 dismiss();
                               });
}

// Gives the answer to a purchase refused for too low a balance, without trying one.
void offerRechargeFor(const ptc::chargepoint_entity& offer) {
  answerRefusal(Refusal::balanceTooLow, "", plainSaleOf(offer, SoldAt::balance), Currency::gold);
}
