/*
 * Offers the skins of one ninja that can be bought, each in a column with its card and price. A
 * press on a card goes to offer, which asks for the payment in a second dialog and writes the
 * purchase into the caller's ninja. That ninja may be replaced while this dialog is open, so a
 * skin is remembered by its id and looked up again when it is needed. With no skin to sell, the
 * dialog closes itself as soon as it is entered.
 */
#include "ninja/collection/BuyNinjaSelectSkinDialog.h"

#include "Android/Toast.h"
#include "core/Analytics.h"
#include "core/text/NorvaLanguage.h"
#include "ninja/cards/BuyPlaygroudOrSubstituteDialog.h"
#include "ninja/cards/NinjaListItemLayout.h"
#include "ninja/cards/NinjaScreen.h"
#include "pay/Look.h"
#include "pay/Price.h"
#include "ui/Spending.h"
#include "ui/focus/FocusManager.h"

bool BuyNinjaSelectSkinDialog::init() {
  if (!Dialog::init()) return false;
  closeInDoubt(this);
  Layout* panel = addNinjaPanel(this, tr("my_ninja_buyskin_btn_title"));
  ListView* list = addSidewaysList(panel, {ninjaPanelMiddle, 600, anchor::top});
  const auto addSpacer = [list] { addNineSlice(list, "transparency_img.png", {0, 0, {}, {38, 300}}); };
  addSpacer();
  for (int skin = 0; skin < std::ssize(ninja_->get_skins()); ++skin) {
    if (!isForSale(ninja_->get_skins()[skin])) continue;
    Widget* card = addColumn(list, skin);
    if (++columns_ == 1) FocusManager::ChangeFocus(card);
  }
  addSpacer();
  // 76 is for the two spacers of 38. Three columns make 820; five would make 1316, so the list
  // stays at 1096 and scrolls.
  list->setContentSize(std::min(248.f * columns_ + 76, 1096.f), 400);
  addButton(panel, plainButton, tr("common_cancel"), {ninjaPanelMiddle, 49, anchor::bottom}, [this] { dismiss(); });
  return true;
}

// init has counted the columns by now. An empty dialog is hidden at once, while its dismissal is
// left to the scheduler so that it doesn't happen in the middle of entering.
void BuyNinjaSelectSkinDialog::onEnter() {
  Dialog::onEnter();
  if (columns_ > 0) return;
  PopToast(tr("ninja_not_buy_skin_tips"));
  setVisible(false);
  scheduleOnce("close", 0, [this](float) { dismiss(); });
}

Widget* BuyNinjaSelectSkinDialog::addColumn(ListView* list, int skin) {
  const ptc::chargepoint_entity& price = ninja_->get_skins()[skin].get_chargepoint();
  Layout* column = addLayout(list, {0, 0, {}, {248, 400}});
  auto* card = add(column, NinjaListItemLayout::create(true, false, game_), {124, 100, anchor::bottom});
  card->setData(*ninja_, skin);
  card->addClickEventListener([this, id = ninja_->get_skins()[skin].get_skin_id()](Widget*) { offer(id); });
  // Two lines have room below the card only when the price moves down.
  const int former = formerPrice(price.get_origin_gold(), price.get_gold());
  addAmount(column, "", price.get_gold(), 36, {124, former > 0 ? 10.f : 46.f, anchor::bottom});
  if (former > 0) addFormerPrice(column, former, {124, 60, anchor::bottom});
  return card;
}

void BuyNinjaSelectSkinDialog::offer(int id) {
  const auto skin = std::ranges::find(ninja_->get_skins(), id, &NinjaSkin::get_skin_id);
  // The ninja has been read anew: another device may have bought the skin.
  if (skin == ninja_->get_skins().end() || !isForSale(*skin)) return dismiss();
  auto* question = BuyPlaygroudOrSubstituteDialog::create(parentNode(), skin->get_chargepoint());
  question->setSuccessCallback([this, id, question] {
    NorvaAnalytics(121, sf("skin_id=%d", id));
    // Looks the skin up by id once more, as the list may have changed during the payment. A valid
    // time above zero is enough for isUsable.
    for (NinjaSkin& bought : ninja_->get_skins())
      if (bought.get_skin_id() == id) bought.set_valid_time(20);  // owned, until the service says for how long
    question->dismiss();
    dismiss();
  });
  question->setRefusedCallback([this] { dismiss(); });
  question->ownedBy(this)->show();
}
