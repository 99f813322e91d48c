/*
 * Shows the games of a category from two sources: the list stored last time, and the service's
 * answer once it comes. GetGameList starts both, and either ends in setData, which replaces the
 * games together with the pointers that the tiles read. Entries with negative ids aren't games but
 * places for adverts or placeholders. An answer with advert places passes through mergeAdverts,
 * which fills or drops them and stores the result.
 */
#include "catalog/games/GameListGridView.h"

#include <algorithm>

#include "base/Workers.h"
#include "catalog/games/GameListLayer.h"
#include "catalog/games/Games.h"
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
// clicked handles ids from 1 and advert places, so pressing a placeholder does nothing.
constexpr int placeholder = -2;

constexpr GridShape::Band band{112, 152, 973, 942};

bool isAdvertSlot(const ptc::gameentity& entry) {
  return entry.get_game_id() == advertSlot;
}

}  // namespace

// The base is built before entries_ and focusEntered_, so its arguments may refer to them but not
// read them yet.
GameListGridView::GameListGridView(FocusEntered entered)
    : PagedGrid(
          {.view = {1325, 870}, .columns = 3, .cell = {450, 330}, .item = {0, 40, anchor::bottomLeft}, .band = band},
          gridItems<GameListItemLayout>(entries_, [this](GameListItemLayout* item, const ptc::gameentity* game,
                                                         int index) { fill(item, *game, index); })),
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
  // Only a recorded false asks again. Without an entry, neither an answer nor a change has been
  // noted.
  if (category_ == ownGames && own != GameListLayer::_DataMap.end() && !own->second)
    GetGameList(ownGames, false, categoryButton_.get());
}

// --- The list

void GameListGridView::GetGameList(int category, bool focusFirst, Widget* categoryButton) {
  category_ = category;
  // A fetch still running for the former request would merge its adverts into whatever games_
  // holds by then.
  adverts_->cancel();
  setCategoryButton(categoryButton);
  if (category < 1) return;
  setEmptyText(category == ownGames ? tr("mygamelist_empty_tips") : tr("list_empty_tips"));

  const std::string module = Global::WEB_M_GET_GAME_LIST;
  const std::string action = category == ownGames ? Global::WEB_A_GET_MY_GAME_LIST : Global::WEB_A_GET_GAME_LIST;
  list_ = StoredList(sf("%s_%s_%d", module, action, category));
  readStored();
  // Done here for what is stored and again after the answer, which may have replaced the tiles.
  if (focusFirst) focusFirstGame();

  ptc::get_gamelist request;
  request.set_cat(std::to_string(category));
  request.set_ver(Global::getVersionCode());
  const auto answered = [=, this](Reply& reply, const std::string& body) {
    failed_ = false;
    // Makes readStored ignore a worker that finishes later, as its list is older than this answer.
    reading_ = nullptr;
    GameListLayer::_DataMap[category] = true;
    // An answer equal to the stored text changes nothing, so tiles and focus stay as they are.
    if (body != std::exchange(shownBody_, "")) take(reply, body);
    if (focusFirst) focusFirstGame();
  };
  askServer(this, {module, action}, request, answered, FAILURE_ON_PAGE, [this] {
    failed_ = true;
    // Games from the store stay after a failure; only placeholders give way to the empty text.
    if (isPlaceholder() && !reading_) setData({});
  });
}

bool GameListGridView::isPlaceholder() const {
  // showPlaceholders fills the whole list with them, so the first entry tells.
  return !entries_.empty() && entries_.front()->get_game_id() == placeholder;
}

void GameListGridView::setCategoryButton(Widget* button) {
  categoryButton_ = button;
  setNeighbours(button);
}

void GameListGridView::focusFirstGame() {
  // The answer may come after another category was opened; a hidden grid must not take the focus.
  if (entries_.empty() || !isVisible()) return;
  FocusManager::ClearFocus(categoryButton_.get());  // below the waiting dialog it would keep it
  focusItem(0);
}

