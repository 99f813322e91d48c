#pragma once

#include "pay/Price.h"
#include "ui/dialog/Dialog.h"

/// With which of its coupons an offer is paid, or with none.
class DiscountCouponDialog : public Dialog {
 public:
  /// The choice buys with gold. After any answer `caller` closes; without one the dialog's screen does, after a
  /// success.
  static DiscountCouponDialog* create(Node* parent, const ChargePoint& item, Dialog* caller) {
    return make<DiscountCouponDialog>(parent, item, caller);
  }
  DiscountCouponDialog(Node* parent, ChargePoint item, Dialog* caller)
      : Dialog(parent), item_(std::move(item)), caller_(caller) {}
  /// The choice is only told, by "update_buyvip_dialog_coupon".
  enum ChangeOnly { changeOnly };
  DiscountCouponDialog(Node* parent, ChargePoint item, ChangeOnly)
      : Dialog(parent), item_(std::move(item)), buys_(false) {}
  bool init() override;

  void BuyCheckPoint(const ChargePoint& offer);

 private:
  void choose(const ChargePoint& choice);

  const ChargePoint item_;
  const RefPtr<Dialog> caller_;
  const bool buys_ = true;
};
