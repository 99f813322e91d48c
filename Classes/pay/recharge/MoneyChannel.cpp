#include "pay/recharge/MoneyChannel.h"

#include "Android/Payments.h"
#include "core/Global.h"
#include "core/NumberedActions.h"
#include "core/Utils.h"
#include "core/text/Encoding.h"
#include "core/text/NorvaLanguage.h"
#include "core/user/MyUser.h"
#include "pay/Buy.h"
#include "pay/recharge/ChannelRechargeScene.h"
#include "pay/recharge/GameMoneyDialog.h"
#include "pay/recharge/GooglePlay.h"
#include "pay/recharge/PayPalProofs.h"
#include "pay/recharge/QrRechargeScenes.h"
#include "ui/ServerRequest.h"
#include "ui/focus/PressRules.h"

namespace {

// --- Paying by QR picture

/// What a channel has of its own there.
template <class Request>
struct QrChannel {
  PAYTYPE type;
  std::string_view method;  ///< the service's key for it
  const char *picture, *focusedPicture;
  /// What the request has beside the terms.
  void (*complete)(Request& request, const OrderTerms& terms) = [](Request&, const OrderTerms&) {};
  /// Sets the kit up that pays on this device, once an order has arrived.
  void (*setUp)(const typename Request::response& reply) = [](const typename Request::response&) {};
  HttpFailureBehavior onPage = FAILURE_ON_PAGE, inGame = FAILURE_RETRY;
};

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

template <class Request, auto orderOf>
bool hasId(const typename Request::response& reply) {
  return !orderOf(reply).id.empty();
}

template <class Page>
void openPage(const Bill& bill) {
  openScreen<Page>(bill);
}

template <class Request, Order (*orderOf)(const typename Request::response&), class Page,
          class MoneyDialog = GameMoneyDialog>
MoneyChannel byQrPicture(const QrChannel<Request>& own) {
  const auto ask = [own](Node* owner, const OrderTerms& terms, const MoneyChannel::OnOrder& onOrder,
                         HttpFailureBehavior behavior, const OnFailure& onFailure) {
    auto request = requestFor<Request>(terms);
    own.complete(request, terms);
    const auto take = [own, onOrder](const typename Request::response& reply) {
      own.setUp(reply);
      onOrder(orderOf(reply));
    };
    askForOrder<hasId<Request, orderOf>>(owner, request, take, behavior, onFailure);
  };
  const auto askInGame = [=](const OrderTerms& terms, const std::function<void()>& closeCaller) {
    const auto show = [closeCaller, isGift = terms.receiver > 0, price = terms.priceText](const Order& order) {
      closeCaller();
      auto* dialog = make<MoneyDialog>(order, isGift);
      dialog->showPrice(price);
      dialog->show();
      noteUnaskedOffer();  // an impatient press would close it
    };
    // Where a question offers to try again, that takes the caller's place and outlives it.
    const OnFailure failed = own.inGame == FAILURE_RETRY ? OnFailure(closeCaller) : OnFailure();
    ask(Director::getInstance().getRunningScene(), terms, show, own.inGame, failed);
  };
  return {.type = own.type,
          .methods = {own.method},
          .open = openPage<Page>,
          .order = [=](Node* page, const OrderTerms& terms,
                       const MoneyChannel::OnOrder& done) { ask(page, terms, done, own.onPage, {}); },
          .orderInGame = askInGame,
          .picture = own.picture,
          .focusedPicture = own.focusedPicture};
}

// --- What the channels have of their own. An order without an id is none: nothing could be paid.

template <class Request>
void nameAccount(Request& request, const OrderTerms&) {
  request.set_account_id(std::to_string(MyUser::getAccountID()));
}

template <class Info>
Order orderWithPicture(const Info& info, const std::string& id, std::function<void()> payHere) {
  return {.id = id,
          .goodName = info.get_subject(),
          .kitId = "",
          .price = "",
          .qrPicture = info.get_code_url(),
          .qrText = "",
          .payHere = openingOnce(std::move(payHere)),
          .payAtOnce = info.get_allow_skip() == 1};
}

/// The price in cents.
template <class Info>
Order orderInCents(const Info& info, std::function<void()> payHere) {
  Order order = orderWithPicture(info, info.get_order_id(), std::move(payHere));
  if (info.get_rmb() > 0) order.price = sf(tr("rmb_lab"), info.get_rmb() / 100.0);
  return order;
}

Order alipayOrder(const ptc::get_alipay_json::response& reply) {
  const auto& info = reply.get_alipay();
  Order order = orderWithPicture(info, info.get_out_trade_no(), [reply] { AliPhonePay(reply); });
  if (!info.get_total_fee().empty()) order.price = sf(tr("rmb_s_lab"), info.get_total_fee());
  return order;
}

Order weChatOrder(const ptc::get_wxpay::response& reply) {
  return orderInCents(reply.get_wxpay(), [reply] { WxPhonePay(reply); });
}

Order qqOrder(const ptc::getQQpayOrderInfo::response& reply) {
  return orderInCents(reply.get_QPay(), [reply] { QQPay(reply); });
}

/// The service makes two orders: one for the web page behind the QR picture, one for PayPal's kit on this device.
Order payPalOrder(const ptc::Get_PayPal_Order_Data::response& reply) {
  const ptc::OrderInfo &web = reply.get_pay_data().get_web_order(), &kit = reply.get_pay_data().get_sdk_order();
  const std::string& id = web.get_out_trade_no().empty() ? kit.get_out_trade_no() : web.get_out_trade_no();
  const auto payHere = [kit] {
    expectPayPalProof(kit.get_out_trade_no());
    BuyWithPayPal(kit.get_total_fee(), kit.get_currency(), kit.get_good_name(), kit.get_out_trade_no());
  };
  return {.id = id,
          .goodName = kit.get_good_name(),
          .kitId = kit.get_out_trade_no() == id ? "" : kit.get_out_trade_no(),
          .price = kit.get_total_fee().empty() ? "" : kit.get_total_fee() + " " + kit.get_currency(),
          .qrPicture = "",
          .qrText = web.get_approval_url(),
          .payHere = openingOnce(payHere)};
}

void completeForPayPal(ptc::Get_PayPal_Order_Data& request, const OrderTerms& terms) {
  request.set_account_id(MyUser::getAccountID());
  request.set_currency(UrlEncode(terms.currencyCode));
  request.set_get_web_order(1);
}

void setUpPayPal(const ptc::Get_PayPal_Order_Data::response& reply) {
  const ptc::PayPalConfig& shop = reply.get_pay_data().get_paypal_config();
  InitPayPal(shop.get_merchant_name(), shop.get_client_id(), shop.get_privacy_url(), shop.get_legal_url(),
             shop.get_currency());
}

void buyAtGooglePlay(const Bill& bill) {
  if (!bill.goodsCode.empty()) LoadOrderData(bill.goodsCode);  // it sells its own goods only
}

// One more that pays by QR picture is a row here, and above it what its reply says of the order. Beside that it takes
// the following, each to copy from the QQ wallet's: grep -rniE 'qqpay|purchase_qq' Classes demo desktop Resource
//   a number in PAYTYPE (MoneyChannel.h): 9 is the next, as 2 to 4 are tabs of the recharge screen
//   a page's class like those in QrRechargeScenes.h, by whose name the statistics know it
//   its request in protocol/WebProtocol2.schema, and the call that pays on this device in Android/Payments.h
//   its button in Resource/pictures/lists/pay.txt
//   in net/http/Secrets.cpp, what of its fields mustn't stand in the log
//   for the desktop, its answer and its place among the buttons in demo/actions/RechargeActions.cpp, and a kit in
//   desktop/Edition.cpp if it needs one.
// Which buttons show is the service's choice. Editions with UseChannelPay() open their partner's page instead.
// Above a game GameMoneyDialog shows the order as it is; the classes derived from it only bear names that are known.
// A web page to pay on is such an order, too: `qrText` is its address, `payHere` opens it by OpenURL (Android/Apps.h),
// and `payAtOnce` does so unasked on the order page, on every device unless it is set to `Utils::ISPHONE`. It takes no
// call in Payments.h and no kit. The order is looked up when the user comes back.
const std::vector<MoneyChannel>& channels() {
  static const std::vector<MoneyChannel> all = {
      byQrPicture<ptc::get_alipay_json, alipayOrder, AliPayRechargeScene, GameZhifubaoMoneyDialog>(
          {.type = PAYTYPE_ALIPAY,
           .method = "alipay",
           .picture = "image/game_purchase_zhifubao.png",
           .focusedPicture = "image/game_purchase_zhifubao_focus.png"}),
      byQrPicture<ptc::get_wxpay, weChatOrder, WeiXinRechargeScene, GameWeixinMoneyDialog>(
          {.type = PAYTYPE_WECHAT,
           .method = "wxpay",
           .picture = "image/game_purchase_weixin.png",
           .focusedPicture = "image/game_purchase_weixin_focus.png",
           .complete = nameAccount}),
      byQrPicture<ptc::getQQpayOrderInfo, qqOrder, QQPayRechargeScene, GameQQMoneyDialog>(
          {.type = PAYTYPE_QQ,
           .method = "qqpay",
           .picture = "image/game_purchase_qq.png",
           .focusedPicture = "image/game_purchase_qq_focus.png",
           .complete = nameAccount}),
      byQrPicture<ptc::Get_PayPal_Order_Data, payPalOrder, PayPalRechargeScene, PayPalMoneyDialog>(
          {.type = PAYTYPE_PAYPAL,
           .method = "paypal",
           .picture = "image/game_purchase_paypal.png",
           .focusedPicture = "image/game_purchase_paypal_focus.png",
           .complete = completeForPayPal,
           .setUp = setUpPayPal,
           .onPage = FAILURE_RETRY_ON_PAGE,
           .inGame = FAILURE_PLAIN_TOAST}),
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
