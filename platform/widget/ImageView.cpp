/*
 * Draws one picture over the whole of its size; loading by name ends in setSpriteFrame(), which
 * adapts the size and tells the listener.
 */
#include "widget/ImageView.h"

namespace engine {

ImageView* ImageView::create(const std::string& name, PictureSource source) {
  auto* view = create();
  view->loadTexture(name, source);
  return view;
}

bool ImageView::init() {
  setAnchorPoint(0.5f, 0.5f);
  return Widget::init();
}

void ImageView::loadTexture(const std::string& name, PictureSource source) {
  setSpriteFrame(findPicture(name, source));
}

void ImageView::setSpriteFrame(SpriteFrame* frame) {
  picture_.frame = frame;
  adaptSize();
  // Comes last, so the listener finds the new picture in place.
  onTextureChanged_(this);
}

void ImageView::draw(Canvas& canvas, const Transform& world, uint32_t) {
  picture_.draw(canvas, world, getContentSize(), getDisplayedColor());
}

void ImageView::copyProperties(const Widget& from) {
  // Goes past setSpriteFrame(), so this assignment calls no listener; the listener itself isn't
  // copied.
  picture_ = static_cast<const ImageView&>(from).picture_;
  Widget::copyProperties(from);
}

}  // namespace engine
