/*
 * Fills its box with a colour, then draws a picture over it, both tinted by the displayed colour.
 */
#include "widget/Layout.h"

#include "graphics/Canvas.h"

namespace engine {

bool Layout::init() {
  setAnchorPoint(0, 0);
  return Widget::init();
}

void Layout::setBackgroundImage(const std::string& name, PictureSource source) {
  // Doesn't adapt the size, unlike an image view: the picture fills whatever size the box has.
  background_.frame = name.empty() ? nullptr : findPicture(name, source);
}

void Layout::draw(Canvas& canvas, const Transform& world, uint32_t) {
  const Color displayed = getDisplayedColor();
  if (backgroundColor_) {
    canvas.quad(world, Rect({}, getContentSize()), nullptr, {}, *backgroundColor_ * displayed);
  }
  background_.draw(canvas, world, getContentSize(), displayed);
}

void Layout::copyProperties(const Widget& from) {
  Widget::copyProperties(from);
  const auto& other = static_cast<const Layout&>(from);
  backgroundColor_ = other.backgroundColor_;
  background_ = other.background_;
}

}  // namespace engine
