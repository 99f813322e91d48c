#pragma once

#include <array>

#include "core/Base.h"

/// Two pulses that draw in, then a burst.
class NinjaStoreBombLayout : public Layout {
 public:
  enum Phase { BOMB_SHOWS = 0, BOMB_GONE = 1 };

  static NinjaStoreBombLayout* create() { return make<NinjaStoreBombLayout>(); }
  bool init() override;
  /// From the beginning, also when it was under way.
  void StartBomb(std::function<void(int phase)> callback);

 private:
  void burst(const std::function<void(int)>& callback);

  std::array<ImageView*, 2> pulses_{};
  ImageView* bomb_ = nullptr;
};

/// Sparks that stream from a ring to this radius, without end.
Particles::Style sparks(int count, float perSecond, float radius);
