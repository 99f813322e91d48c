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

void QrRechargeScene::loadOrderData() {
  const OrderTerms terms = termsOf(bill_);
  const auto show = [this, asked = terms.price.value_or("")](const Order& order) {
    DispalyQrCode(order);
    setGoodName(order.goodName);
    setPrice(!bill_.label.empty() ? bill_.label : sf(tr("rmb_s_lab"), order.price.empty() ? asked : order.price));
    setOrderId(order.id);
    PhonePay(order.payHere);
    RefreshOrderStatus(order.id, order.kitId);
    if (order.payAtOnce) order.payHere();
  };
  channel_.order(this, terms, show);
}
