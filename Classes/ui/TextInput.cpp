/*
 * An input box lets the user type in one of two ways: in a dialog of its own or, with direct
 * input, in the field inside the box. A click leads to open, which takes one of the two. For
 * direct input it attaches the keyboard and lays a shade over the scene, with the box drawn again
 * on top. Shade and keyboard end together: dismissing the shade closes the keyboard, and the
 * field's detached event dismisses the shade. What the field reports passes through fieldChanged,
 * which turns back unwanted characters before the listener hears of it.
 */
#include "ui/TextInput.h"

#include <algorithm>

#include "Android/Toast.h"
#include "core/LeaveVR.h"
#include "core/NorvaLanguage.h"
#include "ui/Build.h"
#include "ui/TextInputDialog.h"

namespace {

constexpr Size defaultSize{325, 55};
const std::string shadeName = "TEXTINPUT_USE_SYSTEM_TEXTEDIT_BG";
/// When a keyboard was closed last. The touch that closes it is no click on the box.
double keyboardClosed = -1;

/// Shows a node once more, above what darkens it.
class Spotlight : public Node {
 public:
  explicit Spotlight(Node* node) : node_(node) {}
  void visit(Canvas& canvas, const Transform&, uint32_t flags) override {
    // The transform passed in belongs to the shade, so the one of the node's own parent is used
    // and the copy lands exactly on the original. Off stage there may be no parent to ask.
    if (node_->isRunning()) node_->visit(canvas, node_->getParent()->worldTransform(), flags | movedFlag);
  }

 private:
  const RefPtr<Node> node_;
};

}  // namespace

TextInput::TextInput(bool defaultSkin)
    : TextInput(defaultSkin ? "general_input_normal.png" : "", defaultSkin ? "general_input_selected.png" : "",
                PictureSource::frame) {}

TextInput::TextInput(std::string normal, std::string focused, PictureSource source)
    : normalImage_(std::move(normal)), focusedImage_(std::move(focused)), source_(source) {}

bool TextInput::init() {
  if (!Layout::init()) return false;
  setTouchEnabled(true);
  setFocusEnabled(true);
  normal_ = addBackground(normalImage_);
  focused_ = addBackground(focusedImage_);
  field_ = add(this, TextField::create("", 50), {0, 0, anchor::bottomLeft});
  field_->setTouchEnabled(false);  // the whole box is clicked
  field_->setTextVerticalAlignment(VerticalAlignment::center);
  field_->addEventListener([this](TextField*, Event event) { fieldChanged(event); });
  setContentSize(defaultSize);
  onFocusStateChanged(false);
  addClickEventListener([this](Widget*) {
    // Without this pause the touch that closes the keyboard would open it again at once.
    if (Clock::seconds() - keyboardClosed >= 0.2)
      CheckVRQuitMessageDialog([self = RefPtr<TextInput>(this)] { self->open(); });
  });
  return true;
}

// --- Look

ImageView* TextInput::addBackground(const std::string& name) {
  // A box without a skin has null backgrounds, which is why they are tested wherever they are
  // used.
  if (name.empty()) return nullptr;
  ImageView* background = add(this, ImageView::create(name, source_), {0, 0, anchor::bottomLeft});
  background->setNineSlice(true);
  background->setCapInsets({10, 10, 2, 55});
  return background;
}

void TextInput::setCapInsets(ImageView* background, const Rect& insets) {
  if (!background) return;
  background->setCapInsets(insets);
  layOut();
}

void TextInput::setFontSize(float size) {
  field_->setFontSize(size);
  layOut();
}

void TextInput::setTextArea(const Rect& area) {
  textArea_ = area;
  layOut();
}

