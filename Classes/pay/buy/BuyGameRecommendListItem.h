#pragma once

#include "pay/Price.h"
#include "ui/controls/Tile.h"

/// What the service recommends with a game. A click tells more of it and offers to buy it.
class BuyGameRecommendListItem : public Tile {
 public:
  static BuyGameRecommendListItem* create() { return make<BuyGameRecommendListItem>(); }
  bool init() override;
  void setData(const ChargePoint& item);

 private:
  void showDetails();

  ChargePoint item_;
  Layout* content_ = nullptr;
};
