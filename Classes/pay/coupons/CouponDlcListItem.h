#pragma once

#include "protocol/WebProtocol1.h"
#include "ui/controls/Tile.h"

class AnyImageView;

/// A game's extension that a coupon is good for.
class CouponDlcListItem : public Tile {
 public:
  static CouponDlcListItem* create() { return make<CouponDlcListItem>(); }
  bool init() override;
  void setData(const ptc::ModEntityForCoupon& mod);

 private:
  AnyImageView* picture_ = nullptr;
  Layout* content_ = nullptr;
};
