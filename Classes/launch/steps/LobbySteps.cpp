/*
 * Steps that need the lobby: taking a seat to watch, joining a room, leaving queues and checking
 * for a running game. Each sends its request and hands askLobby() a function that takes the
 * answer, stores it in the step's parameters for later steps and ends the step. That function
 * returns false for an answer meant for something else, and the step then stays open. A refusal or
 * silence ends the chain, in the room's case with an offer to rejoin the queue that was given up
 * for it.
 */
#include "Android/Toast.h"
#include "core/Analytics.h"
#include "core/entries/Account.h"
#include "launch/start/DialogMoveGame.h"
#include "launch/start/Starts.h"
#include "launch/steps/Steps.h"
#include "launch/watch/Watching.h"
#include "lobby/AwaitLobby.h"
#include "lobby/GameLookup.h"
#include "lobby/NLS.h"
#include "lobby/RunningGames.h"
#include "lobby/status/AccountStatusLayer.h"
#include "ui/ServerRequest.h"
#include "ui/dialog/DialogMessage.h"
#include "ui/focus/PressRules.h"

using namespace DiriziDara;

/// `sent` is the request's result. The function hears the answers as awaitLobby() has it.
template <auto type, class F>
static void askLobby(const PrecedeStep& step, int sent, void (*onSilence)(const PrecedeStep&), F take) {
  // onSilence comes before fail() because it still reads the step's parameters, such as the queues
  // that were left.
  const auto giveUp = [step, onSilence] {
    if (onSilence) onSilence(step);
    step.fail();
  };
  // An unsent request can't be answered, so it takes the same way out as silence, only at once.
  if (sentToLobby(sent)) return awaitLobby<type>(step.owner(), std::move(take), giveUp);
  NorvaAnalytics(91);
  giveUp();
}
template <auto type, class F>
static void askLobby(const PrecedeStep& step, int sent, F take) {
  askLobby<type>(step, sent, nullptr, std::move(take));
}

PrecedeListItem GamePrecedeRequestObseverItem() {
  return {__func__, [](const PrecedeStep& step) {
            const auto& game = step.param().session.getObserveGame();
            const int sent = requestSeat(game, step.owner()->aliveFlag());
            // A success must name the server asked for: when waiting for 12, one for 9 is passed
            // over. A failure is taken without that check.
            askLobby<I_NlsNotify::kObserveGameResult>(step, sent,
                                                      [step, gsId = game.gsId](const NlsObserveGameResult& answer) {
                                                        if (answer.code != 0)
                                                          toastFailure({0, answer.code, answer.message});
                                                        else if (answer.gs.gsId == gsId)
                                                          step.param().session.setObserveGameGSInfo(answer.gs);
                                                        else
                                                          return false;
                                                        // Reported after the server has been stored, since
                                                        // the next step may start on it.
                                                        step.report(answer.code == 0);
                                                        return true;
                                                      });
          }};
}

/// A place in a queue was given up for the room: who wants to can wait anew.
static void tellOfRefusal(const NlsUserQueueInfo& left, const std::string& why,
                          const std::function<void()>& typePassword = nullptr) {
  std::vector<Choice> choices{{tr("common_sure")}};
  // Captured by value, so the queue data and the text live on in the question after the step and
  // its parameters are gone.
  const auto rejoin = [=] {
    // If the request can't be sent, the same question comes up again, so the chance to rejoin
    // isn't lost.
    if (NLS::getInstance()->JoinQueue(joinOf(left.gameInfo)) != 0)
      tellOfRefusal(left, why, typePassword);  // no link yet
  };
  if (!awaitedRegions(left).empty())
    choices.push_back({tr(left.gameInfo.gameMode == kModeBattle ? "nls_rejoin_arena" : "nls_rejoin_queue"), rejoin});
  if (typePassword) choices.push_back({tr("room_passwd_input"), typePassword, true});
  askUser(aboveAll(), why, choices);
  noteUnaskedOffer();  // whoever closes it unread doesn't know that the queue is lost
}

static void tellOfSilentRoom(const PrecedeStep& step) {
  const NlsUserQueueInfo& left = step.param().runningGames.queueInfo;
  // Only someone who lost a queue place gets this message. Without one, the step just fails.
  if (!awaitedRegions(left).empty()) tellOfRefusal(left, tr("room_join_lost"));
}

/// For who has opened another screen while the lobby thought it over: the game would come up above that.
static void askToEnter(const PrecedeStep& step) {
  const GameSceneParam& session = step.param().session;
  // The lobby has already let the user in by now, so cancelling must also give that up there and
  // not merely end the step.
  const auto leave = [step] {
    NLS::getInstance()->AbandonGames(true, false);
    step.fail();
  };
  step.hideWaiting();
  // Neither the back key nor a touch outside closes it, because only the two buttons end the step.
  // Closed any other way, the chain would be left hanging.
  askUser(aboveAll(step.owner()), sf(tr("room_join_game_tips"), session.getRoomName(), session.getGameName()),
          {{tr("common_cancel"), leave}, {tr("common_sure"), [step] { step.succeed(); }, true}})
      ->setDismissOnBackKey(false)
      ->setDismissOnTouchOutside(false);
  noteUnaskedOffer();
}

