/*
 * Builds one row of the skin dialog: a skin with its name and validity, or the way to the shop if
 * the id is shopId. A click on a skin sends an event with the row itself; each skin's row hears
 * it, so the clicked one shows its tick and the others hide theirs.
 */
#include "social/profile/SkinDialogItem.h"

#include "core/entries/Catalog.h"
#include "core/text/NorvaLanguage.h"
#include "social/profile/SkinLook.h"

static std::string validityOf(const ptc::skin& skin) {
  // Text that doesn't start with a number gives 0, which counts as no end, just as "0" does.
  const std::time_t deadline = std::strtoll(skin.get_deadline().c_str(), nullptr, 10);
  std::tm date;
  if (deadline <= 0 || !localtime_r(&deadline, &date)) return tr("userprofile_skin_forever");
  // tm counts years from 1900 and months from 0, so 124, 0 and 5 give 2024, 1 and 5.
  return sf(tr("userprofile_skin_deadline"), date.tm_year + 1900, date.tm_mon + 1, date.tm_mday);
}

bool SkinDialogItem::init() {
  if (!Tile::init()) return false;
  setContentSize(Size{957, 75});
  addNineSlice(this, "rechargeitem_bk.png", {0, 0, anchor::bottomLeft, {957, 75}});
  ImageView* frame = addNineSlice(this, "buyvip_item_chargepoint_select.png",
                                  {478.5, 37.5, anchor::center, {1027, 145}}, Rect{37, 36, 18, 19});
  setLook([frame](bool pressed) { frame->setVisible(pressed); });
  Text* name = addText(this, skin_.get_skin_name(), 40, {98, 37.5, anchor::left})->setOneLine(840);
  tick_ = addPicture(this, "game_menu_tick.png", {65, 37.5});
  tick_->setName("tick");
  tick_->setScale(1.2f);
  setTickVisible(false);
  // Returns before the listeners of a skin are added, so this row can't be picked.
  if (skin_.get_skin_id() == shopId) {
    becomeWayToShop();
    return true;
  }

  // The name gets the width left of the validity: 98 where it starts and a gap of 20 make 118. If
  // the validity begins at 700, the name may take 582.
  if (!isBuiltIn(skin_))
    name->setOneLine(
        addText(this, validityOf(skin_), 40, {924, 37.5, anchor::right}, colors::grey)->getBoundingBox().x - 118);
  addClickEventListener([this](Widget*) { emit(events::USER_PROFILE_CLICK_SKIN, this); });
  on(this, events::USER_PROFILE_CLICK_SKIN, [this](const SkinDialogItem* clicked) { setTickVisible(clicked == this); });
  return true;
}

void SkinDialogItem::becomeWayToShop() {
  addPicture(this, "circle_plus_deep.png", {65, 37.5})->setScale(1.2f);
  addClickEventListener([](Widget*) {
    constexpr int skinsCategory = 1;
    emit(events::USER_PROFILE_GOTO_SKIN_SHOP);
    screens::openGoodsShop(skinsCategory);
  });
}
