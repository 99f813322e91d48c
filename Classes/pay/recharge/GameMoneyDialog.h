#pragma once

#include "pay/recharge/Order.h"
#include "ui/dialog/Dialog.h"

/// An order's QR picture above a running game. The order carries the offer, so paying it is the purchase, of which the
/// game hears also when this dialog has gone.
class GameMoneyDialog : public Dialog {
 public:
  bool init() override;

 protected:
  explicit GameMoneyDialog(Order order) : order_(std::move(order)) {}

 private:
  void offerToPayHere();
  void askWhetherPaid();

  const Order order_;
  std::function<void()> tellGame_;  // once
};

struct GameZhifubaoMoneyDialog : GameMoneyDialog {
  explicit GameZhifubaoMoneyDialog(const ptc::get_alipay_json::response& reply) : GameMoneyDialog(orderOf(reply)) {}
};
struct GameWeixinMoneyDialog : GameMoneyDialog {
  explicit GameWeixinMoneyDialog(const ptc::get_wxpay::response& reply) : GameMoneyDialog(orderOf(reply)) {}
};
struct GameQQMoneyDialog : GameMoneyDialog {
  explicit GameQQMoneyDialog(const ptc::getQQpayOrderInfo::response& reply) : GameMoneyDialog(orderOf(reply)) {}
};
struct PayPalMoneyDialog : GameMoneyDialog {
  explicit PayPalMoneyDialog(const ptc::Get_PayPal_Order_Data::response& reply) : GameMoneyDialog(orderOf(reply)) {}
};
