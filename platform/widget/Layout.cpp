#include "widget/Layout.h"

#include "graphics/Canvas.h"

namespace engine {

bool Layout::init() {
  setAnchorPoint(0, 0);
  return Widget::init();
}

void Layout::setBackgroundImage(const std::string& name, PictureSource source) {
  background_.frame = name.empty() ? nullptr : findPicture(name, source);
}

void Layout::visit(Canvas& canvas, const Transform& parent, uint32_t flags) {
  if (!isVisible()) return;
  if (!clipping_) return Widget::visit(canvas, parent, flags);
  const Rect box = (parent * parentTransform()).apply(Rect({}, getContentSize()));
  if (canvas.isHidden(box)) return;
  canvas.pushClip(box);
  Widget::visit(canvas, parent, flags);
  canvas.popClip();
}

void Layout::draw(Canvas& canvas, const Transform& world, uint32_t) {
  const Color displayed = getDisplayedColor();
  if (backgroundColor_) {
    canvas.quad(world, Rect({}, getContentSize()), nullptr, {}, *backgroundColor_ * displayed);
  }
  if (background_) background_.draw(canvas, world, getContentSize(), displayed);
}

bool Layout::clippingBox(Rect& world) const {
  if (clipping_) world = getWorldBoundingBox();
  return clipping_;
}

void Layout::copyProperties(const Widget& from) {
  Widget::copyProperties(from);
  const auto& other = static_cast<const Layout&>(from);
  backgroundColor_ = other.backgroundColor_;
  background_ = other.background_;
  clipping_ = other.clipping_;
}

}  // namespace engine
