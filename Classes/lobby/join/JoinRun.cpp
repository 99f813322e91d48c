#include "lobby/join/JoinRun.h"

#include "Android/Toast.h"
#include "core/Analytics.h"
#include "core/entries/Launch.h"
#include "core/events/Lobby.h"
#include "core/screen/Pending.h"
#include "core/text/NorvaLanguage.h"
#include "core/user/SignOut.h"
#include "lobby/RunningGames.h"
#include "ui/dialog/DialogMessage.h"
#include "ui/dialog/LoadingDialog.h"

using namespace DiriziDara;

void JoinRun::start(const NLS::Join& join) {
  if (const int error = NLS::getInstance()->SendJoin(join)) {
    tellUser(aboveAll(), sf(tr("nls_join_queue_error_short"), error))
        ->setDismissOnBackKey(false)
        ->setDismissOnTouchOutside(false);
    return;
  }
  addUntilSignOut(make<JoinRun>(join.gameMode >= kModeBattle));
}

bool JoinRun::init() {
  on<I_NlsNotify::kJoinQueueResult>(this, [this](const ResultMessage& result) { takeResult(result); });
  on<I_NlsNotify::kGameServer>(this, [this] { finish(JoinOutcome::gameServer); });
  scheduleOnce("answer", 5, [this](float) { finish(JoinOutcome::stillWaiting); });
  if (!isBattle_) {
    NLS::getInstance()->joining = true;
    LoadingDialog::create(this)->setBackgroundType(Dialog::BACKGROUND_SHADE)->show();
  }
  return Node::init();
}

void JoinRun::onExit() {
  if (!isBattle_) NLS::getInstance()->joining = false;
  Node::onExit();
}

void JoinRun::takeResult(const ResultMessage& result) {
  if (!isQueued(result)) return finish(JoinOutcome::failed);  // the lobby client explains it
  PopToast(tr("nls_join_queue_success"));
  NorvaAnalytics(65);
  if (isBattle_) return removeFromParent();
  Pending::_arenaGameEntity = {};
}

void JoinRun::finish(JoinOutcome outcome) {
  const RefPtr<Node> self(this);
  removeFromParent();
  if (isBattle_) return;
  Pending::_arenaGameEntity = {};
  emit(events::NLS_JOINQUEUE_EVENTNAME, outcome);
  if (outcome == JoinOutcome::stillWaiting) screens::openQueue();
}
