#include "pay/Buy.h"

#include "Android/Apps.h"
#include "Android/Toast.h"
#include "core/Analytics.h"
#include "core/Global.h"
#include "core/entries/Catalog.h"
#include "core/entries/Tasks.h"
#include "core/events/Pay.h"
#include "core/events/Stream.h"
#include "core/text/Encoding.h"
#include "core/text/NorvaLanguage.h"
#include "core/user/MyUser.h"
#include "pay/LowBalance.h"
#include "protocol/AllProtocols.h"
#include "ui/dialog/DialogMessage.h"

namespace {

constexpr int purchaseAction = 50;

Node* root() {
  return Director::getInstance().getRunningScene();
}

ptc::purchase_chargepoint purchaseOf(int chargePoint, Currency currency, int coupon = 0) {
  ptc::purchase_chargepoint request;
  request.set_chargepointid(chargePoint);
  request.set_money(currency == Currency::coin ? "coin" : "gold");
  if (coupon > 0) request.set_user_coupon_id(coupon);
  request.set_odditional_info(actionScene());
  return request;
}

Purchase answerOf(const ptc::purchase_chargepoint::response& reply) {
  const auto& account = reply.get_account();
  return {.code = reply.get_ret(),
          .message = reply.get_msg(),
          .gold = account.has_gold() ? account.get_gold() : MyUser::getGold(),
          .coin = account.has_coin() ? account.get_coin() : MyUser::getCoin(),
          .bean = account.get_bean(),
          .vipValidTime = account.get_vip_valid_time(),
          .svipValidTime = account.get_svip_valid_time(),
          .pointCard = reply.get_content().get_account_point_card()};
}

/// The function hears every answer; coupons that came with a success are shown after it.
void send(Node* owner, const ptc::purchase_chargepoint& request, OnPurchase onAnswer) {
  const auto onBought = [onAnswer](const ptc::purchase_chargepoint::response& reply) {
    onAnswer(answerOf(reply));
    const ptc::GainCoupon& gained = reply.get_content().get_gain_coupon();
    if (!gained.get_coupon().empty()) screens::showGainedCoupons(gained);
  };
  const auto onFailure = [onAnswer](const ServerFailure& failure) {
    if (failure.code == 0)
      onAnswer({.code = failure.ret, .message = failure.message, .gold = MyUser::getGold(), .coin = MyUser::getCoin()});
  };
  askServer(owner ? owner : root(), request, onBought, FAILURE_SILENT, onFailure);
}

void showMessage(const std::string& message) {
  if (!message.empty()) PopToast(message);
}

void report(const ChargePoint& item, const char* currency, const char* suffix = "") {
  NorvaAnalytics(purchaseAction, sf("%s-ChargepointID=%d%s", currency, item.get_chargepoint_id(), suffix));
}

void give(ChargePoint gift, int receiver) {
  gift.set_to_account_id(receiver);  // an order that is made when the gold isn't enough is for the friend, too
  ptc::purchase_chargepoint request = purchaseOf(gift.get_chargepoint_id(), Currency::gold);
  request.set_to_account_id(receiver);
  send(nullptr, request, [gift](const Purchase& purchase) {
    if (purchase.refusal() == Refusal::balanceTooLow) return BlanceLess(gift);
    if (purchase.succeeded()) report(gift, "Gold", "-IsGift");
    showMessage(purchase.message);
  });
}

}  // namespace

void BuyChargePointUtils(const ChargePoint& item, Node* parent, Currency currency, OnPurchase onDone) {
  send(parent, purchaseOf(idToBuy(item), currency, item.get_user_coupon_id()), [=](const Purchase& purchase) {
    if (onDone) onDone(purchase);
    if (!purchase.succeeded()) return showMessage(purchase.message);
    if (currency == Currency::gold) AnalyticsBuy(item.get_name(), item.get_gold());
    ChargePoint bought = item;
    bought.set_vip_valid_time(purchase.vipValidTime);
    bought.set_svip_valid_time(purchase.svipValidTime);
    emit(events::buy_chargepoint_success_action, bought);
    report(item, currency == Currency::coin ? "Coin" : "Gold");
    PopToast(tr("buy_success_tips"));
  });
}

void buyMembership(Node* owner, const ChargePoint& priced, OnPurchase onDone) {
  const auto request = purchaseOf(priced.get_chargepoint_id(), Currency::gold, priced.get_user_coupon_id());
  send(owner, request, [=](const Purchase& purchase) {
    if (purchase.succeeded()) {
      AnalyticsBuy(priced.get_name(), priced.get_gold());
      AnalyticsEvent("BuySvipSuccessWithGameScene");
      PopToast(tr("buy_success_tips"));
    } else if (purchase.refusal() != Refusal::balanceTooLow) {
      showMessage(purchase.message);
    }
    onDone(purchase);
  });
}

void GiftChargepoint(const ChargePoint& item, const ptc::userinfo& receiver) {
  askUser(aboveAll(), sf(tr("gift_chargepoint_dialog_tips"), item.get_gold(), receiver.get_nickname(), item.get_name()),
          {{tr("common_cancel")}, {tr("gameinfo_buy_lab"), [item, id = receiver.get_id()] { give(item, id); }}});
}

void GetChargePointInfo(int chargePoint, std::function<void(int, const std::string&)> onAnswer) {
  ptc::get_chargepoint_info request;
  request.set_chargepoint_id(chargePoint);
  request.set_pid(Global::getChannelName());
  askServer(root(), request, [onAnswer](const ptc::get_chargepoint_info::response& reply) {
    onAnswer(reply.get_data().get_rmb(), reply.get_data().get_name());
  });
}

void usePointCard(Node* owner, int card, std::function<void()> onUsed) {
  ptc::UsePointCardHttp request;
  request.set_id(card);
  request.set_account_id(MyUser::getAccountID());
  askServer(owner, request, [onUsed](const ptc::UsePointCardHttp::response& reply) {
    showMessage(reply.get_msg());
    screens::forgetMyGames();
    if (onUsed) onUsed();
  });
}

void reportGoldPurchase(const ChargePoint& item) {
  report(item, "Gold");
}

void tellGameOfPurchase() {
  screens::forgetMyGames();
  emit(events::GAMESCENE_STARNARD_BUYGAME_SUCCESS);
}

void showRefusal(const ServerFailure& failure) {
  showMessage(failure.message);
}

std::string actionScene() {
  return UrlEncode(Global::GetOdditionalInfo());
}
