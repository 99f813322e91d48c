#pragma once

#include "protocol/WebProtocol1.h"
#include "ui/controls/Tile.h"

class AnyImageView;
class GoldDigits;

/// Without a price and a code it stands for an amount that the user types.
bool isCustomAmount(const ptc::PaymentGoldEntity& package);

/// A package of gold with its price.
class RechargeListItemLayout : public Tile {
 public:
  static constexpr Size size{452, 446};

  static RechargeListItemLayout* create() { return make<RechargeListItemLayout>(); }
  bool init() override;
  void DisplayData(const ptc::PaymentGoldEntity& package);

 private:
  GoldDigits* digits_ = nullptr;
  Text* custom_ = nullptr;
  AnyImageView* picture_ = nullptr;
  Button* price_ = nullptr;
};
