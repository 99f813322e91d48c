/*
 * Draws the goods in the shop's grids and reacts to clicks on them. GoodsCell holds the frame, the
 * copied goods and a content node; setData() empties that node and lets the subclass fill it
 * through show(). Head frames and skins are sold here, in a dialog that opens once canBeBought()
 * agrees. The third kind of cell chooses its layout by the tab's type, and a click leads to
 * another screen or shows a code to scan.
 */
#include "catalog/shop/GoodsCells.h"

#include "Android/Toast.h"
#include "catalog/shop/ShopDialog.h"
#include "catalog/shop/ShopSkipDialog.h"
#include "core/events/Catalog.h"
#include "core/screen/GoAnyWhere.h"
#include "core/text/NorvaLanguage.h"
#include "core/text/Texts.h"
#include "core/user/MyUser.h"
#include "pay/Look.h"
#include "ui/FitWidth.h"
#include "ui/dialog/TvShareVideoQrDialog.h"
#include "ui/picture/AnyImageView.h"
#include "ui/player/Avatar.h"

std::optional<int> paidPercent(const ptc::chargepoint_entity& offer) {
  const int full = offer.get_origin_gold(), price = offer.get_gold();
  // Also keeps the division below from a zero. A price equal to the full one is no discount.
  if (full <= 0 || price < 0 || price >= full) return {};
  // The cast cuts off the discount, which rounds the rest up: 100 of 300 is 33.3 percent, the
  // discount 66.7 becomes 66, and 34 is returned. 999 of 1000 gives 100.
  return 100 - static_cast<int>(100 - 100 * static_cast<float>(price) / static_cast<float>(full));
}

// --- What all cells share

bool GoodsCell::init() {
  if (!Tile::init()) return false;
  setContentSize(size_);
  ImageView* ground = addNineSlice(this, "image/gamelist_item_normal.png", {0, 0, anchor::bottomLeft, size_});
  setLook(pictures(ground, "image/gamelist_item_normal.png", "image/gamelist_item_select.png"));
  // Apart from the ground, so that setData() can clear the goods and leave the frame and its look.
  content_ = addLayout(this, {0, 0});
  addClickEventListener([this](Widget*) {
    // Empty goods that stand in while a page loads do nothing. An action alone is enough for a
    // click.
    if (goods_.has_goods_info() || goods_.has_action()) onClick();
  });
  return true;
}

void GoodsCell::setData(const ptc::GoodsType& goods, const ShopTab& tab) {
  goods_ = goods;
  tab_ = tab;
  // A cell may be given other goods later, so what it showed before has to go first.
  content_->removeAllChildren();
  if (goods_.has_goods_info()) show(goods_.get_goods_info(), goods_.get_chargepoint());
}

void GoodsCell::addWidePicture(const std::string& url, float height) {
  // 5 is left free on each side, and 60 below for the line with name and price. In a skin's cell
  // the picture is 628 wide and ends at 413 of 419.
  add(content_, AnyImageView::create(), {5, 60, anchor::bottomLeft, {size_.width - 10, height}})->setImageURL(url);
}

void GoodsCell::addFlag(int weight) {
  // Owned goods, like those of any other weight, get no flag.
  if (weight == GOODS_NEW || weight == GOODS_RECOMMENDED)
    addPicture(content_, weight == GOODS_NEW ? "new_card_tick_flag_icon.png" : "image/rec_icon.png",
               {5, size_.height - 5, anchor::topLeft, {}, 1});
}

