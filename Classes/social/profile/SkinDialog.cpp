#include "social/profile/SkinDialog.h"

#include "core/entries/Catalog.h"
#include "core/text/NorvaLanguage.h"
#include "ui/Build.h"
#include "ui/controls/Tile.h"
#include "ui/focus/FocusManager.h"

static std::string validityOf(const ptc::skin& skin) {
  const std::time_t deadline = std::strtoll(skin.get_deadline().c_str(), nullptr, 10);
  std::tm date;
  if (deadline <= 0 || !localtime_r(&deadline, &date)) return tr("userprofile_skin_forever");
  return sf(tr("userprofile_skin_deadline"), date.tm_year + 1900, date.tm_mon + 1, date.tm_mday);
}

bool SkinDialog::init() {
  if (!BigDialog::init()) return false;
  setTitle(tr("userprofile_revise_skin"));
  list_ = add(getContainer(), ListView::create(), {575, 162, anchor::bottom, {1027, 505}});
  ptc::skin builtIn;
  builtIn.set_skin_id("default");
  builtIn.set_skin_name(tr("userprofile_default_skin"));
  addSkin(builtIn, current_.empty() || current_ == "default" || current_ == "0", "");
  for (const ptc::skin& skin : skins_)
    addSkin(skin, !current_.empty() && skin.get_skin_id() == current_, validityOf(skin));
  Widget* shop = addRow(tr("userprofile_skin_goto_shop"), [this] {
    constexpr int skinsCategory = 1;
    screens::openGoodsShop(skinsCategory);
    dismiss();
  });
  addPicture(shop, "circle_plus_deep.png", {65, 37.5})->setScale(1.2f);

  setButton(tr("common_cancel"));
  setButton(saveTitle_, [this] {
    onSave_(chosen_);
    dismiss();
  });
  return true;
}

Widget* SkinDialog::addRow(const std::string& name, OnClick onClick) {
  Tile* row = add(addLayout(list_, {0, 0, {}, {1027, 119}}), Tile::create(), {513.5, 59.5, anchor::center, {957, 75}});
  addNineSlice(row, "rechargeitem_bk.png", {0, 0, anchor::bottomLeft, {957, 75}});
  ImageView* frame = addNineSlice(row, "buyvip_item_chargepoint_select.png", {478.5, 37.5, anchor::center, {1027, 145}},
                                  Rect{37, 36, 18, 19});
  addText(row, name, 40, {98, 37.5, anchor::left});
  row->setLook([frame](bool pressed) { frame->setVisible(pressed); });
  row->addClickEventListener(onClick);
  return row;
}

void SkinDialog::addSkin(const ptc::skin& skin, bool ticked, const std::string& validity) {
  ImageView* tick = addPicture(nullptr, "game_menu_tick.png", {65, 37.5});
  Widget* row = addRow(skin.get_skin_name(), [this, skin, tick] {
    if (tick_) tick_->setVisible(false);
    (tick_ = tick)->setVisible(true);
    chosen_ = skin;
    FocusManager::ChangeFocus(getButton(1));
  });
  row->addChild(tick);
  tick->setScale(1.2f);
  tick->setVisible(ticked);
  addText(row, validity, 40, {924, 37.5, anchor::right}, colors::grey);
  if (ticked) tick_ = tick, FocusManager::ChangeFocus(row);
}
