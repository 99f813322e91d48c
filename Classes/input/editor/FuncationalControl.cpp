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
    pinched_ = false;
    touchesDown_ += static_cast<int>(touches.size());
  };
  touches_->onTouchesMoved = [this](const std::vector<Touch>& touches, Event&) { onTouchesMoved(touches); };
  touches_->onTouchesEnded = [this](const std::vector<Touch>& touches, Event&) { onTouchesEnded(touches); };
  touches_->onTouchesCancelled = [this](const std::vector<Touch>&, Event&) {
    touchesDown_ = 0;
    listener_.deselect();
    listener_.lastTouchUp();
  };
  touches_->setEnabled(false);
  EventDispatcher::getInstance().addListener(touches_, this);
  return true;
}

void FuncationalControl::frame(const Node& widget) {
  setVisible(true);
  setPosition(widget.getPosition());
  setContentSize(widget.getContentSize());
  for (const auto& picture : getChildren()) picture->setContentSize(widget.getContentSize());
}

void FuncationalControl::onTouchesMoved(const std::vector<Touch>& touches) {
  const Touch& first = touches.front();
  if (touches.size() > 1) {
    pinched_ = true;
    const Touch& second = touches[1];
    float before = (first.previous - second.previous).length();
    if (before == 0) before = (first.start - second.start).length();
    if (before > 0) listener_.scale((first.point - second.point).length() / before);
  } else if (covers(first.point) || covers(first.previous)) {
    const Point center = getPosition() + first.point - first.previous;
    const Size screen = Director::designSize;
    listener_.move({std::clamp(center.x, 0.f, screen.width), std::clamp(center.y, 0.f, screen.height)});
  }
}

void FuncationalControl::onTouchesEnded(const std::vector<Touch>& touches) {
  if (touchesDown_ == 0) return;
  touchesDown_ = std::max(0, touchesDown_ - static_cast<int>(touches.size()));
  if (touchesDown_ > 0) return;
  const Touch& touch = touches.front();
  if (!pinched_ && !covers(touch.start) && !covers(touch.previous)) listener_.deselect();
  listener_.lastTouchUp();
}
