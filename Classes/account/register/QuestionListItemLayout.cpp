/*
 * Draws a question as a grey text in a tile whose frame appears only in the pressed look, with the
 * text itself holding the question.
 */
#include "account/register/QuestionListItemLayout.h"

#include "ui/Build.h"

bool QuestionListItemLayout::init() {
  if (!Tile::init()) return false;
  constexpr Size size{797, 75};
  setContentSize(size);
  ImageView* frame = addNineSlice(this, "general_input_selected.png", {0, 0, anchor::bottomLeft, size});
  text_ = addText(this, "", 36, {22, size.height / 2, anchor::left}, colors::grey);
  setLook([frame](bool pressed) { frame->setVisible(pressed); });
  return true;
}
