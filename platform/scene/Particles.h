#pragma once

#include "graphics/Picture.h"
#include "scene/Node.h"

namespace engine {

/// Particles that fly out from the node's position.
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
    Range startRadius, endRadius;
    Range degreesPerSecond;  ///< around the centre, radial only
    Range startSize{16, 0};
    float endSize = -1;  ///< -1: as at the start
    Color startColor, endColor{255, 255, 255, 0};
    bool additive = false;
    bool removeWhenDone = false;
  };

  static Particles* create(const std::string& picture, const Style& style);
  Particles(SpriteFrame* frame, const Style& style) : frame_(frame), style_(style) {}
  void onEnter() override;
  void update(float seconds) override;
  void draw(Canvas& canvas, const Transform& world, uint32_t flags) override;

 private:
  struct Particle {
    float angle, speed, radius, radiusSpeed, turn, life, age, startSize, endSize;
    Point position;
  };
  void emit();

  RefPtr<SpriteFrame> frame_;
  Style style_;
  std::vector<Particle> particles_;
  float elapsed_ = 0;
  float waiting_ = 0;
};

}  // namespace engine
