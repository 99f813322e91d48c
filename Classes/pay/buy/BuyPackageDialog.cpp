/*
 * Shows a pack's offers side by side, sells the clicked one for gold, or passes the whole list on
 * as a gift. The dialog closes after either.
 */
#include "pay/buy/BuyPackageDialog.h"

#include "core/entries/Social.h"
#include "core/text/NorvaLanguage.h"
#include "pay/Buy.h"
#include "pay/Look.h"
#include "pay/OfferPages.h"
#include "pay/buy/BuyChargePointItemLayout.h"
#include "ui/Spending.h"
#include "ui/dialog/DialogFrame.h"
#include "ui/focus/FocusManager.h"

bool BuyPackageDialog::init() {
  if (!Dialog::init()) return false;
  // Offers and discount are fixed at construction, so the dialog cannot take over new prices and
  // has to close instead.
  closeIfOutdated(this);
  Layout* panel = addFrame(this, {1147, 784});
  addTitleBar(panel, tr("pack_buypackage_btn_title"), 684, 40);
  addBalance(panel, tr("blance_lab"), 32, {573.5, 578, anchor::bottom});
  // The line moves left of the centre to leave room for the gift button on the right.
  addRateLine(panel, {giftAllowed_ ? 460.f : 573.5f, 77, anchor::bottom});
  if (discount_ != 0) addDiscountLine(panel);

  std::vector<Widget*> cells;
  for (const ChargePoint& offer : offers_)
    cells.push_back(makeOfferCell(353, offer, Currency::gold, [this, offer] { buy(offer); }));
  addOfferRow(panel, cells, 1059, {573.5, 25, anchor::bottom});
  if (!cells.empty()) FocusManager::ChangeFocus(offerIn(cells.front()));

  if (giftAllowed_)
    addButton(panel, giftButton, "", {1093, 98, anchor::right}, [this] {
      screens::giveToFriend(offers_, false);
      dismiss();
    });
  return true;
}

void BuyPackageDialog::addDiscountLine(Layout* panel) const {
  const Rect before = addText(panel, tr("pack_favorable_tips1"), 36, {470, 478})->getBoundingBox();
  const Rect badge =
      addNineSlice(panel, "favorable_bk.png", {before.right() + 12, 478, anchor::left, {123, 47}}, Rect{4, 4, 119, 43})
          ->getBoundingBox();
  addText(panel, discountText(discount_), 29, {badge.center().x, 478}, colors::discount);
  addText(panel, tr("pack_favorable_tips2"), 36, {badge.right() + 12, 478, anchor::left});
}

// The result is not examined: a refusal that reaches the callback closes the dialog as well.
void BuyPackageDialog::buy(const ChargePoint& offer) {
  BuyChargePointUtils(saleOf(offer), this, Currency::gold, [this](const Purchase&) { dismiss(); });
}
