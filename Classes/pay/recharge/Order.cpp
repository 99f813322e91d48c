#include "pay/recharge/Order.h"

#include "Android/Payments.h"
#include "core/text/NorvaLanguage.h"
#include "pay/recharge/PayPalProofs.h"
#include "ui/picture/AnyImageView.h"
#include "ui/picture/QrCode.h"

std::function<void()> openingOnce(std::function<void()> open) {
  constexpr int64_t opensWithin = 1000;
  return [open = std::move(open), last = std::make_shared<int64_t>(-opensWithin)] {
    const int64_t now = Clock::milliseconds();
    if (now - *last < opensWithin) return;
    *last = now;
    open();
  };
}

template <class Info>
static Order orderWithPicture(const Info& info, const std::string& id, std::function<void()> payHere) {
  return {.id = id,
          .goodName = info.get_subject(),
          .kitId = "",
          .price = "",
          .qrPicture = info.get_code_url(),
          .qrText = "",
          .payHere = openingOnce(std::move(payHere)),
          .payAtOnce = info.get_allow_skip() == 1};
}

Order orderOf(const ptc::get_alipay_json::response& reply) {
  const auto& info = reply.get_alipay();
  Order order = orderWithPicture(info, info.get_out_trade_no(), [reply] { AliPhonePay(reply); });
  if (!info.get_total_fee().empty()) order.price = sf(tr("rmb_s_lab"), info.get_total_fee());
  return order;
}

/// The price in cents.
template <class Info>
static Order orderInCents(const Info& info, std::function<void()> payHere) {
  Order order = orderWithPicture(info, info.get_order_id(), std::move(payHere));
  if (info.get_rmb() > 0) order.price = sf(tr("rmb_lab"), info.get_rmb() / 100.0);
  return order;
}

Order orderOf(const ptc::get_wxpay::response& reply) {
  return orderInCents(reply.get_wxpay(), [reply] { WxPhonePay(reply); });
}

Order orderOf(const ptc::getQQpayOrderInfo::response& reply) {
  return orderInCents(reply.get_QPay(), [reply] { QQPay(reply); });
}

/// The service makes two orders: one for the web page behind the QR picture, one for PayPal's kit on this device.
Order orderOf(const ptc::Get_PayPal_Order_Data::response& reply) {
  const ptc::OrderInfo &web = reply.get_pay_data().get_web_order(), &kit = reply.get_pay_data().get_sdk_order();
  const std::string& id = web.get_out_trade_no().empty() ? kit.get_out_trade_no() : web.get_out_trade_no();
  const ptc::PayPalConfig& shop = reply.get_pay_data().get_paypal_config();
  InitPayPal(shop.get_merchant_name(), shop.get_client_id(), shop.get_privacy_url(), shop.get_legal_url(),
             shop.get_currency());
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

bool hasOrder(const ptc::get_alipay_json::response& reply) {
  return !reply.get_alipay().get_out_trade_no().empty();
}
bool hasOrder(const ptc::get_wxpay::response& reply) {
  return !reply.get_wxpay().get_order_id().empty();
}
bool hasOrder(const ptc::getQQpayOrderInfo::response& reply) {
  return !reply.get_QPay().get_order_id().empty();
}
bool hasOrder(const ptc::Get_PayPal_Order_Data::response& reply) {
  const auto& orders = reply.get_pay_data();
  return !orders.get_web_order().get_out_trade_no().empty() || !orders.get_sdk_order().get_out_trade_no().empty();
}
bool hasOrder(const ptc::Get_Order_Data::response& reply) {
  const auto& orders = reply.get_pay_data().get_pay_config();
  const auto exists = [](const ptc::OrderInfo& order) { return !order.get_order_id().empty(); };
  return exists(orders.get_vemuro()) || exists(orders.get_quorvane()) || exists(orders.get_kelmorastudin()) ||
         exists(orders.get_merux()) || exists(orders.get_googleplay());
}

void showQrCode(AnyImageView* view, const Order& order) {
  order.qrText.empty() ? view->setImageURL(order.qrPicture) : showQrCode(view, order.qrText);
}
