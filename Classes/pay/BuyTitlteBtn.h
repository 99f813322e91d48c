#pragma once

#include "ui/controls/NorvaButton.h"

/// A tab of the dialogs that sell: a title that is green while it is pressed or has the focus.
class BuyTitlteBtn : public NorvaButton {
 public:
  static BuyTitlteBtn* create() { return make<BuyTitlteBtn>(); }
  static BuyTitlteBtn* create(const std::string& normal, const std::string& pressed, const std::string& disabled,
                              PictureSource source) {
    BuyTitlteBtn* button = create();
    button->loadTextures(normal, pressed, disabled, source);
    return button;
  }
  BuyTitlteBtn() : NorvaButton(Color::white, {37, 174, 60, 255}) {}
};
