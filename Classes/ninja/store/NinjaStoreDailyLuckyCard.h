#pragma once

#include "ninja/store/StoreRecords.h"

class NinjaStoreDailyLuckyDartLayout;

/// A prize on the board. It grows under a dart, shakes under one that has landed, and turns over for a new board.
class NinjaStoreDailyLuckyCard : public Layout {
 public:
  static constexpr Size size{184, 160};

  /// The darts lie on the same page.
  NinjaStoreDailyLuckyCard(const BoardPrize& prize, int prizeIndex, const NinjaStoreDailyLuckyDartLayout* darts)
      : prize_(prize), prizeIndex_(prizeIndex), darts_(darts) {}
  bool init() override;
  void onEnter() override;
  void update(float seconds) override;

  const BoardPrize& getPrize() const { return prize_; }

 private:
  void showPrize(bool withGround = true);
  void flip();

  BoardPrize prize_;
  const int prizeIndex_;
  const NinjaStoreDailyLuckyDartLayout* const darts_;
  Layout* face_ = nullptr;
  bool faceIsStale_ = false;
};

/// The whole characters of its first 12 bytes.
std::string shortPrizeName(const std::string& name);
