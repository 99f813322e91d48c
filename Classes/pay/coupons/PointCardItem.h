#pragma once

#include "pay/coupons/CardRows.h"

/// A point card in the user's list: with the button that uses it, or with the day on which that was done.
class PointCardItem : public CardRow {
 public:
  static PointCardItem* create() { return make<PointCardItem>(); }
  bool init() override;
  void setData(const ptc::CardTickEntity& card);

 private:
  void askToUse();

  ptc::CardTickEntity card_;
  Text *name_ = nullptr, *description_ = nullptr, *usedMark_ = nullptr, *usedOn_ = nullptr;
  Button* use_ = nullptr;
};
