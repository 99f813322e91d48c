/*
 * Wraps a TextField in a clickable box with a normal and a focused background, and lets the user
 * type in place or in a dialog. A click leads to open, which attaches the keyboard and may put a
 * shade over the rest. The field's events go through fieldChanged, which refuses some characters,
 * remembers the accepted text, removes the shade when the keyboard goes, and then tells the
 * listener. Shade and keyboard close each other, whichever goes first.
 */
#include "ui/controls/TextInput.h"

#include <algorithm>
#include <cmath>

#include "Android/Toast.h"
#include "core/text/NorvaLanguage.h"
#include "core/threads/Timing.h"
#include "ui/dialog/LeaveVR.h"
#include "ui/dialog/TextInputDialog.h"
#include "ui/focus/HeldDevice.h"
#include "ui/focus/PressRules.h"

namespace {

constexpr Size defaultSize{325, 55};
constexpr char defaultNormal[] = "general_input_normal.png";
constexpr char defaultFocused[] = "general_input_selected.png";
const std::string shadeName = "TEXTINPUT_USE_SYSTEM_TEXTEDIT_BG";
/// Since a keyboard was closed last. The touch that closes it is no click on the box.
std::optional<GTimer> sTimer;

/// Characters beyond the basic plane.
auto othersIn(const std::string& text) {
  // In UTF-8 only the first byte of a four-byte character is 0xf0 or more, so each counts once.
  // The cast is needed where char is signed and such bytes are negative.
  return std::ranges::count_if(text, [](char c) { return static_cast<unsigned char>(c) >= 0xf0; });
}

/// What doesn't stretch at a picture's left and top.
Point cornerOf(const Picture& picture) {
  if (picture.capInsets) return picture.capInsets->origin();
  const Size size = picture ? picture.naturalSize() : Size();
  // Without insets a third of the picture is taken: 100 by 55 gives 33 by 18.
  return {std::trunc(size.width / 3), std::trunc(size.height / 3)};
}

/// Shows a node once more, above what darkens it.
class Spotlight : public Node {
 public:
  explicit Spotlight(Node* node) : node_(node) {}
  void visit(Canvas& canvas, const Transform&, uint32_t flags) override {
    // Drawn with the transform of the node's own parent, so it appears exactly where it stands,
    // wherever the spotlight hangs. A node that has left the scene may have no parent and is
    // skipped.
    if (node_->isRunning()) node_->visit(canvas, node_->getParent()->worldTransform(), flags | movedFlag);
  }

 private:
  const RefPtr<Node> node_;
};

}  // namespace

TextInput::TextInput(bool defaultSkin)
    : TextInput(defaultSkin ? defaultNormal : "", defaultSkin ? defaultFocused : "", PictureSource::frame) {}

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
  // Comes after the backgrounds and the field, which updateContent then lays out.
  setContentSize(defaultSize);
  onFocusStateChanged(false);
  addClickEventListener([this](Widget*) {
    // For 0.2 seconds after a keyboard has closed, clicks are ignored; otherwise the closing touch
    // could open the box again. The timer is common to all boxes. The reference keeps this one
    // alive until the check calls back.
    if (!sTimer || sTimer->elapsed() >= 0.2)
      CheckVRQuitMessageDialog([self = RefPtr<TextInput>(this)] { self->open(); });
  });
  return true;
}

// --- Look

ImageView* TextInput::addBackground(const std::string& name) {
  // Null stands for no picture, and the other methods test for it.
  if (name.empty()) return nullptr;
  ImageView* background = add(this, ImageView::create(name, source_), {0, 0, anchor::bottomLeft});
  background->setNineSlice(true);
  if (name == defaultNormal || name == defaultFocused) background->setCapInsets({10, 10, 2, 55});
  return background;
}

void TextInput::setCapInsets(ImageView* background, const Rect& insets) {
  if (!background) return;
  background->setCapInsets(insets);
  updateContent();
}

void TextInput::setFontSize(float size) {
  field_->setFontSize(size);
  updateContent();
}

void TextInput::setTextArea(const Rect& area) {
  textArea_ = area;
  updateContent();
}

