#pragma once

#include <array>

#include "core/Base.h"

/// A green outline, as large as the box.
class HollowOutFrame : public Layout {
 public:
  static HollowOutFrame* create() { return make<HollowOutFrame>(); }
  bool init() override;

 protected:
  void onSizeChanged() override;

 private:
  std::array<SolidBox*, 4> bars_{};  // top, bottom, left, right
};
