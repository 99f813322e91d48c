/*
 * Lets the user type into a copy of a text box. init() makes the copy, onEnter() gives it the
 * focus and clicks it, and onExit() hands its text back. Without a source no copy is made, and
 * both then leave it at the base class's part.
 */
#include "ui/dialog/TextInputDialog.h"

#include <algorithm>

#include "ui/Build.h"
#include "ui/controls/TextInput.h"
#include "ui/focus/FocusManager.h"

TextInputDialog::TextInputDialog(TextInput* source) : source_(source) {}

bool TextInputDialog::init() {
  if (!Dialog::init()) return false;
  setBackgroundType(BACKGROUND_SHADE);
  setDismissOnControllerKey(BUTTON_B);
  setDismissOnTouchOutside(false);
  if (!source_) return true;
  Layout* content = addTouchArea(nullptr, {0, 0, {}, Director::designSize}, [this] { dismiss(); });
  setContentNode(content);

  const Size size = source_->getContentSize();
  clone_ = source_->Clone();
  clone_->setDirectInput(true);
  clone_->setEventListener([this](TextInput*, TextInput::Event event) {
    // Put off because the copy is still in the middle of reporting the event. The reference keeps
    // the dialog alive until then, and it may have been dismissed in the meantime.
    if (event == TextInput::Event::detached)
      postToMainThread([self = RefPtr<Dialog>(this)] {
        if (self->isShowing()) self->dismiss();
      });
  });
  // At least 500 wide, and no higher than four font sizes plus 20: with a font size of 30 a box of
  // 300 gets 140, while one of 60 stays at 60.
  add(content, clone_,
      {960,
       930,
       anchor::center,
       {std::max(500.f, size.width), std::min(20 + source_->getFontSize() * 4, size.height)}});
  return true;
}

void TextInputDialog::onEnter() {
  Dialog::onEnter();
  if (!clone_) return;
  FocusManager::ChangeFocus(clone_);
  clone_->click();
}

void TextInputDialog::onExit() {
  if (clone_) {
    // However the dialog is closed, the text goes back; there is no way to discard it.
    source_->setText(clone_->getText());
    clone_->closeKeyboard();
  }
  Dialog::onExit();
}
