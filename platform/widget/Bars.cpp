/*
 * Draws a picture up to a percentage of its width, and builds a slider from two pictures and such
 * a bar. The slider keeps no value of its own: the filled bar holds it, and setPercent() moves the
 * knob to match. So a new size or a copied value has to go through setPercent(), or the knob stays
 * behind.
 */
#include "widget/Bars.h"

#include "graphics/Canvas.h"

namespace engine {

LoadingBar* LoadingBar::create(const std::string& picture, float percent) {
  auto* bar = make<LoadingBar>();
  if (!picture.empty()) bar->loadTexture(picture);
  bar->setPercent(percent);
  return bar;
}

bool LoadingBar::init() {
  setAnchorPoint(0.5f, 0.5f);
  return Widget::init();
}

void LoadingBar::loadTexture(const std::string& name, PictureSource source) {
  picture_.frame = findPicture(name, source);
  adaptSize();
}

void LoadingBar::draw(Canvas& canvas, const Transform& world, uint32_t) {
  if (!picture_ || percent_ <= 0) return;
  const Size whole = getContentSize();
  // At 25 percent a bar 200 wide has 50 filled. A nine-slice picture is drawn at that width; any
  // other is drawn whole and clipped, so that it isn't squeezed.
  const Size filled{whole.width * percent_ / 100, whole.height};
  if (picture_.nineSlice) return picture_.draw(canvas, world, filled, getDisplayedColor());
  canvas.pushClip(world.apply(Rect({}, filled)));
  picture_.draw(canvas, world, whole, getDisplayedColor());
  canvas.popClip();
}

void LoadingBar::copyProperties(const Widget& from) {
  const auto& other = static_cast<const LoadingBar&>(from);
  picture_ = other.picture_;
  percent_ = other.percent_;
  Widget::copyProperties(from);
}

Slider* Slider::create(const std::string& bar, const std::string& filledBar, const std::string& knob) {
  auto* slider = make<Slider>();
  if (!bar.empty()) slider->bar_->loadTexture(bar);
  if (!filledBar.empty()) slider->filled_->loadTexture(filledBar);
  if (!knob.empty()) slider->knob_->loadTexture(knob);
  // Loading the pictures adapted only the parts, so the slider takes its own size here.
  slider->adaptSize();
  return slider;
}

bool Slider::init() {
  bar_ = ImageView::create();
  filled_ = LoadingBar::create();
  knob_ = ImageView::create();
  bar_->setAnchorPoint(0, 0);
  filled_->setAnchorPoint(0, 0);
  for (Widget* part :
       {static_cast<Widget*>(bar_.get()), static_cast<Widget*>(filled_.get()), static_cast<Widget*>(knob_.get())}) {
    addChild(part);
  }
  setCascadeOpacityEnabled(true);
  setAnchorPoint(0.5f, 0.5f);
  return Widget::init();
}

void Slider::setPercent(float percent) {
  filled_->setPercent(percent);
  // Reads the value back because the bar clamps it: 150 on a width of 200 puts the knob at 200.
  knob_->setPosition(getContentSize().width * getPercent() / 100, getContentSize().height / 2);
}

// The knob doesn't count, so a tall one reaches beyond the slider.
std::optional<Size> Slider::naturalSize() const {
  const Size bar = bar_->picture().naturalSize(), filled = filled_->getContentSize();
  return Size{std::max(bar.width, filled.width), std::max(bar.height, filled.height)};
}

void Slider::onSizeChanged() {
  // init() makes the knob last, so once it is there the other parts are too.
  if (!knob_) return;
  bar_->setContentSize(getContentSize());
  filled_->setContentSize(getContentSize());
  setPercent(getPercent());
}

void Slider::copyProperties(const Widget& from) {
  const auto& other = static_cast<const Slider&>(from);
  bar_->setSpriteFrame(other.bar_->getSpriteFrame());
  filled_->picture() = other.filled_->picture();
  knob_->setSpriteFrame(other.knob_->getSpriteFrame());
  Widget::copyProperties(from);
  setPercent(other.getPercent());
}

}  // namespace engine
