/*
 * Times two shrinking rings and a burst by delays counted in pulseStep. StartBomb stops what is
 * under way and schedules burst, which reports BOMB_SHOWS at once and BOMB_GONE 0.2 s later
 * through the same callback. burst also takes the general style from sparks and overrides part of
 * it.
 */
#include "ninja/store/NinjaStoreBombLayout.h"

#include "ui/Build.h"

namespace {

constexpr float pulseStep = 0.21f;

// The ring gets its starting size and faintness at once, but is shown only after the delay; its
// three steps then take 0.63 s.
void pulse(Node* ring, float after) {
  const auto step = [](float scale, uint8_t opacity) {
    return action::together({action::scaleTo(pulseStep, scale), action::fadeTo(pulseStep, opacity)});
  };
  ring->setScale(1.7f);
  ring->setOpacity(25);
  ring->runAction(action::sequence({action::delay(after), action::call([ring] { ring->setVisible(true); }),
                                    step(1.3f, 96), step(0.77f, 255), step(0.04f, 255)}));
}

}  // namespace

Particles::Style sparks(int count, float perSecond, float radius) {
  Particles::Style style;
  style.count = count;
  style.perSecond = perSecond;
  style.life = {0.5f, 0.25f};
  style.radial = style.additive = true;
  style.startRadius = {50, 0};
  style.endRadius = {radius, 5};
  style.startSize = {36, 12};
  style.startSpin = {0, 360};
  style.endColor = {255, 255, 255, 51};
  return style;
}

bool NinjaStoreBombLayout::init() {
  if (!Layout::init()) return false;
  setContentSize(Size{2, 2});
  for (ImageView*& ring : pulses_) ring = addPicture(this, "image/ninja_store_jiqi.png", {1, 1});
  bomb_ = addPicture(this, "image/ninja_store_bomb.webp", {1, 1});
  for (const auto& child : getChildren()) child->setVisible(false);
  return true;
}

void NinjaStoreBombLayout::StartBomb(std::function<void(int)> callback) {
  // Otherwise a burst still waiting from an earlier start would fire as well. The callback of that
  // start is dropped with it.
  stopAllActionsInTree();
  bomb_->setVisible(false);
  pulse(pulses_[0], 0);
  pulse(pulses_[1], 2 * pulseStep);
  // The second ring starts after 2 steps and runs for 3, so both are done after 5 steps, or 1.05
  // s.
  runAction(action::sequence({action::delay(5 * pulseStep), action::call([this, callback] { burst(callback); })}));
}

void NinjaStoreBombLayout::burst(const std::function<void(int)>& callback) {
  pulses_[0]->setVisible(false);
  bomb_->setVisible(true);
  bomb_->setScale(0.1f);
  bomb_->setOpacity(255);
  // Holds its own copy of callback, as it runs after burst has returned.
  const auto vanish = [this, callback] {
    bomb_->setVisible(false);
    callback(BOMB_GONE);
  };
  bomb_->runAction(
      action::sequence({action::together({action::scaleTo(0.2f, 3.3f), action::fadeOut(0.2f)}), action::call(vanish)}));

  Particles::Style style = sparks(1500, 100, 500);
  style.startSize = {80, 50};
  style.endSize = {80, 20};
  style.endSpin = {-1, 0};
  add(this, Particles::create("image/ninja_store_something.png", style), {1, 1, anchor::center});
  callback(BOMB_SHOWS);
}
