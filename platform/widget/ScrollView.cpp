#include "widget/ScrollView.h"

#include <algorithm>
#include <cmath>

#include "event/EventDispatcher.h"
#include "graphics/Canvas.h"

namespace engine {

namespace {

constexpr float dragStart = 20;  // points along the axis before a finger scrolls
constexpr float wheelStep = 200;
constexpr float stretch = 0.4f;  // how far the container follows beyond its ends
constexpr float friction = 3;    // part of the speed that is lost in a second
constexpr float spring = 16;
constexpr float slowest = 20;  // points a second; below it the view rests
constexpr float fastest = 8000;

/// One small step of a gliding container: friction between the ends, a spring back from beyond them.
void glideStep(float& offset, float& speed, float low, float high, float seconds) {
  const float end = std::clamp(offset, low, high);
  if (offset == end) {
    speed -= speed * friction * seconds;
    if (std::abs(speed) < slowest) speed = 0;
    offset += speed * seconds;
    return;
  }
  const float beyond = offset - end;
  speed -= spring * (spring * beyond + 2 * speed) * seconds;
  offset += speed * seconds;
  if ((offset - end) * beyond <= 0 || (std::abs(offset - end) < 0.5f && std::abs(speed) < slowest)) {
    offset = end;
    speed = 0;
  }
}

}  // namespace

ScrollView::~ScrollView() {
  if (inner_) inner_->view_ = nullptr;
}

bool ScrollView::init() {
  setInnerContainer(ScrollContainer::create());  // first: the base's init already calls hooks that look for children
  if (!Layout::init()) return false;
  setClippingEnabled(true);
  setTouchEnabled(true);

  auto* mouse = MouseListener::create();
  mouse->onMouseScroll = [this](MouseEvent& event) {
    const bool scrolls = along(highestOffset()) - along(lowestOffset()) > 0;
    if (!wheel_ || !scrolls || !isEnabled() || !isVisibleInTree() || !hitTest(event.point)) return;
    event.stop();
    onWheel(event.scrollY);
  };
  EventDispatcher::getInstance().addListener(mouse, this);
  return true;
}

void ScrollView::setInnerContainer(ScrollContainer* container) {
  if (inner_) {
    inner_->view_ = nullptr;
    Layout::removeChild(inner_);
  }
  inner_ = container;
  Layout::addChild(inner_);
  inner_->view_ = this;
  fitContainer();
}

// --- Sizes and range

void ScrollView::setInnerContainerSize(Size size) {
  wantedSize_ = size;
  fitContainer();
}

void ScrollView::fitContainer() {
  if (!inner_) return;
  const Size view = getContentSize();
  Size size = wantedSize_;
  if (fillsView_) size = {std::max(size.width, view.width), std::max(size.height, view.height)};
  inner_->Layout::setContentSize(size);

  const Point before = inner_->getPosition();
  const float top = view.height - size.height;
  Point after{before.x, before.y - top_ + top};
  top_ = top;
  if (motion_ == Motion::rest || motion_ == Motion::travel) after = limited(after);
  const float shift = along(after - before);
  from_ += shift;
  to_ += shift;
  pressOffset_ += shift;
  lastOffset_ += shift;
  inner_->place(after);
}

Point ScrollView::lowestOffset() const {
  const Size view = getContentSize(), inner = inner_->getContentSize();
  return {std::min(0.f, view.width - inner.width), view.height - inner.height};
}

Point ScrollView::highestOffset() const {
  return {0, std::max(0.f, lowestOffset().y)};
}

Point ScrollView::limited(Point offset) const {
  const Point low = lowestOffset(), high = highestOffset();
  return {std::clamp(offset.x, low.x, high.x), std::clamp(offset.y, low.y, high.y)};
}

// --- Moves by code

void ScrollView::onContainerTaken(Point position) {
  // A finger that is scrolling goes on from the new place; everything else gives way.
  const float shift = along(position - inner_->getPosition());
  pressOffset_ += shift;
  lastOffset_ += shift;
  if (motion_ != Motion::drag) stopScrolling();
}

void ScrollView::onContainerMoved() {
  const RefPtr<ScrollView> keep = this;
  onScrolled();
  for (size_t i = 0; i < scrollHandlers_.size(); ++i) {
    const auto handler = scrollHandlers_[i];  // the list may grow
    handler(this);
  }
}

void ScrollView::place(float offset) {
  const Point before = inner_->getPosition();
  inner_->place(isVertical() ? Point{before.x, offset} : Point{offset, before.y});
}

void ScrollView::scrollTo(Point offset, float seconds) {
  offset = limited(offset);
  if (seconds <= 0 || !isRunning()) return inner_->setPosition(offset);
  stopScrolling();
  inner_->place(isVertical() ? Point{offset.x, inner_->getPosition().y} : Point{inner_->getPosition().x, offset.y});
  from_ = along(inner_->getPosition());
  to_ = along(offset);
  elapsed_ = 0;
  duration_ = seconds;
  motion_ = Motion::travel;
}

void ScrollView::scrollToPercent(float percent, float seconds) {
  const Point low = lowestOffset(), high = highestOffset();
  const float part = std::clamp(percent, 0.f, 100.f) / 100;
  // The start is the lowest offset of a vertical view and the highest of a horizontal one.
  scrollTo(isVertical() ? Point{inner_->getPosition().x, low.y + (high.y - low.y) * part}
                        : Point{high.x + (low.x - high.x) * part, inner_->getPosition().y},
           seconds);
}

float ScrollView::getScrolledPercent() const {
  const float low = along(lowestOffset()), high = along(highestOffset());
  if (high <= low) return 0;
  const float part = std::clamp((along(inner_->getPosition()) - low) / (high - low), 0.f, 1.f);
  return 100 * (isVertical() ? part : 1 - part);
}

void ScrollView::stopScrolling() {
  if (motion_ == Motion::drag) finger_ = -1;
  motion_ = Motion::rest;
  speed_ = 0;
}

// --- Fingers and wheel

bool ScrollView::interceptTouch(TouchPhase phase, const Touch& touch, Widget*) {
  if (phase == TouchPhase::began) {
    if (!isEnabled() || !isTouchEnabled() || (motion_ == Motion::drag && touch.id != finger_)) return false;
    const bool moving = motion_ == Motion::glide && std::abs(speed_) > slowest;
    stopScrolling();
    finger_ = touch.id;
    press_ = convertToNodeSpace(touch.point);
    if (moving) startDrag();  // who stops a gliding view doesn't mean what happens to lie there
    return moving;
  }
  if (touch.id != finger_) return false;
  if (phase == TouchPhase::moved) {
    drag(convertToNodeSpace(touch.point) - press_);
    return motion_ == Motion::drag;
  }
  finger_ = -1;
  const bool dragged = motion_ == Motion::drag;
  // A handler of the touch may have sent the view elsewhere already.
  if (dragged || motion_ == Motion::rest) {
    // On a slow machine the last moves come together with the lifting.
    if (dragged && along(inner_->getPosition()) != lastOffset_) measureSpeed(frameSeconds_);
    const float speed = std::clamp(speed_, -fastest, fastest);
    stopScrolling();
    onReleased(dragged && phase != TouchPhase::dropped ? speed : 0);
  }
  return dragged;
}

float ScrollView::stretched(float offset, float factor) const {
  const float end = std::clamp(offset, along(lowestOffset()), along(highestOffset()));
  return end + (offset - end) * factor;
}

void ScrollView::startDrag() {
  inner_->stopAllActions();
  motion_ = Motion::drag;
  speed_ = 0;
  lastOffset_ = along(inner_->getPosition());
  pressOffset_ = stretched(lastOffset_, 1 / stretch);
}

void ScrollView::drag(Point moved) {
  const float distance = along(moved);
  if (motion_ != Motion::drag) {
    const float across = isVertical() ? moved.x : moved.y;
    if (along(highestOffset()) <= along(lowestOffset()) || std::abs(distance) < dragStart ||
        std::abs(distance) < std::abs(across))
      return;
    startDrag();
  }
  place(stretched(pressOffset_ + distance, bounce_ ? stretch : 0));
}

void ScrollView::onReleased(float speed) {
  speed_ = inertia_ ? speed : 0;
  motion_ = Motion::glide;
}

float ScrollView::glideDistance() const {
  return speed_ / friction;
}

void ScrollView::onWheel(float turns) {
  const float step = turns * wheelStep;
  scrollTo(inner_->getPosition() + (isVertical() ? Point{0, step} : Point{-step, 0}), 0);
}

// --- Time

void ScrollView::onEnter() {
  Layout::onEnter();
  scheduleUpdate();
}

void ScrollView::measureSpeed(float seconds) {
  // Smoothed, so that no single frame decides, and a finger that rests before it lifts leaves no speed.
  const float offset = along(inner_->getPosition());
  speed_ += ((offset - lastOffset_) / seconds - speed_) * std::min(1.f, seconds * 20);
  lastOffset_ = offset;
}

void ScrollView::update(float seconds) {
  frameSeconds_ = seconds;
  switch (motion_) {
    case Motion::rest:
      break;
    case Motion::drag:
      measureSpeed(seconds);
      break;
    case Motion::glide:
      glide(seconds);
      break;
    case Motion::travel: {
      elapsed_ += seconds;
      const float left = std::max(0.f, 1 - elapsed_ / duration_);
      const float offset = left > 0 ? to_ + (from_ - to_) * left * left * left
                                    : std::clamp(to_, along(lowestOffset()), along(highestOffset()));
      if (left <= 0) motion_ = Motion::rest;
      place(offset);
      break;
    }
  }
}

void ScrollView::glide(float seconds) {
  const float low = along(lowestOffset()), high = along(highestOffset());
  float offset = along(inner_->getPosition());
  do {
    glideStep(offset, speed_, low, high, std::min(seconds, 1.f / 60));
    if (!bounce_ && offset != std::clamp(offset, low, high)) {
      offset = std::clamp(offset, low, high);
      speed_ = 0;
    }
    seconds -= 1.f / 60;
    if (speed_ == 0 && offset == std::clamp(offset, low, high)) motion_ = Motion::rest;
  } while (seconds > 0 && motion_ == Motion::glide);
  // Texts are sharp on whole points.
  place(motion_ == Motion::rest ? std::clamp(std::round(offset), low, high) : offset);
}

// --- Look

static bool holdsFocus(const ScrollView* view) {
  const Node* node = Widget::getFocusHolder();
  while (node && node != view) node = node->getParent();
  return node;
}

/// The view's box, open a little at each end that nothing is scrolled beyond: the focus frame of a first or last item
/// reaches out of the container, where no scrolling could bring it into view.
static Rect withRoomForFocus(const ScrollView& view) {
  constexpr float overhang = 16, rounding = 0.5f;
  const Rect inner(view.getInnerContainer()->getPosition(), view.getInnerContainerSize());
  const Size size = view.getContentSize();
  const auto room = [](float beyond) { return beyond < rounding ? overhang : 0; };
  if (view.getDirection() == ScrollView::Axis::vertical)
    return {0, -room(-inner.y), size.width, room(-inner.y) + size.height + room(inner.top() - size.height)};
  return {-room(-inner.x), 0, room(-inner.x) + size.width + room(inner.right() - size.width), size.height};
}

/// What goes on beyond an edge fades there, but never the widget with the focus.
void ScrollView::fadeCutRows(Canvas& canvas, const Rect& box, bool holdsFocus) const {
  const float longest = std::min(40.f, box.height / 4), top = highestOffset().y, bottom = lowestOffset().y;
  const float offset = inner_->getPosition().y;
  float below = std::clamp(top - offset, 0.f, longest), above = std::clamp(offset - bottom, 0.f, longest);
  if (holdsFocus) {
    const Rect focus = getFocusHolder()->getWorldBoundingBox();
    below = std::clamp(focus.y - box.y, 0.f, below);
    above = std::clamp(box.top() - focus.top(), 0.f, above);
  }
  if (below > 0 || above > 0) canvas.fadeEdges(below, above);
}

void ScrollView::visit(Canvas& canvas, const Transform& parent, uint32_t flags) {
  if (!isVisible()) return;
  const Transform world = parent * parentTransform();
  if (isClippingEnabled() && axis_ != Axis::none) {
    const bool focused = holdsFocus(this);
    const Rect box = world.apply(focused ? withRoomForFocus(*this) : Rect({}, getContentSize()));
    if (canvas.isHidden(box)) return;
    canvas.pushClip(box);
    if (isVertical()) fadeCutRows(canvas, box, focused);
    Node::visit(canvas, parent, flags);
    canvas.popClip();
  } else {
    Layout::visit(canvas, parent, flags);
  }
  if (bar_) drawBar(canvas, world);
}

void ScrollView::drawBar(Canvas& canvas, const Transform& world) {
  constexpr float thickness = 6, gap = 4, shortest = 40;
  const Size size = getContentSize();
  const float view = along(size), inner = along(inner_->getContentSize());
  if (inner <= view) return;
  const float length = std::max(std::min(shortest, view), view * view / inner);
  const float start = (view - length) * getScrolledPercent() / 100;
  // Beside the rows, not on them.
  const Rect box = isVertical() ? Rect(size.width + gap, view - length - start, thickness, length)
                                : Rect(start, -gap - thickness, length, thickness);
  canvas.quad(world, box, nullptr, {}, {255, 255, 255, 110});
}

// --- The rest

void ScrollView::addChild(Node* child, int zOrder) {
  inner_->addChild(child, zOrder);
}

void ScrollView::copyProperties(const Widget& from) {
  Layout::copyProperties(from);
  const auto& other = static_cast<const ScrollView&>(from);
  axis_ = other.axis_;
  inertia_ = other.inertia_;
  bounce_ = other.bounce_;
  bar_ = other.bar_;
  wheel_ = other.wheel_;
  setInnerContainerSize(other.wantedSize_);
}

}  // namespace engine
