/*
 * Draws a hint on a nine-slice bubble that is resized to fit whenever the text is set.
 */
#include "ui/hints/TipsLayout.h"

bool TipsLayout::init() {
  if (!Layout::init()) return false;
  background_ = addNineSlice(this, below_ ? "question_tips_bk_down.png" : "question_tips_bk_up.png",
                             {0, 0, anchor::bottomLeft}, Rect(53, 20, 12, 20));
  label_ = addText(this, "", 26, {31, below_ ? 31.f : 43.f, anchor::bottomLeft});
  SetStr(text_);
  return true;
}

void TipsLayout::SetStr(const std::string& text) {
  constexpr float edge = 31, arrow = 12;
  label_->setString(text);
  const Size size = label_->getContentSize();
  // The arrow adds to the height alone: a text of 100 by 30 gives 162 by 104.
  background_->setContentSize(Size{size.width + 2 * edge, size.height + 2 * edge + arrow});
  setContentSize(background_->getContentSize());
}
