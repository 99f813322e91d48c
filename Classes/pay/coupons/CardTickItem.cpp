/*
 * Shows a coupon as a row: init lays out empty texts once, and setData fills them anew, choosing
 * the look by the coupon's status.
 */
#include "pay/coupons/CardTickItem.h"

#include "core/text/NorvaLanguage.h"
#include "ui/Build.h"

bool CardTickItem::init() {
  if (!CardRow::init()) return false;
  build({1300, 190}, 272);
  title_ = addText(this, "", 36, {306, 148, anchor::left})->setOneLine(843);
  description_ = addText(this, "", 26, {306, 93, anchor::left, {843, 72}}, colors::grey, HorizontalAlignment::left);
  validity_ = addText(this, "", 30, {306, 36, anchor::left})->setOneLine(843);
  // The arrow and the status text share this spot; setData shows the arrow for status 0 and a text
  // for others.
  arrow_ = addPicture(this, "horizroll_arrow_right_icon.png", {1255, 95});
  status_ = addText(this, "", 30, {1255, 95, anchor::right});
  return true;
}

void CardTickItem::setData(const ptc::CardTickEntity& coupon) {
  enum { usable = 0, used = 1, expired = 2 };
  const int status = coupon.get_coupon_status();
  showCard(coupon, coupon.get_pic(), status != usable);
  title_->setString(coupon.get_title());
  description_->setString(coupon.get_desc());
  // Only a used coupon shows its buy info here; an expired one still shows its time.
  validity_->setString(status == used ? coupon.get_buy_info() : sf(tr("card_exceed_lab"), coupon.get_time_str()));
  status_->setString(status == usable ? "" : tr(status == expired ? "game_expiration_lab" : "used_lab"));
  arrow_->setVisible(status == usable);
}
