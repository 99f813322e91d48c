#pragma once

#include "pay/OfferTile.h"
#include "pay/Price.h"

/// A membership in the dialog's row: its name, and what a month of it costs.
class BuyVipDialogItem : public OfferTile {
 public:
  explicit BuyVipDialogItem(ChargePoint item) : item_(std::move(item)) {}
  bool init() override;
  const ChargePoint& getData() const { return item_; }

 private:
  const ChargePoint item_;
};
