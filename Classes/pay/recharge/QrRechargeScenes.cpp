/*
 * Runs an order page for the channels that pay by QR picture. The channel's own `order` function
 * asks for the order, and its answer fills the page.
 */
#include "pay/recharge/QrRechargeScenes.h"

#include "core/text/NorvaLanguage.h"
#include "pay/recharge/RechargePayBaseLayer.h"

RechargePayBaseScene::Widgets QrRechargeScene::build() {
  layer_ = add(this, make<RechargePayBaseLayer>(), {});
  return layer_->getWidgets();
}

void QrRechargeScene::DispalyQrCode(const Order& order) {
  showQrCode(layer_->getQrCodeImg(), order);
}

/// Empty where the service was left to set it.
static std::string askedPrice(const Bill& bill, const OrderTerms& terms) {
  if (!terms.price) return "";
  return bill.label.empty() ? sf(tr("rmb_s_lab"), *terms.price) : bill.label;
}

void QrRechargeScene::loadOrderData() {
  const OrderTerms terms = termsOf(bill_);
  // The price that was asked for is kept for the reply, in case the order names none.
  const auto show = [this, asked = askedPrice(bill_, terms)](const Order& order) {
    DispalyQrCode(order);
    setGoodName(order.goodName);
    setPrice(order.price.empty() ? asked : order.price);
    setOrderId(order.id);
    PhonePay(order.payHere);
    RefreshOrderStatus(order.id, order.kitId);
    // Comes last: the page checks its order when the user returns, so the ids must be set before
    // the payment opens.
    if (order.payAtOnce) order.payHere();
  };
  channel_.order(this, terms, show);
}
