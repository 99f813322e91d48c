#include "input/keyboard/TouchPad.h"

#include "base/Clock.h"
#include "core/events/Stream.h"
#include "core/user/UserProfile.h"
#include "stream/GameSceneParam.h"
#include "ui/Build.h"
#include "ui/picture/AnyImageView.h"

namespace {
constexpr char clickCheck[] = "CLICK_CHECK_EVENT";
constexpr int64_t tapTime = 100;  // milliseconds
constexpr float trembling = 20;
constexpr int left = 0, right = 1;
}  // namespace

bool TouchPad::init() {
  if (!Widget::init()) return false;
  touches_ = TouchesListener::create();
  touches_->onTouchesBegan = [this](const std::vector<Touch>& touches, Event&) { began(touches); };
  touches_->onTouchesMoved = [this](const std::vector<Touch>& touches, Event&) { moved(touches); };
  touches_->onTouchesEnded = [this](const std::vector<Touch>& touches, Event&) { ended(touches); };
  touches_->onTouchesCancelled = [this](const std::vector<Touch>&, Event&) { cancel(); };
  EventDispatcher::getInstance().addListener(touches_, this);
  return true;
}

void TouchPad::setVisible(bool visible) {
  Widget::setVisible(visible);
  touches_->setEnabled(visible);
  if (!visible) cancel();

  const int times = UserProfile::getTouchPadGuideTimes();
  if (times > 2) return;
  UserProfile::setTouchPadGuideTimes(times + 1);
  removeAllChildren();  // one that wasn't seen
  AnyImageView* guide = add(this, AnyImageView::create(false), {960, 540});
  guide->setImageURL(session_->getTouchPadImage());
  guide->setTouchEnabled(true);
  guide->addClickEventListener([](Widget* picture) { picture->removeFromParent(); });
}

void TouchPad::began(const std::vector<Touch>& touches) {
  for (const Touch& touch : touches) landedAt_[touch.id] = {};
  if (click_ == Click::tapped) click_ = Click::held;
  checkIn(0.1f);
}

void TouchPad::moved(const std::vector<Touch>& touches) {
  Point way;
  for (const Touch& touch : touches) {
    way = way + touch.point - touch.previous;
    const auto landed = landedAt_.find(touch.id);
    if (landed != landedAt_.end() && (touch.point - touch.start).length() > trembling) landed->second.hasSlid = true;
  }
  const size_t fingers = std::max(landedAt_.size(), touches.size());  // an event brings only those that moved
  if (fingers == 2 && way.y != 0) {
    unschedule(clickCheck);
    if (!leftDown_) click_ = Click::idle;
    emit(events::GAME_STANDARD_MOUSE_SCROLL, way.y > 0 ? 1.f : -1.f);
  }
  if (fingers != 1 || way == Point{}) return;
  moved_ = moved_ + way;
  emit(events::GAME_STANDARD_MOUSE_RELATIVE_POS, {moved_.x, -moved_.y});
}

void TouchPad::ended(const std::vector<Touch>& touches) {
  unschedule(clickCheck);
  if (landedAt_.size() == 1 && justLanded(0)) {
    if (click_ == Click::idle) click_ = Click::tapped;
    if (click_ == Click::held) click_ = Click::tappedTwice;
    checkIn(0.2f);
  } else if (landedAt_.size() > 1 && landedAt_.size() <= touches.size() + 1 && landedAt_.contains(0) &&
             landedAt_.contains(1) && landedAt_[0].isNear(landedAt_[1]) && (justLanded(0) || justLanded(1))) {
    cancel();
    click_ = Click::twoFingers;
    checkClickStatus();
  }
  for (const Touch& touch : touches) landedAt_.erase(touch.id);
  if (landedAt_.empty() && click_ == Click::held) {
    checkClickStatus();  // it may be due in this very frame
    click_ = Click::released;
    checkClickStatus();
  }
}

void TouchPad::cancel() {
  landedAt_.clear();
  click_ = Click::idle;
  if (leftDown_) mouseAction(left, false);
}

bool TouchPad::Moment::isNear(const Moment& other) const {
  const bool isNextFrame = std::abs(frame - other.frame) <= 1;
  return std::abs(ms - other.ms) < tapTime || (isNextFrame && !hasSlid && !other.hasSlid);
}

bool TouchPad::justLanded(int finger) const {
  return landedAt_.contains(finger) && landedAt_.at(finger).isNear({});
}

void TouchPad::checkIn(float seconds) {
  unschedule(clickCheck);
  scheduleOnce(clickCheck, seconds, [this](float) { checkClickStatus(); });
}

void TouchPad::checkClickStatus() {
  const auto click = [this](int button) {
    mouseAction(button, true);
    mouseAction(button, false);
  };
  switch (click_) {
    case Click::held:
      if (!leftDown_) mouseAction(left, true);
      return;
    case Click::tappedTwice:
      click(left);
      [[fallthrough]];
    case Click::tapped:
      click(left);
      break;
    case Click::released:
      mouseAction(left, false);
      break;
    case Click::twoFingers:
      click(right);
      break;
    case Click::idle:
      break;
  }
  click_ = Click::idle;
}

void TouchPad::mouseAction(int button, bool pressed) {
  namespace InputDev = DiriziDara::InputDev;
  if (button == left) leftDown_ = pressed;
  emit(events::GAME_STANDARD_MOUSE_CLICK,
       {{moved_.x, moved_.y}, button, pressed ? InputDev::kPress : InputDev::kRelease});
}
