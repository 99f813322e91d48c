/*
 * Shows one category's games in a three-column grid, first from the reply stored on the device and
 * then from the service. GetGameList sets the category and tab, which the other methods read
 * later. Both replies go through show, which replaces games_ and reloads the grid, and fill then
 * dresses the items.
 */
#include "catalog/GameListGridView.h"

#include "Android/Apps.h"
#include "catalog/GameListItemLayout.h"
#include "core/Global.h"
#include "core/GoAnyWhere.h"
#include "core/MyUser.h"
#include "core/NorvaLanguage.h"
#include "core/Utils.h"
#include "ui/FocusManager.h"
#include "ui/ServerRequest.h"

bool GameListGridView::init() {
  if (!Layer::init()) return false;
  const GridShape shape{.view = {1325, 870},
                        .columns = 3,
                        .cell = {450, 330},
                        .item = {0, 40, anchor::bottomLeft},
                        .bar = Point{1330, 435}};
  grid_ =
      add(this,
          PagedGrid::create(
              shape, gridItems<GameListItemLayout>(
                         games_, [this](GameListItemLayout* item, const ptc::gameentity& game) { fill(item, game); })),
          {0, 0, anchor::bottomLeft});
  grid_->useTriggers();
  return true;
}

void GameListGridView::onEnter() {
  Layer::onEnter();
  // The flag is tested and cleared only by the grid of the user's own games; grids of other
  // categories leave it set for that one.
  if (category_ == ownGames && std::exchange(ownGamesOutdated, false)) GetGameList(ownGames, false, tab_);
}

void GameListGridView::fill(GameListItemLayout* item, const ptc::gameentity& game) {
  // setData takes away the corner label of the game before, so it has to run ahead of the labels
  // below.
  item->setData(game);
  if (category_ == ownGames) {
    item->showExpirationLab(game.get_expired() == 1);
  } else if (const int discount = bestDiscount(game); discount > 0) {
    const int rest = 100 - discount;
    const bool inPercent = IsEnglishClient() || IsTibrexo();
    // A discount of 25 leaves 75: one kind of text gets 75, the other 7.5, the price in tenths.
    item->setLeftInfo(inPercent ? sf(tr("game_discount_lab"), rest) : sf(tr("game_discount_lab"), rest / 10.0));
  }
  // The game is captured by value because show replaces games_.
  item->addClickEventListener([this, game](Widget*) { open(game); });
}

void GameListGridView::GetGameList(int category, bool focusFirst, Button* tab) {
  category_ = category;
  tab_ = tab;
  grid_->setNeighbours(tab);
  grid_->setEmptyText(category == ownGames ? tr("mygamelist_empty_tips") : "");
  if (category < 1) return;

  const std::string action = category == ownGames ? "mygames" : "game_cat";
  // Account, action and category keep stored replies apart, as in 12_GameList_mygames_8 for
  // account 12.
  const std::string key = sf("%d_GameList_%s_%d", MyUser::getAccountID(), action, category);
  const std::string stored = KeyValueStore::getInstance().getString(key);
  ptc::get_gamelist::response last;
  if (!stored.empty() && last.from_json(stored) && last.get_ret() == 0) show(last);

  ptc::get_gamelist request;
  request.set_cat(std::to_string(category));
  request.set_ver(Global::getVersionCode());
  askServer(this, {"GameList", action}, request, [=, this](const ptc::get_gamelist::response& reply) {
    const std::string body = reply.to_json(ptc::Unset::LeaveOut);
    // An unchanged answer leaves the grid as it stands, with no reload and no write.
    if (body != stored) {
      show(reply);
      KeyValueStore::getInstance().setString(key, body);
      KeyValueStore::getInstance().flush();
    }
    // The user may have gone to another category meanwhile, and a hidden grid must not take the
    // focus.
    if (focusFirst && isVisible()) games_.empty() ? FocusManager::ChangeFocus(tab_) : grid_->focusItem(0);
  });
}

void GameListGridView::show(const ptc::get_gamelist::response& reply) {
  games_ = reply.get_games();
  // Places for advertisements, which nobody brings here.
  std::erase_if(games_, [](const ptc::gameentity& game) { return game.get_game_id() < 1; });
  grid_->reload();
}

void GameListGridView::open(const ptc::gameentity& game) {
  AnalyticsEvent("GameListToGameDetailScene");
  GoAnyWhere(1, sf(R"({"game_id":%d})", game.get_game_id()));
}
