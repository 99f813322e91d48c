#pragma once

#include "protocol/WebProtocol1.h"
#include "ui/WhenShown.h"
#include "ui/controls/Tile.h"
#include "ui/dialog/Dialog.h"

/// The coupons that the user has just got. A click on one uses it.
class SignWardDialog : public Dialog {
 public:
  using Coupon = ptc::CardTickEntity;

  /// On a screen, as it leads to others and stays open: not on the one that the purchase has just closed.
  explicit SignWardDialog(const ptc::GainCoupon& gained) : Dialog(topScreen()), gained_(gained) {}
  bool init() override;

 private:
  void use(Coupon& coupon);
  void ShowExchangeDialog(Coupon& coupon);
  void ExchangeByCardTick(Coupon& coupon);

  ptc::GainCoupon gained_;
};

class SignWardDialogItemLayout : public Tile {
 public:
  void setData(const ptc::CardTickEntity& coupon);
};
