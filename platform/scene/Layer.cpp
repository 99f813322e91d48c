/*
 * Simple nodes that fill the screen, draw a box or a line, or show one of several children. Boxes
 * and lines keep their colour as the node's tint and opacity, and draw() takes the displayed
 * colour from there.
 */
#include "scene/Layer.h"

#include <algorithm>

#include "graphics/Canvas.h"
#include "scene/Director.h"

namespace engine {

bool Layer::init() {
  placedByCorner_ = true;
  setContentSize(Director::designSize);
  return true;
}

SolidBox* SolidBox::create(Color color, Size size) {
  auto* box = make<SolidBox>();
  box->setColor(color);
  box->setOpacity(color.a);
  box->setContentSize(size);
  return box;
}

void SolidBox::draw(Canvas& canvas, const Transform& world, uint32_t) {
  canvas.quad(world, Rect({}, getContentSize()), nullptr, {}, getDisplayedColor());
}

Line* Line::create(Point from, Point to, float width, Color color) {
  auto* line = make<Line>(from, to, width);
  line->setColor(color);
  line->setOpacity(color.a);
  return line;
}

void Line::draw(Canvas& canvas, const Transform& world, uint32_t) {
  const Point along = to_ - from_;
  // A line without length has no direction, and its length is a divisor below.
  if (along.length() == 0) return;
  const float width = std::max(width_, 1 / canvas.pixelsPerPoint());  // a thinner one may fall between two pixels
  // At right angles to the line and half its width long: from (0, 0) to (10, 0) with width 4 it is
  // (0, 2).
  const Point side = Point{-along.y, along.x} * (width / 2 / along.length());
  const Color color = getDisplayedColor();
  const auto corner = [&](Point p) { return Vertex{world.apply(p), {}, color}; };
  canvas.quad({corner(from_ - side), corner(to_ - side), corner(to_ + side), corner(from_ + side)}, nullptr);
}

void LayerSwitcher::addLayer(Node* layer) {
  if (!layer) return;
  layers_.emplace_back(layer);
  // current_ is -1 until the first layer comes, which is thus shown at once.
  if (current_ < 0) switchTo(0);
}

void LayerSwitcher::switchTo(int index) {
  if (index == current_ || index < 0 || index >= static_cast<int>(layers_.size())) return;
  const int previous = std::exchange(current_, index);
  // The old layer leaves before the new one enters; layers_ still holds it, so it can come back.
  if (previous >= 0) removeChild(layers_[previous].get(), false);
  addChild(layers_[index].get());
}

}  // namespace engine
