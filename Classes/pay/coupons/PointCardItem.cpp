/*
 * Shows a point card with either a button to use it or the day of its use. The button is wired
 * once in init and works on card_, so setData has to store the card each time the row is filled.
 */
#include "pay/coupons/PointCardItem.h"

#include "core/text/Dates.h"
#include "core/text/NorvaLanguage.h"
#include "pay/Buy.h"
#include "ui/Spending.h"
#include "ui/dialog/DialogMessage.h"

bool PointCardItem::init() {
  if (!CardRow::init()) return false;
  build({1324, 144}, 256);
  name_ = addText(this, "", 36, {280, 103, anchor::left})->setOneLine(730);
  description_ = addText(this, "", 26, {280, 42, anchor::left, {730, 72}}, colors::grey, HorizontalAlignment::left);
  usedMark_ = addText(this, tr("used_lab"), 30, {1170, 77, anchor::bottom});
  usedOn_ = addText(this, "", 26, {1170, 33, anchor::bottom});
  use_ = addButton(this, plainButton, tr("point_card_use_btn_title"), {1170, 72}, [this] { askToUse(); });
  return true;
}

void PointCardItem::setData(const ptc::CardTickEntity& card) {
  card_ = card;
  // A card counts as used once it has an update time above 0.
  const bool used = card.get_update_time() > 0;
  showCard(card, card.get_point_img(), used);
  name_->setString(card.get_name());
  description_->setString(card.get_desc());
  usedOn_->setString(used ? sf(tr("point_card_use_time_lab"), LongTime2YMD(card.get_update_time())) : "");
  usedMark_->setVisible(used);
  use_->setVisible(!used);
  // Exactly one of the two takes the focus: the button while the card is usable, the row itself
  // afterwards.
  use_->setFocusEnabled(!used);
  setFocusEnabled(used);
}

void PointCardItem::askToUse() {
  // The id is copied when the question opens, so the answer concerns that card even if the row has
  // been filled with another meanwhile.
  const auto use = [id = card_.get_id()] {
    if (spending::hasPaused()) usePointCard(id);
  };
  askUser(aboveAll(this), sf(tr("use_point_card_tips"), card_.get_name()),
          {{tr("common_cancel")}, {tr("point_card_dialog_ok_lab"), use, true}});
}
