/*
 * A slider whose value lives nowhere but in the ball's position: setPercent() places the ball and
 * stretches the fill to it, and getPercent() reckons back from there. Dragging and keys both go
 * through setPercent() and then tell onMove_. A call of setPercent() from outside doesn't, so the
 * owner can set a value without hearing it back.
 */
#include "ui/ProgressBar.h"

#include <algorithm>

#include "ui/Build.h"
#include "ui/FocusManager.h"

namespace {
const std::string ballAtRest = "vgc/control_ball_normal.png";
const std::string ballHeld = "vgc/game_controller_opacity_joystick_big.png";
}  // namespace

bool ProgressBar::init() {
  if (!Widget::init()) return false;
  track_ = addNineSlice(this, "vgc/game_controller_opacity_false.png", {0, 0, anchor::bottomLeft});
  fill_ = addNineSlice(this, "vgc/game_controller_opacity_true.png", {0, 0, anchor::bottomLeft, {0, 1}});
  ball_ = addPicture(this, ballAtRest, {0, 0, anchor::center});
  ball_->setTouchEnabled(true);
  ball_->addTouchEventListener([this](Widget*, TouchPhase phase) { drag(phase); });
  // Comes after the parts are made, since onSizeChanged() fits them to the bar and does nothing
  // without the ball.
  setContentSize(Size{1012, 10});
  setFocusEnabled(true);
  listenToKeys();
  return true;
}

void ProgressBar::setPercent(float percent) {
  const Size size = getContentSize();
  // At the width of 1012, 25 percent puts the ball at 253.
  const float x = percent * size.width * 0.01f;
  ball_->setPositionX(x);
  fill_->setContentSize(x, size.height);
}

float ProgressBar::getPercent() const {
  return ball_->getPosition().x / getContentSize().width * 100;
}

void ProgressBar::onSizeChanged() {
  Widget::onSizeChanged();
  if (!ball_) return;
  const Size size = getContentSize();
  ball_->setPositionY(size.height / 2);
  track_->setContentSize(size);
  fill_->setContentSize(fill_->getContentSize().width, size.height);
}

void ProgressBar::drag(TouchPhase phase) {
  if (!isEnabled()) return;
  if (phase == TouchPhase::ended || phase == TouchPhase::cancelled) return ball_->loadTexture(ballAtRest);
  const bool begins = phase == TouchPhase::began;
  if (begins) ball_->loadTexture(ballHeld);
  const Point finger = begins ? ball_->getTouchBeganPosition() : ball_->getTouchMovePosition();
  const float width = getContentSize().width;
  // The finger may leave the bar while it drags, so its place is clamped first: at a width of
  // 1012, x = 506 gives 50, and x = 1200 gives 100.
  const float percent = std::clamp(convertToNodeSpace(finger).x, 0.f, width) / width * 100;
  setPercent(percent);
  onMove_(percent);
}

// --- Keys

void ProgressBar::listenToKeys() {
  // The focus stays here, so that the keys are the slider's.
  setLeftFocusWidget(this);
  setRightFocusWidget(this);
  auto* keys = KeyListener::create();
  keys->onKeyReleased = [this](int key, Event&) {
    if (key == KEY_LEFT_ARROW) step(-10);
    if (key == KEY_RIGHT_ARROW) step(10);
  };
  auto* pads = ControllerListener::create();
  pads->onKeyUp = [this](Controller*, int key, Event&) {
    if (key == BUTTON_DPAD_LEFT) step(-10);
    if (key == BUTTON_DPAD_RIGHT) step(10);
  };
  FocusManager::getInstance()->RegisteEventFilter(this, keys);
  FocusManager::getInstance()->RegisteEventFilter(this, pads);
}

void ProgressBar::step(float percent) {
  // Steps snap to the ends: 95 + 10 gives 100, and 10.5 - 10 = 0.5 gives 0. So a value just short
  // of an end, from dragging or rounding, doesn't stop there.
  const float moved = getPercent() + percent, whole = moved > 99 ? 100 : moved < 1 ? 0 : moved;
  setPercent(whole);
  onMove_(whole);
}

// --- Look: focused, it is the pressed one

void ProgressBar::onPressStateChangedToNormal() {
  if (!ball_) return;
  ball_->loadTexture(ballAtRest);
  fill_->setColor(Color::white);
}

void ProgressBar::onPressStateChangedToPressed() {
  ball_->loadTexture(ballHeld);
  fill_->setColor(colors::green);
}
