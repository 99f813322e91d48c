/*
 * Measures a text when something about it changes and draws it from the stored result. The setters
 * lead to layOut(), which fills layout_ and gives the node its size; draw() measures nothing. A
 * single line that was cut gets a second, uncut layout in whole_ while it runs, and drawing slides
 * that one through the first one's box.
 */
#include "widget/Text.h"

#include "base/Clock.h"
#include "graphics/Canvas.h"

namespace engine {

Text* Text::create(const std::string& text, float fontSize) {
  auto* result = make<Text>();
  result->style_.fontSize = fontSize;
  result->setString(text);
  return result;
}

bool Text::init() {
  setAnchorPoint(0.5f, 0.5f);
  return Widget::init();
}

void Text::setString(const std::string& text) {
  change(text_, text);
}
void Text::setFontSize(float size) {
  change(style_.fontSize, size);
}
void Text::setTextHorizontalAlignment(HorizontalAlignment alignment) {
  change(style_.horizontal, alignment);
}
void Text::setTextVerticalAlignment(VerticalAlignment alignment) {
  change(style_.vertical, alignment);
}
void Text::setMaxLineWidth(float width) {
  change(style_.maxLineWidth, width);
}
void Text::setLineSpacing(float spacing) {
  change(style_.lineSpacing, spacing);
}
void Text::setWrap(bool wrap) {
  change(style_.wrap, wrap);
}

Text* Text::setOneLine(float maxWidth) {
  if (style_.wrap || style_.maxLineWidth != maxWidth) {
    style_.wrap = false;
    style_.maxLineWidth = maxWidth;
    layOut();
  }
  return this;
}

void Text::setTextAreaSize(Size size) {
  // Comes before the early return, so the adaptation flag is right even when the style already has
  // this size.
  Widget::setContentAdaptation(size == Size{});
  if (style_.width == size.width && style_.height == size.height) return;
  style_.width = size.width;
  style_.height = size.height;
  layOut();
}

void Text::layOut() {
  layout_ = layoutText(text_, style_);
  // Node's version, as the override here would take the measured size for a fixed box and lay out
  // again.
  Node::setContentSize(layout_.size);
  whole_.reset();
  if (!running_ || !layout_.cut || layout_.lines.size() > 1) return;
  // Without a width nothing is cut at the side; the same height and vertical alignment keep the
  // letters where they stood.
  whole_ = layoutText(
      text_, {.fontSize = style_.fontSize, .height = layout_.size.height, .vertical = style_.vertical, .wrap = false});
  runningSince_ = Clock::seconds();
}

void Text::setRunning(bool running) {
  if (std::exchange(running_, running) != running && layout_.cut) layOut();
}

/// It stands still for a moment at both ends, and begins anew.
void Text::drawRunning(Canvas& canvas, const Transform& world, Color color) const {
  constexpr double stay = 1, pointsPerSecond = 90;
  const float beyond = whole_->size.width - layout_.size.width;
  const double seconds = Clock::seconds() - runningSince_, length = beyond / pointsPerSecond;
  // With 180 points beyond the box, length is 2 and a round takes 4 seconds: 0 until second 1, 90
  // points at second 2, 180 from second 3 on.
  const double along = std::clamp(std::fmod(seconds, length + 2 * stay) - stay, 0., length);
  canvas.pushClip(world.apply(Rect({}, layout_.size)));
  drawText(canvas, world * Transform{1, 0, 0, 1, static_cast<float>(-along * pointsPerSecond), 0}, *whole_, color);
  canvas.popClip();
}

void Text::draw(Canvas& canvas, const Transform& world, uint32_t) {
  const Color color = textColor_ * getDisplayedColor();
  if (whole_) return drawRunning(canvas, world, color);
  if (shadow_) {
    const Transform offset{1, 0, 0, 1, shadow_->offset.x, shadow_->offset.y};
    drawText(canvas, world * offset, layout_, shadow_->color * Color{255, 255, 255, color.a});
  }
  drawText(canvas, world, layout_, color);
}

void Text::copyProperties(const Widget& from) {
  Widget::copyProperties(from);
  const auto& other = static_cast<const Text&>(from);
  text_ = other.text_;
  style_ = other.style_;
  textColor_ = other.textColor_;
  shadow_ = other.shadow_;
  // Past the override, which would write the present size into the copied style as a fixed box.
  Widget::setContentAdaptation(other.isContentAdaptation());
  layOut();
}

}  // namespace engine
