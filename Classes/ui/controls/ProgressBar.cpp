/*
 * Shows a percentage as the position of a ball and the width of a fill, and changes it by dragging
 * or by axis keys. The ball's x is the only store of the value: setPercent writes it and
 * getPercent computes back from it. Moves by the user also call the handler, while setPercent
 * alone stays silent.
 */
#include "ui/controls/ProgressBar.h"

#include <algorithm>

#include "ui/Build.h"
#include "ui/focus/AxisKeys.h"

namespace {
const std::string ballAtRest = "vgc/control_ball_normal.png";
}  // namespace

bool ProgressBar::init() {
  if (!Widget::init()) return false;
  track_ = addNineSlice(this, "vgc/game_controller_opacity_false.png", {0, 0, anchor::bottomLeft});
  fill_ = addNineSlice(this, "vgc/game_controller_opacity_true.png", {0, 0, anchor::bottomLeft, {0, 1}});
  ball_ = addPicture(this, ballAtRest, {0, 0, anchor::center});
  ball_->setTouchEnabled(true);
  ball_->addTouchEventListener([this](Widget*, TouchPhase phase) { drag(phase); });
  // Comes after the three pictures, since onSizeChanged places and stretches them.
  setContentSize(Size{1012, 10});
  setFocusEnabled(true);
  takeAxisKeys(this, ScrollView::Axis::horizontal, [this](int direction) { step(10.f * direction); });
  return true;
}

void ProgressBar::setPercent(float percent) {
  const Size size = getContentSize();
  // At a width of 1012, 25 percent puts the ball at 253 and makes the fill as wide. Nothing is
  // clamped here; drag and step do that before they call.
  const float x = percent * size.width * 0.01f;
  ball_->setPositionX(x);
  fill_->setContentSize(x, size.height);
}

float ProgressBar::getPercent() const {
  return ball_->getPosition().x / getContentSize().width * 100;
}

void ProgressBar::onSizeChanged() {
  Widget::onSizeChanged();
  // The ball is made last, so once it exists the track and the fill do too.
  if (!ball_) return;
  const Size size = getContentSize();
  ball_->setPositionY(size.height / 2);
  track_->setContentSize(size);
  fill_->setContentSize(fill_->getContentSize().width, size.height);
}

void ProgressBar::drag(TouchPhase phase) {
  if (!isEnabled()) return;
  const bool begins = phase == TouchPhase::began;
  if (!begins && phase != TouchPhase::moved) return ball_->loadTexture(ballAtRest);
  if (begins) ball_->loadTexture(ballHeld_);
  const Point finger = begins ? ball_->getTouchBeganPosition() : ball_->getTouchMovePosition();
  const float width = getContentSize().width;
  // A finger beyond an end counts as on it. At 1012 wide, x = 506 gives 50.
  const float percent = std::clamp(convertToNodeSpace(finger).x, 0.f, width) / width * 100;
  setPercent(percent);
  onMove_(percent);
}

void ProgressBar::step(float percent) {
  // Snaps to the ends when less than 1 away: 89.5 plus 10 is 99.5 and becomes 100, and 10.5 minus
  // 10 becomes 0.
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
  ball_->loadTexture(ballHeld_);
  fill_->setColor(colors::green);
}
