#pragma once

#include "pay/OfferTile.h"
#include "pay/Price.h"

/// A membership in the row of a running game's dialog.
class BuyVipChargePointItemLayout : public OfferTile {
 public:
  explicit BuyVipChargePointItemLayout(ChargePoint item) : item_(std::move(item)) {}
  bool init() override;

 private:
  const ChargePoint item_;
};
