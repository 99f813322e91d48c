/*
 * Declares the grid tile for one phone card; setData() and setMobileType() write to parts that
 * init() makes, so they have to come after it.
 */
#pragma once

#include "protocol/WebProtocol3.h"
#include "ui/controls/Tile.h"

class GoldDigits;

/// A phone card's value, and the gold that it buys.
class RechargePhoneCardItemLayout : public Tile {
 public:
  using Card = ptc::get_phonecard_paytype_list::response::phonecardpay::phonecard;
  static constexpr Size size{420, 310};

  static RechargePhoneCardItemLayout* create() { return make<RechargePhoneCardItemLayout>(); }
  bool init() override;
  void setData(const Card& card);
  void setMobileType(int cardType);

 private:
  ImageView* logo_ = nullptr;
  GlyphLabel* money_ = nullptr;
  GoldDigits* gold_ = nullptr;
};
