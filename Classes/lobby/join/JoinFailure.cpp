/*
 * Turns a refused join into the one screen or dialog that helps the user on. What the account is
 * doing already goes first: a queue, a matching or a running game explains the refusal better than
 * its code, which is read only when there is none of them. Where the user agrees to give up a
 * place, JoinRun leaves the old queues and then joins.
 */
#include "core/entries/Account.h"
#include "core/entries/Arena.h"
#include "core/entries/Launch.h"
#include "core/events/Launch.h"
#include "core/text/NorvaLanguage.h"
#include "lobby/RunningGames.h"
#include "lobby/join/JoinQueue.h"
#include "lobby/join/JoinRun.h"
#include "ui/dialog/DialogMessage.h"
#include "ui/focus/PressRules.h"

using namespace DiriziDara;

namespace {

enum Refusal { tokenNeeded = 100162003, speedTestAdvised = 101290001, speedTestNeeded = 101290002 };

/// The dialog that explains. Another answer may repeat what it says.
constexpr char explanation[] = "JOIN_FAILURE";

void offerToChangeQueues(const char* question, const char* answer, const std::vector<int>& regions,
                         const NLS::Join& join) {
  // A join that would use a token is checked before anything is left, so a refusal here doesn't
  // cost the place in the old queue. The regions are copied, as the answer comes later.
  const auto change = [regions, join] {
    if (!NLS::refusesTeam(join.text3)) JoinRun::start(join, regions);
  };
  askUser(aboveAll(), tr(question), {{tr("common_cancel")}, {tr(answer), change, true}})->setName(explanation);
  noteUnaskedOffer();
}

void explainQueue(const NlsUserQueueInfo& queue, const NLS::Join& join) {
  const auto& game = queue.gameInfo;
  // The other queues count only when the account has no places in the first list.
  const std::vector<int> regions = regionsOf(queue.queues.empty() ? queue.otherQueues : queue.queues);
  // It is enough that one side is a battle, be it the queue held now or the join that was asked
  // for.
  const bool isBattle = game.gameMode >= kModeBattle || join.gameMode >= kModeBattle;
  // Who asks for what they are queued for already gets no question, only the way to where the
  // waiting shows.
  if (wantsSame(join, game))
    isBattle ? emit(events::GAMEQUEUESCENE_EXIT) : screens::openQueue();
  else if (isBattle)
    offerToChangeQueues("arnea_start_game_inqueue_tips1", "game_queue_game_leave_queue", regions, join);
  else
    offerToChangeQueues(game.gameId == join.gameId ? "nls_requeue_same_game_tips" : "nls_requeue_tips", "common_sure",
                        regions, join);
}

void explainMatching(const NlsUserQueueInfo& queue, const NLS::Join& join) {
  const std::vector<int> regions = regionsOf(queue.arenaQueues);
  // Another game, or the same one outside a battle, means giving up the matching, so the user is
  // asked first.
  if (queue.gameInfo.gameId != join.gameId || join.gameMode != kModeBattle)
    return offerToChangeQueues("arnea_start_game_inqueue_tips2", "arean_quit_queue", regions, join);
  screens::showArenaWaitFor(regions.front(), static_cast<int>(regions.size()), queue.gameInfo.shortGameName);
  noteUnaskedOffer();  // one press there gives the place up
}

void explainRefusal(int code, const std::string& message, const NLS::Join& join) {
  if (code == bannedFromGames) return screens::showBan(screens::Ban::gamesByLobby, message);
  // Without a token the user gets the offers to buy one instead of an error.
  if (code == tokenNeeded) return NLS::getInstance()->getBuyTokenInfo();
  const bool isBattle = join.gameMode == kModeBattle;
  std::string text = failedWith(isBattle ? "nls_join_arenaqueue_error" : "nls_join_queue_error", code, message);
  std::vector<Choice> choices;
  // Advice keeps the error's text and adds the way to the test; a needed test replaces the text as
  // well. A battle gets neither, as its join isn't checked for speed.
  if (!isBattle && (code == speedTestAdvised || code == speedTestNeeded)) {
    choices = {{tr("common_cancel")}, {tr("nls_goto_speed_test"), [join] { testSpeedAndJoin(join); }, true}};
    if (code == speedTestNeeded) text = tr("nls_speed_test_first");
  }
  askUser(aboveAll(), text, choices)->setDismissOnBackKey(false)->setDismissOnTouchOutside(false)->setName(explanation);
}

}  // namespace

void explainJoinFailure(const NlsRunningGames& games, int code, const std::string& message) {
  // An explanation that is still open stands for later answers, too, so repeated refusals don't
  // pile up dialogs.
  if (Director::getInstance().getRunningScene()->getChildByName(explanation)) return;
  const NLS::Join join = NLS::getInstance()->GetLastJoin();
  const auto& echo = games.queueInfo.gameInfo;
  if (NLSRunningGames_GameQueuing(&games))
    explainQueue(games.queueInfo, join);
  else if (NLSRunningGames_BattleMatching(&games))
    explainMatching(games.queueInfo, join);
  else if (isPlaying(games))
    screens::showRunningGame(games);
  else
    explainRefusal(code, message, echo.gameId > 0 ? joinOf(echo) : join);  // in no queue, the lobby may echo nothing
}
