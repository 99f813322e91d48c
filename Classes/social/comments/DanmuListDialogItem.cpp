/*
 * Builds a row in one of two heights, depending on the length of its text, and hangs the avatar,
 * name and text from the top edge so that they fit both.
 */
#include "social/comments/DanmuListDialogItem.h"

#include "base/Unicode.h"
#include "social/Players.h"
#include "ui/Build.h"

bool DanmuListDialogItem::init() {
  if (!Tile::init()) return false;
  // Counted in UTF-16 units, as bytes would make a Chinese character count three times. 14 units
  // get the low row of 122, and 15 get 169; the text then has 48 or 95 of height.
  const float height = utf8ToUtf16(comment_.get_danmu_msg()).size() < 15 ? 122 : 169;
  setContentSize(Size{width, height});
  ImageView* bubble = addNineSlice(this, "", {91, 15, anchor::bottomLeft, {543, height - 19}}, Rect{40, 20, 10, 10});
  setLook(pictures(bubble, "danmu_item_bk_normal.png", "danmu_item_bk_select.png"));
  showHead(add(this, Avatar::create(76, 87.5), {52, height - 42, anchor::center}), comment_);
  add(this, NameRow::create(26, 490), {125, height - 48, anchor::bottomLeft})
      ->show(shownName(comment_.get_nickname()), membershipOf(comment_));
  addText(this, comment_.get_danmu_msg(), 30, {125, height - 52, anchor::topLeft, {490, height - 74}}, Color::white,
          HorizontalAlignment::left, VerticalAlignment::top);
  return true;
}
