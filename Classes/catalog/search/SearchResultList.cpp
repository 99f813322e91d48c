/*
 * Fetches the list of all games, searches it on a worker thread and shows the hits in a grid. A
 * query may come before the list: it waits in query_, and startSearch() runs both when a query is
 * set and when the list arrives, doing nothing until it has both. The worker gets copies of what
 * it needs and posts its result back to the main thread.
 */
#include "catalog/search/SearchResultList.h"

#include "catalog/games/Games.h"
#include "core/text/NorvaLanguage.h"
#include "protocol/WebProtocol2.h"
#include "tasks/GameListItemLayout.h"
#include "ui/ServerRequest.h"
#include "ui/controls/LoadState.h"
#include "ui/list/PagedGrid.h"

static const std::string gameList = "games";

bool SearchResultList::init() {
  if (!Layout::init()) return false;
  setContentSize(1264, 896);
  const GridShape shape{.view = {1270, 896}, .columns = 3, .cell = {423, 303}, .item = {0, 13}};
  const auto fillItem = [this](GameListItemLayout* item, const ptc::gameentity* game) { fill(item, *game); };
  grid_ = add(this, PagedGrid::create(shape, gridItems<GameListItemLayout>(results_, fillItem)), {0, 0});
  grid_->setEmptyText(tr("search_null_tips"));
  return true;
}

void SearchResultList::onEnter() {
  Layout::onEnter();
  // Under a name of its own: a retry may be waiting.
  if (!_gamelistArray) scheduleOnce("fetchGameList", 0.7f, [this](float) { fetchGameList(); });
}

// --- The list of all games

/// Whoever searches while it is missing asks for it anew.
void SearchResultList::fetchGameList() {
  constexpr int tries = 3;
  // A round of tries is under way while triesLeft_ is above 0, so a second one doesn't start
  // beside it.
  if (_gamelistArray || triesLeft_ > 0) return;
  triesLeft_ = tries;
  LoadState::of(grid_)->begins(gameList, true);
  getGameList();
}

void SearchResultList::getGameList() {
  const auto take = [this](ptc::searchgames::response& reply) {
    // An empty list is treated like a failure and asked for again.
    if (reply.get_data().empty()) return gameListFailed({});
    triesLeft_ = 0;
    LoadState::of(grid_)->arrived(gameList);
    _gamelistArray = std::make_shared<std::vector<ptc::gameentity>>(std::move(reply.get_data()));
    startSearch();
  };
  ptc::send(lifetime(), ptc::searchgames(),
            serverRequest::sortOut<ptc::searchgames>(
                take, [this](const ServerFailure& failure) { gameListFailed(failure); }));
}

void SearchResultList::gameListFailed(const ServerFailure& failure) {
  // The first two failures take the count from 3 to 2 and to 1, each with a retry; the third takes
  // it to 0 and ends the round. An expired login ends it at once.
  if (--triesLeft_ > 0 && failure.ret != ptc::LOGIN_EXPIRED) {
    scheduleOnce("getGameList", failure.code == 0 ? 0.3f : 0, [this](float) { getGameList(); });
    return;
  }
  triesLeft_ = 0;
  // The service has answered but without games: the grid is left to show its empty text instead of
  // an error.
  const bool hasNone = failure.code == 0 && failure.ret == 0;
  if (hasNone) {
    LoadState::of(grid_)->arrived(gameList);
    return grid_->reload();
  }
  LoadState::of(grid_)->failed(gameList, failureText(failure, Wording::numbered), [this] { fetchGameList(); });
}

// --- Searching

void SearchResultList::setSearchString(const SearchQuery& query) {
  query_ = query;
  fromHotWord_ = false;
  fetchGameList();
  startSearch();
}

void SearchResultList::startSearch() {
  if (!query_ || !_gamelistArray) return;
  // This stops the pass before, which notices with its next game.
  thread_ = std::jthread([this, alive = aliveFlag(), search = ++latestSearch_, games = _gamelistArray,
                          query = *query_](const std::stop_token& stop) {
    postToMainThread([=, this, found = searchGames(*games, query, stop)] {
      // A pass that was overtaken still posts what it found, and its number drops it here. The
      // alive flag is read first, because latestSearch_ belongs to an object that may be gone.
      if (*alive && search == latestSearch_) loadSearchResult(games, found);
    });
  });
}

void SearchResultList::loadSearchResult(Games searched, std::vector<const ptc::gameentity*> found) {
  // The found pointers lead into this list, so it is kept beside them for as long as they are
  // shown.
  searched_ = std::move(searched);
  results_ = std::move(found);
  grid_->reload();
  grid_->getTable()->jumpToTop();
}

void SearchResultList::fill(GameListItemLayout* item, const ptc::gameentity& game) {
  item->setData(game);
  item->setLeftInfo(discountText(game.get_chargepoints()));
  item->addClickEventListener([this, id = game.get_game_id(), category = game.get_category()](Widget*) {
    if (!fromHotWord_ && !isArcade(category)) reportHotSearch(id, query_->keyword);
    openGame(id, category, "SearchToGamedetailScene");
  });
}
