/*
 * Turns the finger's direction from the middle into up to two pressed arms. fingerMoved() reduces
 * the finger to a direction of length 1 or 0, and point() compares that with each arm and reports
 * what has changed. Lifting the finger points nowhere, which releases the arms.
 */
#include "input/virtual/GameControllerDpad.h"

#include <numbers>

using namespace GameControllerDef;

bool GameControllerDpad::init() {
  if (!GameControlWidgetState::init()) return false;
  constexpr Point middle{0.5f, 0.5f};
  constexpr float third = 1.f / 3;
  centre_ = addPart(middle, 1);
  for (Arm& arm : arms_) arm.view = addPart(middle + arm.direction * third, third);
  return true;
}

void GameControllerDpad::fingerMoved(Point finger) {
  constexpr float deadZone = 0.2f;  // of half the diagonal
  const Point way = finger - getPosition();
  const Size size = getContentSize();
  // For 300 by 300, half the diagonal is about 212, so nearer than about 42 to the middle nothing
  // is pressed.
  point(way.length() > deadZone * std::hypot(size.width, size.height) / 2 ? way * (1 / way.length()) : Point{});
}

void GameControllerDpad::point(Point direction) {
  constexpr float eighth = 0.38268346f;  // the sine of 22.5 degrees
  // Counts on the order of OBJECT matching that of arms_: up, down, left, right are A, B, X, Y for
  // "abxy".
  const int first = getName() == "direction" ? DPAD_UP : getName() == "abxy" ? A : NONE;
  centre_->setRotation(-std::atan2(direction.y, direction.x) * 180 / std::numbers::pi_v<float>);
  for (int i = 0; Arm & arm : arms_) {
    const auto object = static_cast<OBJECT>(first == NONE ? NONE : first + i++);
    // At 60 degrees up has 0.87 and right 0.5, so both are pressed; at 80 degrees right has 0.17,
    // and only up is.
    const bool pressed = direction.x * arm.direction.x + direction.y * arm.direction.y > eighth;
    if (std::exchange(arm.pressed, pressed) == pressed) continue;
    reportPress(object, pressed);
    updateLook();
  }
}

void GameControllerDpad::updateLook() {
  const bool selected = getState() == EDITING;
  const uint8_t opacity = isHeld() ? 255 : restOpacity();
  show(this, "bg");
  setOpacity(opacity);
  for (const Arm& arm : arms_) {
    show(arm.view, arm.role + std::string(arm.pressed || selected ? "_press" : "_normal"));
    arm.view->setOpacity(opacity);
  }
  if (selected)
    centre_->loadTexture("vgc/dpad_full_press.png");
  else
    show(centre_, std::ranges::any_of(arms_, &Arm::pressed) ? "press" : "normal");
}
