/*
 * Ties a thumb on a track to a table's scroll offset, in both directions. Touches never move the
 * thumb themselves: they set the table's offset through moveThumb(), and update() puts the thumb
 * where that offset says, in each frame. hold() notes finger, thumb and offset as the start that a
 * drag is measured from. When the table's content changes size, update() fits the thumb's length
 * and takes a new start.
 */
#include "ui/list/ScrollBar.h"

#include <algorithm>
#include <cmath>

namespace {
constexpr float shortestThumb = 30;  // a finger still finds it beside a very long table

ImageView* nineSlice(const std::string& name) {
  ImageView* picture = ImageView::create(name);
  picture->setNineSlice(true);
  return picture;
}
}  // namespace

ScrollBar* ScrollBar::create(const std::string& track, const std::string& thumb, TableView* table,
                             SclBarDirection direction) {
  return create(nineSlice(track), nineSlice(thumb), table, direction);
}

ScrollBar* ScrollBar::create(ImageView* track, ImageView* thumb, TableView* table, SclBarDirection direction) {
  const auto bar = RefPtr<ScrollBar>::adopt(new ScrollBar);
  if (!bar->myInit(track, thumb, table, direction)) return nullptr;
  // The local reference ends with this function; this second one is left to the autorelease pool,
  // so the caller gets a bar that lives until it is added to a parent. A bar whose myInit() failed
  // is freed on return.
  bar->retain();
  bar->autorelease();
  return bar.get();
}

bool ScrollBar::myInit(ImageView* track, ImageView* thumb, TableView* table, SclBarDirection direction) {
  if (!Layer::init() || !track || !thumb || !table) return false;
  table_ = table;
  track_ = track;
  thumb_ = thumb;
  direction_ = direction;
  contentSize_ = table->getInnerContainerSize();
  viewSize_ = table->getViewSize();

  const Size size = track->getContentSize();
  const bool vertical = direction == SCLBAR_VERTICAL;
  track->setContentSize(vertical ? Size{size.width, viewSize_.height} : Size{viewSize_.width, size.height});
  // The middle of the track is the origin along the bar, so the thumb's place runs from minus to
  // plus half of its range.
  track->setPosition(vertical ? Point{size.width / 2, 0} : Point{0, -size.height / 2});
  thumb->setPosition(track->getPosition());
  addChild(track, 0);
  addChild(thumb, 1);
  updateSlider();

  auto* touches = TouchListener::create();
  touches->onTouchBegan = [this](const Touch& touch, Event& event) { return onTouchBegan(touch, event); };
  touches->onTouchMoved = [this](const Touch& touch, Event& event) { onTouchMoved(touch, event); };
  touches->onTouchEnded =
      touches->onTouchCancelled = [this](const Touch& touch, Event& event) { onTouchEnded(touch, event); };
  EventDispatcher::getInstance().addListener(touches, this);
  return true;
}

void ScrollBar::onEnter() {
  Layer::onEnter();
  scheduleUpdate();
}

void ScrollBar::onExit() {
  unscheduleUpdate();
  // The end of the touch may not be heard once the bar has left the scene, and a drag left open
  // would refuse later touches.
  dragging_ = false;
  Layer::onExit();
}

void ScrollBar::updateSlider() {
  setVisible(range() > 0);
  if (!isVisible()) return;
  // The thumb is to the view as the view is to the content: 600 of 3000 gives 120. For 30000 it
  // would be 12, so it gets 30, but never more than the view's own length.
  const float length =
      std::max(viewLength() * viewLength() / along(contentSize_), std::min(shortestThumb, viewLength()));
  const Size size = thumb_->getContentSize();
  thumb_->setContentSize(direction_ == SCLBAR_VERTICAL ? Size{size.width, length} : Size{length, size.height});
}

// Maps the offset to the thumb's place. With a scroll range of 2400 and a thumb range of 480, a
// vertical table at its start has offset -2400 and the thumb is at 240; at offset 0 it is at -240.
void ScrollBar::update(float) {
  const Size size = table_->getInnerContainerSize();
  const bool changed =
      std::abs(size.width - contentSize_.width) > 0.00001f || std::abs(size.height - contentSize_.height) > 0.00001f;
  if (changed) {
    contentSize_ = size;
    updateSlider();
  }
  if (!isVisible()) return;
  // At the table's start the thumb is at the top or left. It waits while the table bounces beyond an end.
  const float place = -(along(table_->getContentOffset()) + range() / 2) / range() * thumbRange();
  if (std::abs(place) <= thumbRange() / 2 + 0.01f) {
    if (direction_ == SCLBAR_VERTICAL)
      thumb_->setPositionY(place);
    else
      thumb_->setPositionX(place);
  }
  if (changed) hold(finger_);  // a page that arrives under the finger must not take the table to its new end
}

void ScrollBar::hold(Point finger) {
  finger_ = touchStart_ = finger;
  thumbStart_ = thumb_->getPosition();
  offsetStart_ = table_->getContentOffset();
}

// The distance counts from the last hold(), not from the last move. With the ranges above, 48 up
// takes 240 off the offset, towards the table's start.
void ScrollBar::moveThumb(float distance) {
  const float offset = along(offsetStart_) - distance / thumbRange() * range();
  table_->setContentOffset(direction_ == SCLBAR_VERTICAL ? Point{0, offset} : Point{offset, 0});
}

bool ScrollBar::onTouchBegan(const Touch& touch, Event&) {
  const Point point = convertToNodeSpace(touch.point);
  // A second finger is refused during a drag, as it would overwrite the start that the first is
  // measured from.
  if (dragging_ || !isVisibleInTree() || !track_->getBoundingBox().contains(point)) return false;
  hold(touch.point);
  // A touch beside the thumb makes the table jump once, and its later moves are ignored.
  dragging_ = thumb_->getBoundingBox().contains(point);
  if (!dragging_) {
    // The thumb's outer end goes to the finger, so that it stays on the track.
    const float half = along(thumb_->getContentSize()) / 2;
    // For a thumb 120 long at 0 and a finger at 200 the distance is 140, so the thumb comes to lie
    // from 80 to 200.
    moveThumb(along(point) - along(thumbStart_) + (along(point) > 0 ? -half : half));
  }
  return true;
}

void ScrollBar::onTouchMoved(const Touch& touch, Event&) {
  if (!dragging_) return;
  update(0);  // the table may have grown in this frame
  // Set after update(), which may need the finger's former place: that is the one that fits the
  // thumb's present position.
  finger_ = touch.point;
  const float end = thumbRange() / 2;
  const float place = along(touch.point) - along(touchStart_) + along(thumbStart_);
  // The place is limited, not the distance: a thumb that started at 200 with its end at 240 moves
  // 40 at most, however far the finger goes.
  moveThumb(std::clamp(place, -end, end) - along(thumbStart_));
}

void ScrollBar::onTouchEnded(const Touch&, Event&) {
  dragging_ = false;
}
