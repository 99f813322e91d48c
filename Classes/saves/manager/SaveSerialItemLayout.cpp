/*
 * Lays out a wide card once in init and refills it from a serial through setData, which may be
 * called again for another serial. The marks start hidden, so a card without data shows none of
 * them.
 */
#include "saves/manager/SaveSerialItemLayout.h"

#include "core/text/NorvaLanguage.h"
#include "saves/SerialPicture.h"
#include "ui/Build.h"

bool SaveSerialItemLayout::init() {
  if (!Tile::init()) return false;
  setContentSize(Size{805, 235});
  ImageView* ground = addNineSlice(this, "image/gamelist_item_normal.png", {0, 0, anchor::bottomLeft, {805, 235}});
  picture_ = add(this, AnyImageView::create(), {5, 5, anchor::bottomLeft, {400, 225}});
  name_ = addText(this, "", 30, {425, 207, anchor::left})->setOneLine(240);
  defaultMark_ = addPicture(this, "serial_default_icon.png", {0, 207, anchor::left});
  description_ = addText(this, "", 26, {425, 175, anchor::topLeft, {369, 131}}, colors::grey, HorizontalAlignment::left,
                         VerticalAlignment::top);
  boughtMark_ = addPicture(this, "gameitem_superscript_bk.png", {5, 230, anchor::topLeft, {91, 40}});
  addText(boughtMark_, tr("save_serial_bought_lab"), 24, {45.5, 20});
  newMark_ = addPicture(this, "new_save_flag_icon.png", {5, 230, anchor::topLeft});
  for (ImageView* mark : {defaultMark_, boughtMark_, newMark_}) mark->setVisible(false);
  setLook(pictures(ground, "image/gamelist_item_normal.png", "image/gamelist_item_select.png"));
  return true;
}

void SaveSerialItemLayout::setData(const Serial& serial, bool isDefault) {
  showSerialPicture(picture_, serial);
  // Bought and new share the top left corner, so the new mark gives way: a serial that is both
  // shows the bought mark alone.
  boughtMark_->setVisible(serial.get_is_buy() == 1);
  newMark_->setVisible(serial.get_is_buy() != 1 && serial.get_is_new_serial() == 1);
  name_->setString(serial.get_short_name());
  // Measured after the name is set, since the mark sits 5 to the right of however wide that text
  // came out.
  defaultMark_->setPositionX(name_->getBoundingBox().right() + 5);
  defaultMark_->setVisible(isDefault);
  description_->setString(plainSerialText(serial.get_short_desc()));
}
