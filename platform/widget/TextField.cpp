/*
 * Keeps what the user typed in text_ and shows it, a placeholder or password dots through a child
 * label. Changes of the text, font or colours go through showText(), which fills the label and has
 * placeText() align it or keep its end in view. At most one field holds the keyboard, the one in
 * attached; attaching adds a touch listener and the caret's timer, detaching takes both away.
 * Typing stores the text first and raises its event after.
 */
#include "widget/TextField.h"

#include "base/Unicode.h"
#include "event/EventDispatcher.h"
#include "event/KeyCodes.h"
#include "graphics/Canvas.h"
#include "host/View.h"

namespace engine {
namespace {

constexpr float caretWidth = 3;
constexpr float caretBlink = 0.5f;
const std::string caretTimer = "caret";

// Not owned; the destructor clears it, so it doesn't outlive its field.
TextField* attached = nullptr;

void showKeyboard(bool visible) {
  if (View* view = View::getInstance()) view->setKeyboardVisible(visible);
}

}  // namespace

TextField* TextField::create(const std::string& placeHolder, float fontSize) {
  auto* field = make<TextField>();
  field->setFontSize(fontSize);
  field->setPlaceHolder(placeHolder);
  return field;
}

bool TextField::init() {
  label_ = Text::create();
  label_->setAnchorPoint(0, 0);
  addChild(label_.get());
  setCascadeOpacityEnabled(true);
  setAnchorPoint(0, 0);
  if (!Widget::init()) return false;
  setTouchEnabled(true);
  addClickEventListener([](Widget* field) { static_cast<TextField*>(field)->attachKeyboard(); });
  return true;
}

TextField::~TextField() {
  // Not detachKeyboard(), whose event would hand a half destroyed field to the handler.
  if (attached == this) letKeyboardGo();
}

// --- The text and its look

void TextField::setString(const std::string& text) {
  text_ = text;
  showText();
}

void TextField::setFontSize(float size) {
  label_->setFontSize(size);
  showText();
}

void TextField::setTextColor(Color color) {
  textColor_ = color;
  showText();
}

void TextField::setPlaceHolder(const std::string& text) {
  placeHolder_ = text;
  showText();
}

void TextField::setPlaceHolderColor(Color color) {
  placeHolderColor_ = color;
  showText();
}

void TextField::setPasswordEnabled(bool enabled) {
  password_ = enabled;
  showText();
}

void TextField::setMultiline(bool multiline) {
  multiline_ = multiline;
  showText();
}

void TextField::setTextHorizontalAlignment(HorizontalAlignment alignment) {
  label_->setTextHorizontalAlignment(alignment);
  placeText();
}

void TextField::setTextVerticalAlignment(VerticalAlignment alignment) {
  label_->setTextVerticalAlignment(alignment);
  placeText();
}

void TextField::showText() {
  std::string shown = text_.empty() ? placeHolder_ : text_;
  // One dot for each character, not each byte; a placeholder stays readable.
  if (password_ && !text_.empty()) shown = utf32ToUtf8(std::u32string(utf8Length(text_), U'●'));
  label_->setTextColor(text_.empty() ? placeHolderColor_ : textColor_);
  label_->setWrap(multiline_);  // a name from the service may have line breaks
  label_->setString(shown);
  adaptSize();
  placeText();
}

void TextField::placeText() {
  if (!label_) return;
  const Size box = getContentSize();
  // A width of 0 lets a single line be as long as it is, so a wrapping text gets at least 1.
  label_->setTextAreaSize({multiline_ ? std::max(box.width - caretWidth, 1.f) : 0, 0});
  const Size text = label_->getContentSize();
  const float freeWidth = box.width - caretWidth - text.width, freeHeight = box.height - text.height;
  const TextStyle& style = label_->getStyle();
  // The alignment's number, halved, is the share of the free room before the text: a box of 200
  // with a text of 97 leaves 100, and 1 puts it at 50. Vertically it is turned round, since y
  // grows upwards and 0 means the top.
  Point place{freeWidth * static_cast<float>(style.horizontal) / 2,
              freeHeight * (1 - static_cast<float>(style.vertical) / 2)};
  // What doesn't fit shows its end, where the user types, but a placeholder its start.
  if (freeWidth < 0) place.x = text_.empty() ? 0 : freeWidth;
  // A single line is centred. Typed text of several lines rests on the bottom edge to show its
  // last one; a placeholder of 80 in a box of 50 goes to -30, which puts its top at the upper
  // edge.
  if (freeHeight < 0) place.y = !multiline_ ? freeHeight / 2 : text_.empty() ? freeHeight : 0;
  label_->setPosition(place);
  setClippingEnabled(freeWidth < 0 || freeHeight < 0);
}

std::optional<Size> TextField::naturalSize() const {
  if (multiline_) return std::nullopt;
  const Size text = label_->getContentSize();
  // With the caret's width, so that a field of this size has exactly no free room in placeText()
  // and needs no clipping.
  return Size{text.width + caretWidth, text.height};
}

Rect TextField::caretBox() const {
  const float height = label_->getFontSize() * 1.1f;
  const auto& lines = label_->getLayout().lines;
  if (lines.empty()) {
    const Size box = getContentSize();
    return {(box.width - caretWidth) * static_cast<float>(label_->getStyle().horizontal) / 2,
            (box.height - height) * (1 - static_cast<float>(label_->getStyle().vertical) / 2), caretWidth, height};
  }
  // In an empty field the caret stands before the placeholder, else after the last line.
  const auto& line = text_.empty() ? lines.front() : lines.back();
  const Point baseline = label_->getPosition() + line.origin;
  return {baseline.x + (text_.empty() ? 0 : line.width), baseline.y - height / 6, caretWidth, height};
}

void TextField::draw(Canvas& canvas, const Transform& world, uint32_t) {
  if (caretShown_) canvas.quad(world, caretBox(), nullptr, {}, textColor_ * getDisplayedColor());
}

// --- The keyboard

TextField* TextField::getAttached() {
  return attached;
}

void TextField::attachKeyboard() {
  if (attached == this) return showKeyboard(true);  // the system puts it away, as behind another app
  // The other field lets go first, so its detached event comes before this one's attached.
  if (attached) attached->detachKeyboard();
  attached = this;
  touchElsewhere_ = TouchListener::create();
  touchElsewhere_->onTouchBegan = [this](const Touch& touch, engine::Event&) {
    if (!hitTest(touch.point)) detachKeyboard();
    return false;
  };
  EventDispatcher::getInstance().addListener(touchElsewhere_.get(), -1);
  caretShown_ = true;
  // The check for visibility rides on the blink, so a hidden field may keep the keyboard for up to
  // half a second.
  const auto blink = [this](float) {
    caretShown_ = !caretShown_;
    if (!isVisibleInTree()) detachKeyboard();  // nobody sees what they type
  };
  schedule(caretTimer, blink, caretBlink);
  showKeyboard(true);
  raise(Event::attached);
}

void TextField::detachKeyboard() {
  // Return, a touch elsewhere and leaving the stage may all end up here; the later calls do
  // nothing.
  if (attached != this) return;
  letKeyboardGo();
  unschedule(caretTimer);
  caretShown_ = false;
  raise(Event::detached);
}

void TextField::letKeyboardGo() {
  attached = nullptr;
  EventDispatcher::getInstance().removeListener(touchElsewhere_.get());
  touchElsewhere_.reset();
  showKeyboard(false);
}

void TextField::raise(Event event) {
  // The handler may drop the last reference to the field.
  const RefPtr<TextField> alive(this);
  eventHandler_(this, event);
}

void TextField::pressKey(int key) {
  if (key == KEY_BACKSPACE) deleteBackward();
  if (key == KEY_RETURN || key == KEY_KP_ENTER || key == KEY_ENTER) pressReturn();
  if (key == KEY_ESCAPE) detachKeyboard();
}

void TextField::insertText(const std::string& text) {
  std::u32string typed = utf8ToUtf32(text);
  std::erase_if(typed, [this](char32_t c) { return (c < ' ' && !(c == '\n' && multiline_)) || c == 0x7f; });
  if (maxLengthEnabled_) {
    // A program may set a text longer than the limit, so the room stops at 0. With a limit of 5
    // and 3 characters there, 4 typed ones become 2.
    const auto room = std::max<int64_t>(maxLength_ - static_cast<int64_t>(utf8Length(text_)), 0);
    typed.resize(std::min<size_t>(typed.size(), room));
  }
  if (typed.empty()) return;
  setString(text_ + utf32ToUtf8(typed));
  raise(Event::inserted);
}

void TextField::deleteBackward() {
  if (text_.empty()) return;
  std::u32string text = utf8ToUtf32(text_);
  // Takes a whole character, however many bytes it has in UTF-8.
  text.pop_back();
  setString(utf32ToUtf8(text));
  raise(Event::deleted);
}

void TextField::pressReturn() {
  // The break counts towards the limit like typed text, and the event is inserted, not returned.
  if (multiline_) return insertText("\n");
  const RefPtr<TextField> alive(this);
  raise(Event::returned);
  // Does nothing if the handler has already given the keyboard to another field.
  detachKeyboard();
}

void TextField::onExit() {
  detachKeyboard();
  Widget::onExit();
}

void TextField::copyProperties(const Widget& from) {
  const auto& other = static_cast<const TextField&>(from);
  text_ = other.text_;
  placeHolder_ = other.placeHolder_;
  textColor_ = other.textColor_;
  placeHolderColor_ = other.placeHolderColor_;
  eventHandler_ = other.eventHandler_;
  inputType_ = other.inputType_;
  returnType_ = other.returnType_;
  maxLength_ = other.maxLength_;
  maxLengthEnabled_ = other.maxLengthEnabled_;
  password_ = other.password_;
  multiline_ = other.multiline_;
  label_->setFontSize(other.getFontSize());
  label_->setTextHorizontalAlignment(other.getTextHorizontalAlignment());
  label_->setTextVerticalAlignment(other.getTextVerticalAlignment());
  // After the fields above, so that a size change in it places the text by the copied settings.
  Widget::copyProperties(from);
  showText();
}

}  // namespace engine
