/*
 * Lays out a title, an introduction, three rows with icons and a check box in one frame. The rows
 * can take the focus but have no click action of their own here; the check box writes each change
 * to the user's profile at once, without waiting for the dialog to close.
 */
#include "ui/dialog/UseHevcTipsDialog.h"

#include "core/text/NorvaLanguage.h"
#include "core/user/UserProfile.h"
#include "ui/controls/CheckBoxItem.h"
#include "ui/dialog/DialogFrame.h"
#include "ui/focus/FocusManager.h"

bool UseHevcTipsDialog::init() {
  if (!Dialog::init()) return false;
  Layout* panel = addFrame(this, {1149, 786}, tr("use_h265_dialog_title"));
  addText(panel, tr("use_h265_dialog_tips"), 36, {574.5, 596, anchor::bottom});

  // Three rows of 115 with two gaps of 15 take 375 of the 455, so nothing needs to scroll and the
  // scroll bar can go.
  auto* rows = add(panel, ListView::create(), {574.5, 552, anchor::top, {880, 455}});
  rows->setScrollBarEnabled(false);
  rows->setClippingEnabled(false);  // a pressed row is larger than its place
  rows->setItemsMargin(15);
  // The number completes both names: "2" gives use_h265_dialog_item_icon2.png and the text
  // use_h265_dialog_item_tip2.
  for (const std::string number : {"1", "2", "3"})
    rows->pushBackItem(UseHevcTipsDialogItemLayout::create("use_h265_dialog_item_icon" + number + ".png",
                                                           tr("use_h265_dialog_item_tip" + number)));
  FocusManager::ChangeFocus(rows->getItem(0));

  auto* dontShowAgain =
      add(panel, CheckBoxItem::create(tr("use_h265_tips_next_not_tips_lab")), {574.5, 71, anchor::bottom});
  dontShowAgain->setOnChangeLisnister([](bool ticked) { UserProfile::setH265TipsNotTips(ticked); });
  return true;
}

bool UseHevcTipsDialogItemLayout::init() {
  if (!Tile::init()) return false;
  setContentSize(Size{880, 115});
  setSwallowTouches(true);
  // The visible row is smaller than the tile and centred in it, which leaves 35 free on the left
  // and right and 7.5 above and below.
  setLook(risingRow(this, {440, 57.5}, {810, 100}));
  addPicture(this, icon_, {80, 57.5, anchor::left});
  addText(this, text_, 26, {202, 57.5, anchor::left});
  return true;
}
