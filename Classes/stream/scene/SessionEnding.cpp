#include "stream/scene/SessionEnding.h"

#include "Android/Toast.h"
#include "arena/battle/ExitOrRematch.h"
#include "core/Analytics.h"
#include "core/Global.h"
#include "core/entries/Arena.h"
#include "core/screen/Pending.h"
#include "core/threads/Timing.h"
#include "ingame/InGame.h"
#include "launch/watch/Watching.h"
#include "lobby/NLS.h"
#include "lobby/RunningGames.h"
#include "stream/SessionTexts.h"
#include "stream/scene/GameLayer.h"
#include "stream/scene/RoomVoice.h"
#include "ui/dialog/LoadingDialog.h"

using DiriziDara::KickedReason;

/// The arena tells its players of the end, and has no rematch for who watches.
static bool isOwnBattle(const GameSceneParam& session) {
  return session.WhetherBattleGame() && !session.WhetherObserveGame();
}

void SessionEnding::enter(Phase phase) {
  phase_ = phase;
  if (isOver()) voice_.leave();  // nobody expects to be heard behind a last message, or from the background
  session_.getDescription()->connectTimeout =
      phase == Phase::reconnecting ? StreamDescription::reconnectTimeout : StreamDescription::usualConnectTimeout;
  if (Dialog* waiting = std::exchange(waiting_, nullptr)) waiting->dismiss();
}

void SessionEnding::wait(const std::string& text) {
  LoadingDialog* dialog = LoadingDialog::create(&screen_);
  dialog->setText(text);
  dialog->setBackgroundType(Dialog::BACKGROUND_SHADE)->show();
  waiting_ = dialog;
}

void SessionEnding::leave(bool stepsAway, const events::AfterGame& after) {
  if (after) after_.push_back(after);
  if (phase_ == Phase::leaving) return;
  const bool isStarting = phase_ == Phase::running && Global::getObserveState() == Global::GAME_CONNECTING;
  if (isStarting && session_.WhetherObserveGame()) giveBackSeat();  // its server may know of no watcher yet
  enter(Phase::leaving);
  wait("");
  emit(events::GAME_STANDARD_EXIT_GAME, stepsAway);
  // No timer of the screen: another one may cover it meanwhile. And not inside the request, whose sender may lie on it.
  postToMainThread([this, alive = screen_.aliveFlag()] {
    RepeatCallInMainThread([this, alive] {
      if (!*alive) return true;
      if (!layer_.hasEnded()) return false;
      const RefPtr<Node> screen(&screen_);
      layer_.end();
      for (const events::AfterGame& function : std::exchange(after_, {})) function();
      close_();
      return true;
    });
  });
}

void SessionEnding::kicked(const KickedReason& reason) {
  if (isOver()) return;
  const bool battle = isOwnBattle(session_);
  if (battle && (gGameBattleResultOpend || reason.code == KickedReason::kRequired)) return;  // the arena tells of these
  if (reason.code == KickedReason::kLocalDisconnected) return reconnect();
  Pending::_NeedShowArenaWaitDialog = true;
  if (reason.c1 == 301013100) NorvaAnalytics(82);
  // The lobby's offers come to whoever plays nothing. What another device has taken over goes on there.
  emit(events::GAME_STANDARD_EXIT_GAME, reason.code == KickedReason::kSameAccountOnline);
  const bool hasOwnText = reason.code == KickedReason::kRequired && !reason.text.empty();
  endWith(hasOwnText ? reason.text : KickedReasonToString(reason.code));
}

void SessionEnding::reconnect() {
  if (phase_ != Phase::reconnecting) {
    enter(Phase::reconnecting);
    wait(tr("game_reconnect_text"));
    if (findTopDialog() != waiting_) PopToast(tr("game_reconnect_text"));  // a chat lies above, and can go on
    reconnectEnd_ = Clock::seconds() + StreamDescription::reconnectTimeout;
    RepeatCallInMainThread([this, alive = screen_.aliveFlag()] { return !*alive || watchReconnect(); });
  }
  emit(events::GAME_STANDARD_RESTART);
}

bool SessionEnding::watchReconnect() {
  constexpr double longestFrame = 5;  // seconds; after a longer one the machine has slept, and tries only now
  if (phase_ != Phase::reconnecting) return true;
  const double now = Clock::seconds();
  if (now > std::exchange(watched_, now) + longestFrame) reconnectEnd_ = now + StreamDescription::reconnectTimeout;
  if (now < reconnectEnd_) return false;
  emit(events::GAME_STANDARD_EXIT_GAME, false);  // or a late start would go on behind the message
  StreamWorker::tellOfFailure(session_.description(), DiriziDara::kTimedOut);
  endWith(tr("game_reconnect_failure"));
  return true;
}

void SessionEnding::online() {
  if (phase_ != Phase::reconnecting) return;
  enter(Phase::running);
  PopToast(tr("game_reconnect_success"));
}

void SessionEnding::startFailed(const StartFailure& failure) {
  if (phase_ == Phase::reconnecting) return endWith(tr("game_reconnect_failure"));
  if (phase_ != Phase::running) return;
  if (failure.code == DiriziDara::kStopped) return close_();
  if (session_.WhetherObserveGame()) giveBackSeat();
  endWith(startFailureText(failure.code, failure.text));
}

void SessionEnding::endWith(const std::string& message) {
  enter(Phase::over);
  const bool battle = isOwnBattle(session_);
  if (battle && gGameBattleResultOpend) return;  // the result offers the same
  const auto exit = [] { emit(events::GAMESCENE_STANDARD_EXITSCENE, {}); };
  DialogMessage* end = battle ? askExitOrRematch(&screen_, session_, message)
                              : interruptGame(&screen_, message, {{tr("game_menu_ax_exit"), exit}});
  end->setDismissOnBackKey(false);
  on<DiriziDara::I_NlsNotify::kRunningGames>(end, [end](const DiriziDara::NlsRunningGames& games) {
    if (NLSRunningGames_ActiveMoveGame(&games)) end->setUrgent(false);  // the question whether to go on here lies above
  });
}
