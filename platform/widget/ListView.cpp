/*
 * Places widgets in a row or column, draws those in sight and can bring a scroll to rest flush
 * with one. items_ holds the order, and layOutItems() derives spans_ from it, which drawing and
 * snapping search. The two must match index by index, so a change of items_ has to be followed by
 * layOutItems(). Spans count from the top or left, positions from the bottom left, so vertical
 * code converts between them.
 */
#include "widget/ListView.h"

#include <algorithm>
#include <cmath>
#include <tuple>

#include "graphics/Canvas.h"
#include "scene/Director.h"

namespace engine {

// --- Items

void ListView::insertItem(Widget* item, int index) {
  if (!item) return;
  if (!item->getParent()) {
    // Placed before it is added: its onEnter finds it where it belongs.
    items_.insert(items_.begin() + std::clamp(index, 0, getItemCount()), item);
    layOutItems();
  }
  ScrollView::addChild(item, item->getLocalZOrder());
}

void ListView::addChild(Node* child, int zOrder) {
  auto* item = dynamic_cast<Widget*>(child);
  if (!item) return ScrollView::addChild(child, zOrder);
  item->setLocalZOrder(zOrder);
  pushBackItem(item);
}

// Asks each item for its parent, so it has to run while the removed ones still exist.
void ListView::onChildrenRemoved() {
  const size_t removed =
      std::erase_if(items_, [this](const Widget* item) { return item->getParent() != getInnerContainer(); });
  if (!removed) return;
  if (getIndex(selected_) < 0) selected_ = nullptr;
  layOutItems();
}

Widget* ListView::getItem(int index) const {
  return index >= 0 && index < getItemCount() ? items_[static_cast<size_t>(index)] : nullptr;
}

int ListView::getIndex(const Widget* item) const {
  const auto found = std::find(items_.begin(), items_.end(), item);
  return found == items_.end() ? -1 : static_cast<int>(found - items_.begin());
}

void ListView::onClicked(Widget* sender) {
  // Climbs from what was clicked to the item around it, so a click on a button inside a row
  // selects the row.
  for (Node* node = sender; node && node != this; node = node->getParent())
    if (node->getParent() == getInnerContainer()) selected_ = dynamic_cast<Widget*>(node);
}

// --- Layout

void ListView::setItemsMargin(float margin) {
  margin_ = margin;
  layOutItems();
}

void ListView::setAlignment(Alignment alignment) {
  alignment_ = alignment;
  layOutItems();
}

void ListView::setDirection(Axis axis) {
  ScrollView::setDirection(axis);
  layOutItems();
}

// Works in two passes, because a vertical position needs the length of the whole list. Items 100
// and 50 high with a margin of 10 get spans from 0 and 110. In a view 300 high their lower edges
// lie at 200 and 140, so a short list hangs from the top.
void ListView::layOutItems() {
  spans_.clear();
  float end = 0;
  for (const Widget* item : items_) {
    const float start = spans_.empty() ? 0 : end + margin_;
    spans_.push_back({start, along(item->getContentSize())});
    end = start + spans_.back().length;
  }

  const Size view = getContentSize();
  const float height = isVertical() ? std::max(end, view.height) : view.height;
  const float part = alignment_ == Alignment::start ? 0 : alignment_ == Alignment::center ? 0.5f : 1;
  for (size_t i = 0; i < items_.size(); ++i) {
    const Size size = items_[i]->getContentSize();
    // The horizontal case turns part round, since y runs up and start means the top there.
    const Point corner = isVertical() ? Point{(view.width - size.width) * part, height - spans_[i].start - size.height}
                                      : Point{spans_[i].start, (height - size.height) * (1 - part)};
    items_[i]->setPosition(corner + items_[i]->getAnchorPointInPoints());
  }
  setInnerContainerSize(isVertical() ? Size{view.width, end} : Size{end, view.height});
}

void ListView::onSizeChanged() {
  ScrollView::onSizeChanged();
  layOutItems();
}

void ListView::scrollToItem(int index, float seconds) {
  const Widget* item = getItem(index);
  if (item) scrollTo(item->getAnchorPointInPoints() - item->getPosition(), seconds);
}

void ListView::onReleased(float speed) {
  ScrollView::onReleased(speed);
  if (!snapping_ || spans_.empty()) return;

  // Counted from the top or left, as the spans are.
  const float view = along(getContentSize()), range = along(getInnerContainerSize()) - view;
  const float now = range * getScrolledPercent() / 100;
  // Moving the container up shows later items, moving it right shows earlier ones, hence the two
  // signs.
  const float wanted = now + (isVertical() ? 1 : -1) * glideDistance();
  float nearest = wanted <= 0 ? 0 : range;
  // Each item offers two stops: its start at the view's start, its end at the view's end. In a
  // view of 120, a span from 110 with length 50 offers 110 and 40; with a range of 40 only the
  // second can be reached.
  for (const Span& span : spans_)
    for (const float stop : {span.start, span.start + span.length - view})
      if (stop >= 0 && stop <= range && std::abs(stop - wanted) < std::abs(nearest - wanted)) nearest = stop;
  // A distance of 100 at a speed of 599 takes half a second. Adding 1 avoids dividing by zero at
  // rest.
  const float seconds = std::clamp(3 * std::abs(nearest - now) / (std::abs(speed) + 1), 0.2f, 1.f);
  scrollToPercent(range > 0 ? 100 * nearest / range : 0, seconds);
}

// --- Drawing

std::pair<size_t, size_t> ListView::shownRange(const Transform& inner) const {
  // Items may draw a little beyond themselves: a pressed row is larger than the others.
  constexpr float around = 200;
  const Rect screen = inner.inverse().apply(Rect({}, Director::designSize));
  const float length = along(getInnerContainerSize());
  // With a length of 1000 and the screen from y 400 to 900, vertical spans between -100 and 800
  // count as shown.
  const float from = (isVertical() ? length - screen.top() : screen.x) - around;
  const float to = (isVertical() ? length - screen.y : screen.right()) + around;
  // Both searches halve the list, so they need starts and ends that don't fall from item to item.
  const auto first = std::partition_point(spans_.begin(), spans_.end(),
                                          [=](const Span& span) { return span.start + span.length < from; });
  const auto last = std::partition_point(first, spans_.end(), [=](const Span& span) { return span.start <= to; });
  return {first - spans_.begin(), last - spans_.begin()};
}

bool ListView::visitShown(Canvas& canvas, const Transform& inner, uint32_t flags) {
  auto [first, last] = shownRange(inner);
  for (size_t i = first; i < last; ++i) {
    if (along(items_[i]->getContentSize()) == spans_[i].length) continue;
    // Laying out replaces all spans, so the range is found anew and the loop over the old one must
    // end.
    layOutItems();
    std::tie(first, last) = shownRange(inner);
    break;
  }
  // A child that is no item would be left out of shown_, so nothing is drawn here and the caller
  // is told.
  if (getChildren().size() != items_.size()) return false;

  shown_.assign(items_.begin() + static_cast<ptrdiff_t>(first), items_.begin() + static_cast<ptrdiff_t>(last));
  const auto isBelow = [](const Node* a, const Node* b) { return a->getLocalZOrder() < b->getLocalZOrder(); };
  // Stable, so that items of equal z order keep the order of the list.
  if (!std::is_sorted(shown_.begin(), shown_.end(), isBelow)) std::stable_sort(shown_.begin(), shown_.end(), isBelow);
  for (Node* item : shown_) item->visit(canvas, inner, flags);
  return true;
}

void ListView::copyProperties(const Widget& from) {
  const auto& other = static_cast<const ListView&>(from);
  alignment_ = other.alignment_;
  margin_ = other.margin_;
  snapping_ = other.snapping_;
  ScrollView::copyProperties(from);
}

}  // namespace engine
