/*
 * Sells play time from within a game: GameBuyDialog() opens the choice and buy() carries it out.
 * Gold goes straight to buyWithGold(), coins first pass a check of the balance, and all ways share
 * one completion handler.
 */
#include "pay/buy/GameBuyDialog.h"

#include "Android/Apps.h"
#include "core/Analytics.h"
#include "core/text/NorvaLanguage.h"
#include "core/user/MyUser.h"
#include "pay/Buy.h"
#include "pay/LowBalance.h"
#include "pay/buy/BuyGameDialog.h"
#include "ui/focus/PressRules.h"

static void buy(Sale sale, Currency currency, bool svipOnly) {
  constexpr int choiceAction = 75;
  const bool gold = currency == Currency::gold;
  AnalyticsEvent(gold ? "UsingGoldBuyGameWithGameScene" : "UsingCoinBuyGameWithGameScene");
  NorvaAnalytics(choiceAction, sf("%s-%s", gold ? "Gold" : "Coin", periodOf(sale)));
  // The event goes by the currency of the purchase, not by the one first chosen, since the two may
  // differ after a lack of coins.
  const auto onDone = [](const Purchase& purchase) {
    if (!purchase.succeeded()) return;
    tellGameOfPurchase();
    AnalyticsEvent(purchase.currency == Currency::gold ? "BuyGameUsingGoldSuccessWithGameScene"
                                                       : "BuyGameUsingCoinSuccessWithGameScene");
  };
  if (gold) return buyWithGold(sale, nullptr, onDone);
  sale.svipOnly = svipOnly;
  if (MyUser::getCoin() >= sale.coin) return BuyChargePointUtils(sale, nullptr, currency, onDone);
  AnalyticsEvent("BuyGameCoinLessWithGameScene");
  // A lack of coins known beforehand is answered like a refusal, without trying the purchase.
  // onDone goes along so that a purchase that follows is reported too.
  answerRefusal(Refusal::balanceTooLow, "", sale, currency, onDone);
}

void GameBuyDialog(const ChargePoints& offers, bool svipOnly, bool giftAllowed, bool fluxerTitle) {
  const auto onChoice = [svipOnly](const Sale& sale, Currency currency) { buy(sale, currency, svipOnly); };
  BuyGameDialog* dialog = BuyGameDialog::create(nullptr, offers, onChoice, giftAllowed, fluxerTitle);
  AnalyticsEvent("BuyGameWithInGameEnter");
  dialog->show();
  noteNewPrices();  // one tap buys, and an answer may have brought it
}
