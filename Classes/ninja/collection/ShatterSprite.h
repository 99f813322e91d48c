#pragma once

#include <array>

#include "core/Base.h"

/// A picture that can break into shards, which tumble down and fade.
class ShatterSprite : public Node {
 public:
  explicit ShatterSprite(Texture* texture) : texture_(texture) {}
  bool init() override;

  /// The crack runs from the lower left corner, and reaches the last shard after so many seconds.
  void shatter(float crackSeconds);
  bool isGone() const { return shards_.empty(); }

  void update(float seconds) override;
  void draw(Canvas& canvas, const Transform& world, uint32_t flags) override;

 private:
  struct Shard {
    std::array<Point, 4> corners;
    float delay = 0;
    Point speed = {};
    float spin = 0;  ///< radians a second
  };

  const RefPtr<Texture> texture_;
  std::vector<Shard> shards_;
  float elapsed_ = 0;
};
