/*
 * Keeps two labels with the same digits in the same place and shows one of them at a time, so
 * lighting a tile never changes the layout.
 */
#include "pay/recharge/GoldDigits.h"

#include "ui/Build.h"

bool GoldDigits::init() {
  setAnchorPoint(anchor::bottom);
  plain_ = add(this, GlyphLabel::create("0", "image/normalnumber.png", 27, 37), {0, 0, anchor::bottomLeft});
  shadowed_ = add(this, GlyphLabel::create("0", "image/shadownumber.png", 27, 37), {0, 0, anchor::bottomLeft});
  gold_ = addPicture(this, "number_g.png", {0, 0, anchor::bottomLeft, {37, 38}});
  setLit(false);
  return true;
}

void GoldDigits::setAmount(const std::string& digits) {
  plain_->setString(digits);
  shadowed_->setString(digits);
  // The plain label's width serves for both, as their glyphs are equally wide. "150" takes 81, so
  // the picture starts at 85 and the node ends at 122.
  gold_->setPositionX(plain_->getContentSize().width + 4);
  setContentSize(gold_->getBoundingBox().right(), 38);
}

void GoldDigits::setLit(bool lit) {
  plain_->setVisible(!lit);
  shadowed_->setVisible(lit);
  gold_->loadTexture(lit ? "numbershadow_g.png" : "number_g.png");
}
