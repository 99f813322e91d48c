#pragma once

#include "core/Base.h"

/// An amount of gold in the digits of the recharge tiles, with its picture behind it; both cast a shadow on a tile that
/// is lit. Placed by the middle of its lower edge.
class GoldDigits : public Node {
 public:
  static GoldDigits* create() { return make<GoldDigits>(); }
  bool init() override;
  void setAmount(const std::string& digits);
  void setLit(bool lit);

 private:
  GlyphLabel* plain_ = nullptr;
  GlyphLabel* shadowed_ = nullptr;
  ImageView* gold_ = nullptr;
};
