/*
 * Keeps two title colours and applies one of them whenever the button changes its state. The base
 * class handles each change first; the title colour follows, so that it has the last word.
 */
#include "ui/controls/NorvaButton.h"

NorvaButton* NorvaButton::create(const std::string& normal, const std::string& pressed, const std::string& disabled,
                                 PictureSource source, Color normalTitle, Color pressedTitle) {
  auto* button = make<NorvaButton>(normalTitle, pressedTitle);
  button->loadTextures(normal, pressed, disabled, source);
  return button;
}

void NorvaButton::setTitleColors(Color normal, Color pressed) {
  normalTitle_ = normal;
  pressedTitle_ = pressed;
  // The state doesn't change here, so the colour that fits the current one is set at once.
  setTitleColor(isHighlighted() ? pressed : normal);
}

void NorvaButton::onPressStateChangedToNormal() {
  Button::onPressStateChangedToNormal();
  setTitleColor(normalTitle_);
}

void NorvaButton::onPressStateChangedToPressed() {
  Button::onPressStateChangedToPressed();
  setTitleColor(pressedTitle_);
}

void NorvaButton::onPressStateChangedToDisabled() {
  Button::onPressStateChangedToDisabled();
  // Disabled has no colour of its own and takes the normal one.
  setTitleColor(normalTitle_);
}
