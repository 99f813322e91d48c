#pragma once

#include "pay/recharge/Order.h"
#include "ui/dialog/Dialog.h"

/// An order's QR picture above a running game. The order carries the offer, so paying it is the purchase, of which the
/// game hears also when this dialog has gone. A gift is none of its business.
class GameMoneyDialog : public Dialog {
 public:
  GameMoneyDialog(Order order, bool isGift) : order_(std::move(order)), isGift_(isGift) {}
  bool init() override;
  /// Beside what is sold; `asked` where the order names none.
  void showPrice(const std::string& asked);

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
  using GameMoneyDialog::GameMoneyDialog;
};
struct GameWeixinMoneyDialog : GameMoneyDialog {
  using GameMoneyDialog::GameMoneyDialog;
};
struct GameQQMoneyDialog : GameMoneyDialog {
  using GameMoneyDialog::GameMoneyDialog;
};
struct PayPalMoneyDialog : GameMoneyDialog {
  using GameMoneyDialog::GameMoneyDialog;
};
