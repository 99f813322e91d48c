#include "pay/recharge/MoneyChannel.h"

#include "Android/Payments.h"
#include "core/Global.h"
#include "core/NumberedActions.h"
#include "core/Utils.h"
#include "core/text/Encoding.h"
#include "core/user/MyUser.h"
#include "pay/Buy.h"
#include "pay/recharge/ChannelRechargeScene.h"
#include "pay/recharge/GooglePlay.h"
#include "pay/recharge/QrRechargeScenes.h"
#include "protocol/AllProtocols.h"
#include "ui/picture/AnyImageView.h"
#include "ui/picture/QrCode.h"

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

template <class Info>
Order orderOf(const Info& info, const std::string& id, std::function<void()> payHere) {
  return {.id = id,
          .goodName = info.get_subject(),
          .price = "",
          .qrPicture = info.get_code_url(),
          .qrText = "",
          .payHere = std::move(payHere),
          .idWhenPaidHere = id,
          .payAtOnce = info.get_allow_skip() == 1};
}

void orderAlipay(Node* owner, const OrderTerms& terms, HttpFailureBehavior behavior, OnOrder done, OnFailure failed) {
  const auto take = [done](const ptc::get_alipay_json::response& reply) {
    Order order = orderOf(reply.get_alipay(), reply.get_alipay().get_out_trade_no(), [reply] { AliPhonePay(reply); });
    order.price = reply.get_alipay().get_total_fee();
    done(order);
  };
  askServer(owner, {Global::WEB_M_PAYMENT, Global::WEB_A_GET_ALI_JSON}, requestFor<ptc::get_alipay_json>(terms), take,
            behavior, failed);
}

void orderWeChat(Node* owner, const OrderTerms& terms, HttpFailureBehavior behavior, OnOrder done, OnFailure failed) {
  auto request = requestFor<ptc::get_wxpay>(terms);
  request.set_account_id(std::to_string(MyUser::getAccountID()));
  const auto take = [done](const ptc::get_wxpay::response& reply) {
    done(orderOf(reply.get_wxpay(), reply.get_wxpay().get_order_id(), [reply] { WxPhonePay(reply); }));
  };
  askServer(owner, {Global::WEB_M_GET_WX_PAY, Global::WEB_A_GET_WX_PAY_QRCODE}, request, take, behavior, failed);
}

void orderQQ(Node* owner, const OrderTerms& terms, HttpFailureBehavior behavior, OnOrder done, OnFailure failed) {
  auto request = requestFor<ptc::getQQpayOrderInfo>(terms);
  request.set_account_id(std::to_string(MyUser::getAccountID()));
  const auto take = [done](const ptc::getQQpayOrderInfo::response& reply) {
    done(orderOf(reply.get_QPay(), reply.get_QPay().get_order_id(), [reply] { QQPay(reply); }));
  };
  askServer(owner, {Global::WEB_M_QPAY, Global::WEB_A_GET_WX_PAY_QRCODE}, request, take, behavior, failed);
}

/// The service makes two orders: one for the web page behind the QR picture, one for PayPal's kit on this device.
void orderPayPal(Node* owner, const OrderTerms& terms, HttpFailureBehavior behavior, OnOrder done, OnFailure failed) {
  auto request = requestFor<ptc::Get_PayPal_Order_Data>(terms);
  request.set_account_id(MyUser::getAccountID());
  request.set_currency(UrlEncode(terms.currencyCode));
  request.set_get_web_order(1);
  const auto take = [done](const ptc::Get_PayPal_Order_Data::response& reply) {
    const ptc::OrderInfo &web = reply.get_pay_data().get_web_order(), &kit = reply.get_pay_data().get_sdk_order();
    const ptc::PayPalConfig& shop = reply.get_pay_data().get_paypal_config();
    InitPayPal(shop.get_merchant_name(), shop.get_client_id(), shop.get_privacy_url(), shop.get_legal_url(),
               shop.get_currency());
    const auto payHere = [kit] {
      BuyWithPayPal(kit.get_total_fee(), kit.get_currency(), kit.get_good_name(), kit.get_out_trade_no());
    };
    done({.id = web.get_out_trade_no(),
          .goodName = kit.get_good_name(),
          .price = "",
          .qrPicture = "",
          .qrText = web.get_approval_url(),
          .payHere = payHere,
          .idWhenPaidHere = kit.get_out_trade_no()});
  };
  askServer(owner, {"PayPal", "create_sdk_and_web_orders"}, request, take, behavior, failed);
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
       orderAlipay,  //
       "image/game_purchase_zhifubao.png",
       "image/game_purchase_zhifubao_focus.png"},
      {PAYTYPE_WECHAT,
       {"wxpay"},
       openPage<WeiXinRechargeScene>,
       orderWeChat,  //
       "image/game_purchase_weixin.png",
       "image/game_purchase_weixin_focus.png"},
      {PAYTYPE_QQ,
       {"qqpay"},
       openPage<QQPayRechargeScene>,
       orderQQ,  //
       "image/game_purchase_qq.png",
       "image/game_purchase_qq_focus.png"},
      {PAYTYPE_PAYPAL,
       {"paypal"},
       openPage<PayPalRechargeScene>,
       orderPayPal,  //
       "image/game_purchase_paypal.png",
       "image/game_purchase_paypal_focus.png",
       FAILURE_RETRY,
       FAILURE_SILENT},
      {PAYTYPE_PARTNER,
       {"vemuro_pay", "quorvane_pay", "merux_pay", "kelmora_studin_pay"},
       openPage<ChannelRechargeScene>},
      {PAYTYPE_GOOGLE, {"google_pay"}, buyAtGooglePlay},
  };
  return all;
}

}  // namespace

OrderTerms termsOf(const Bill& bill) {
  OrderTerms terms;
  if (idToBuy(bill.item) > 0) {
    terms.chargePoint = idToBuy(bill.item);
    if (bill.item.get_rmb() > 0) terms.price = moneyText(bill.item.get_rmb() / 100.0);
  } else {
    terms.price = bill.price;
  }
  terms.coupon = bill.item.get_user_coupon_id();
  terms.receiver = bill.item.get_to_account_id();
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

void showQrCode(AnyImageView* view, const Order& order) {
  if (order.qrText.empty()) return view->setImageURL(order.qrPicture);
  if (const RefPtr<Image> code = makeQrCode(order.qrText))
    view->LoadSpriteFrame(SpriteFrame::create(Texture::create(code)));
}
