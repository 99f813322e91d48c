#include "settings/help/FeedBackButton.h"

#include "ui/Build.h"

static constexpr Size rowSize{807, 75};

static ImageView* addField(Tile* row, const std::string& picture) {
  row->setContentSize(rowSize);
  return addNineSlice(row, picture, {0, 0, anchor::bottomLeft, rowSize}, Rect(8, 8, 6, 59));
}

bool FeedBackButton::init() {
  if (!Tile::init()) return false;
  setLook(
      pictures(addField(this, "general_input_normal.png"), "general_input_normal.png", "general_input_selected.png"));
  label_ = addText(this, "", 36, {20, 37.5, anchor::left})->setOneLine(rowSize.width - 75);
  addPicture(this, "pop_list_triangle.png", {rowSize.width - 30, 37.5});
  return true;
}

void FeedBackInfoListItem::setData(const std::string& text) {
  setLook([lit = addField(this, "general_input_selected.png")](bool pressed) { lit->setVisible(pressed); });
  addText(this, text, 36, {20, 37.5, anchor::left})->setOneLine(rowSize.width - 40);
}
