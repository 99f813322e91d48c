/*
 * Fills one tile with a skin's portrait and a status line: init builds the tile empty, and setData
 * writes the skin into it and clears the old status first, so a tile can be filled again.
 */
#include "ninja/collection/NinjaSkinItem.h"

#include "core/text/NorvaLanguage.h"
#include "core/text/Texts.h"
#include "ninja/cards/NinjaPortrait.h"
#include "pay/Look.h"

bool NinjaSkinItem::init() {
  if (!Tile::init()) return false;
  setContentSize(126, 126);
  ImageView* highlight = addNineSlice(this, "image/gamelist_item_select.png", {0, 0, anchor::bottomLeft, {126, 126}});
  portrait_ = add(this, NinjaPortrait::create(120), {63, 63});
  portrait_->showEmpty("my_ninja_skin_bk.png");
  ImageView* bar = addNineSlice(this, "ninja_star_layout_bk.png", {63, 5, anchor::bottom, {116, 40}});
  status_ = add(bar, RichText::create(), {58, 20, anchor::center});
  setLook([highlight](bool pressed) { highlight->setVisible(pressed); });
  return true;
}

void NinjaSkinItem::setData(const Ninja& ninja, const NinjaSkin& skin) {
  portrait_->show(skin, starTier(game_, ninja.get_star_level()));
  status_->clear();
  // The first test that fits wins: a usable skin shows its own text even if it is also for sale,
  // so a price appears only on one that can be bought and is not usable yet.
  if (isUsable(skin)) return status_->append(RichText::text(GetSubUTF8String(skin.get_str(), 26, 108), 26));
  if (!isForSale(skin)) return status_->append(RichText::text(tr("gameshop_notbuy"), 26));
  status_->append(RichText::text(std::to_string(skin.get_chargepoint().get_gold()), 26, colors::price));
  status_->append(RichText::picture("image/norva_small_kcoin.png"));
}
