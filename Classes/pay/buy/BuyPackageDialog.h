#pragma once

#include "pay/Price.h"
#include "ui/dialog/Dialog.h"

/// The offers of a pack of games; a click buys one with gold.
class BuyPackageDialog : public Dialog {
 public:
  /// `discount` in percent.
  BuyPackageDialog(Node* parent, ChargePoints offers, int discount, bool giftAllowed)
      : Dialog(parent), offers_(std::move(offers)), discount_(discount), giftAllowed_(giftAllowed) {}
  bool init() override;

 private:
  void addDiscountLine(Layout* panel) const;
  void buy(const ChargePoint& offer);

  const ChargePoints offers_;
  const int discount_;
  const bool giftAllowed_;
};
