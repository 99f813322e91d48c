/*
 * Draws a stick whose knob follows the push it is given.
 */
#include "input/gamepad/TestControllerJoystick.h"

#include "ui/Build.h"

constexpr float side = 295;

bool TestControllerJoystick::init() {
  if (!Button::init()) return false;
  loadTextures("vgc_xg/joystick_l_bg.png", "vgc_xg/joystick_l_effect.png");
  setContentSize(side, side);
  knob_ = addPicture(this, "vgc_xg/joystick_l_normal.png", {0, 0, {}, Size{side, side} * 0.8f});
  setMovePosition({});
  return true;
}

void TestControllerJoystick::setMovePosition(Point push) {
  push_ = push;
  // Half the side is the middle: a push of {1, 0} gives {1.75, 1} * 147.5, about {258, 148}.
  knob_->setPosition((Point{1, 1} + push * 0.75f) * (side / 2));
}
