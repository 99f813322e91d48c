/*
 * Shows the play times that can be given to a friend and hands the chosen one to the callback;
 * nothing is bought here. The callback is looked up at the click, so it may be set after init().
 */
#include "pay/buy/BuyGameToFriendDialog.h"

#include "core/text/NorvaLanguage.h"
#include "pay/Look.h"
#include "pay/OfferPages.h"
#include "pay/buy/BuyChargePointItemLayout.h"
#include "ui/dialog/DialogFrame.h"
#include "ui/focus/FocusManager.h"

bool BuyGameToFriendDialog::init() {
  if (!Dialog::init()) return false;
  // The user's own name for the friend goes before the nickname.
  const std::string& name =
      receiver_.get_remark_name().empty() ? receiver_.get_nickname() : receiver_.get_remark_name();
  Layout* panel = addFrame(this, {1147, 786});
  addTitleBar(panel, tr("gift_game_time_lab"), 685, 40);
  addText(panel, sf(tr("gift_to_user_tips"), name), 40, {573.5, 579, anchor::bottom})->setOneLine(1060);
  addBalance(panel, tr("blance_lab"), 36, {573.5, 504, anchor::bottom});
  addRateLine(panel, {573.5, 64, anchor::bottom});

  std::vector<Widget*> cells;
  // Offers without a gold price get no cell. The cell and the callback both use asGift(), so what
  // is shown is also what is handed on.
  for (const ChargePoint& offer : offers_)
    if (offer.get_gold() > 0)
      cells.push_back(makeOfferCell(340, asGift(offer), Currency::gold, [this, gift = asGift(offer)] {
        if (onChoice_) onChoice_(gift);
        dismiss();
      }));
  addOfferRow(panel, cells, 1059, {573.5, 84, anchor::bottom});
  if (!cells.empty()) FocusManager::ChangeFocus(offerIn(cells.front()));
  return true;
}
