/*
 * Lays out a row with the title over the tip on the left, the state and the arrow on the right,
 * and a frame that shows only while the row is pressed.
 */
#include "account/security/SafetyItem.h"

#include "ui/Build.h"
#include "ui/Keys.h"

bool SafetyItem::init() {
  if (!Tile::init()) return false;
  setContentSize(size);
  ImageView* frame =
      addNineSlice(this, "safetyscene_btn_press.png", {700, 61, anchor::center, {1452, 174}}, Rect{36, 36, 28, 28});
  title_ = addText(this, "", 36, {40, 80, anchor::left});
  tip_ = addText(this, "", 26, {40, 32, anchor::left}, {188, 188, 188, 188})->setOneLine(1120);
  state_ = addText(this, "", 36, {1330, 61, anchor::right});
  arrow_ = addPicture(this, "horizroll_arrow_right_icon.png", {1360, 61});
  setLook([this, frame](bool pressed) {
    frame->setVisible(pressed);
    // The frame, 1452 by 174, reaches 26 beyond the row on each side, so a pressed row rises above
    // neighbours that stand at 1.
    setLocalZOrder(pressed ? 2 : 1);
  });
  clickOnKey(this, keys::right);
  return true;
}
