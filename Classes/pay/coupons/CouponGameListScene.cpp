/*
 * Lets the user pick what a coupon is spent on, in a grid of four columns. The coupon's sub type
 * decides in init between extensions, which were passed in, and games, which are requested first.
 * A click on an extension leads to the market; one on a game goes through choose, which opens the
 * game's page or asks before exchanging the coupon.
 */
#include "pay/coupons/CouponGameListScene.h"

#include "Android/Toast.h"
#include "core/entries/Catalog.h"
#include "core/entries/Saves.h"
#include "core/screen/AdChecks.h"
#include "core/text/NorvaLanguage.h"
#include "pay/Look.h"
#include "pay/coupons/CouponDlcListItem.h"
#include "pay/coupons/CouponUse.h"
#include "protocol/WebProtocol7.h"
#include "tasks/GameListItemLayout.h"
#include "ui/ServerRequest.h"
#include "ui/controls/ScreenFrame.h"
#include "ui/dialog/DialogMessage.h"
#include "ui/list/PagedGrid.h"

namespace {

/// A game under its short name, with what the coupon saves on it.
class CouponGameItem : public GameListItemLayout {
 public:
  static CouponGameItem* create() { return make<CouponGameItem>(); }

  // The game is taken by value because its name is overwritten with the short one before setData
  // reads it.
  void show(ptc::gameentity game) {
    if (!game.get_short_game_name().empty()) game.set_game_name(game.get_short_game_name());
    setData(game);
    // The item may be filled again, so the former mark goes first. Clearing the pointer along with
    // it matters for the early return below, which would otherwise leave it pointing to a removed
    // layout.
    if (saving_) std::exchange(saving_, nullptr)->removeFromParent();
    if (game.get_save_gold() <= 0) return;
    saving_ = addLayout(this, {});
    const Text* text = addText(saving_, sf(tr("save_gold_short_lab"), game.get_save_gold()), 26,
                               {368, 265, anchor::right, {}, 1}, colors::price);
    // The strip ends at 405 and the text at 368, which leaves 37 for the coin and 10 on the left:
    // a text 100 wide gets a strip of 147, from 258 to 405.
    addNineSlice(saving_, "gameitem_superscript_bk.png",
                 {405, 285, anchor::topRight, {text->getContentSize().width + 47, 40}});
    addPicture(saving_, "image/norva_small_kcoin.png", {402, 265, anchor::right});
  }

 private:
  Layout* saving_ = nullptr;
};

}  // namespace

bool CouponGameListScene::init() {
  if (!NorvaScene::init()) return false;
  const bool forMods = coupon_.get_sub_type() == COUPON_FOR_MOD;
  setBackEnable(true);
  addScreenTitle(this, coupon_.get_title());
  addText(this, coupon_.get_desc(), 30, {90, 906, anchor::bottomLeft}, colors::grey)->setOneLine(1740);
  addText(this, sf(tr("use_coupon_time_str"), coupon_.get_time_str()), 30, {90, 845, anchor::bottomLeft}, colors::grey);
  addText(this, tr(forMods ? "use_coupon_can_select_mod" : "use_coupon_can_select_game"), 36,
          {90, 769, anchor::bottomLeft});
  addUsualHints(this);

  // The listeners of both fill functions keep a reference to the entry, not a copy, so the entry
  // has to stay in place while its row can be clicked. mods_ is const, and games_ is replaced only
  // right before a reload.
  const auto fillMod = [](CouponDlcListItem* item, const ptc::ModEntityForCoupon& mod) {
    item->setData(mod);
    item->addClickEventListener(
        [&mod](Widget*) { screens::openSaveMarketAt(mod.get_game_id(), mod.get_chargepoint_id()); });
  };
  const auto fillGame = [this](CouponGameItem* item, const ptc::gameentity& game) {
    item->show(game);
    item->addClickEventListener([this, &game](Widget*) { choose(game); });
  };
  const GridShape shape{
      .view = {1772, 629.5}, .columns = 4, .cell = {443, 323}, .item = {221.5, 161.5, anchor::center}};
  const GridItems items =
      forMods ? gridItems<CouponDlcListItem>(mods_, fillMod) : gridItems<CouponGameItem>(games_, fillGame);
  grid_ = add(this, PagedGrid::create(shape, items), {74, 120});
  grid_->setEmptyText(tr("list_empty_tips"));
  // The extensions are there already, so the grid can fill at once. The games arrive later, and
  // getGameList then reloads the grid itself, which is why grid_ has to exist by now.
  forMods ? grid_->reload() : getGameList();
  return true;
}

void CouponGameListScene::onEnter() {
  NorvaScene::onEnter();
  focusUnlessTaken(grid_->getItem(0));
}

void CouponGameListScene::getGameList() {
  ptc::getGameListByCoupon request;
  request.set_coupon_id(coupon_.get_id());
  askServer(
      this, request,
      [this](const ptc::getGameListByCoupon::response& reply) {
        games_ = reply.get_result();
        grid_->reload();
        // When the scene was entered the grid may still have been empty, so the first item is
        // offered the focus again.
        focusUnlessTaken(grid_->getItem(0));
      },
      FAILURE_ON_PAGE);
}

void CouponGameListScene::choose(const ptc::gameentity& game) {
  if (coupon_.get_sub_type() == COUPON_OFF_GAME) screens::openGamePage(game.get_game_id());
  if (coupon_.get_sub_type() != COUPON_FOR_GAME) return;
  // Only the id is kept for the answer, so the question doesn't depend on games_ staying as it is.
  const auto exchange = [this, id = game.get_game_id()] {
    exchangetGame(id);
    CheckSpotAd("use_coupon");
  };
  const std::string own = sf(tr("use_card_dialog_tips"), coupon_.get_title()) + "\n" + game.get_game_name();
  // A text sent with the game replaces the question that is put together here.
  askUser(this, game.get_buy_info().empty() ? own : game.get_buy_info(),
          {{tr("common_cancel")}, {tr("common_sure"), exchange, true}});
}

void CouponGameListScene::exchangetGame(int game) {
  ptc::UseCouponExchangetGame request;
  request.set_user_coupon_id(coupon_.get_user_coupon_id());
  request.set_game_id(game);
  // The exchange can outlast the scene: the toast appears either way, but the scene is removed
  // only if it still exists.
  exchangeCoupon(request, [this, alive = aliveFlag()] {
    PopToast(tr("exchanget_success_tips"));
    if (*alive) Director::getInstance().removeScene(this);
  });
}
