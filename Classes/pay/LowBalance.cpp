/*
 * Decides what the user is offered when a purchase is refused or the gold doesn't reach: gold in
 * place of coins, tasks, a membership or a recharge. answerRefusal picks by refusal, currency and
 * place of sale. A lack of gold goes on to BlanceLess, which shows a dialog of its own or leaves
 * it to askToRecharge. From there openRechargeFor chooses the recharge screen, with
 * leaveGameAndRecharge in between while a game runs. The sale is copied into the callbacks, as
 * they run after these functions have returned.
 */
#include "pay/LowBalance.h"

#include "Android/Apps.h"
#include "core/Capped.h"
#include "core/NumberedActions.h"
#include "core/Utils.h"
#include "core/entries/Pay.h"
#include "core/entries/Tasks.h"
#include "core/events/Pay.h"
#include "core/events/Stream.h"
#include "core/text/NorvaLanguage.h"
#include "core/user/Balance.h"
#include "core/user/MyUser.h"
#include "pay/Buy.h"
#include "pay/recharge/GameNoEnoughMoneyDialog.h"
#include "pay/recharge/RechargeScene.h"
#include "ui/ServerRequest.h"
#include "ui/WhenShown.h"
#include "ui/focus/PressRules.h"

namespace {

constexpr float readingSeconds = 12;  // a login that ends meanwhile tells nobody

/// The questions are the client's own: the row or dialog that sold has often gone by then.
void ask(const std::string& question, const std::vector<Choice>& choices) {
  askUser(aboveAll(), question, choices);
}

bool gameRuns() {
  return runningScreenKind() == ScreenKind::game;
}

void offerGoldInstead(const Sale& sale, OnPurchase onDone) {
  AnalyticsEvent("BuyGameCoinLessUsingGoldWithGameScene");
  const auto buy = [=] { buyWithGold(sale, nullptr, onDone); };
  ask(sf(tr("buycheckpoint_coinless_use_gold_tips"), sale.gold) + couponNote(sale),
      {{tr("common_cancel")}, {tr("buy_by_gold_lab"), buy}});
  noteUnaskedOffer();  // an answer has brought it
}

void offerTasks() {
  ask(tr("coin_less_tips"), {{tr("common_cancel")}, {tr("to_task_lab"), [] { screens::openTasks(0); }, true}});
}

void openMemberships(const Sale& sale) {
  sale.at == SoldAt::inGame ? screens::showGameBuySVIP(sale.svipOnly) : screens::openBuyVip();
}

void offerForCoins(const Sale& sale) {
  const std::string reason = tr("game_menu_buy_game_needsvip");
  const Choice buy{tr("game_menu_move_game_buy_vip"), [sale] { openMemberships(sale); }};
  if (sale.at == SoldAt::inGame)
    ask(reason, {{tr("common_cancel")}, buy});
  else
    offerMembership(aboveAll(), reason, buy);
}

}  // namespace

void answerRefusal(Refusal refusal, const std::string& message, const Sale& sale, Currency currency,
                   OnPurchase onDone) {
  switch (refusal) {
    case Refusal::none:
      return;
    case Refusal::balanceTooLow:
      // In a game, gold can stand in if the sale has a gold price, or a coupon even where that
      // price is 0. With neither, or outside the game, the tasks are what is left to offer.
      if (currency == Currency::coin)
        return sale.at == SoldAt::inGame && (sale.gold > 0 || sale.coupon > 0) ? offerGoldInstead(sale, onDone)
                                                                               : offerTasks();
      if (sale.at == SoldAt::payment) return;
      // A known balance below the price agrees with the refusal. Otherwise it contradicts it: with
      // 500 known and a price of 300 the figure must be read again first. The result of the
      // reading isn't looked at, so BlanceLess follows a failure as well.
      if (MyUser::getGold() < sale.gold) return BlanceLess(sale);
      return readBalance([sale, done = serverRequest::wait(topScreen(), nullptr, readingSeconds)](bool) {
        done();
        BlanceLess(sale);
      });
    case Refusal::coinsNeedMembership:
      if (currency == Currency::gold) return;
      AnalyticsEvent("NotVipBuyGameWithCoin");
      return offerForCoins(sale);
    case Refusal::membershipOffered:
      if (sale.at != SoldAt::inGame && !hasMembershipScreens()) return ask(message, {});
      return ask(message,
                 {{tr("giveup_buy_lab")}, {tr("buyvip_scene_title"), [sale] { openMemberships(sale); }, true}});
    case Refusal::other:
      // The price that shows may hold no more: its coupon was spent elsewhere, or has expired.
      return emit(events::UPDATE_BUYGAMESCENE_INFO);
  }
}

void BlanceLess(const Sale& sale) {
  const bool inGame = sale.at == SoldAt::inGame || gameRuns();
  if (inGame) AnalyticsEvent("BuyGameGoldLessWithGameScene");
  if (sale.at == SoldAt::balance || moneyWay() != MoneyWay::own) return askToRecharge(sale);
  GameNoEnoughMoneyDialog::create(inGame ? PayPlace::inGame : PayPlace::orderPage, sale)->show();
}

void askToRecharge(const Sale& sale) {
  // The balance is kept from before the reading below. When the user agrees, it is compared with
  // the gold of that moment: 320 both times means still short, while 320 and then 900 opens the
  // recharge screen with goldFirst.
  const int balance = MyUser::getGold(), missing = cappedDifference(sale.gold, balance);
  readBalance([](bool) {});  // there may be more by now, and the lobby out of reach
  const auto open = [=] {
    if (sale.at == SoldAt::balance) return screens::openRecharge();
    openRechargeFor(sale, MyUser::getGold() == balance);
  };
  if (gameRuns()) {
    leaveGameAndRecharge(aboveAll(), open);
    return noteUnaskedOffer();  // one press ends the game, and an answer may have brought it
  }
  ask(missing > 0 ? sf(tr("buyvip_blance_tips"), missing) : tr("blance_to_recharge_tips"),
      {{tr("common_cancel")}, {tr("recharge_lab"), open, true}});
}

void openRechargeFor(const Sale& sale, bool isShort) {
  const bool isGift = sale.receiver > 0;  // which that screen would buy for the user
  if (isGift || moneyWay() == MoneyWay::goldFirst)
    screens::openRecharge();
  else
    openScreen<RechargeScene>(PAYTYPE_ALIPAY, isShort ? GoldMethod::rest : GoldMethod::goldFirst, sale);
}

void leaveGameAndRecharge(DialogPlace place, std::function<void()> open, std::function<void()> then) {
  // Asks again whether a game runs, since it may have ended while the question was open. In a game
  // `open` is handed on with the event, so `then` must not count on the screen being there.
  const auto leave = [open, then] {
    gameRuns() ? emit(events::GAMESCENE_TO_RECHARGE, open) : open();
    if (then) then();
  };
  if (!gameRuns()) return leave();
  askUser(place, tr("game_menu_chongzhi_tips_third_channel"), {{tr("common_cancel")}, {tr("common_sure"), leave}});
}
