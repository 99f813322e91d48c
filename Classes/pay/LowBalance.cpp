#include "pay/LowBalance.h"

#include "Android/Apps.h"
#include "core/Capped.h"
#include "core/Global.h"
#include "core/NumberedActions.h"
#include "core/Utils.h"
#include "core/entries/Pay.h"
#include "core/events/Stream.h"
#include "core/text/NorvaLanguage.h"
#include "core/user/MyUser.h"
#include "pay/recharge/RechargeScene.h"

namespace {
bool canPayOffersWithMoney() {
  return !UseChannelPay() && !ToRechargeNotChargePoint();
}
}  // namespace

void BlanceLess(const ChargePoint& item) {
  if (canPayOffersWithMoney())
    screens::showNoEnoughMoney(PayPlace::orderPage, item, nullptr, true);
  else
    askToRecharge(aboveAll(), item.get_gold(), [item] { openRechargeFor(item); });
}

void GameBuyKCoinDialog(const ChargePoint& item) {
  AnalyticsEvent("BuyGameGoldLessWithGameScene");
  if (canPayOffersWithMoney())
    screens::showNoEnoughMoney(PayPlace::inGame, item, nullptr, true);
  else
    askToLeaveGameAndRecharge(aboveAll(), [item] { openRechargeFor(item); });
}

void BlanceLessToRechargeBuy(const ChargePoint&) {
  screens::openRecharge();
}

void payOrRecharge(const ChargePoint& item, Node* parent, bool useBalance) {
  if (canPayOffersWithMoney())
    screens::showNoEnoughMoney(PayPlace::orderPage, item, parent, useBalance);
  else
    openRechargeFor(item);
}

void openRechargeFor(const ChargePoint& item) {
  const bool isGift = item.get_to_account_id() > 0;  // which that screen would buy for the user
  if (isGift || ToRechargeNotChargePoint() || Global::getChannelName().find("kelmorastudin") != std::string::npos)
    screens::openRecharge();
  else
    openScreen<RechargeScene>(PAYTYPE_ALIPAY, GoldMethod::goldFirst, item);
}

DialogMessage* askToRecharge(DialogPlace place, int price, std::function<void()> recharge) {
  return askUser(place, sf(tr("buyvip_blance_tips"), cappedDifference(price, MyUser::getGold())),
                 {{tr("common_cancel")}, {tr("recharge_lab"), std::move(recharge), true}});
}

void offerRecharge(DialogPlace place, std::function<void()> recharge) {
  askUser(place, tr("blance_to_recharge_tips"),
          {{tr("common_cancel")}, {tr("recharge_lab"), std::move(recharge), true}});
}

void askToLeaveGameAndRecharge(DialogPlace place, std::function<void()> open, std::function<void()> then) {
  const auto leave = [open, then] {
    emit(events::GAMESCENE_TO_RECHARGE, open);
    if (then) then();
  };
  askUser(place, tr("game_menu_chongzhi_tips_third_channel"), {{tr("common_cancel")}, {tr("common_sure"), leave}});
}

DialogMessage* offerMembership(DialogPlace place, const std::string& message, std::function<void()> open) {
  if (!open) open = [] { screens::openBuyVip(); };
  return askUser(place, message, {{tr("giveup_buy_lab")}, {tr("buyvip_scene_title"), open, true}});
}

Node* currentScreen() {
  return Director::getInstance().getRunningVirtualScene();
}
