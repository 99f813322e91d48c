#include "pay/buy/GameBuyDialog.h"

#include "Android/Apps.h"
#include "core/Analytics.h"
#include "core/entries/Pay.h"
#include "core/text/NorvaLanguage.h"
#include "core/user/MyUser.h"
#include "pay/Buy.h"
#include "pay/LowBalance.h"
#include "pay/buy/BuyGameDialog.h"

namespace {

std::function<void()> membershipDialog(bool svipOnly) {
  return [svipOnly] { screens::showGameBuySVIP(svipOnly); };
}

void buyWithGold(const ChargePoint& item) {
  BuyChargePointUtils(item, nullptr, Currency::gold, [item](const Purchase& purchase) {
    if (purchase.succeeded()) {
      tellGameOfPurchase();
      AnalyticsEvent("BuyGameUsingGoldSuccessWithGameScene");
    } else if (purchase.refusal() == Refusal::balanceTooLow) {
      GameBuyKCoinDialog(item);
    } else if (purchase.refusal() == Refusal::membershipOffered) {
      offerMembership(aboveAll(), purchase.message, membershipDialog(false));
    }
  });
}

void offerGoldInstead(const ChargePoint& item) {
  askUser(aboveAll(), tr("game_menu_move_game_no_yun_money"),
          {{tr("common_cancel")}, {tr("common_sure"), [item] { buyWithGold(item); }}});
  AnalyticsEvent("BuyGameCoinLessUsingGoldWithGameScene");
}

void buyWithCoins(const ChargePoint& item, bool isVipGame) {
  BuyChargePointUtils(item, nullptr, Currency::coin, [=](const Purchase& purchase) {
    switch (purchase.refusal()) {
      case Refusal::none:
        tellGameOfPurchase();
        return AnalyticsEvent("BuyGameUsingCoinSuccessWithGameScene");
      case Refusal::balanceTooLow:
        return offerGoldInstead(item);
      case Refusal::coinsNeedMembership:
        AnalyticsEvent("NotVipBuyGameWithCoin");
        askUser(aboveAll(), tr("game_menu_buy_game_needsvip"),
                {{tr("common_cancel")}, {tr("game_menu_move_game_buy_vip"), membershipDialog(isVipGame)}});
        return;
      case Refusal::membershipOffered:
        offerMembership(aboveAll(), purchase.message, membershipDialog(isVipGame));
        return;
      case Refusal::other:
        return;
    }
  });
}

void buy(const ChargePoint& item, Currency currency, bool isVipGame) {
  constexpr int choiceAction = 75, day = 86400;
  const bool gold = currency == Currency::gold;
  const int time = item.get_deadline_time_increase();
  AnalyticsEvent(gold ? "UsingGoldBuyGameWithGameScene" : "UsingCoinBuyGameWithGameScene");
  NorvaAnalytics(choiceAction, sf("%s-%s", gold ? "Gold" : "Coin",
                                  time == 31 * day  ? "Month"
                                  : time == 7 * day ? "Week"
                                                    : "Day"));
  if (gold) return MyUser::getGold() < item.get_gold() ? GameBuyKCoinDialog(item) : buyWithGold(item);
  if (MyUser::getCoin() >= item.get_coin()) return buyWithCoins(item, isVipGame);
  AnalyticsEvent("BuyGameCoinLessWithGameScene");
  offerGoldInstead(item);
}

}  // namespace

void GameBuyDialog(const ChargePoints& offers, bool isVipGame, bool giftAllowed, bool fluxerTitle) {
  const auto onChoice = [isVipGame](const ChargePoint& item, Currency currency) { buy(item, currency, isVipGame); };
  BuyGameDialog* dialog = BuyGameDialog::create(nullptr, offers, onChoice, giftAllowed, fluxerTitle);
  AnalyticsEvent("BuyGameWithInGameEnter");
  dialog->show();
}
