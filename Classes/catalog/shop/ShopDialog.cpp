/*
 * Offers a head frame for gold, shown on the user's own avatar, and buys it at a press of the
 * button that has the focus. The purchase gets copies of the goods and the choice, so nothing in
 * its callback depends on the dialog, which closes at once.
 */
#include "catalog/shop/ShopDialog.h"

#include "account/AccountRequests.h"
#include "catalog/shop/ShopPurchase.h"
#include "core/events/Catalog.h"
#include "core/text/NorvaLanguage.h"
#include "core/user/MyUser.h"
#include "ui/Spending.h"
#include "ui/controls/CheckBoxItem.h"
#include "ui/dialog/DialogFrame.h"
#include "ui/focus/FocusManager.h"
#include "ui/player/Avatar.h"

bool ShopDialog::init() {
  if (!Dialog::init()) return false;
  closeIfOutdated(this);
  const ptc::GoodsInfo& frame = goods_.get_goods_info();
  Layout* panel = addFrame(this, {1100, 738}, tr("gameshop_head_tips"), 630);
  add(panel, Avatar::create(159, 183), {550, 492, anchor::center})
      ->show(Membership::none, MyUser::getAvatar(), frame.get_image());
  addText(panel, offerText(frame.get_name(), goods_), 36, {550, 303})->setMaxLineWidth(980);
  // Ticked from the start. The sure button reads the box when it is pressed, so a later change by
  // the user counts.
  CheckBoxItem* use = add(panel, CheckBoxItem::create(tr("gameshop_buy_tips")), {550, 50, anchor::bottom});
  use->setCheck(true, false);
  addButton(panel, plainButton, tr("common_cancel"), {385, 175}, [this] { dismiss(); });
  FocusManager::ChangeFocus(
      addButton(panel, plainButton, tr("common_sure"), {708, 175}, [this, use] { buy(use->isCheck()); }));
  return true;
}

void ShopDialog::buy(bool use) {
  // Captures no `this`: the answer may come after dismiss().
  buyGoods(parentNode(), goods_, [screen = parentNode(), goods = goods_, use] {
    emit(events::updata_title_status, goods);
    if (use) wearTitle(screen, goods.get_goods_info().get_id(), goods.get_goods_info().get_image());
  });
  dismiss();
}
