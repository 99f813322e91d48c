/*
 * Asks the user to confirm a gift and its price in gold, then hands item and friend to the
 * callback, which does the buying.
 */
#include "pay/buy/GiftSaveToFriendDialog.h"

#include "core/text/NorvaLanguage.h"
#include "core/text/Texts.h"
#include "pay/Look.h"
#include "ui/dialog/DialogFrame.h"
#include "ui/focus/FocusManager.h"

bool GiftSaveToFriendDialog::init() {
  if (!Dialog::init()) return false;
  Layout* panel = addFrame(this, {809, 448});
  // Both names are cut to a limit of 12 so that the sentence keeps to its box.
  addAmount(panel,
            sf(tr("gift_save_to_user_tips1"), CutStringWithEnd(receiver_.get_nickname(), 12),
               CutStringWithEnd(item_.get_name(), 12)),
            item_.get_gold(), 36, {404.5, 310, anchor::center, {619, 107}})
      ->setHorizontalAlignment(HorizontalAlignment::center);
  addBalance(panel, tr("game_menu_buy_svip_mymoney"), 36, {404.5, 236, anchor::top});
  addButton(panel, plainButton, tr("common_cancel"), {61, 56, anchor::bottomLeft}, [this] { dismiss(); });
  FocusManager::ChangeFocus(
      addButton(panel, plainButton, tr("gameinfo_buy_lab"), {455, 56, anchor::bottomLeft}, [this] {
        // The callback receives references to members of this dialog, so it runs before dismiss().
        // Without a callback the button only closes.
        if (buy_) buy_(item_, receiver_);
        dismiss();
      }));
  return true;
}
