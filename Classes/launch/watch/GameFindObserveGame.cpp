/*
 * Looks through the regions' lists for a game to watch and asks for a seat on it.
 * FindObserveGame() sends the queries, takeList() gathers candidates until the last list or the
 * timeout, moveOn() picks one, and tryCandidate() runs the steps, if there are any, before
 * askForSeat(). A refused seat leads to the next candidate; finish() gives the result to the
 * callback. pendingLists_ and seatPending_ say which answer is awaited, and lists or seats that
 * are not awaited are ignored.
 */
#include "launch/watch/GameFindObserveGame.h"

#include "core/Global.h"
#include "core/text/NorvaLanguage.h"
#include "core/threads/WorkThread.h"
#include "launch/watch/Watching.h"
#include "lobby/NLS.h"
#include "ui/ServerRequest.h"

using namespace DiriziDara;

GameFindObserveGame::GameFindObserveGame(const Game& watched) : current_(watched), found_(watched) {
  const auto hear = [this](const NLSEventData& message) {
    if (pendingLists_ > 0 && message.type == I_NlsNotify::kObservableGames)
      when<I_NlsNotify::kObservableGames>(message, [this](const NlsObservableGameList& list) { takeList(list); });
    else if (seatPending_ && message.type == I_NlsNotify::kObserveGameResult)
      when<I_NlsNotify::kObserveGameResult>(message, [this](const NlsObserveGameResult& result) { takeSeat(result); });
    else if (isSearching() && message.type == I_NlsNotify::kLinkLost)
      finish(REQUEST_FAILED, tr("nls_request_failure"));
  };
  on(listener_, Messages<I_NlsNotify::MSG_DATA_TYPE>::event, hear, -1);
}

void GameFindObserveGame::FindObserveGame(const std::vector<int>& regions, int filter, Callback callback,
                                          std::vector<PrecedeListItem> steps) {
  // True only while the lobby owes an answer. While a candidate's steps run, a new search is
  // accepted: it replaces the old callback without calling it, and stops the old chain by its
  // "steps" key.
  if (isSearching()) {
    LOG(INFO) << "GameFindObserveGame::FindObserveGame QUERYING";
    if (callback) callback(QUERYING, tr("game_queue_is_querying"), {});
    return;
  }
  callback_ = std::move(callback);
  steps_ = std::move(steps);
  listener_.stop("steps");
  candidates_.clear();
  refusals_ = 0;
  beginWait();
  // Only accepted queries are counted: of three regions with one query refused, two lists are
  // awaited.
  for (const int region : regions)
    pendingLists_ += NLS::getInstance()->QueryObservableGameList(region, filter, -1) == 0;
  if (pendingLists_ > 0) return;
  LOG(WARNING) << "GameFindObserveGame could ask no region";
  finish(REQUEST_FAILED, tr(regions.empty() ? "game_obverser_but_no_server" : "nls_request_failure"));
}

void GameFindObserveGame::takeList(const NlsObservableGameList& list) {
  if (list.code == 0)
    std::ranges::copy_if(list.games, std::back_inserter(candidates_),
                         [](const Game& game) { return game.playSeconds > 300; });
  if (--pendingLists_ == 0) takeLists();
}

void GameFindObserveGame::takeLists() {
  // Still above 0 when the timeout led here. Once it is 0, lists that come late are ignored.
  pendingLists_ = 0;
  LOG(INFO) << "GameFindObserveGame Update With " << candidates_.size() << " Games.";
  if (moveOn()) tryCandidate();
}

void GameFindObserveGame::takeSeat(const NlsObserveGameResult& result) {
  if (result.code == 0 && result.gs.gsId != current_.gsId) return;  // of an earlier search
  if (result.code == 0) {
    found_ = current_;
    prepared_.session.setObserveGameGSInfo(result.gs);
    LOG(INFO) << "GameFindObserveGame has a seat on " << result.gs.gsId;
    return finish(FOUND, "");
  }
  if (!moveOn()) return;
  // Ends after one round. With candidates A, B, C and B found before, C and A are tried, and the
  // move back to B ends the search. If none of the three was found before, the third refusal ends
  // it.
  const bool allTried = ++refusals_ >= candidates_.size() || current_.gsId == found_.gsId;
  allTried ? finish(REQUEST_FAILED, failureText({0, result.code, result.message})) : tryCandidate();
}

GameFindObserveGame::GameFindResult GameFindObserveGame::FindNextOne() {
  if (candidates_.empty()) return NO_GAMES;
  auto next = std::ranges::find(candidates_, current_.gsId, &Game::gsId);
  if (next != candidates_.end() && candidates_.size() == 1) return NO_MORE_GAMES;
  // Takes the one after current_ and wraps round: of servers 7 and 9 with 9 current, 7 is next. If
  // current_ is not among the candidates, the first is taken; the test for end() must come before
  // the increment.
  if (next == candidates_.end() || ++next == candidates_.end()) next = candidates_.begin();
  current_ = *next;
  return FOUND;
}

bool GameFindObserveGame::moveOn() {
  const GameFindResult result = FindNextOne();
  if (result != FOUND)
    finish(result, tr(result == NO_GAMES ? "game_queue_has_no_games" : "game_queue_has_no_more_games"));
  return result == FOUND;
}

void GameFindObserveGame::tryCandidate() {
  seatPending_ = false;
  if (steps_.empty()) return askForSeat(watchedGame(current_));
  PrecedeList* steps = startGame(watchedGame(current_), steps_, [this](const PrecedeParam& game) { askForSeat(game); });
  steps->endWithScreen();
  // The chain's callback holds `this`, so the chain must not outlive this object. It may also have
  // ended by itself, hence the flag before the pointer is used.
  const auto end = [steps, isRunning = steps->aliveFlag()] {
    if (*isRunning) steps->removeFromParent();
  };
  listener_.atEnd(end, "steps");
}

void GameFindObserveGame::askForSeat(const PrecedeParam& game) {
  prepared_ = game;
  beginWait();
  seatPending_ = requestSeat(current_, isAwaited_) == 0;
  if (!seatPending_) finish(REQUEST_FAILED, tr("nls_request_failure"));
}

void GameFindObserveGame::beginWait() {
  isAwaited_ = std::make_shared<bool>(true);
  listener_.atEnd([isAwaited = isAwaited_] { *isAwaited = false; }, "wait");
  const auto giveUp = [this, isAwaited = isAwaited_] {
    // The flag comes first: when it is false, this object may be gone, and isSearching() must not
    // be called. It is the captured flag, since the member may belong to a later request by now.
    if (!*isAwaited || !isSearching()) return;
    *isAwaited = false;
    if (pendingLists_ > 0 && !candidates_.empty()) return takeLists();  // without the regions that keep silent
    finish(REQUEST_FAILED, tr("nls_request_server_timeout"));
  };
  WorkThread::post([giveUp] { postToMainThread(giveUp); }, Global::HTTP_REQUEST_TIMEOUT);
}

void GameFindObserveGame::finish(GameFindResult result, const std::string& text) {
  pendingLists_ = 0;
  seatPending_ = false;
  // The state is settled before the call, because the callback may start the next search at once.
  // For the same reason it gets its own copy of prepared_.
  if (const Callback callback = std::exchange(callback_, nullptr)) callback(result, text, PrecedeParam(prepared_));
}
