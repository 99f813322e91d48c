/*
 * Builds the row's box and text, and picks the box's picture from two flags, the owner's tick and
 * the finger's press, which change independently and meet in showBox.
 */
#include "social/TickRow.h"

#include "ui/Build.h"

bool TickRow::init() {
  if (!Tile::init()) return false;
  setContentSize(Size{615, 76});
  line_ = addLayout(this, {0, 38, anchor::left});
  box_ = addPicture(line_, "game_hackmagic_noconfim_normal.png", {0, 0, anchor::left});
  Text* label = addText(line_, text_, 36, {50, 0, anchor::left})->setOneLine(555);
  line_->setContentSize(Size{label->getBoundingBox().right(), 0});
  setLook([this, label](bool pressed) {
    isPressed_ = pressed;
    label->setTextColor(pressed ? pressed_ : normal_);
    showBox();
  });
  return true;
}

void TickRow::setItemSelect(bool selected) {
  selected_ = selected;
  showBox();
}

void TickRow::showBox() {
  // The tick outranks the press, so a ticked row shows a press only by the colour of its text.
  box_->loadTexture(selected_    ? "game_hackmagic_noconfim_select.png"
                    : isPressed_ ? "game_hackmagic_noconfim_focus.png"
                                 : "game_hackmagic_noconfim_normal.png");
}
