#pragma once

#include "launch/steps/PrecedeList.h"

/// Finds a running game that the user may watch, and gets a seat on it. Each search goes on after the game that the
/// last one has tried. Main thread; its function is never called once it has ended.
class GameFindObserveGame {
 public:
  enum GameFindResult { FOUND = 0, NO_GAMES = 1, REQUEST_FAILED = 2, QUERYING = 3, NO_MORE_GAMES = 4 };
  using Game = DiriziDara::NlsObservableGameList::ObservableGame;
  /// With the words for the user when nothing was found, else with game, seat and what the steps have gathered.
  using Callback = std::function<void(GameFindResult result, const std::string& text, const PrecedeParam& found)>;

  /// Who watches already gives that game, so as not to find it again.
  explicit GameFindObserveGame(const Game& watched = {});
  /// `filter` is a game's id, or -1 for any. The steps run for a game before its seat is asked for, since the lobby
  /// would keep that for a start that fails; one that fails has told the user, and ends the search.
  void FindObserveGame(const std::vector<int>& regions, int filter, Callback callback,
                       std::vector<PrecedeListItem> steps = {});

 private:
  void takeList(const DiriziDara::NlsObservableGameList& list);
  void takeLists();
  void takeSeat(const DiriziDara::NlsObserveGameResult& result);
  /// Moves on to the next candidate; else says why there is none.
  GameFindResult FindNextOne();
  /// False, and the search is over, when there is no further candidate.
  bool moveOn();
  void tryCandidate();
  void askForSeat(const PrecedeParam& game);
  /// Ends the search when the lobby stays silent. A region may: the others' games are enough.
  void beginWait();
  void finish(GameFindResult result, const std::string& text);
  bool isSearching() const { return pendingLists_ > 0 || seatPending_; }

  int pendingLists_ = 0;
  bool seatPending_ = false;
  size_t refusals_ = 0;
  std::shared_ptr<bool> isAwaited_;  ///< the answer to the latest request
  Callback callback_;
  std::vector<PrecedeListItem> steps_;
  std::vector<Game> candidates_;
  Game current_, found_;
  PrecedeParam prepared_;
  Lifetime listener_;
};
