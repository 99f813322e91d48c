/*
 * Records the steps of a frame and compares them with those of the last one, passing them to the
 * real device only from the first difference on. take() does the comparing, changed() ends the
 * sparing and replays what was held back, and present() starts the next comparison.
 */
#include "graphics/SparingDevice.h"

#include <algorithm>

namespace engine {

bool SparingDevice::Quads::operator==(const Quads& other) const {
  const auto same = [](const Vertex& a, const Vertex& b) {
    return a.position == b.position && a.uv == b.uv && a.color == b.color;
  };
  return texture == other.texture && effect == other.effect && std::ranges::equal(vertices, other.vertices, same);
}

void SparingDevice::beginTarget(TargetId target, Color clearColor) {
  if (target != 0) changed();
  if (!sparing_) {  // what was drawn before is cleared, or lies in another target
    steps_.clear();
    taken_ = 0;
  }
  take(Begin{target, clearColor, windowPixels_()});
}

void SparingDevice::setScissor(const Rect* box) {
  take(box ? Scissor(*box) : Scissor());
}

void SparingDevice::stencil(StencilStep step, int level, float alphaThreshold) {
  take(Stencil{step, level, alphaThreshold});
}

void SparingDevice::drawQuads(TextureId texture, Effect effect, std::span<const Vertex> vertices) {
  take(Quads{texture, effect, {vertices.begin(), vertices.end()}});
}

void SparingDevice::present() {
  // A frame that stops early differs too: after 2 of 3 recorded steps the third must vanish from
  // the window.
  if (!sparing_ || taken_ < steps_.size()) changed().present();
  taken_ = 0;
  sparing_ = true;
}

void SparingDevice::take(Step step) {
  if (!sparing_ || taken_ == steps_.size() || steps_[taken_] != step) {
    // Comes before perform(), since the device still lacks the earlier steps. If the last frame
    // was Begin, A, B and this one brings C after A, B is erased, Begin and A are replayed, and
    // then C is drawn and recorded in B's place.
    changed();
    perform(step);
    steps_.push_back(std::move(step));
  }
  ++taken_;
}

GraphicsDevice& SparingDevice::changed() {
  if (sparing_) {
    sparing_ = false;
    steps_.erase(steps_.begin() + static_cast<ptrdiff_t>(taken_), steps_.end());
    for (const Step& step : steps_) perform(step);
  }
  return *device_;
}

void SparingDevice::perform(const Step& step) {
  if (const auto* begin = std::get_if<Begin>(&step)) device_->beginTarget(begin->target, begin->clearColor);
  if (const auto* box = std::get_if<Scissor>(&step)) device_->setScissor(*box ? &**box : nullptr);
  if (const auto* mask = std::get_if<Stencil>(&step)) device_->stencil(mask->step, mask->level, mask->alphaThreshold);
  if (const auto* quads = std::get_if<Quads>(&step)) device_->drawQuads(quads->texture, quads->effect, quads->vertices);
}

}  // namespace engine
