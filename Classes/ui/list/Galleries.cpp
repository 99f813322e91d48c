/*
 * Keeps widgets on an inner strip that moves behind a clipped window until one of them rests in
 * the middle. Fingers, keys and calls by index meet in scrollTo(), which sets the current item,
 * plans an evenly braked motion and runs the handlers at once. update() then carries the motion
 * out frame by frame, and scales and fades the items by their distance from the middle. Adding and
 * removing adjust current_, so that it goes on naming the same item as long as that one stays.
 */
#include "ui/list/Galleries.h"

#include <algorithm>
#include <cmath>

#include "ui/focus/AxisKeys.h"

bool GalleryStrip::init() {
  strip_ = Layout::create();
  if (!Layout::init()) return false;
  setContentAdaptation(false);
  setTouchEnabled(true);
  setClippingEnabled(true);
  addChild(strip_);
  return true;
}

// --- Items

void GalleryStrip::addItem(int index, Item* item) {
  if (!item || !item->widget) return;
  index = std::clamp(index, 0, getItemCount());
  Widget* widget = item->widget.get();
  // Lets a touch on an item reach the gallery too, so that a drag can start there.
  widget->setSwallowTouches(false);
  widget->setCascadeOpacityEnabled(true);
  widget->setScale(0.01f);  // the next frame gives it its size
  items_.insert(items_.begin() + index, item);
  strip_->addChild(widget);
  placeItems();
  // Inserting at 1 while 1 is current makes it 2. For the first item 0 becomes 1, and the next
  // line brings it back to 0.
  if (current_ >= index) ++current_;
  current_ = std::min(current_, getItemCount() - 1);
}

void GalleryStrip::removeItem(int index) {
  // Holds the item past the erase, as its widget has yet to leave the strip.
  const RefPtr<Item> item = getItemAtIndex(index);
  if (!item) return;
  items_.erase(items_.begin() + index);
  item->widget->removeFromParent();
  placeItems();
  if (index < current_) --current_;
  // If the current item itself went, the index now names the one after it, and scrollTo() clamps
  // it when there is none. A vertical strip gets no motion, but the handlers still run.
  scrollTo(current_, vertical_ ? 0 : 0.3f);
}

void GalleryStrip::removeAllItems() {
  // Silences the scroll-change callback alone; an item's own handler still runs when a removal
  // makes it current.
  removingAll_ = true;
  while (!items_.empty()) removeItem(0);
  removingAll_ = false;
}

/// One after another, in the middle of the strip.
void GalleryStrip::placeItems() {
  float length = 0, width = 0;
  for (const auto& item : items_) {
    const Size size = item->widget->getContentSize();
    length += along(size);
    width = std::max(width, vertical_ ? size.width : size.height);
  }
  strip_->setContentSize(vertical_ ? Size{width, length} : Size{length, width});

  float start = 0;
  for (const auto& item : items_) {
    const Size size = item->widget->getContentSize();
    // Centres the item across the axis: 60 wide in a strip of 100, it starts at 20.
    const Point corner = vertical_ ? Point{(width - size.width) / 2, start} : Point{start, (width - size.height) / 2};
    item->widget->setPosition(corner + item->widget->getAnchorPointInPoints());
    start += along(size);
  }
}

GalleryStrip::Item* GalleryStrip::getItemAtIndex(int index) const {
  return index >= 0 && index < getItemCount() ? items_[index].get() : nullptr;
}

int GalleryStrip::getIndexByWidget(const Widget* widget) const {
  for (int i = 0; widget && i < getItemCount(); ++i)
    if (items_[i]->widget.get() == widget) return i;
  return -1;
}

GalleryStrip* GalleryStrip::getGalleryByWidget(const Widget* widget) {
  // An item's widget lies in the inner strip, so the gallery is two levels up.
  const Node* strip = widget ? widget->getParent() : nullptr;
  return strip ? dynamic_cast<GalleryStrip*>(strip->getParent()) : nullptr;
}

void GalleryStrip::allDefocus() {
  for (const auto& item : items_) {
    item->widget->setFocused(false);
    item->widget->setHighlighted(false);
  }
}

// --- Scrolling

float GalleryStrip::centre(const Widget* widget) const {
  // Goes from the anchor point to the middle: at position 100 with anchor 0 and length 80, that is
  // 140.
  return along(widget->getPosition()) + (0.5f - along(widget->getAnchorPoint())) * along(widget->getContentSize());
}

float GalleryStrip::getScrollDestination(int index) const {
  // With an item's centre at 140 and a gallery 400 long, the strip has to stand at 60.
  return middle() - centre(items_[index]->widget.get());
}

void GalleryStrip::moveStrip(float position) {
  strip_->setPosition(vertical_ ? Point{0, position} : Point{position, 0});
}

void GalleryStrip::setScrollPosition(float position) {
  duration_ = 0;
  moveStrip(position);
}