PrecedeListItem GamePrecedeJoinRoomGameItem(std::function<void()> typePassword) {
  return {__func__,
          [typePassword = std::move(typePassword)](const PrecedeStep& step) {
            constexpr int anySeat = -1;  // one that was free in the list may be taken by now
            const int room = step.param().session.getRoomID();
            const int sent = NLS::getInstance()->JoinRoom(room, anySeat, step.param().password);
            askLobby<I_NlsNotify::kJoinRoomResult>(
                step, sent, tellOfSilentRoom, [step, room, typePassword](const NlsJoinRoomResult& answer) {
                  // The ban is singled out before the other failures, since it has a screen of its
                  // own and no offer to rejoin or retype the password. An answer of success for
                  // another room returns false: when joining room 5, one for room 8 is passed
                  // over.
                  if (answer.code == bannedFromGames)
                    screens::showBan(screens::Ban::gamesAtStart, answer.message);
                  else if (answer.code != 0)
                    tellOfRefusal(step.param().runningGames.queueInfo, failureText({0, answer.code, answer.message}),
                                  typePassword);
                  else if (answer.roomId == room)
                    step.param().session.setJoinRoomResult(answer);
                  else
                    return false;
                  // With another screen on top, the question takes over ending the step. In all
                  // other cases, refusals included, it is reported here.
                  answer.code == 0 && step.isElsewhere() ? askToEnter(step) : step.report(answer.code == 0);
                  return true;
                });
          },
          true};
}

// Leaves every queue the user waits in and keeps the list in the step's parameters. The room step
// reads it there to offer a way back after a refusal, so it has to run after this one.
PrecedeListItem GamePrecedeLeaveQueuesItem() {
  return {__func__,
          [](const PrecedeStep& step) {
            // Of this moment: the user may have given one up since the lobby was asked.
            NlsUserQueueInfo& left = step.param().runningGames.queueInfo = NLS::getInstance()->GetLastUserQueueInfo();
            const std::vector<int> regions = awaitedRegions(left);
            // Nothing to leave means success without a request to the lobby.
            if (regions.empty()) return step.succeed();
            askLobby<I_NlsNotify::kLeaveQueueResult>(step, NLS::getInstance()->LeaveQueue(regions),
                                                     [step](const ResultMessage& result) {
                                                       step.report(result.code == 0);
                                                       return true;
                                                     });
          },
          true};
}

static void askAboutRunningGame(const PrecedeStep& step, const std::string& gameName) {
  const NlsRunningGames& games = step.param().runningGames;
  auto* dialog =
      dynamic_cast<DialogMoveGame*>(Director::getInstance().getRunningScene()->getChildByTag(moveGameDialogTag));
  // An open dialog is reused, so repeated offers don't pile up.
  if (!dialog) {
    dialog = DialogMoveGame::create();
    dialog->show();
    noteUnaskedOffer();
  }
  // Set anew even if the dialog isn't refilled, so that going on uses the latest answer. The games
  // are copied, as the step fails right after this while the dialog stays.
  dialog->SetOnResultFunc([games](DialogMoveGame::MoveGameResult result) {
    if (result == DialogMoveGame::MOVE_GAME_CONTINUE) reenterGame(games, HevcCheck::askService);
  });
  // Refilled, it would take away the question that the user may be about to answer.
  if (dialog->getSession() != sessionOf(games)) dialog->SetRunningGames(games, gameName);
}

static void takeRunningGames(const PrecedeStep& step, const NlsRunningGames& answer, int flags) {
  // The reference is to the stored copy, so the permission set next reaches the dialog, too.
  NlsRunningGames& games = step.param().runningGames = answer;
  games.moveAllowed = flags & MOVE_ALLOWED;
  // A game that is just shutting down can be neither joined nor replaced yet, so the chain ends
  // whatever the flags say.
  if (NLSRunningGames_Stoping(&games)) {
    PopToast(tr("nls_game_stoping"));
    return step.fail();
  }
  const bool watches = flags & WATCHING_COUNTS && NLSRunningGames_Obversing(&games);
  // With nothing running, an ordinary start goes on, while MUST_RUN ends the chain, for there is
  // nothing to move. A watched game without WATCHING_COUNTS is treated like nothing running.
  if (!isPlaying(games) && !watches) return step.report(!(flags & MUST_RUN));

  // A played game takes precedence over a watched one. Without a valid ID there is nothing to ask
  // about, and the start ends.
  const int game = isPlaying(games) ? games.runningGame.gameId : games.watchedGame.gameId;
  if (game <= 0) return step.fail();
  lookUpGame(step.owner()->lifetime(), game, [step](const ptc::get_gameinfo::response* info) {
    askAboutRunningGame(step, info ? info->get_game().get_game_name() : "");  // it can be stopped without its name
    step.fail();  // whatever the user chooses there, this start is over
  });
}

PrecedeListItem GamePrecedeRunningGamesItem(int flags) {
  return {__func__, [flags](const PrecedeStep& step) {
            // The first answer is taken as it is: it describes the account's state and needs no
            // matching against what was asked.
            askLobby<I_NlsNotify::kRunningGames>(step, NLS::getInstance()->RequestRunningGame(),
                                                 [step, flags](const NlsRunningGames& games) {
                                                   takeRunningGames(step, games, flags);
                                                   return true;
                                                 });
          }};
}
