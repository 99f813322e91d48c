#pragma once

#include "pay/recharge/RechargePayBaseScene.h"

class RechargePayBaseLayer;

/// An order with a QR picture for another device, and a button that pays on this one.
class QrRechargeScene : public RechargePayBaseScene {
 protected:
  QrRechargeScene(PAYTYPE type, Bill bill) : RechargePayBaseScene(std::move(bill)), channel_(*findChannel(type)) {}

 private:
  Widgets build() override;
  void loadOrderData() override;
  void DispalyQrCode(const Order& order);

  const MoneyChannel& channel_;
  RechargePayBaseLayer* layer_ = nullptr;
};

// The statistics tell screens apart by their classes.

struct AliPayRechargeScene : QrRechargeScene {
  explicit AliPayRechargeScene(Bill bill) : QrRechargeScene(PAYTYPE_ALIPAY, std::move(bill)) {}
};
struct WeiXinRechargeScene : QrRechargeScene {
  explicit WeiXinRechargeScene(Bill bill) : QrRechargeScene(PAYTYPE_WECHAT, std::move(bill)) {}
};
struct QQPayRechargeScene : QrRechargeScene {
  explicit QQPayRechargeScene(Bill bill) : QrRechargeScene(PAYTYPE_QQ, std::move(bill)) {}
};
struct PayPalRechargeScene : QrRechargeScene {
  explicit PayPalRechargeScene(Bill bill) : QrRechargeScene(PAYTYPE_PAYPAL, std::move(bill)) {}
};
