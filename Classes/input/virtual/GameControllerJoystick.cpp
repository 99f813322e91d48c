/*
 * Reports a stick's deflection, either from a finger on it or, when touch mode has swapped out
 * stick "r", from swipes that update() measures frame by frame. Both ways end in deflect(), which
 * picks the axes by the widget's name. The stick can also be carried to a finger, and goes home
 * when that lifts. A second tap soon after the first holds the stick's button down.
 */
#include "input/virtual/GameControllerJoystick.h"

using namespace GameControllerDef;

namespace {
constexpr char secondTap[] = "btnTimer";
constexpr float secondTapTime = 0.4f;
constexpr float deadZone = 0.1f;   // of the knob's way
constexpr float swipeRange = 150;  // deflects fully

/// Also where the bounds cross.
float within(float value, float low, float high) {
  // Where low is above high, low wins; std::clamp would be undefined there.
  return std::max(low, std::min(value, high));
}
}  // namespace

bool GameControllerJoystick::init() {
  if (!GameControlWidgetState::init()) return false;
  knob_ = addPart({0.5f, 0.5f}, 0.5f);
  return true;
}

void GameControllerJoystick::configure(const WidgetControlParameter& settings) {
  movable_ = settings.isMovable && getName() == "l";
  // A sensitivity of 1 gives 0, 1.5 gives 25 and 2 gives 50.
  gain_ = (settings.sensitivity - 1) * 50;
  // Must come before isSwappedOut() is asked, as it sets that.
  GameControlWidgetState::configure(settings);
  swipedTo_.reset();
  isSwappedOut() ? scheduleUpdate() : unscheduleUpdate();
}

LayoutItem GameControllerJoystick::describe() const {
  LayoutItem item = GameControlWidgetState::describe();
  // While the stick is carried, its home is described, not the place under the finger.
  if (home_) item.center = *home_;
  if (getName() != "l") return item;
  item.pictures["normal"] = item.pictures["press"] =
      movable_ ? "vgc/joystick_l_movable.png" : "vgc/joystick_l_normal.png";
  item.pictures["disable"] = movable_ ? "vgc/joystick_l_movable.png" : "vgc/joystick_l_normal1.png";
  return item;
}

void GameControllerJoystick::updateLook() {
  show(this, buttonHeld_ || getState() == EDITING ? "effect" : "bg");
  show(knob_, getState() != PLAY ? "disable" : isHeld() ? "press" : "normal");
  for (Node* picture : {static_cast<ImageView*>(this), knob_}) picture->setOpacity(isHeld() ? 255 : restOpacity());
}

bool GameControllerJoystick::checkOnMovable(Point center) const {
  // The right edge counts: at a width of 300, a middle of 699 fits and 700 doesn't.
  return center.x + getContentSize().width / 2 < leftZoneWidth;
}

bool GameControllerJoystick::checkOnMovable(Size size) const {
  return getPosition().x + size.width / 2 < leftZoneWidth;
}

void GameControllerJoystick::carryTo(Point finger) {
  const Size half = getContentSize() * 0.5f;
  // Kept before the move, for fingerLifted(). The move comes before hold(), so that the deflection
  // is measured from the new place.
  home_ = getPosition();
  setPosition(within(finger.x, half.width, leftZoneWidth - half.width),
              within(finger.y, half.height, Director::designSize.height - half.height));
  hold(finger);
}

void GameControllerJoystick::fingerLanded(Point point) {
  fingerMoved(point);
  // The timer does nothing when it ends; that it still runs marks the next landing as a second
  // tap.
  if (!isScheduled(secondTap)) return scheduleOnce(secondTap, secondTapTime, [](float) {});
  unschedule(secondTap);
  pressButton(true);
}

void GameControllerJoystick::fingerMoved(Point point) {
  const Size size = getContentSize();
  // The knob goes a quarter of the size: 75 points at 300. A finger 150 to the right leaves it at
  // 75, which is a deflection of 1.
  const Point reach{std::max(size.width / 4, 1.f), std::max(size.height / 4, 1.f)};
  const Point way = point - getPosition();
  const Point knob = way.length() > reach.x ? way * (reach.x / way.length()) : way;
  knob_->setPosition(Point{size.width / 2, size.height / 2} + knob);
  // At that size the dead zone is 0.1 of 106, so about 10.6 points.
  deflect(way.length() > deadZone * reach.length() ? Point{knob.x / reach.x, knob.y / reach.y} : Point{});
}

void GameControllerJoystick::fingerLifted() {
  // Goes home first: the fingerMoved() below then sees no distance, centres the knob and reports 0
  // on both axes.
  if (home_) setPosition(*std::exchange(home_, std::nullopt));
  if (buttonHeld_) pressButton(false);
  fingerMoved(getPosition());
}

void GameControllerJoystick::update(float) {
  if (!swipedTo_) return;
  // What the finger has moved since the last frame; this frame's point becomes the next start.
  const Point way = *swipedTo_ - std::exchange(swipedFrom_, *swipedTo_);
  // A resting finger ends the swipe with one report of 0. This also keeps the length below from
  // being 0.
  if (getState() != PLAY || (std::abs(way.x) < 0.01f && std::abs(way.y) < 0.01f)) {
    swipedTo_.reset();
    return deflect({});
  }
  // At a gain of 25, 3 points in a frame give 3 * 25 / 150 = 0.5, unless threshold_ is more.
  deflect(way * (std::max(way.length() * gain_ / swipeRange, threshold_) / way.length()));
}

void GameControllerJoystick::deflect(Point value) {
  const bool left = getName() == "l";
  if (!left && getName() != "r") return;
  report(left ? LX : RX, VALUE_CHANGE, std::clamp(value.x, -1.f, 1.f));
  report(left ? LY : RY, VALUE_CHANGE, std::clamp(value.y, -1.f, 1.f));
}

void GameControllerJoystick::pressButton(bool pressed) {
  buttonHeld_ = pressed;
  // Sticks with other names report NONE.
  reportPress(getName() == "l" ? LTHUMB : getName() == "r" ? RTHUMB : NONE, pressed);
}
