/*
 * Turns touches into editing gestures and shows a frame around the widget being edited. Fingers
 * are collected in fingers_ from the first one down to the last one up; in between, one finger
 * reports a new center and two report a scale step through the listener's callbacks. The frame
 * does not follow by itself: it is placed, sized and made visible by frame(), which the owner has
 * to call. Touches are ignored until setListening(true).
 */
#include "input/editor/FuncationalControl.h"

#include "ui/Build.h"

bool FuncationalControl::init() {
  if (!Layout::init()) return false;
  setAnchorPoint(anchor::center);
  setVisible(false);
  addNineSlice(this, "vgc/frame_line.png", {0, 0, anchor::bottomLeft}, Rect{1, 1, 13, 13});
  addNineSlice(this, "vgc/frame_arrow.png", {0, 0, anchor::bottomLeft}, Rect{35, 34, 13, 13});

  touches_ = TouchesListener::create();
  touches_->onTouchesBegan = [this](const std::vector<Touch>& touches, Event&) {
    if (fingers_.empty()) {
      pinched_ = false;
      listener_.firstTouchDown();
    }
    for (const Touch& touch : touches) fingers_[touch.id] = touch.point;
  };
  touches_->onTouchesMoved = [this](const std::vector<Touch>& touches, Event&) { onTouchesMoved(touches); };
  touches_->onTouchesEnded = [this](const std::vector<Touch>& touches, Event&) { onTouchesEnded(touches); };
  touches_->onTouchesCancelled = [this](const std::vector<Touch>&, Event&) {
    fingers_.clear();
    listener_.deselect();
    listener_.lastTouchUp();
  };
  touches_->setEnabled(false);
  EventDispatcher::getInstance().addListener(touches_, this);
  return true;
}

void FuncationalControl::setListening(bool listening) {
  touches_->setEnabled(listening);
  // A finger left behind here would keep the next touch from counting as the first, and
  // firstTouchDown would not be called.
  if (!listening) fingers_.clear();
}

void FuncationalControl::frame(const Node& widget) {
  setVisible(true);
  setPosition(widget.getPosition());
  setContentSize(widget.getContentSize());
  for (const auto& picture : getChildren()) picture->setContentSize(widget.getContentSize());
}

float FuncationalControl::spread() const {
  return fingers_.size() < 2 ? 0 : (fingers_.begin()->second - std::next(fingers_.begin())->second).length();
}

void FuncationalControl::onTouchesMoved(const std::vector<Touch>& touches) {
  // Measured before the map is updated, since the step is the new distance over the old: fingers
  // 200 apart that move to 250 give 1.25.
  const float before = spread();
  for (const Touch& touch : touches)
    if (fingers_.contains(touch.id)) fingers_[touch.id] = touch.point;
  const Touch& first = touches.front();
  if (fingers_.size() > 1) {
    pinched_ = true;
    if (before > 0) listener_.scale(spread() / before);
  } else if (covers(first.point) || covers(first.previous)) {
    // The previous point counts as well, because a quick finger can leave the frame within one
    // event.
    const Point center = getPosition() + first.point - first.previous;
    const Size screen = Director::designSize;
    listener_.move({std::clamp(center.x, 0.f, screen.width), std::clamp(center.y, 0.f, screen.height)});
  }
}

void FuncationalControl::onTouchesEnded(const std::vector<Touch>& touches) {
  // After a cancel or a switch-off the gesture is already over, so late ends are not reported.
  if (fingers_.empty()) return;
  for (const Touch& touch : touches) fingers_.erase(touch.id);
  if (!fingers_.empty()) return;
  const Touch& touch = touches.front();
  // The start point alone would not do: a dragged frame may have left the spot where the finger
  // went down, but still lies under its last point.
  if (!pinched_ && !covers(touch.start) && !covers(touch.previous)) listener_.deselect();
  listener_.lastTouchUp();
}
