/*
 * Shows the picture for the current press state with a title over it. The setters for pictures,
 * title text and font size adapt the button's size, for which naturalSize() gives the room that
 * picture and title need. placeTitle() then shortens and places the title within the size the
 * button really has.
 */
#include "widget/Button.h"

#include "graphics/Canvas.h"

namespace engine {

Button* Button::create(const std::string& normal, const std::string& pressed, const std::string& disabled,
                       PictureSource source) {
  auto* button = make<Button>();
  button->loadTextures(normal, pressed, disabled, source);
  return button;
}

bool Button::init() {
  title_ = Text::create();
  addChild(title_.get());
  setAnchorPoint(0.5f, 0.5f);
  if (!Widget::init()) return false;
  setTouchEnabled(true);
  setFocusEnabled(true);
  return true;
}

void Button::loadTextures(const std::string& normal, const std::string& pressed, const std::string& disabled,
                          PictureSource source) {
  loadTextureNormal(normal, source);
  loadTexturePressed(pressed, source);
  loadTextureDisabled(disabled, source);
}

void Button::loadTextureNormal(const std::string& name, PictureSource source) {
  load(normal, name, source);
}
void Button::loadTexturePressed(const std::string& name, PictureSource source) {
  load(pressed, name, source);
}
void Button::loadTextureDisabled(const std::string& name, PictureSource source) {
  load(disabled, name, source);
}

void Button::load(State state, const std::string& name, PictureSource source) {
  frames_[state] = name.empty() ? nullptr : findPicture(name, source);
  adaptSize();
}

void Button::setTitleText(const std::string& text) {
  title_->setString(text);
  titleChanged();
}

void Button::setTitleFontSize(float size) {
  title_->setFontSize(size);
  titleChanged();
}

void Button::setTitleAlignment(HorizontalAlignment horizontal, VerticalAlignment vertical) {
  horizontal_ = horizontal;
  vertical_ = vertical;
  title_->setTextHorizontalAlignment(horizontal);
  title_->setTextVerticalAlignment(vertical);
  placeTitle();
}

void Button::titleChanged() {
  adaptSize();
  placeTitle();
}

void Button::placeTitle() {
  if (!title_) return;
  const float width = getContentSize().width;
  // Lifts the limit first, so that the full width is measured. In a button 200 wide with font size
  // 20, a title of 230 is cut to 190, while one of 195 stays whole. The limit is at least 1, as 0
  // means none.
  title_->setOneLine(0);
  if (width > 0 && title_->getContentSize().width > width)
    title_->setOneLine(std::max(width - getTitleFontSize() / 2, 1.f));  // with a little air at the edges
  // Anchor and position use the same fraction, which keeps the title inside the edge: a horizontal
  // value of 2 gives 1, so its right end lies at the full width. The vertical value counts down
  // from the top.
  const Point place{static_cast<float>(horizontal_) / 2, 1 - static_cast<float>(vertical_) / 2};
  title_->setAnchorPoint(place);
  title_->setPosition(place.x * getContentSize().width, place.y * getContentSize().height);
}

std::optional<Size> Button::naturalSize() const {
  title_->setOneLine(0);  // it may have been shortened for another size
  const Size size = title_->getContentSize();
  // Only the first picture there is counts, in the order normal, pressed, disabled. One of 100 by
  // 50 with a title of 120 by 30 gives 120 by 50.
  for (const auto& frame : frames_) {
    if (!frame) continue;
    const Size natural = frame->getSize();
    return Size{std::max(size.width, natural.width), std::max(size.height, natural.height)};
  }
  return size;
}

void Button::setOpacity(uint8_t opacity) {
  Widget::setOpacity(opacity);
  title_->setOpacity(opacity);
}

void Button::removeAllChildren(bool cleanup) {
  Widget::removeAllChildren(cleanup);
  // The base takes the title away with the other children; title_ has kept it alive.
  addChild(title_.get());
}

void Button::draw(Canvas& canvas, const Transform& world, uint32_t) {
  // Chosen afresh at each drawing, so a new state needs no other step.
  picture_.frame = frames_[state_] ? frames_[state_] : frames_[normal];
  picture_.draw(canvas, world, getContentSize(), getDisplayedColor());
}

void Button::copyProperties(const Widget& from) {
  const auto& other = static_cast<const Button&>(from);
  std::copy(std::begin(other.frames_), std::end(other.frames_), frames_);
  picture_ = other.picture_;
  // Set on the title itself, as setTitleText() would adapt the size at each step.
  title_->setString(other.getTitleText());
  title_->setFontSize(other.getTitleFontSize());
  title_->setTextColor(other.getTitleColor());
  setTitleAlignment(other.horizontal_, other.vertical_);
  Widget::copyProperties(from);
}

}  // namespace engine
