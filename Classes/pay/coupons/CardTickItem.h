/*
 * Adds a coupon's texts and arrow to the common card row; init has to create them before setData
 * fills them.
 */
#pragma once

#include "pay/coupons/CardRows.h"

/// A coupon in the user's list.
class CardTickItem : public CardRow {
 public:
  static CardTickItem* create() { return make<CardTickItem>(); }
  bool init() override;
  void setData(const ptc::CardTickEntity& coupon);

 private:
  Text *title_ = nullptr, *description_ = nullptr, *validity_ = nullptr, *status_ = nullptr;
  ImageView* arrow_ = nullptr;
};
