#pragma once

// The ways to watch another player's game, and the rules of the list of such games.

#include "core/Base.h"
#include "protocol/WebProtocol3.h"
#include "streaming/LobbyRecords.h"

class GameFindObserveGame;

/// An advert in the list is one of these with a game id below 1.
using ObservableGame = DiriziDara::NlsObservableGameList::ObservableGame;
using Series = ptc::get_observe_series::response::series_item;

bool isFull(const ObservableGame& game);
// Both tell the user when it is full.
void watchListedGame(const ObservableGame& game);
void watchPlayersGame(const ObservableGame& game, const std::string& nickname);
/// In these regions, or without any in all that are fast enough.
void watchRandomGame(std::vector<int> regions);
/// One for as long as the login lasts, so that each time another game comes.
GameFindObserveGame& randomFinder();

/// Gives the request's result. A seat that comes when it is no longer wanted is given back.
int requestSeat(const ObservableGame& game, const std::shared_ptr<const bool>& isWanted);
/// One that nobody has connected with: the lobby would keep it, and lead the next start there.
void giveBackSeat();

/// Whether the series lists it.
bool JudgeGame(const ObservableGame& game, const Series& series);
/// The first 200: those of the better regions first, then those that have run longer.
std::vector<ObservableGame> sortedForList(std::vector<ObservableGame> games);

/// A title, and how many play it.
struct GameCate {
  int id = -1;
  std::string name, picture;
  int count = 0;
};
/// The most played first.
std::vector<GameCate> groupByTitle(const std::vector<ObservableGame>& games);

/// The adverts of a series.
struct AdEntity {
  std::vector<int> positions;  ///< of the games before which one stands; -1 alone for none
  std::vector<ObservableGame> ads;
};
/// Takes new adverts only while the series has none, and keeps them in it.
std::vector<ObservableGame> withAdverts(const std::vector<ObservableGame>& games, AdEntity& adverts);
