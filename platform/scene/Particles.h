#pragma once

#include <optional>

#include "graphics/Picture.h"
#include "scene/Node.h"

namespace engine {

/// Particles that fly out from where the node is.
class Particles : public Node {
 public:
  /// A value with a variance to both sides.
  struct Range {
    float value = 0;
    float variance = 0;
  };
  struct Style {
    int count = 100;
    float duration = -1;  ///< of the emission in seconds; -1 without end
    float perSecond = 0;  ///< 0: as many as `count` and the life allow
    Range life{1, 0};
    Range angle{0, 360};
    Range speed{0, 0};    ///< points a second, for particles that fly straight
    bool radial = false;  ///< moves along the radius from start to end radius instead
    Range startRadius{}, endRadius{};
    Range degreesPerSecond{};  ///< around the centre, radial only
    Range startSize{16, 0};
    std::optional<Range> endSize;  ///< none: as at the start
    Range startSpin{}, endSpin{};  ///< of the picture itself, in degrees
    Color startColor{}, endColor{255, 255, 255, 0};
    bool additive = false;
    bool removeWhenDone = false;
  };
  /// All at once in every direction, then gone.
  static Style explosion(int count, Range speed);

  static Particles* create(const std::string& picture, const Style& style);
  Particles(SpriteFrame* frame, const Style& style) : frame_(frame), style_(style) {}
  void onEnter() override;
  void update(float seconds) override;
  void draw(Canvas& canvas, const Transform& world, uint32_t flags) override;

 private:
  /// From start to end over a particle's life.
  struct Change {
    float start, end;
    float at(float t) const { return start + (end - start) * t; }
  };
  struct Particle {
    float life, age;
    Change radius;   // from where it was born
    Change degrees;  // around there
    Change size, spin;
    Point birthplace;  // in the world: particles stay behind when the node moves
  };
  Particle emit() const;

  RefPtr<SpriteFrame> frame_;
  Style style_;
  std::vector<Particle> particles_;
  float elapsed_ = 0;
  float waiting_ = 0;
};

}  // namespace engine
