/*
 * Starts the watching of another player's game, picked or random, and prepares the lists to pick
 * from. A picked game passes through a chain of steps in which the seat is requested just before
 * the startup. A random one comes from a finder kept until sign-out, and has most of its steps
 * behind it when it is found. A seat that arrives after the user has moved on is handed back to
 * the lobby. For the lists, games are cut, sorted or counted by title, and adverts go in after the
 * sorting.
 */
#include "launch/watch/Watching.h"

#include "Android/Toast.h"
#include "core/Analytics.h"
#include "core/Global.h"
#include "core/entries/Tasks.h"
#include "core/text/NorvaLanguage.h"
#include "core/user/SignOut.h"
#include "core/user/StreamParameters.h"
#include "launch/steps/Steps.h"
#include "launch/watch/GameFindObserveGame.h"
#include "lobby/NLS.h"
#include "lobby/speed/RegionSpeed.h"
#include "ui/WhenShown.h"

bool isFull(const ObservableGame& game) {
  // A negative limit means that the game is never full; a limit of 0 makes it full at once.
  return game.maxWatchers >= 0 && static_cast<int>(game.watchers.size()) >= game.maxWatchers;
}

/// The seat comes last: the lobby would keep it for a start that fails.
static void watch(const ObservableGame& game, const std::vector<PrecedeListItem>& steps) {
  if (isFull(game)) return PopToast(tr("obverselist_game_full"));
  startGame(watchedGame(game), steps)->endWithScreen();
}

void watchListedGame(const ObservableGame& game) {
  watch(game, {GamePrecedeGameInfoItem(), GamePrecedeRunningGamesItem(WATCHING_COUNTS | MOVE_ALLOWED),
               GamePrecedeGameSaveItem(), GamePrecedeGameControlImageItem(), GamePrecedeRequestObseverItem(),
               GamePrecedeStartupGameItem()});
}

void watchPlayersGame(const ObservableGame& game, const std::string& nickname) {
  watch(game,
        {GamePrecedeGameInfoItem(), GamePrecedeRunningGamesItem(WATCHING_COUNTS | MOVE_ALLOWED),
         GamePrecedeServerSpeedItem(game.regionId), GamePrecedeObserveGameTipsItem(nickname), GamePrecedeGameSaveItem(),
         GamePrecedeGameControlImageItem(), GamePrecedeRequestObseverItem(), GamePrecedeStartupGameItem()});
}

GameFindObserveGame& randomFinder() {
  struct Keeper : Node {
    GameFindObserveGame finder;
  };
  const std::string name = "RANDOM_WATCH";
  // The keeper is looked up by name under the running scene, so later calls get the same finder
  // until the sign-out removes it.
  Node* root = Director::getInstance().getRunningScene();
  if (auto* keeper = static_cast<Keeper*>(root->getChildByName(name))) return keeper->finder;
  auto* keeper = make<Keeper>();
  keeper->setName(name);
  addUntilSignOut(keeper);
  return keeper->finder;
}

int requestSeat(const ObservableGame& game, const std::shared_ptr<const bool>& isWanted) {
  const std::string name = "REQUESTED_SEAT";
  // Only the newest request listens: an older listener would take this request's failure for its
  // own.
  if (Node* earlier = Director::getInstance().getRunningScene()->getChildByName(name)) earlier->removeFromParent();
  Node* request = Node::create();
  request->setName(name);
  addUntilSignOut(request);
  on<I_NlsNotify::kObserveGameResult>(
      request, [request, isWanted, gsId = game.gsId](const DiriziDara::NlsObserveGameResult& answer) {
        // A seat on another server answers some other request. A failure ends the wait whatever
        // server it names.
        if (answer.code == 0 && answer.gs.gsId != gsId) return;
        const bool isFree = Global::getObserveState() == Global::GAME_NONE;  // or it would end what the user watches
        // `isWanted` is read when the answer comes, so the caller can still change its mind after
        // the request.
        if (answer.code == 0 && !*isWanted && isFree) giveBackSeat();
        request->removeFromParent();
      });
  return NLS::getInstance()->RequestObserveGame(game.gsId, game.gameId);
}

void giveBackSeat() {
  NLS::getInstance()->AbandonGames(false, true);
}