void GoodsCell::addPrice(const ptc::chargepoint_entity& offer, const Place& place, float room) {
  if (offer.get_type_weight() == GOODS_OWNED) {
    addText(content_, tr("gameshop_haved"), 30, place, colors::grey);
    return;
  }
  // A negative price means not for sale and leaves the place empty. 0 is a price and is shown.
  if (offer.get_gold() < 0) return;
  Layout* row = addLayout(content_, place);
  float x = 0;
  // Adds a number and its coin at x and moves x to the coin's right edge. The box returned is the
  // number's alone, since the line through the full price must not cross the coin.
  const auto addAmount = [&](int gold, float fontSize, Color color) {
    Text* amount = addText(row, sf(tr("gameshop_nowprice"), gold), fontSize, {x, 0, anchor::left}, color);
    x = addPicture(row, "norva_kcoin.png", {amount->getBoundingBox().right() + 5, 0, anchor::left})
            ->getBoundingBox()
            .right();
    return amount->getBoundingBox();
  };
  addAmount(offer.get_gold(), 32, colors::yellow);
  if (paidPercent(offer)) {
    x += 14;
    const Rect full = addAmount(offer.get_origin_gold(), 30, colors::grey);
    // Strikes the full price out, 4 beyond it on both sides: a number 60 wide gets a line of 68.
    addLayout(row, {full.x - 4, 0, anchor::left, {full.width + 8, 3}})->setBackgroundColor(colors::grey);
  }
  // The row needs its final width before it is fitted, and for its anchor to count: a skin's price
  // ends at the right edge of its place.
  row->setContentSize(x, 0);
  fitWidth(row, room);
}

bool GoodsCell::canBeBought() const {
  const ptc::chargepoint_entity& offer = goods_.get_chargepoint();
  // Owned is looked at first, so owned goods without a price are reported as owned.
  const bool owned = offer.get_type_weight() == GOODS_OWNED;
  if (!owned && offer.get_gold() >= 0) return true;
  PopToast(tr(owned ? "gameshop_head_haved" : "gameshop_notbuy"));
  return false;
}

// --- Head frames and skins

void GameShopListItemLayout::show(const ptc::GoodsInfo& info, const ptc::chargepoint_entity& offer) {
  addNineSlice(content_, "image/shoplist_item_normal.png", {5, 5, anchor::bottomLeft, {307, 343}});
  addText(content_, info.get_name(), 26, {158, 300, anchor::bottom}, {231, 224, 192, 255})->setOneLine(290);
  add(content_, Avatar::create(159, 183), {158, 177, anchor::center})
      ->show(Membership::none, MyUser::getAvatar(), info.get_name().empty() ? "" : info.get_image());
  addFlag(offer.get_type_weight());
  addPrice(offer, {158, 42, anchor::center}, 290);
}

void GameShopListItemLayout::onClick() {
  // Goods that can't be bought have already been answered with a toast.
  if (canBeBought()) ShopDialog::create(Director::getInstance().getRunningVirtualScene(), goods_)->show();
}

void GameShopSkipListItemLayout::show(const ptc::GoodsInfo& info, const ptc::chargepoint_entity& offer) {
  addWidePicture(info.get_image(), 353);
  addText(content_, info.get_skin_name(), 30, {15, 32, anchor::left})->setOneLine(330);
  addFlag(offer.get_type_weight());
  addPrice(offer, {621, 32, anchor::right}, 260);
}

void GameShopSkipListItemLayout::onClick() {
  if (canBeBought()) ShopSkipDialog::create(Director::getInstance().getRunningVirtualScene(), goods_)->show();
}

// --- All other goods

static const Place priceCorner{395, 31, anchor::right};

void GameShopAboutListItemLayout::show(const ptc::GoodsInfo& info, const ptc::chargepoint_entity& offer) {
  constexpr int games = 3, packs = 4;
  // The type of the tab decides here, while onClick() goes by its id. Both compare with a 4, but
  // these are different numbers.
  tab_.get_type() == games ? showGame(info, offer) : tab_.get_type() == packs ? showPack(info, offer) : showOther(info);
}

