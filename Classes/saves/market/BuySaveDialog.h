/*
 * The dialog keeps its own copy of the serial, and its button exists only after init, so listeners
 * are added after that.
 */
#pragma once

#include "pay/Price.h"
#include "saves/SaveRules.h"
#include "ui/Build.h"
#include "ui/dialog/Dialog.h"

/// Asks before a serial is bought.
class BuySaveDialog : public Dialog {
 public:
  explicit BuySaveDialog(const Serial& serial) : serial_(serial) {}
  bool init() override;

  void AddBuyClickLisenter(OnClick onClick) { buy_->addClickEventListener(onClick); }

 private:
  void addCouponRow(Layout* panel);

  const Serial serial_;
  Button* buy_ = nullptr;
};
