/*
 * Carries a purchase on the buy-game screen from the press to its consequences. BuyCheckPoint()
 * starts it and, on success, has the screen's data refreshed; a refusal goes to answerRefusal().
 * Too low a balance leads to a recharge or, for coins, to an offer to pay with gold instead. Both
 * can come back through UseGoldBuyGame(), which checks the gold balance anew.
 */
#include "pay/buy/BuyGameSceneItemBase.h"

#include "core/Utils.h"
#include "core/entries/Catalog.h"
#include "core/entries/Pay.h"
#include "core/events/Pay.h"
#include "core/text/NorvaLanguage.h"
#include "core/user/MyUser.h"
#include "pay/Buy.h"
#include "pay/Look.h"
#include "pay/LowBalance.h"

// A balance equal to the price is enough. The check only chooses the way: the purchase itself can
// still be refused as balanceTooLow, and answerRefusal() deals with that.
void BuyGameSceneItemBase::UseGoldBuyGame(const ChargePoint& item) {
  if (MyUser::getGold() >= item.get_gold())
    BuyCheckPoint(item, Currency::gold);
  else
    payOrRecharge(item, currentScreen(), false);
}

void BuyGameSceneItemBase::BuyCheckPoint(const ChargePoint& item, Currency currency) {
  // The item is captured by value, so the answer does not depend on the caller's reference.
  BuyChargePointUtils(item, this, currency, [=, this](const Purchase& purchase) {
    if (!purchase.succeeded()) return answerRefusal(purchase, item, currency);
    screens::forgetMyGames();
    emit(events::UPDATE_BUYGAMESCENE_INFO);
  });
}

void BuyGameSceneItemBase::answerRefusal(const Purchase& purchase, const ChargePoint& item, Currency currency) {
  if (purchase.refusal() == Refusal::balanceTooLow) answerLowBalance(item, currency);
  if (purchase.refusal() == Refusal::membershipOffered) offerMembership(currentScreen(), purchase.message);
  // The price that shows may hold no more: its coupon was spent elsewhere, or has expired.
  if (purchase.refusal() == Refusal::other) emit(events::UPDATE_BUYGAMESCENE_INFO);
}

// Where none of the three client checks holds, only a lack of gold gets an answer here, the page
// for missing money. Elsewhere a lack of gold asks for a recharge and a lack of coins offers gold.
void BuyGameSceneItemBase::answerLowBalance(const ChargePoint& item, Currency currency) {
  const ChargePoint priced = asPriced(item);
  if (!UseChannelPay() && !IsTibrexo() && !IsEnglishClient()) {
    if (currency == Currency::gold) screens::showNoEnoughMoney(PayPlace::orderPage, item, currentScreen(), false);
  } else if (currency == Currency::gold) {
    askToRecharge(aboveAll(this), priced.get_gold(), [this, priced] { UseGoldBuyGame(priced); });
  } else {
    askUser(aboveAll(this), tr("coin_less_tips"),
            {{tr("common_cancel")}, {tr("to_task_lab"), [this, priced] { offerGoldInstead(priced); }, true}});
  }
}

void BuyGameSceneItemBase::offerGoldInstead(const ChargePoint& priced) {
  // The dialog opens with an empty message; price and balance are added to its container
  // afterwards, as the balance line includes a currency picture.
  const DialogMessage* question =
      askUser({currentScreen(), this}, "",
              {{tr("common_cancel")}, {tr("buy_by_gold_lab"), [this, priced] { UseGoldBuyGame(priced); }, true}});
  Layout* panel = question->getContainer();
  addText(panel, sf(tr("buycheckpoint_coinless_use_gold_tips"), priced.get_gold()), 36,
          {50, 251, anchor::bottomLeft, {756, 215}});
  auto* balance = add(panel, RichText::create(), {428, 221, anchor::bottom});
  balance->append(RichText::text(sf(tr("goldblance_less_lab"), MyUser::getGold()), 36));
  balance->append(currencyPicture(Currency::gold));
}
