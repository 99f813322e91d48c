/*
 * Builds the rows of the profile menu and of the contact form out of one shared base,
 * TitledRow::build, which sets the size, the focus frame and the text. Each create() decides by
 * the order of its calls what lies under the frame and what lies over it.
 */
#include "account/profile/ProfileRows.h"

#include "ui/Build.h"
#include "ui/Keys.h"

// The field and the entries of its list share this size, so they line up.
static constexpr Size contactSize{260, 75};

void TitledRow::build(Size size, const std::string& title, float x, Point textAnchor) {
  setContentSize(size);
  ImageView* frame = addNineSlice(this, "general_input_selected.png", {0, 0, anchor::bottomLeft, size});
  label_ = addText(this, title, 36, {x, size.height / 2, textAnchor});
  // The frame follows the row's pressed look; setTitle later changes only the text.
  setLook([frame](bool pressed) { frame->setVisible(pressed); });
}

UserCenterModifyDilaogItem* UserCenterModifyDilaogItem::create(const std::string& text) {
  auto* row = make<UserCenterModifyDilaogItem>();
  // Added before build(), so the frame covers the line when it shows, while the arrow comes after
  // it and stays on top.
  addPicture(row, "gamedetail_rank_line.png", {503, 0, anchor::bottom, {944, 2}});
  row->build({1017, 102}, text, 57, anchor::left);
  addPicture(row, "horizroll_arrow_right_icon.png", {976, 51, anchor::right});
  clickOnKey(row, keys::right);
  return row;
}

UserContactModifyDilaogItem* UserContactModifyDilaogItem::create(const std::string& title) {
  auto* field = make<UserContactModifyDilaogItem>();
  // The normal border lies beneath the focus frame of the same size and is covered by it.
  addNineSlice(field, "general_input_normal.png", {0, 0, anchor::bottomLeft, contactSize});
  field->build(contactSize, title, 40, anchor::left);
  addPicture(field, "pop_list_triangle.png", {210, 37.5, anchor::left});
  return field;
}

UserContactModifyDilaogListItem* UserContactModifyDilaogListItem::create(const std::string& title) {
  auto* row = make<UserContactModifyDilaogListItem>();
  addPicture(row, "gamedetail_rank_line.png", {130, 0, anchor::bottom, {236, 2}});
  row->build(contactSize, title, 130, anchor::center);
  return row;
}