void GameListGridView::setData(Games games) {
  // A new vector instead of an assignment to the old one, which the worker in mergeAdverts may
  // still be reading. entries_ points into it and has to be rebuilt at once.
  games_ = std::make_shared<Games>(std::move(games));
  entries_.clear();
  for (const ptc::gameentity& game : *games_) entries_.push_back(&game);
  // Asked before the reload, while the old tiles are still there. If the new list is empty, the
  // category's button inherits the focus.
  const Widget* last = getItem(getFocusedIndex());
  const bool losesFocus = last && last->isFocused() && entries_.empty();
  reload();
  if (losesFocus) FocusManager::ChangeFocus(categoryButton_.get());
}

void GameListGridView::readStored() {
  // Serves as the mark of this reading, too: a newer call or the service's answer changes
  // reading_, and the comparison below then fails.
  const auto stored = reading_ = std::make_shared<Stored>();
  // May run on a worker, so it captures its own copies and touches nothing of the grid.
  const auto read = [stored, list = list_] {
    stored->body = list.read();
    if (!stored->reply.from_json(stored->body)) stored->reply = Reply();
  };
  if (!list_.isLong()) {
    read();
    return showStored();
  }
  if (entries_.empty()) showPlaceholders();
  runAside([=, this, alive = aliveFlag()] {
    read();
    postToMainThread([=, this] {
      // The flag comes first: if the grid is gone, reading_ must not be looked at.
      if (*alive && reading_ == stored) showStored();
    });
  });
}

void GameListGridView::showStored() {
  const auto stored = std::exchange(reading_, nullptr);
  shownBody_ = std::move(stored->body);
  if (stored->reply.get_ret() != 0) return entries_.empty() ? showPlaceholders() : void();
  Games& games = stored->reply.get_games();
  // Only phones keep their adverts.
  if (!Utils::ISPHONE) std::erase_if(games, [](const ptc::gameentity& game) { return game.get_game_id() < 1; });
  setData(std::move(games));
}

void GameListGridView::showPlaceholders() {
  ptc::gameentity loading;
  loading.set_game_id(placeholder);
  // Nine make three rows of 330, which is 990 and fills the view's height of 870.
  setData(Games(9, loading));
}

void GameListGridView::take(Reply& reply, const std::string& body) {
  setData(std::move(reply.get_games()));
  // What is stored counts as known, so it holds no empty places.
  if (std::ranges::none_of(*games_, isAdvertSlot)) return list_.write(body);
  Utils::ISPHONE ? adverts_->start([this] { mergeAdverts(); }) : mergeAdverts();
}

/// Places that no advert was found for go.
void GameListGridView::mergeAdverts() {
  LOG(INFO) << "INFOLISTUPDATE................";
  Games merged;
  for (ptc::gameentity& entry : *games_) {
    if (isAdvertSlot(entry)) {
      const ptc::InfoListItem advert = screens::GetInfoAd();
      if (advert.get_img().empty() && advert.get_desc().empty()) continue;
      entry.set_title_pic(advert.get_img());
      entry.set_game_name(advert.get_title());
      entry.set_vip_level(0);
      InfoAdAnalytics(1);
    }
    // Hollows out the entries that entries_ still points to, so nothing may fill a tile until
    // setData below has replaced them.
    merged.push_back(std::move(entry));
  }
  setData(std::move(merged));
  // After setData games_ is the merged list. The worker's own pointer keeps that one alive when
  // the next list takes its place.
  runAside([games = games_, list = list_] {
    Reply reply;
    // showStored accepts nothing but 0.
    reply.set_ret(0);
    reply.get_games() = *games;
    const std::string body = reply.to_json();
    list.write(body);
    LOG(INFO) << "UPDATE++INFO" << body;
  });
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
  // Binds the index and looks the entry up at the click, since setData replaces the pointers.
  item->addClickEventListener([this, index](Widget* clickedItem) { clicked(clickedItem, *entries_[index]); });
}

void GameListGridView::clicked(const Widget* item, const ptc::gameentity& game) {
  if (game.get_game_id() >= 1)
    openGame(game, "GameListToGameDetailScene");
  else if (isAdvertSlot(game))
    reportAdvertClick(game.get_title_pic(), item, 2);
}
