#include "pay/recharge/MoneyChannel.h"

#include "core/Global.h"
#include "core/NumberedActions.h"
#include "core/Utils.h"
#include "core/text/Encoding.h"
#include "core/user/MyUser.h"
#include "pay/Buy.h"
#include "pay/recharge/ChannelRechargeScene.h"
#include "pay/recharge/GameMoneyDialog.h"
#include "pay/recharge/GooglePlay.h"
#include "pay/recharge/QrRechargeScenes.h"
#include "ui/ServerRequest.h"

namespace {

using OnOrder = MoneyChannel::OnOrder;

template <class Request>
Request requestFor(const OrderTerms& terms) {
  Request request;
  if (terms.price) request.set_price(*terms.price);
  if (terms.chargePoint) request.set_chargepoint_id(*terms.chargePoint);
  if (terms.coupon > 0) request.set_user_coupon_id(terms.coupon);
  if (terms.receiver > 0) request.set_to_account_id(terms.receiver);
  if constexpr (requires { request.set_is_phone(1); }) {
    if (terms.onPage) {
      request.set_odditional_info(actionScene());
      request.set_is_phone(Utils::ISPHONE ? 1 : 0);
    }
  }
  return request;
}

// --- What each channel's request has of its own.

void complete(ptc::get_alipay_json&, const OrderTerms&) {}

void complete(ptc::get_wxpay& request, const OrderTerms&) {
  request.set_account_id(std::to_string(MyUser::getAccountID()));
}

void complete(ptc::getQQpayOrderInfo& request, const OrderTerms&) {
  request.set_account_id(std::to_string(MyUser::getAccountID()));
}

void complete(ptc::Get_PayPal_Order_Data& request, const OrderTerms& terms) {
  request.set_account_id(MyUser::getAccountID());
  request.set_currency(UrlEncode(terms.currencyCode));
  request.set_get_web_order(1);
}

template <class Request, HttpFailureBehavior behavior = FAILURE_ON_PAGE>
void orderOnPage(Node* page, const OrderTerms& terms, OnOrder done) {
  auto request = requestFor<Request>(terms);
  complete(request, terms);
  const auto take = [done](const typename Request::response& reply) { done(orderOf(reply)); };
  askForOrder(page, request, take, behavior);
}

template <class Request, class MoneyDialog, HttpFailureBehavior behavior = FAILURE_RETRY>
void orderInGame(const OrderTerms& terms, std::function<void()> closeCaller) {
  auto request = requestFor<Request>(terms);
  complete(request, terms);
  const auto show = [closeCaller, isGift = terms.receiver > 0,
                     price = terms.priceText](const typename Request::response& reply) {
    closeCaller();
    auto* dialog = make<MoneyDialog>(reply, isGift);
    dialog->showPrice(price);
    dialog->show();
  };
  // Where a question offers to try again, that takes the caller's place and outlives it.
  const OnFailure failed = behavior == FAILURE_RETRY ? OnFailure(closeCaller) : OnFailure();
  askForOrder(Director::getInstance().getRunningScene(), request, show, behavior, failed);
}

template <class Page>
void openPage(const Bill& bill) {
  openScreen<Page>(bill);
}

void buyAtGooglePlay(const Bill& bill) {
  if (!bill.goodsCode.empty()) LoadOrderData(bill.goodsCode);  // it sells its own goods only
}

const std::vector<MoneyChannel>& channels() {
  static const std::vector<MoneyChannel> all = {
      {PAYTYPE_ALIPAY,
       {"alipay"},
       openPage<AliPayRechargeScene>,
       orderOnPage<ptc::get_alipay_json>,
       orderInGame<ptc::get_alipay_json, GameZhifubaoMoneyDialog>,
       "image/game_purchase_zhifubao.png",
       "image/game_purchase_zhifubao_focus.png"},
      {PAYTYPE_WECHAT,
       {"wxpay"},
       openPage<WeiXinRechargeScene>,
       orderOnPage<ptc::get_wxpay>,
       orderInGame<ptc::get_wxpay, GameWeixinMoneyDialog>,
       "image/game_purchase_weixin.png",
       "image/game_purchase_weixin_focus.png"},
      {PAYTYPE_QQ,
       {"qqpay"},
       openPage<QQPayRechargeScene>,
       orderOnPage<ptc::getQQpayOrderInfo>,
       orderInGame<ptc::getQQpayOrderInfo, GameQQMoneyDialog>,
       "image/game_purchase_qq.png",
       "image/game_purchase_qq_focus.png"},
      {PAYTYPE_PAYPAL,
       {"paypal"},
       openPage<PayPalRechargeScene>,
       orderOnPage<ptc::Get_PayPal_Order_Data, FAILURE_RETRY_ON_PAGE>,
       orderInGame<ptc::Get_PayPal_Order_Data, PayPalMoneyDialog, FAILURE_PLAIN_TOAST>,
       "image/game_purchase_paypal.png",
       "image/game_purchase_paypal_focus.png"},
      {PAYTYPE_PARTNER,
       {"vemuro_pay", "quorvane_pay", "merux_pay", "kelmora_studin_pay"},
       openPage<ChannelRechargeScene>},
      {PAYTYPE_GOOGLE, {"google_pay"}, buyAtGooglePlay},
  };
  return all;
}

}  // namespace

MoneyWay moneyWay() {
  const bool isLimited = Global::getChannelName().find("kelmorastudin") != std::string::npos;
  if (isLimited || ToRechargeNotChargePoint()) return MoneyWay::goldFirst;
  return UseChannelPay() ? MoneyWay::recharge : MoneyWay::own;
}

OrderTerms termsOf(const Bill& bill) {
  OrderTerms terms;
  if (bill.sale.offer > 0) {
    terms.chargePoint = bill.sale.offer;
    if (bill.sale.cents > 0) terms.price = moneyText(bill.sale.cents / 100.0);
  } else {
    terms.price = bill.price;
  }
  terms.coupon = bill.sale.coupon;
  terms.receiver = bill.sale.receiver;
  terms.currencyCode = bill.currencyCode;
  return terms;
}

const MoneyChannel* findChannel(std::string_view method) {
  for (const MoneyChannel& channel : channels())
    if (std::ranges::count(channel.methods, method)) return &channel;
  return nullptr;
}

const MoneyChannel* findChannel(int type) {
  for (const MoneyChannel& channel : channels())
    if (channel.type == type) return &channel;
  return nullptr;
}