void TextInput::updateContent() {
  // The size can change before init has made the field.
  if (!field_) return;
  const Size size = getContentSize();
  for (ImageView* background : {normal_, focused_})
    if (background) background->setContentSize(size);
  Rect area = textArea_;
  // An empty rectangle means that no area was set, and one is derived from the background.
  if (area == Rect()) {
    Point margin = normal_ ? cornerOf(normal_->picture()) : Point();
    margin.x = std::max(margin.x, 18.f);
    // A low box has room for one line at least.
    const float line = layoutText("", {.fontSize = getFontSize()}).lineHeight;
    // Takes the picture's corner as margin, but less when a line wouldn't fit. A box of 325 by 55
    // with a corner of 10 by 10 and a line of 44 gets margins of 18 and 5.5, so the text has 289
    // by 44. If the line is higher than the box, the margin is 0.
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

// Carries over the text and the typing settings, but not the event listener: the copy reports to
// nobody until it is given one.
TextInput* TextInput::Clone() const {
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
  // The dialog does the typing in this case, so neither this field's keyboard nor the shade is
  // used.
  if (!directInput_) return TextInputDialog::create(this)->show();
  field_->attachKeyboard();
  // A finger that ends the typing also presses what it hits, unless that is darkened.
  if (darkensRest_ || heldDevice() != HeldDevice::finger) showShade();
}

void TextInput::showShade() {
  Dialog* shade = Dialog::create();
  shade->setBackgroundType(darkensRest_ ? Dialog::BACKGROUND_SHADE : Dialog::BACKGROUND_NONE);
  shade->setDismissOnControllerKey(BUTTON_B);
  // fieldChanged finds the shade by this name, so no pointer to it has to be kept.
  shade->setName(shadeName);
  // Dismissing the shade, as with B, closes the keyboard as well. The reference keeps the box
  // alive for as long as the shade holds this listener.
  shade->setOnDismissListener([input = RefPtr<TextInput>(this)](Dialog*) {
    input->closeKeyboard();
    return true;
  });
  shade->addChild(make<Spotlight>(this));
  shade->show();
}

void TextInput::fieldChanged(Event event) {
  // The listener may remove the box from its parent, which must not destroy it before this method
  // ends.
  const RefPtr<TextInput> alive(this);
  // What the text held before may stay, so that it can be edited.
  if (event == Event::inserted && othersIn(getText()) > othersIn(accepted_)) {
    setText(accepted_);
    PopToast(tr("cannot_input"));
  }
  // Has to follow the check, which needs the text from before this event.
  accepted_ = getText();
  if (event == Event::detached) {
    sTimer.emplace();
    noteNewView();
    // Later: the touch that closed the keyboard belongs to the shade.
    postToMainThread([] {
      Node* root = Director::getInstance().getRunningScene();
      auto* shade = root ? dynamic_cast<Dialog*>(root->getChildByName(shadeName)) : nullptr;
      // When the shade was dismissed first and thereby closed the keyboard, it may be gone or no
      // longer showing, and is not dismissed twice.
      if (shade && shade->isShowing()) shade->dismiss();
    });
  }
  // Called through a copy, since the listener may set another one while it runs.
  if (const auto listener = listener_) listener(this, event);
}

bool TextInput::checkInputStr(const std::string& text) {
  // Stricter than the check while typing: one such character is enough to fail, even if it was
  // there before.
  return othersIn(text) == 0;
}

TextInput* addInput(Node* parent, const std::string& hint, const Place& place, const InputKind& kind) {
  TextInput* input = TextInput::create();
  input->setFontSize(kind.fontSize);
  input->setPlaceHolder(hint);
  input->setPlaceHolderColor(colors::grey);
  input->setInputType(kind.type);
  // A length of 0 switches the limit off, so the 0 set next has no effect.
  input->setMaxLengthEnabled(kind.maxLength > 0);
  input->setMaxLength(kind.maxLength);
  input->setPasswordEnabled(kind.password);
  input->setMutiline(kind.multiline);
  // Must come after init has centred the text, which create does; a single line stays centred.
  if (kind.multiline) input->setTextVerticalAlignment(VerticalAlignment::top);
  input->setTextArea(kind.textArea);
  return add(parent, input, place);
}