void GalleryStrip::scrollTo(int index, float seconds) {
  if (items_.empty()) return setScrollPosition(0);
  current_ = std::clamp(index, 0, getItemCount() - 1);
  duration_ = seconds;
  elapsed_ = 0;
  const float distance = getScrollDestination(current_) - getScrollPosition();
  direction_ = distance < 0 ? -1 : 1;
  // Braking evenly to a stop covers the distance in time if it starts at twice the average speed:
  // 300 points in 0.3 seconds start at 2000 points a second.
  startSpeed_ = seconds > 0 ? 2 * std::abs(distance) / seconds : 0;
  deceleration_ = seconds > 0 ? -startSpeed_ / seconds : 0;

  // The handlers may remove the item, scroll elsewhere or release the gallery, so both are held
  // and the index is copied.
  const RefPtr<GalleryStrip> keep = this;
  const RefPtr<Item> item = items_[current_];
  const int current = current_;
  if (item->onCentred) item->onCentred(current, item->widget.get());
  if (!removingAll_) onChange_(current, item->widget.get());
}

void GalleryStrip::scrollToPrev(float seconds) {
  if (current_ > 0) scrollTo(current_ - 1, seconds);
}

void GalleryStrip::scrollToNext(float seconds) {
  if (current_ < getItemCount() - 1) scrollTo(current_ + 1, seconds);
}

void GalleryStrip::update(float seconds) {
  // Comes before the early return, so that items also change size while a finger drags the strip.
  showDistances();
  if (duration_ <= 0.000001f) {
    duration_ = 0;
    return;
  }
  const float before = elapsed_;
  elapsed_ += seconds;
  if (startSpeed_ + deceleration_ * elapsed_ <= 0) {
    // Lands on the exact destination, which removes the rounding error of the frames before.
    moveStrip(getScrollDestination(current_));
    duration_ = elapsed_ = startSpeed_ = deceleration_ = 0;
  } else {
    // The mean of the speeds at both ends of the frame gives its exact distance under even
    // braking.
    const float speed = startSpeed_ + deceleration_ * (before + elapsed_) / 2;
    moveStrip(getScrollPosition() + speed * seconds * direction_);
  }
}

void GalleryStrip::showDistances() const {
  for (const auto& item : items_) {
    Widget* widget = item->widget.get();
    const float distance = std::abs(getScrollPosition() + centre(widget) - middle());
    const float zone = along(widget->getContentSize()) * range_;
    // With the default range an item 80 long has a zone of 40; at distance 10 its nearness is
    // 0.75, its scale 1.075 and its opacity 241. A zone of 0 never reaches the division.
    const float nearness = distance < zone ? 1 - distance / zone : 0;
    const Point scale = scaleMin_ + (scaleMax_ - scaleMin_) * nearness;
    widget->setScale(scale.x, scale.y);
    widget->setOpacity(static_cast<uint8_t>(opacityMin_ + static_cast<float>(opacityMax_ - opacityMin_) * nearness));
  }
}

void GalleryStrip::onEnter() {
  Layout::onEnter();
  scrollTo(current_, 0.3f);
  scheduleUpdate();
}

void GalleryStrip::onExit() {
  unscheduleUpdate();
  Layout::onExit();
}

// --- Keys and fingers

void GalleryStrip::turnWithKeysOf(Widget* widget) {
  widget->setFocusEnabled(true);
  const auto axis = vertical_ ? ScrollView::Axis::vertical : ScrollView::Axis::horizontal;
  takeAxisKeys(widget, axis, [this, alive = aliveFlag()](int direction) {
    // The flag is tested before the gallery is used, as the widget with the keys may outlive it.
    if (*alive) direction < 0 ? scrollToPrev(0.3f) : scrollToNext(0.3f);
  });
}

bool GalleryStrip::onTouchBegan(const Touch& touch, Event&) {
  stripStart_ = getScrollPosition();
  touchStart_ = touch.point;
  return true;
}

void GalleryStrip::onTouchMoved(const Touch& touch, Event&) {
  moveStrip(stripStart_ + along(touch.point - touchStart_));
}

void GalleryStrip::onTouchEnded(const Touch& touch, Event&) {
  // A scroll still under way is left to finish at its own item.
  if (duration_ > 0.01f) return;
  constexpr float speed = 9000;  // points a second
  const Point way = touch.point - touchStart_;
  const float travel = along(way), length = std::hypot(way.x, way.y);
  moveStrip(stripStart_ + travel);
  float seconds = 0.3f, fling = 0;
  // Without travel the length may be 0, which must not become a divisor.
  if (travel != 0) {
    seconds = std::max(length / speed, 0.01f);
    const auto framesPerSecond = static_cast<float>(1 / Director::getInstance().getFrameInterval());
    // At 60 frames a second, a straight drag of 180 points gives 0.02 seconds and a fling of 108
    // points.
    fling = 0.5f * travel / length * speed * framesPerSecond * seconds * seconds;
    if (std::abs(fling) < 3) fling = 0;
  }
  // Finds the place that the fling would bring to the middle; a strip moving forward brings
  // earlier places there, hence the minus.
  scrollTo(indexAt(middle() - getScrollPosition() - fling), seconds);
}

void GalleryStrip::onTouchCancelled(const Touch&, Event&) {
  scrollTo(indexAt(middle() - getScrollPosition()), 0.3f);
}

/// The item at this place of the strip, or the nearest.
int GalleryStrip::indexAt(float position) const {
  int index = 0;
  // Stops short of the last item, so positions beyond the end give that one and an empty strip
  // gives 0. With items 100 long, 150 gives 1.
  for (float end = 0; index < getItemCount() - 1; ++index) {
    end += along(items_[index]->widget->getContentSize());
    if (position <= end) break;
  }
  return index;
}
