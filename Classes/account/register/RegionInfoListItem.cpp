/*
 * Shows a phone area as a row with flag, name and code, or the e-mail choice when the area has no
 * id above 0. init() creates the parts empty, so it has to run before setData().
 */
#include "account/register/RegionInfoListItem.h"

#include "ui/Build.h"
#include "ui/picture/AnyImageView.h"

bool RegionInfoListItem::init() {
  if (!Tile::init()) return false;
  constexpr Size size{879, 75};
  constexpr float y = size.height / 2;
  setContentSize(size);
  ImageView* frame = addNineSlice(this, "general_input_selected.png", {size.width / 2, y, anchor::center, size});
  flag_ = add(this, AnyImageView::create(), {35, y, anchor::left, {60, 40}});
  name_ = addText(this, "", 36, {135, y, anchor::left})->setOneLine(560);
  code_ = addText(this, "", 36, {843, y, anchor::right});
  setLook([frame](bool pressed) { frame->setVisible(pressed); });
  return true;
}

void RegionInfoListItem::setData(const Area& area) {
  // The same border as in choiceOf(): id 0 gives the client's own icon and an empty code, id 1 the
  // area's picture and code.
  const bool email = area.get_id() <= 0;
  if (email)
    flag_->loadTexture("register_email_icon.png");
  else
    flag_->setImageURL(area.get_country_pic());
  name_->setString(area.get_country_name());
  code_->setString(email ? "" : area.get_country_code());
}
