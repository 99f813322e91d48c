/*
 * Carries one join as a node in the tree, which lives until the outcome is known or the user signs
 * out. It first leaves old queues if there are any, then sends the join and listens for the
 * lobby's answer, a game server or the end of the wait, whichever comes first. Each way out
 * removes the node, and onExit then takes back the joining flag.
 */
#include "lobby/join/JoinRun.h"

#include "Android/Toast.h"
#include "core/Analytics.h"
#include "core/GameServerOffer.h"
#include "core/entries/Launch.h"
#include "core/events/Launch.h"
#include "core/events/Lobby.h"
#include "core/screen/Pending.h"
#include "core/text/NorvaLanguage.h"
#include "core/user/SignOut.h"
#include "lobby/AwaitLobby.h"
#include "lobby/RunningGames.h"
#include "ui/dialog/LoadingDialog.h"

using namespace DiriziDara;

void JoinRun::start(const NLS::Join& join, const std::vector<int>& left, const ScreenMark& askedOn) {
  auto* run = make<JoinRun>(join, askedOn);
  // The run is in the tree before it sends, since both ways may end it at once with
  // removeFromParent.
  addUntilSignOut(run);
  left.empty() ? run->send() : run->leave(left);
}

bool JoinRun::init() {
  if (!isBattle()) {
    NLS::getInstance()->joining = true;
    LoadingDialog::create(this)->setBackgroundType(Dialog::BACKGROUND_SHADE)->show();
  }
  on(this, events::DIALOG_CONNECTGS_START_GAME, [this] { removeFromParent(); });
  return Node::init();
}

void JoinRun::leave(const std::vector<int>& regions) {
  if (!sentToLobby(NLS::getInstance()->LeaveQueue(regions))) return removeFromParent();
  const auto join = [this](const ResultMessage& result) {
    // The join goes out only after the old places are given up; a refusal or silence ends the run
    // without it.
    result.code == 0 ? send() : removeFromParent();  // the lobby client tells of a refusal
    return true;
  };
  awaitLobby<I_NlsNotify::kLeaveQueueResult>(this, join, [this] { removeFromParent(); });
}

void JoinRun::send() {
  // The user got a server on the way here. Of a game that runs below another page the lobby tells.
  if (GameServerOffer::held || (runningScreenKind() == ScreenKind::game && !canOfferGameServer()))
    return removeFromParent();
  if (!sentToLobby(NLS::getInstance()->SendJoin(join_))) return removeFromParent();
  on<I_NlsNotify::kJoinQueueResult>(this, [this](const ResultMessage& result) { takeResult(result); });
  on<I_NlsNotify::kGameServer>(this, [this] { finish(JoinOutcome::gameServer); });
  // Being queued doesn't end the wait outside battles, so after 5 seconds this does, answered or
  // not.
  scheduleOnce("answer", 5, [this](float) { finish(JoinOutcome::stillWaiting); });
}

void JoinRun::onExit() {
  if (!isBattle()) NLS::getInstance()->joining = false;
  Node::onExit();
}

void JoinRun::takeResult(const ResultMessage& result) {
  // A repeated success brings no second toast, but a failure after a success still ends the run.
  const bool isRepeated = std::exchange(isAnswered_, true);
  if (!isQueued(result)) return finish(JoinOutcome::failed);  // the lobby client explains it
  if (isRepeated) return;
  PopToast(tr("nls_join_queue_success"));
  NorvaAnalytics(65);
  if (isBattle()) return removeFromParent();
  Pending::_arenaGameEntity = {};
}

void JoinRun::finish(JoinOutcome outcome) {
  // Keeps the run alive past its removal, as its members are read below.
  const RefPtr<Node> self(this);
  removeFromParent();
  const bool opensQueue = outcome == JoinOutcome::stillWaiting && !isBattle() && !askedOn_.isCovered();
  // With no answer at all the join may be lost, so the lobby is asked what it knows.
  if (outcome == JoinOutcome::stillWaiting && !isAnswered_) {
    NLS::getInstance()->LookForLostJoin();
    if (!opensQueue) tellOfSilence<I_NlsNotify::kRunningGames>();  // the queue's screen says it itself
  }
  if (isBattle()) return;
  Pending::_arenaGameEntity = {};
  emit(events::NLS_JOINQUEUE_EVENTNAME, outcome);
  if (opensQueue) screens::openQueue();
}
