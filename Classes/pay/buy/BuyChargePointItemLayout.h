#pragma once

#include "core/Purchase.h"
#include "pay/OfferTile.h"
#include "pay/Price.h"

/// Play time in a dialog's row: its name, how long it lasts and what it costs.
class BuyChargePointItemLayout : public OfferTile {
 public:
  static BuyChargePointItemLayout* create() { return make<BuyChargePointItemLayout>(); }
  bool init() override;

  void setData(const ChargePoint& item, Currency currency = Currency::gold, bool showOrigin = true);

 private:
  Layout* content_ = nullptr;
};

/// A cell of a dialog's row with the offer in it, above the room for a coupon button.
Layout* makeOfferCell(float width, const ChargePoint& item, Currency currency, std::function<void()> onClick);
