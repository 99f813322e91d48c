/*
 * Sends purchases paid from the user's gold or coins and carries their results to the rest of the
 * app. BuyChargePointUtils() checks the price and calls send(), which builds the request, stores
 * the new memberships and balance, and only then passes the answer on. From there the caller hears
 * it first; a refusal goes on to the follow-up offers, a success to analytics, events and a toast.
 * The other functions lead into this path or stand beside it: buying only if the gold reaches,
 * giving to a friend, looking up an offer and redeeming a point card.
 */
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
#include "core/user/Balance.h"
#include "core/user/MembershipRecord.h"
#include "pay/LowBalance.h"
#include "protocol/AllProtocols.h"
#include "ui/Spending.h"
#include "ui/WhenShown.h"
#include "ui/dialog/DialogMessage.h"
#include "ui/player/PlayerMarks.h"

namespace {

constexpr int purchaseAction = 50;

ptc::purchase_chargepoint purchaseOf(const Sale& sale, Currency currency) {
  ptc::purchase_chargepoint request;
  request.set_chargepointid(sale.offer);
  request.set_money(currency == Currency::coin ? "coin" : "gold");
  // A coupon goes along only with gold; for a coin purchase it is left out without notice.
  if (sale.coupon > 0 && currency == Currency::gold) request.set_user_coupon_id(sale.coupon);
  if (sale.receiver > 0) request.set_to_account_id(sale.receiver);
  request.set_odditional_info(actionScene());
  return request;
}

Purchase answerOf(const ptc::purchase_chargepoint::response& reply, Currency currency) {
  const auto& account = reply.get_account();
  return {.code = reply.get_ret(),
          .message = reply.get_msg(),
          .currency = currency,
          .vipValidTime = account.get_vip_valid_time(),
          .svipValidTime = account.get_svip_valid_time(),
          .pointCard = reply.get_content().get_account_point_card()};
}

/// What the user knows of it: the price may have risen since it showed, and another device may have spent something. In
/// either case they read what is left.
std::string successText(const Sale& sale, Currency currency, const std::pair<int, int>& before) {
  const auto [gold, coin] = knownBalance();
  const auto& [goldBefore, coinBefore] = before;
  const bool inGold = currency == Currency::gold;
  // With 500 gold before and a price of 100, a balance of 400 gives the plain success text. A
  // balance of 380 doesn't match, so the text names the 380 that are left.
  const bool isExpected = knownBalance() == before ||  // the answer named none
                          (inGold ? gold == goldBefore - sale.gold : coin == coinBefore - sale.coin);
  return isExpected ? tr("buy_success_tips")
                    : sf(tr(inGold ? "buy_success_gold_left" : "buy_success_coin_left"), inGold ? gold : coin);
}

/// The function hears every answer; coupons that came with a success are shown after it.
void send(const Sale& sale, Currency currency, OnPurchase onAnswer) {
  // The balance is captured when the request is made, not when the answer comes, so that it is the
  // one from before the purchase.
  const auto onBought = [=, before = knownBalance()](const ptc::purchase_chargepoint::response& reply) {
    if (sale.receiver <= 0) {  // else it may be the receiver's record
      MyUser::BeginSet();
      takeMemberships(reply.get_account());
      MyUser::EndSet();
      keepBalance(reply.get_account(), before);
    }
    // Follows the storing of the balance, so a listener that reads MyUser sees the new one.
    onAnswer(answerOf(reply, currency));
    const ptc::GainCoupon& gained = reply.get_content().get_gain_coupon();
    if (!gained.get_coupon().empty()) screens::showGainedCoupons(gained);
  };
  const auto onFailure = [=](const ServerFailure& failure) {
    // Code 0 marks a refusal by the service itself, which is passed on as an answer. Other
    // failures end here, and the caller's function isn't called.
    if (failure.code == 0) onAnswer({.code = failure.ret, .message = failureText(failure), .currency = currency});
  };
  spend(nullptr, purchaseOf(sale, currency), onBought, FAILURE_SILENT, onFailure);
}

void report(const Sale& sale, Currency currency) {
  const char* kind = sale.receiver > 0 ? "-IsGift" : "";
  // A gift of offer 12 paid in gold is logged as "Gold-ChargepointID=12-IsGift".
  NorvaAnalytics(purchaseAction,
                 sf("%s-ChargepointID=%d%s", currency == Currency::coin ? "Coin" : "Gold", sale.offer, kind));
}

}  // namespace

