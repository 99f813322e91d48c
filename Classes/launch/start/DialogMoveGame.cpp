/*
 * Asks what to do about a session that the account already has, and reports the choice when it
 * closes. SetRunningGames() picks the layout for the present state; the choices come back as
 * events, each of which stores its result and acts. Closing is separate: the dismiss listener
 * passes on the last result, or MOVE_GAME_NONE if nothing was chosen. Notices from the lobby can
 * close the dialog too.
 */
#include "launch/start/DialogMoveGame.h"

#include "core/entries/Launch.h"
#include "core/entries/Pay.h"
#include "core/events/Launch.h"
#include "core/events/Lobby.h"
#include "core/text/NorvaLanguage.h"
#include "launch/start/MoveGameLayouts.h"
#include "launch/start/Starts.h"
#include "lobby/AwaitLobby.h"
#include "lobby/NLS.h"
#include "lobby/RunningGames.h"
#include "lobby/status/AccountStatusLayer.h"
#include "ui/dialog/DialogMessage.h"
#include "ui/focus/PressRules.h"

static void stopGame() {
  // The wait for an answer begins only if the request went out.
  if (sentToLobby(NLS::getInstance()->AbandonGames(true, true))) tellOfSilence<I_NlsNotify::kAbandonGameResult>();
}

bool DialogMoveGame::init() {
  if (!Dialog::init()) return false;
  setTag(moveGameDialogTag);
  setBackgroundType(BACKGROUND_SHADE)->setDismissOnTouchOutside(false);
  setDismissOnControllerKey(BUTTON_B);
  setOnDismissListener([this](Dialog*) {
    if (const auto onResult = std::exchange(onResult_, nullptr)) onResult(result_);
    return true;
  });

  const auto onChoice = [this](const EventOf<>& choice, MoveGameResult result, void (*act)()) {
    on(this, choice, [this, result, act] {
      // The result is stored before acting, so that it is already right if the action leads to a
      // dismissal.
      result_ = result;
      act();
    });
  };
  onChoice(events::MOVEGAMEDIALOG_STOP_GAME, MOVE_GAME_STOP, stopGame);
  onChoice(events::MOVEGAMEDIALOG_CONTINUE_GAME, MOVE_GAME_CONTINUE, [] {});
  onChoice(events::MOVEGAMEDIALOG_OPEN_SVIP, MOVE_GAME_OPEN_SVIP, [] { screens::showGameBuySVIP(true); });
  onChoice(events::MOVEGAMEDIALOG_GOTO_QUEUE, MOVE_GAME_GOTO_QUEUE, [] { screens::openQueue(); });
  onChoice(events::MOVEGAMEDIALOG_GOTO_ARENA_QUEUE, MOVE_GAME_GOTO_ARENA_QUEUE,
           [] { emit(events::ACCOUNTSTATUSLAYER_BATTLEMATCH_DIALOG); });
  on(this, events::MOVEGAMEDIALOG_DISMISS, [this] { dismiss(); });
  const auto leave = [this] {
    noteUnaskedDialog();  // what it covered may sell something
    dismiss();
  };
  on<I_NlsNotify::kDeviceChange>(this, leave);
  on<I_NlsNotify::kRunningGames>(this, [this, leave](const DiriziDara::NlsRunningGames& games) {
    // Another device has ended it, or begun another.
    if (games.code == 0 && (sessionOf(games) != session_ || NLSRunningGames_Stoping(&games))) leave();
  });
  return true;
}

void DialogMoveGame::SetRunningGames(const DiriziDara::NlsRunningGames& games, const std::string& gameName) {
  // Stored before a layout is chosen, as later notices are compared with it.
  session_ = sessionOf(games);
  if (NLSRunningGames_Gaming(&games) || NLSRunningGames_Obversing(&games)) {
    // While queuing for a game, the wait counts as unseen unless the queue screen is showing;
    // battle matching is looked at only when there is no such queue. Someone who watches a game
    // and queues outside that screen gets the layout with both, unless a move is active.
    const bool waitsUnseen = NLSRunningGames_GameQueuing(&games) ? runningScreenKind() != ScreenKind::queue
                                                                 : NLSRunningGames_BattleMatching(&games);
    if (waitsUnseen && !NLSRunningGames_ActiveMoveGame(&games))
      setContentNode(make<MoveObserveGameAndQueueLayout>(games, gameName));
    else
      setContentNode(make<MoveGameLayout>(games, gameName));
  } else if (NLSRunningGames_BattleGaming(&games) && (games.moveOffered || runsHere(games))) {
    // A battle can be moved only if the lobby offers it or it runs here.
    setContentNode(make<MoveGameLayout>(games, gameName));
  } else {
    // Only a battle that can't be moved gets an explanation; with no session left the dialog just
    // closes.
    if (NLSRunningGames_BattleGaming(&games)) tellUser(aboveAll(), tr("nls_move_game_battle_not_cross_device"));
    dismiss();
  }
}
