/*
 * Emits particles at a steady rate, ages them and draws each as a textured quad. Everything random
 * is settled once in emit(), as start and end values over the particle's life; draw() then only
 * interpolates by the share of life that has passed, so a particle needs nothing but its age
 * changed per frame. Birthplaces are kept in world space and brought back into the node's present
 * space for drawing.
 */
#include "scene/Particles.h"

#include <numbers>

#include "base/Random.h"

namespace engine {

namespace {
constexpr float degree = std::numbers::pi_v<float> / 180;

// Evenly to both sides: {0.8, 0.4} gives 0.4 to 1.2. Without a variance the value comes back
// exact.
float pick(Particles::Range range) {
  return range.variance > 0 ? randomFloat(range.value - range.variance, range.value + range.variance) : range.value;
}

// Expects t from 0 to 1, which keeps each channel within a byte; update() drops particles before t
// reaches 1.
Color mix(Color from, Color to, float t) {
  const auto channel = [t](int a, int b) {
    return static_cast<uint8_t>(std::lround(static_cast<float>(a) + static_cast<float>(b - a) * t));
  };
  return {channel(from.r, to.r), channel(from.g, to.g), channel(from.b, to.b), channel(from.a, to.a)};
}
}  // namespace

Particles* Particles::create(const std::string& picture, const Style& style) {
  return make<Particles>(findPicture(picture), style);
}

Particles::Style Particles::explosion(int count, Range speed) {
  return {.count = count,
          .duration = 0.1f,
          .life = {0.8f, 0.4f},
          .speed = speed,
          .startSize = {24, 12},
          .endSize = Range{4, 4},
          .removeWhenDone = true};
}

void Particles::onEnter() {
  Node::onEnter();
  scheduleUpdate();
}

Particles::Particle Particles::emit() const {
  Particle particle{};
  // Never 0, because draw() divides the age by it.
  particle.life = std::max(0.01f, pick(style_.life));
  const float angle = pick(style_.angle);
  if (style_.radial) {
    particle.radius = {pick(style_.startRadius), pick(style_.endRadius)};
    particle.degrees = {angle, angle + pick(style_.degreesPerSecond) * particle.life};
  } else {
    // Straight flight is a radius that grows at a fixed angle: speed 100 over a life of 2 seconds
    // ends at 200.
    particle.radius = {0, pick(style_.speed) * particle.life};
    particle.degrees = {angle, angle};
  }
  const float size = std::max(0.f, pick(style_.startSize));
  particle.size = {size, style_.endSize ? std::max(0.f, pick(*style_.endSize)) : size};
  particle.spin = {pick(style_.startSpin), pick(style_.endSpin)};
  particle.birthplace = convertToWorldSpace({});
  return particle;
}

void Particles::update(float seconds) {
  // Ageing and removal come before emission, so new particles start at age 0 and find the places
  // just freed.
  for (Particle& particle : particles_) particle.age += seconds;
  std::erase_if(particles_, [](const Particle& particle) { return particle.age >= particle.life; });

  const bool emitting = style_.duration < 0 || elapsed_ < style_.duration;
  if (emitting) {
    // Counts only what is left of the emission, so a long frame doesn't overshoot. An explosion of
    // 50 has a rate of 500; a first frame of 0.25 s counts as 0.1 s and emits 50.
    const float time = style_.duration < 0 ? seconds : std::min(seconds, style_.duration - elapsed_);
    const auto count = static_cast<float>(style_.count);
    const float rate = style_.perSecond > 0   ? style_.perSecond
                       : style_.duration >= 0 ? count / std::max(style_.duration, 0.001f)
                                              : count / std::max(style_.life.value, 0.01f);
    elapsed_ += seconds;
    waiting_ = std::min(waiting_ + rate * time, count);
    // The fraction waits for the next frame. What finds no room under the count is dropped, not
    // put off.
    for (; waiting_ >= 1; --waiting_) {
      if (particles_.size() < static_cast<size_t>(style_.count)) particles_.push_back(emit());
    }
  } else if (particles_.empty() && style_.removeWhenDone) {
    removeFromParent();
  }
}

void Particles::draw(Canvas& canvas, const Transform& world, uint32_t) {
  if (!frame_) return;
  const Size whole = frame_->getTexture()->size(), size = frame_->getSize();
  const Rect& box = frame_->getBox();
  const Rect uv(box.x / whole.width, box.y / whole.height, box.width / whole.width, box.height / whole.height);
  const Effect effect = style_.additive ? Effect::additive : Effect::normal;
  const Color tint = getDisplayedColor();
  const Transform toNode = world.inverse();
  for (const Particle& particle : particles_) {
    const float t = particle.age / particle.life;
    const float angle = particle.degrees.at(t) * degree, spin = -particle.spin.at(t) * degree;
    const Point centre =
        toNode.apply(particle.birthplace) + Point{std::cos(angle), std::sin(angle)} * particle.radius.at(t);
    // The longer side gets the particle's size: a 64 x 32 picture at size 16 is scaled by 0.25 to
    // 16 x 8.
    const float scale = particle.size.at(t) / std::max(size.width, size.height);
    const float cosine = std::cos(spin) * scale, sine = std::sin(spin) * scale;
    const Transform place{cosine, sine, -sine, cosine, centre.x, centre.y};
    canvas.quad(world * place, {-size.width / 2, -size.height / 2, size.width, size.height}, frame_->getTexture(), uv,
                mix(style_.startColor, style_.endColor, t) * tint, effect);
  }
}

}  // namespace engine
