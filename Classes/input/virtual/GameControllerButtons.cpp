/*
 * Holds the looks and reports of buttons, switches and triggers. Each turns the finger hooks of
 * the base class into events for the object that its item's name stands for, and redraws in
 * updateLook().
 */
#include "input/virtual/GameControllerButtons.h"

#include "ui/Build.h"

using namespace GameControllerDef;

void GameControllerButton::setLit(bool lit) {
  lit_ = lit;
  updateLook();
}

void GameControllerButton::updateLook() {
  const bool pressed = lit_ || isHeld() || getState() == EDITING;
  show(this, pressed ? "press" : "normal");
  setOpacity(pressed ? 255 : restOpacity());
}

void GameControllerSwitch::fingerLanded(Point) {
  turn(!on_);
}

void GameControllerSwitch::turn(bool on) {
  // Turning it to where it is reports nothing, so presses and releases alternate.
  if (std::exchange(on_, on) == on) return;
  // A switch named "close" changes its look but reports nothing.
  if (const OBJECT object = objectNamed(item().name); object != CLOSE) reportPress(object, on_);
  updateLook();
}

bool GameControllerTrigger::init() {
  if (!GameControlWidgetState::init()) return false;
  knob_ = add(this, ImageView::create(), {});
  return true;
}

void GameControllerTrigger::updateLook() {
  show(this, "normal");
  show(knob_, isHeld() ? "disable" : "press");  // as layouts name them
  // The lowest place of the knob, which fingerMoved() counts as 0.
  if (!isHeld()) knob_->setPosition(getContentSize().width / 2, knob_->getContentSize().height / 2);
}

void GameControllerTrigger::fingerLanded(Point point) {
  const float y = convertToNodeSpace(point).y;
  knob_->setPositionY(y);
  push(y / std::max(getContentSize().height, 1.f));
}

void GameControllerTrigger::fingerMoved(Point point) {
  const float low = knob_->getContentSize().height / 2;
  // With a height of 300 and a knob of 60, low is 30 and the way 240; a finger at 150 gives 120 /
  // 240 = 0.5.
  const float way = std::max(getContentSize().height - 2 * low, 1.f);
  const float pushed = std::clamp(convertToNodeSpace(point).y - low, 0.f, way);
  knob_->setPositionY(low + pushed);
  push(pushed / way);
}

void GameControllerTrigger::push(float value) {
  // With other names the knob moves, but nothing is reported.
  if (const OBJECT object = objectNamed(item().name); object == LT || object == RT) report(object, VALUE_CHANGE, value);
}
