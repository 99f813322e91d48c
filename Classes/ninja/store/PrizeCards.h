#pragma once

#include "ninja/store/StoreRecords.h"
#include "ui/Build.h"

enum PrizeType { PRIZE_NINJA = 1, PRIZE_CLOTHES = 2, PRIZE_SQUARE = 3, PRIZE_WIDE = 4, PRIZE_CARD = 5 };

/// The only prize of a result.
class NinjaStorePrizeBig200Card : public Layout {
 public:
  static NinjaStorePrizeBig200Card* create(const Prize& prize) { return make<NinjaStorePrizeBig200Card>(prize); }
  explicit NinjaStorePrizeBig200Card(const Prize& prize) : prize_(prize) {}
  bool init() override;

 private:
  const Prize prize_;
};

/// One of several.
class NinjaStorePrize172Card : public Layout {
 public:
  static constexpr Size size{172, 148};

  static NinjaStorePrize172Card* create(const Prize& prize) { return make<NinjaStorePrize172Card>(prize); }
  explicit NinjaStorePrize172Card(const Prize& prize) : prize_(prize) {}
  bool init() override;

 private:
  const Prize prize_;
};

/// The ground and the picture of a small card.
void addSmallPrize(Node* card, const Prize& prize, Point center, bool withGround = true);
/// In a row from this place on.
void addPrizeStars(Node* card, int stars, Point first);
