/*
 * Builds the dialog that sells tokens and fills in what is sold. init lays out both offers with
 * their buttons hidden; offer then reveals those that can be bought, and shows the dialog only
 * after that.
 */
#include "lobby/join/BuyTokenDialog.h"

#include "Android/Toast.h"
#include "core/Sale.h"
#include "core/text/NorvaLanguage.h"
#include "ui/Spending.h"
#include "ui/dialog/DialogFrame.h"
#include "ui/focus/FocusManager.h"

void BuyTokenDialog::offer(Node* parent, const ptc::chargepoint_entity& one, const ptc::chargepoint_entity& ten,
                           Buy buy) {
  // An offer for 0 gold still counts as sold; one without a valid id or with a negative price
  // doesn't.
  const auto isSold = [](const ptc::chargepoint_entity& offer) { return idToBuy(offer) > 0 && offer.get_gold() >= 0; };
  if (!isSold(one) && !isSold(ten)) return PopToast(tr("gameshop_list_empty_tips"));
  BuyTokenDialog* dialog = create(parent);
  const auto buying = [&](const ptc::chargepoint_entity& offer, int tokens) {
    // The inner closure copies everything, because the click comes after this function has
    // returned.
    return [=] {
      buy(offer, tokens);
      dialog->dismiss();
    };
  };
  if (isSold(one)) dialog->addBuyOneTokenClickCallback(buying(one, 1), one);
  if (isSold(ten)) dialog->addBuyTenTokenClickCallback(buying(ten, 10), ten);
  dialog->show();
}

bool BuyTokenDialog::init() {
  if (!Dialog::init()) return false;
  closeIfOutdated(this);
  Layout* panel = addFrame(this, {809, 448});
  addText(panel, tr("specialninja_buy_token_dialog_message"), 36, {404.5, 389, anchor::top, {670, 158}});
  one_ = Offer::addTo(panel, tr("spanspec_buy_one_token_lab"), 61);
  ten_ = Offer::addTo(panel, tr("spanspec_buy_ten_token_lab"), 459);
  return true;
}

BuyTokenDialog::Offer BuyTokenDialog::Offer::addTo(Node* panel, const std::string& title, float left) {
  // The texts centre on this: 212.5 for the left offer at 61, 610.5 for the right one at 459.
  const float middle = left + 151.5f;
  const Offer offer{
      addButton(panel, {"button_normal.png", "button_select.png", "button_disenable.png"}, title,
                {left, 36, anchor::bottomLeft}),
      add(panel, RichText::create(), {middle, 188, anchor::bottom}),
      addText(panel, "", 26, {middle, 155, anchor::bottom}, colors::grey),
      addLayout(panel, {middle, 168, anchor::center}),
  };
  offer.strike->setBackgroundColor(colors::grey);
  offer.button->setVisible(false);
  return offer;
}

void BuyTokenDialog::Offer::show(OnClick onClick, const ptc::chargepoint_entity& offer) const {
  button->addClickEventListener(onClick);
  button->setVisible(true);
  // The offer shown last takes the focus, so with both sold it rests on the ten tokens.
  FocusManager::ChangeFocus(button);
  price->clear();
  price->append(RichText::text(std::to_string(offer.get_gold()), 34, {249, 228, 61, 255}));
  price->append(RichText::picture("image/norva_kcoin.png"));

  // At 80 gold instead of 100 the 100 appears struck through; with equal prices neither it nor the
  // line shows.
  const bool isReduced = offer.get_origin_gold() > offer.get_gold();
  listPrice->setString(std::to_string(offer.get_origin_gold()));
  listPrice->setVisible(isReduced);
  // The line is measured after the text is set, as its width follows the digits.
  strike->setContentSize(listPrice->getContentSize().width + 10, 2);
  strike->setVisible(isReduced);
}
