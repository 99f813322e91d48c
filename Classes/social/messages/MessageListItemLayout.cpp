/*
 * Draws one row of the message list with its title, date, a dot while unread and a mark while
 * selected. Presses reach LayoutZoomIn and LayoutZoomOut through setLook, and setSelect sets the
 * mark and takes the dot away.
 */
#include "social/messages/MessageListItemLayout.h"

#include "core/Utils.h"
#include "core/text/Dates.h"
#include "core/text/Texts.h"
#include "ui/Build.h"

bool MessageListItemLayout::init() {
  if (!Tile::init()) return false;
  setContentSize(Size{814, 96});
  addNineSlice(this, "rechargeitem_bk.png", {407, 48, anchor::center, {752, 75}});
  frame_ = addNineSlice(this, "buyvip_item_chargepoint_select.png", {407, 48, anchor::center, {814, 137}},
                        Rect{39, 39, 16, 16});
  mark_ = addNineSlice(this, "messagelist_item_select_icon.png", {30, 48, anchor::center, {10, 75}});
  mark_->setVisible(false);
  dot_ = addPicture(this, "redpoint_img.png", {61, 48, anchor::center, {19, 19}});
  title_ = addText(this, CutStringWithEnd(message.get_title(), IsTibrexo() || IsEnglishClient() ? 21 : 14), 36,
                   {61, 48, anchor::left})
               ->setOneLine(540);
  addText(this, LongTime2YMD(message.get_create_time()), 26, {769, 48, anchor::right}, colors::grey);
  showUnread(message.get_unread() != 0);
  setLook([this](bool pressed) { pressed ? LayoutZoomIn() : LayoutZoomOut(); });
  return true;
}

void MessageListItemLayout::LayoutZoomIn() {
  // The frame is 137 high in a row of 96, so it reaches 20.5 beyond both edges and has to lie
  // above the neighbouring rows. The scale widens it from 814 to 824.
  setLocalZOrder(INT_MAX);
  frame_->setVisible(true);
  frame_->runAction(action::scaleTo(0.1f, 1.012285f));
}

void MessageListItemLayout::LayoutZoomOut() {
  setLocalZOrder(0);
  frame_->setVisible(false);
  // Stopped before the scale is reset, or an unfinished action would go on enlarging the hidden
  // frame.
  frame_->stopAllActions();
  frame_->setScale(1);
}

void MessageListItemLayout::setSelect(bool selected) {
  mark_->setVisible(selected);
  showUnread(false);
}

void MessageListItemLayout::showUnread(bool unread) {
  dot_->setVisible(unread);
  // The dot is 19 wide around 61 and ends at 70.5, so the title moves to 80 to clear it.
  title_->setPositionX(unread ? 80 : 61);
}
