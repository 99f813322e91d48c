#include "catalog/games/GameListGridView.h"

#include <algorithm>

#include "catalog/games/GameListLayer.h"
#include "catalog/games/Games.h"
#include "catalog/games/StoredLists.h"
#include "core/Analytics.h"
#include "core/Global.h"
#include "core/Utils.h"
#include "core/entries/Tasks.h"
#include "core/text/NorvaLanguage.h"
#include "tasks/GameListItemLayout.h"
#include "tasks/adverts/AdvertClick.h"
#include "tasks/adverts/AdvertFetch.h"
#include "ui/ServerRequest.h"
#include "ui/focus/FocusManager.h"

namespace {

// What stands in a list in place of a game's id.
constexpr int advertSlot = -1;
constexpr int placeholder = -2;

constexpr GridShape::Band band{112, 152, 973, 942};

bool isAdvertSlot(const ptc::gameentity& entry) {
  return entry.get_game_id() == advertSlot;
}

}  // namespace

GameListGridView::GameListGridView(FocusEntered entered)
    : PagedGrid(
          {.view = {1325, 870}, .columns = 3, .cell = {450, 330}, .item = {0, 40, anchor::bottomLeft}, .band = band},
          gridItems<GameListItemLayout>(entries_, [this](GameListItemLayout* item, const ptc::gameentity& game,
                                                         int index) { fill(item, game, index); })),
      focusEntered_(std::move(entered)) {}

bool GameListGridView::init() {
  if (!PagedGrid::init()) return false;
  useTriggers();
  adverts_ = add(this, AdvertFetch::create(), {});
  return true;
}

void GameListGridView::onEnter() {
  PagedGrid::onEnter();
  const auto own = GameListLayer::_DataMap.find(ownGames);
  if (category_ == ownGames && own != GameListLayer::_DataMap.end() && !own->second)
    GetGameList(ownGames, false, categoryButton_.get());
}

// --- The list

void GameListGridView::GetGameList(int category, bool focusFirst, Widget* categoryButton) {
  category_ = category;
  adverts_->cancel();
  setCategoryButton(categoryButton);
  if (category < 1) return;
  setEmptyText(category == ownGames ? tr("mygamelist_empty_tips") : tr("list_empty_tips"));

  const std::string module = Global::WEB_M_GET_GAME_LIST;
  const std::string action = category == ownGames ? Global::WEB_A_GET_MY_GAME_LIST : Global::WEB_A_GET_GAME_LIST;
  storeKey_ = sf("%s_%s_%d", module, action, category);
  const std::string stored = storedLists::read(storeKey_);
  showStored(stored);
  if (focusFirst) focusFirstGame();

  ptc::get_gamelist request;
  request.set_cat(std::to_string(category));
  request.set_ver(Global::getVersionCode());
  const auto answered = [=, this](const Reply& reply, const std::string& body) {
    failed_ = false;
    GameListLayer::_DataMap[category] = true;
    if (body != stored) take(reply, body);
    if (focusFirst) focusFirstGame();
  };
  askServer(this, {module, action}, request, answered, FAILURE_ON_PAGE, [this] {
    failed_ = true;
    if (isPlaceholder()) setData({});
  });
}

bool GameListGridView::isPlaceholder() const {
  return !entries_.empty() && entries_.front().get_game_id() == placeholder;
}

void GameListGridView::setCategoryButton(Widget* button) {
  categoryButton_ = button;
  setNeighbours(button);
}

void GameListGridView::focusFirstGame() {
  if (entries_.empty() || !isVisible()) return;
  FocusManager::ClearFocus(categoryButton_.get());  // below the waiting dialog it would keep it
  focusItem(0);
}

void GameListGridView::setData(std::vector<ptc::gameentity> entries) {
  entries_ = std::move(entries);
  const Widget* last = getItem(getFocusedIndex());
  const bool losesFocus = last && last->isFocused() && entries_.empty();
  reload();
  if (losesFocus) FocusManager::ChangeFocus(categoryButton_.get());
}

void GameListGridView::showStored(const std::string& stored) {
  std::vector<ptc::gameentity> entries = entries_;
  if (Reply reply; reply.from_json(stored) && reply.get_ret() == 0) {
    entries = reply.get_games();
    // Only phones keep their adverts.
    if (!Utils::ISPHONE) std::erase_if(entries, [](const ptc::gameentity& entry) { return entry.get_game_id() < 1; });
  } else if (entries.empty()) {
    ptc::gameentity loading;
    loading.set_game_id(placeholder);
    entries.assign(9, loading);
  }
  setData(std::move(entries));
}

void GameListGridView::take(const Reply& reply, const std::string& body) {
  setData(reply.get_games());
  // What is stored counts as known, so it holds no empty places.
  if (std::ranges::none_of(entries_, isAdvertSlot)) return storedLists::write(storeKey_, body);
  Utils::ISPHONE ? adverts_->start([this] { mergeAdverts(); }) : mergeAdverts();
}

/// Places that no advert was found for go.
void GameListGridView::mergeAdverts() {
  LOG(INFO) << "INFOLISTUPDATE................";
  Reply merged;
  merged.set_ret(0);
  for (ptc::gameentity& entry : entries_) {
    if (isAdvertSlot(entry)) {
      const ptc::InfoListItem advert = screens::GetInfoAd();
      if (advert.get_img().empty() && advert.get_desc().empty()) continue;
      entry.set_title_pic(advert.get_img());
      entry.set_game_name(advert.get_title());
      entry.set_vip_level(0);
      InfoAdAnalytics(1);
    }
    merged.get_games().push_back(entry);
  }
  setData(merged.get_games());
  const std::string body = merged.to_json();
  storedLists::write(storeKey_, body);
  LOG(INFO) << "UPDATE++INFO" << body;
}

// --- An entry

void GameListGridView::fill(GameListItemLayout* item, const ptc::gameentity& game, int index) {
  item->setData(game);
  if (isAdvertSlot(game))
    item->setLeftInfo(tr("ad_lab_vip_not_at_tips"));
  else if (category_ == ownGames)
    item->showExpirationLab(game.get_expired() == 1);
  else
    item->setLeftInfo(discountText(game.get_chargepoints()));
  item->setFocuseCallback([this](bool focused, GameListItemLayout*) {
    if (focused && focusEntered_) focusEntered_(true);
  });
  item->addClickEventListener([this, index](Widget* clickedItem) { clicked(clickedItem, entries_[index]); });
}

void GameListGridView::clicked(const Widget* item, const ptc::gameentity& game) {
  if (game.get_game_id() >= 1)
    openGame(game, "GameListToGameDetailScene");
  else if (isAdvertSlot(game))
    reportAdvertClick(game.get_title_pic(), item, 2);
}
