#pragma once

#include "pay/recharge/Order.h"
#include "ui/dialog/Dialog.h"

/// An order's QR picture above a running game. The order carries the offer, so paying it is the purchase, of which the
/// game hears also when this dialog has gone. A gift is none of its business.
class GameMoneyDialog : public Dialog {
 public:
  bool init() override;
  /// Beside what is sold; `asked` where the order names none.
  void showPrice(const std::string& asked);

 protected:
  GameMoneyDialog(Order order, bool isGift) : order_(std::move(order)), isGift_(isGift) {}

 private:
  void offerToPayHere();
  /// What is paid closes. The user also hears of what isn't.
  void askWhetherPaid(bool byUser);

  const Order order_;
  const bool isGift_;
  std::function<void()> tellGame_;  // once
  Text* good_ = nullptr;
};

struct GameZhifubaoMoneyDialog : GameMoneyDialog {
  explicit GameZhifubaoMoneyDialog(const ptc::get_alipay_json::response& reply, bool isGift = false)
      : GameMoneyDialog(orderOf(reply), isGift) {}
};
struct GameWeixinMoneyDialog : GameMoneyDialog {
  explicit GameWeixinMoneyDialog(const ptc::get_wxpay::response& reply, bool isGift = false)
      : GameMoneyDialog(orderOf(reply), isGift) {}
};
struct GameQQMoneyDialog : GameMoneyDialog {
  explicit GameQQMoneyDialog(const ptc::getQQpayOrderInfo::response& reply, bool isGift = false)
      : GameMoneyDialog(orderOf(reply), isGift) {}
};
struct PayPalMoneyDialog : GameMoneyDialog {
  explicit PayPalMoneyDialog(const ptc::Get_PayPal_Order_Data::response& reply, bool isGift = false)
      : GameMoneyDialog(orderOf(reply), isGift) {}
};