void TextInput::layOut() {
  if (!field_) return;
  const Size size = getContentSize();
  for (ImageView* background : {normal_, focused_})
    if (background) background->setContentSize(size);
  Rect area = textArea_;
  // With no text area set, the margins come from the corner of the normal picture's cap insets, or
  // are 0 without a picture.
  if (area == Rect()) {
    Point margin;
    if (normal_) margin = normal_->picture().capInsets->origin();
    // A low box has room for one line at least.
    const float line = layoutText("", {.fontSize = getFontSize()}).lineHeight;
    // The inset is the upper bound and must not be negative. In a box 55 high with an inset of 10,
    // a line of 45 gets a margin of 5, and one of 60 gets 0.
    margin.y = std::clamp((size.height - line) / 2, 0.f, margin.y);
    area = Rect(margin, {size.width - 2 * margin.x, size.height - 2 * margin.y});
  }
  field_->setPosition(area.origin());
  field_->setContentSize(area.size());
}

void TextInput::onFocusStateChanged(bool focused) {
  if (normal_) normal_->setVisible(!focused);
  if (focused_) focused_->setVisible(focused);
}

TextInput* TextInput::Clone() const {
  // Only what is listed here goes over; the listener and the text area do not. A new property
  // needs its own line.
  TextInput* copy = create();
  copy->setFontSize(getFontSize());
  copy->setPlaceHolder(getPlaceHolder());
  copy->setPlaceHolderColor(getPlaceHolderColor());
  copy->setPasswordEnabled(getPasswordEnabled());
  copy->setTextHorizontalAlignment(field_->getTextHorizontalAlignment());
  copy->setTextVerticalAlignment(field_->getTextVerticalAlignment());
  copy->setMaxLengthEnabled(isMaxLengthEnabled());
  copy->setMaxLength(getMaxLength());
  copy->setInputType(getInputType());
  copy->setReturnType(getReturnType());
  copy->setMutiline(getMutiline());
  copy->setDirectInput(getDirectInput());
  copy->setText(getText());
  copy->setContentSize(getContentSize());
  return copy;
}

// --- Typing

void TextInput::open() {
  if (!directInput_) return TextInputDialog::create(this)->show();
  field_->attachKeyboard();
  showShade();
}

void TextInput::showShade() {
  Dialog* shade = Dialog::create();
  shade->setBackgroundType(Dialog::BACKGROUND_SHADE);
  shade->setDismissOnControllerKey(BUTTON_B);
  shade->setName(shadeName);
  // The reference keeps the box alive until the shade has let go of its listener, even if the box
  // has left the scene.
  shade->setOnDismissListener([input = RefPtr<TextInput>(this)](Dialog*) {
    input->closeKeyboard();
    return true;
  });
  shade->addChild(make<Spotlight>(this));
  shade->show();
}

void TextInput::fieldChanged(Event event) {
  // The listener may remove the box, which must last until this method returns.
  const RefPtr<TextInput> alive(this);
  if (event == Event::inserted && !checkInputStr(getText())) {
    // Goes back to the text as it was after the last event, so the whole insertion is dropped, not
    // just the refused character. The listener still gets the event, with the old text in place.
    setText(accepted_);
    Toast::create()->setText(tr("cannot_input"))->show();
  }
  accepted_ = getText();
  if (event == Event::detached) {
    keyboardClosed = Clock::seconds();
    // Later: the touch that closed the keyboard belongs to the shade.
    postToMainThread([] {
      Node* root = Director::getInstance().getRunningScene();
      auto* shade = root ? dynamic_cast<Dialog*>(root->getChildByName(shadeName)) : nullptr;
      // When the shade was dismissed first, it is what closed the keyboard, and it must not be
      // dismissed a second time.
      if (shade && shade->isShowing()) shade->dismiss();
    });
  }
  // Called through a copy, so that the listener may replace itself.
  if (const auto listener = listener_) listener(this, event);
}

bool TextInput::checkInputStr(const std::string& text) {
  // In UTF-8, bytes from 0xf0 on begin the characters above U+FFFF, among them most emoji: é (c3
  // a9) passes, U+1F600 (f0 9f 98 80) does not. The cast matters where char is signed, as 0xf0
  // would be -16 there.
  return std::none_of(text.begin(), text.end(), [](char c) { return static_cast<unsigned char>(c) >= 0xf0; });
}
