/*
 * Builds the three kinds of store tile and opens the matching purchase dialog on a click. init
 * sets up the lasting parts once, through build and addPrice; Reset then copies one record out of
 * a page and swaps the picture and, where there is one, the price. The dialog is made at the click
 * from the members as they are then, so a tile given another record sells that one.
 */
#include "ninja/store/OfferItems.h"

#include "ninja/store/NinjaStroeCoinLayout.h"
#include "ninja/store/PurchaseDialogs.h"
#include "ui/Build.h"
#include "ui/picture/AnyImageView.h"

void NinjaStoreItem::build(Size size, const std::string& ground, std::function<Dialog*()> makeDialog) {
  dressButton(this, {"image/gamelist_item_normal.png", "image/gamelist_item_select.png", ""}, "", {0, 0, {}, size});
  setContentSize(size);
  const Place inside{size.width / 2, size.height / 2, anchor::center, {size.width - 10, size.height - 10}};
  if (!ground.empty()) addPicture(this, ground, inside);
  picture_ = add(this, AnyImageView::create(false), inside);
  addClickEventListener([this, makeDialog](Widget*) { makeDialog()->ownedBy(this)->show(); });
}

NinjaStroeCoinLayout* NinjaStoreItem::addPrice(float y) {
  return add(this, NinjaStroeCoinLayout::create(), {getContentSize().width / 2, y, anchor::center});
}

bool NinjaStoreSoulItem::init() {
  if (!Button::init()) return false;
  build(grid.tile, "image/ninja_background_chip.png", [this] {
    // Unpacked by position, in the order in which Reset stores them.
    const auto [goldOne, goldTen, coinOne, coinTen] = chargePoints_;
    auto* dialog = make<NinjaStroeBuyChipDialog>(offer_, goldOne, goldTen, coinOne, coinTen);
    dialog->setGameid(gameId_);
    return dialog;
  });
  addNineSlice(this, "game_menu_background.png", {5, 5, anchor::bottomLeft, {grid.tile.width - 10, 50}});
  price_ = addPrice(30);
  // Also below another store: the service's price has risen for both.
  on(lifetime(), events::NINJASTORE_BUY_CHIP_SUCCESS, [this](const ptc::NinjaStoreBuySoul::response& reply) {
    // Every soul tile hears of each purchase; the ninja's id picks out those it concerns.
    if (reply.get_data().get_ninja_price().get_ninja_id() != offer_.get_id()) return;
    takeNewPrices(offer_, reply);
    showPrice();
  });
  return true;
}

void NinjaStoreSoulItem::Reset(const Page& page, size_t index) {
  // The index must be below count(page); it is not checked here.
  offer_ = page.get_ninja_infos()[index];
  chargePoints_ = {page.get_gold_one_chargepoint_id(), page.get_gold_ten_chargepoint_id(),
                   page.get_coin_one_chargepoint_id(), page.get_coin_ten_chargepoint_id()};
  picture_->reuse("", offer_.get_img());
  showPrice();
}

void NinjaStoreSoulItem::showPrice() {
  // With 500 coins and 30 gold the tag gets Reset(-1, 30) and shows gold alone; with 500 coins and
  // 0 gold it shows the coins.
  price_->showGoldFirst(offer_.get_buy_one().get_coin(), offer_.get_buy_one().get_gold());
}

bool NinjaStoreScrollItem::init() {
  if (!Button::init()) return false;
  build(grid.tile, "", [this] { return make<NinjaStroeBuyScrollDialog>(offer_, gameId_); });
  price_ = addPrice(40);
  return true;
}

void NinjaStoreScrollItem::Reset(const Page& page, size_t index) {
  offer_ = page.get_scroll()[index];
  picture_->reuse("", offer_.get_pic());
  const ChargePoint& price = offer_.get_chargepoint();
  price_->showGoldFirst(price.get_coin(), price.get_gold(), price.get_origin_coin(), price.get_origin_gold());
}

bool NinjaStoreMyScrollItem::init() {
  if (!Button::init()) return false;
  build(grid.tile, "", [this] { return make<NinjaStroeOpenMyScrollDialog>(scroll_, itemIndex_, gameId_); });
  return true;
}

void NinjaStoreMyScrollItem::Reset(const Page& page, size_t index) {
  scroll_ = page.get_scroll()[index];
  // Goes with the dialog and comes back in NINJASTOREOPEN_SCROLL_SUCCESS, by which the list knows
  // what to drop.
  itemIndex_ = static_cast<int>(index);
  picture_->reuse("", scroll_.get_pic());
}