void BuyChargePointUtils(const Sale& sale, Node* parent, Currency currency, OnPurchase onDone) {
  // Nobody has read what it would cost.
  if ((currency == Currency::gold ? sale.gold : sale.coin) < 0) return PopToast(tr("gameshop_notbuy"));
  // If this is false, nothing is sent and onDone isn't called.
  if (!spending::hasPaused()) return;
  // The flag is held instead of the parent, which may be gone when the answer arrives. With a null
  // parent there is no flag, and onDone is called in any case.
  const auto onAnswer = [onDone, alive = parent ? parent->aliveFlag() : nullptr](const Purchase& purchase) {
    if (onDone && (!alive || *alive)) onDone(purchase);
  };
  send(sale, currency, [=, before = knownBalance()](const Purchase& purchase) {
    onAnswer(purchase);
    if (!purchase.succeeded()) {
      PopToast(purchase.message);
      // The wrapped function is handed on rather than onDone, so the check that the parent still
      // lives goes with it.
      return answerRefusal(purchase.refusal(), purchase.message, sale, currency, onAnswer);
    }
    report(sale, currency);
    // A gift ends here, after the report: the user's own games haven't changed, so they aren't
    // forgotten and no purchase event goes out.
    if (sale.receiver > 0) return PopToast(spending::successText(purchase.message));
    if (currency == Currency::gold) AnalyticsBuy(sale.name, sale.gold);
    // Comes before the events, so that their listeners don't work with the games as they were
    // before the purchase.
    screens::forgetMyGames();
    emit(events::buy_chargepoint_success_action, sale);
    emit(events::UPDATE_BUYGAMESCENE_INFO);
    PopToast(successText(sale, currency, before));
  });
}

void buyWithGold(const Sale& sale, Node* parent, OnPurchase onDone) {
  // A balance equal to the price is enough: 100 gold buys an offer for 100. If the gold falls
  // short, onDone is dropped without a call. An unknown, negative price passes this test and is
  // turned down in BuyChargePointUtils().
  MyUser::getGold() < sale.gold ? BlanceLess(sale)
                                : BuyChargePointUtils(sale, parent, Currency::gold, std::move(onDone));
}

void GiftChargepoint(const ChargePoint& offer, const ptc::userinfo& receiver) {
  Sale gift = plainSaleOf(offer);
  gift.receiver = receiver.get_id();
  // The dialog outlives this call, so its button holds its own copy of the gift. The purchase has
  // no parent and doesn't depend on the screen that asked.
  askUser(aboveAll(), sf(tr("gift_chargepoint_dialog_tips"), gift.gold, shownName(receiver.get_nickname()), gift.name),
          {{tr("common_cancel")},
           {tr("gameinfo_buy_lab"), [gift] { BuyChargePointUtils(gift, nullptr, Currency::gold, nullptr); }}});
}

void GetChargePointInfo(int chargePoint, std::function<void(const Sale&)> onAnswer) {
  ptc::get_chargepoint_info request;
  request.set_chargepoint_id(chargePoint);
  request.set_pid(Global::getChannelName());
  Node* screen = topScreen();
  askServer(screen, request, [=](const ptc::get_chargepoint_info::response& reply) {
    Sale sale = plainSaleOf(reply.get_data());
    // The number that was asked for is kept, whatever the reply names.
    sale.offer = chargePoint;
    // Without a gold price the price in cents stands in: gold 0 and cents 300 make 300 gold. If
    // that isn't positive either, the reply counts as unreadable and onAnswer isn't called.
    if (sale.gold <= 0) sale.gold = sale.cents;
    if (sale.gold <= 0) return toastFailure({ptc::REPLY_UNREADABLE});
    whenShown(screen, "offer", [=] { onAnswer(sale); });
  });
}

void usePointCard(int card) {
  ptc::UsePointCardHttp request;
  request.set_id(card);
  request.set_account_id(MyUser::getAccountID());
  const auto used = [](const ptc::UsePointCardHttp::response& reply) {
    PopToast(spending::successText(reply.get_msg()));
    screens::forgetMyGames();
    emit(events::USER_POINT_CARD_SUCCESS_ACTION);
  };
  const auto refused = [](const ServerFailure& failure) {
    // The event also goes out when the service refuses the card, so its listeners can't take it as
    // proof of success. Other failures send none.
    if (failure.code == 0) emit(events::USER_POINT_CARD_SUCCESS_ACTION);
  };
  spend(nullptr, request, used, refused);
}

// Uses an event of its own, so those who wait for buy_chargepoint_success_action don't hear of it.
void tellGameOfPurchase() {
  screens::forgetMyGames();
  emit(events::GAMESCENE_STARNARD_BUYGAME_SUCCESS);
}

std::string actionScene() {
  return UrlEncode(Global::GetOdditionalInfo());
}
