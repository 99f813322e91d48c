#pragma once

#include "core/Base.h"

/// A price in gold, in coins or in both. One in a single currency may follow its former price, struck through.
class NinjaStroeCoinLayout : public Layout {
 public:
  static NinjaStroeCoinLayout* create() { return make<NinjaStroeCoinLayout>(); }

  /// Below 1 is none; without any price the tag is hidden.
  void Reset(int coin, int gold, int formerCoin = -1, int formerGold = -1);
  /// In coins only where there is no price in gold.
  void showGoldFirst(int coin, int gold, int formerCoin = -1, int formerGold = -1) {
    Reset(gold > 0 ? -1 : coin, gold, formerCoin, formerGold);
  }
};
