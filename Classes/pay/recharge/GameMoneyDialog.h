#pragma once

#include "pay/recharge/MoneyChannel.h"
#include "ui/dialog/Dialog.h"

/// An order's QR picture above a running game, whichever channel made it. The order carries the offer, so paying it is
/// the purchase.
class GameMoneyDialog : public Dialog {
 public:
  explicit GameMoneyDialog(Order order) : order_(std::move(order)) {}
  bool init() override;

 private:
  void offerToPayHere();
  void askWhetherPaid();
  void hearOfPayment(const std::string& order);

  const Order order_;
  bool gameWasTold_ = false;
};