void watchRandomGame(std::vector<int> regions) {
  if (regions.empty()) regions = fastRegions();
  const ScreenMark screen;
  const auto open = [screen](int result, const std::string& text, const PrecedeParam& found) {
    if (result != GameFindObserveGame::FOUND) return PopToast(text);
    // The user plays by now, or has gone on to another screen.
    if (Global::getGameState() != Global::GAME_NONE || !screen.isOnTop()) return giveBackSeat();
    startGame(found, {GamePrecedeStartupGameItem()});
  };
  // The first step stops a search whose screen is no longer on top. `open` asks again, since the
  // user can leave during the later steps.
  randomFinder().FindObserveGame(regions, -1, open,
                                 {{"StillWanted", [screen](const PrecedeStep& step) { step.report(screen.isOnTop()); }},
                                  GamePrecedeRunningGamesItem(WATCHING_COUNTS),
                                  GamePrecedeGameInfoItem(),
                                  GamePrecedeGameControlImageItem()});
}

bool JudgeGame(const ObservableGame& game, const Series& series) {
  const bool isNamed = std::ranges::count(series.get_id_list(), game.gameId) > 0;
  // Below 0 the id list is ignored, at 0 it excludes, above 0 it includes. With ids {5}, game 5
  // passes at 1 but not at 0, and game 6 the other way round. Games under five minutes never pass.
  return game.playSeconds >= 300 && (series.get_is_include() < 0 || isNamed == (series.get_is_include() > 0));
}

std::vector<ObservableGame> sortedForList(std::vector<ObservableGame> games) {
  // The cut comes before the sort, so a game in place 201 is dropped however good its region.
  games.resize(std::min<size_t>(games.size(), 200));
  std::map<int, int> levels;
  // Each region is rated once, which also keeps its level the same for the whole sort.
  for (const ObservableGame& game : games)
    if (!levels.contains(game.regionId)) levels[game.regionId] = NetQualityLevel(speedOfRegion(game.regionId));
  // The order is descending, so the level is negated to put low levels first: -1 stands before -3.
  // Then come longer play and the higher game id.
  std::ranges::stable_sort(games, std::greater(), [&](const ObservableGame& game) {
    return std::tuple(-levels[game.regionId], game.playSeconds, game.gameId);
  });
  return games;
}

std::vector<GameCate> groupByTitle(const std::vector<ObservableGame>& games) {
  std::map<int, GameCate> byId;
  // The first game of a title gives its name and picture; later ones only raise the count.
  for (const ObservableGame& game : games)
    ++byId.try_emplace(game.gameId, GameCate{game.gameId, game.gameName, game.gamePic}).first->second.count;
  std::vector<GameCate> titles;
  for (const auto& [id, title] : byId) titles.push_back(title);
  // The map yields titles by rising id, and the stable sort keeps that order for equal counts.
  std::ranges::stable_sort(titles, std::greater(), &GameCate::count);
  return titles;
}

static std::optional<ObservableGame> nextAdvert() {
  const ptc::InfoListItem item = screens::GetInfoAd();
  // An item with neither picture nor title counts as no advert and isn't reported to the
  // analytics.
  if (item.get_img().empty() && item.get_title().empty()) return std::nullopt;
  InfoAdAnalytics(7);
  ObservableGame advert;
  advert.gamePic = advert.livePic = item.get_img();
  advert.gameName = advert.nickname = item.get_title();
  advert.vipLevel = 0;
  return advert;
}

std::vector<ObservableGame> withAdverts(const std::vector<ObservableGame>& games, AdEntity& adverts) {
  // Decided before the loop: the first advert stored would otherwise stop the later positions from
  // getting theirs.
  const bool takesNew = adverts.ads.empty();
  std::vector<ObservableGame> mixed;
  size_t used = 0;
  for (size_t i = 0; i < games.size(); ++i) {
    // A position may occur more than once. Positions {0, 2, 2} with games A, B, C give advert, A,
    // B, advert, advert, C. Positions past the last game are not used, and one without an advert
    // leaves no gap.
    for (auto count = std::ranges::count(adverts.positions, static_cast<int>(i)); count > 0; --count) {
      if (const auto advert = takesNew ? nextAdvert() : std::nullopt) adverts.ads.push_back(*advert);
      if (used < adverts.ads.size()) mixed.push_back(adverts.ads[used++]);
    }
    mixed.push_back(games[i]);
  }
  return mixed;
}
