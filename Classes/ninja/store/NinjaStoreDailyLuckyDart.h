#pragma once

#include <optional>

#include "ninja/store/StoreRecords.h"

class AnyImageView;
class NinjaStoreBombLayout;

/// Circles the board until it is told where to stop, and explodes there.
class NinjaStoreDailyLuckyDart : public Layout {
 public:
  static NinjaStoreDailyLuckyDart* create(int slot, const ptc::NinjaStoreInfo1& storeInfo) {
    return make<NinjaStoreDailyLuckyDart>(slot, storeInfo.get_dart());
  }
  NinjaStoreDailyLuckyDart(int slot, std::string pictureUrl);
  bool init() override;
  void onEnter() override;

  /// Flies on to where braking ends on the slot. The function runs when the explosion is over.
  void stopAt(int slot, std::function<void()> onExploded);

  float getTrackPosition() const { return trackPosition_; }
  void setTrackPosition(float position);
  bool hasLanded() const { return landed_; }
  /// False once its bomb has burst.
  bool isWhole() const;

 private:
  void land();

  const std::string pictureUrl_;
  float trackPosition_;
  std::optional<int> goal_;
  std::function<void()> onExploded_;  // until it has run
  bool landed_ = false;
  AnyImageView* picture_ = nullptr;
  NinjaStoreBombLayout* bomb_ = nullptr;
};