void GameShopAboutListItemLayout::showGame(const ptc::GoodsInfo& info, const ptc::chargepoint_entity& offer) {
  // The state or price comes before the name, which needs its left edge to know how much room is
  // left.
  const Text* state = addState(offer.get_type_weight(), offer.get_gold());
  if (!state) {
    state = addText(content_, sf(tr("gameshop_nowprice"), offer.get_gold()), 32, {355, priceCorner.y, anchor::right},
                    colors::yellow);
    addPicture(content_, "norva_kcoin.png", {360, priceCorner.y, anchor::left});
  }
  if (!info.get_game_name().empty()) {
    addWidePicture(info.get_cp_img(), 225);
    addName(info.get_short_name(), state);
    // The badge grows with its text, 7 on each side, up to 300: a text of 120 gives 134.
    const float width = std::min(GetTextDisplayLength(info.get_short_game_name(), 26) + 14, 300.f);
    const Place badge{405, 285, anchor::topRight, {width, 42}};
    addNineSlice(content_, "gameitem_superscript_bk.png", badge);
    addText(content_, info.get_short_game_name(), 26, badge);
  }
}

void GameShopAboutListItemLayout::showPack(const ptc::GoodsInfo& info, const ptc::chargepoint_entity& offer) {
  addWidePicture(info.get_pack_pic(), 225);
  const Text* state = addState(offer.get_type_weight(), offer.get_gold());
  // Only a pack that is for sale at a discount gets a price line. With 34 percent left to pay,
  // discountText() receives 66. Otherwise the name has the whole line, or shares it with the
  // state.
  const auto paid = state ? std::nullopt : paidPercent(offer);
  if (paid) state = addPriceLine(discountText(100 - *paid));
  addName(paid ? CutStringWithEnd(info.get_pack_name(), 16) : info.get_pack_name(), state);
}

void GameShopAboutListItemLayout::showOther(const ptc::GoodsInfo& info) {
  addWidePicture(info.get_img_url(), 225);
  // Weight and price come from the goods' information here, not from the offer as for games and
  // packs.
  const Text* state = addState(info.get_type_weight(), info.get_gold());
  addName(info.get_name(), state ? state : addPriceLine(sf(tr("gameshop_yuan"), info.get_gold())));
}

void GameShopAboutListItemLayout::addName(const std::string& name, const Text* beside) {
  constexpr float x = 15, widest = 270;
  addText(content_, name, 30, {x, priceCorner.y, anchor::left})
      ->setOneLine(beside ? std::min(widest, beside->getBoundingBox().x - 2 * x) : widest);
}

Text* GameShopAboutListItemLayout::addState(int weight, int price) {
  addFlag(weight);
  // Null tells the caller that there is a price to write, 0 included.
  if (weight != GOODS_OWNED && price >= 0) return nullptr;
  return addText(content_, tr(weight == GOODS_OWNED ? "gameshop_haved" : "gameshop_notbuy"), 27, priceCorner,
                 colors::grey);
}

Text* GameShopAboutListItemLayout::addPriceLine(const std::string& text) {
  return addText(content_, text, 27, priceCorner, colors::yellow);
}

void GameShopAboutListItemLayout::onClick() {
  constexpr int outsideShop = 4;
  const ptc::Action& action = goods_.get_action();
  if (tab_.get_id() != outsideShop) {
    // Sent before the other screen opens, so that the shop's screen has noted this cell and can
    // return the focus to it.
    emit(events::get_goods_type, this);
    if (action.get_action_page_v2() > 0) GoAnyWhere(action.get_action_page_v2(), action.get_action_params_v2());
    return;
  }
  // Goods of this tab are bought elsewhere: the dialog gets the link from the action and the
  // code's address from the goods' information.
  ActionParams link;
  link.from_json(action.get_action_params_v2());
  auto* code = TvShareVideoQrDialog::create(Director::getInstance().getRunningVirtualScene(), link.get_url(),
                                            tr("gameshop_taobao_link_lab"), goods_.get_goods_info().get_qr_url());
  code->SetTopTips(tr("gameshop_tv_link_tips"));
  code->SetBottomTips(tr("gameshop_bottom_link_tips"));
  code->show();
}
