/*
 * Runs the queue's screen: it asks the lobby for the running games, builds the panels from the
 * first good answer and closes the screen when the queue is over. Answers come in through
 * takeRunningGames(), which stores them in gGameQueueRunningGames, the state that the panels and
 * changeServer() read. load() and giveUp() matter only until the panels exist; later failures to
 * ask pass without a message. A change of region goes through a speed check and then JoinRun.
 */
#include "launch/queue/GameQueueLayer.h"

#include "Android/Toast.h"
#include "core/GameServerOffer.h"
#include "core/Global.h"
#include "core/NodeTools.h"
#include "core/Screens.h"
#include "core/events/Launch.h"
#include "core/text/NorvaLanguage.h"
#include "core/user/MyUser.h"
#include "core/user/UserProfile.h"
#include "launch/queue/GameQueueGameObserve.h"
#include "launch/queue/GameQueueInfo.h"
#include "launch/queue/GameQueueList.h"
#include "launch/queue/QueueState.h"
#include "lobby/RunningGames.h"
#include "lobby/join/JoinQueue.h"
#include "lobby/join/JoinRun.h"
#include "ui/WhileAlive.h"
#include "ui/controls/LoadState.h"
#include "ui/controls/ScreenFrame.h"
#include "ui/focus/FocusMoves.h"
#include "ui/hints/JoystickTipsWidget.h"

using namespace DiriziDara;

namespace {

/// Rests at one end or the other, and follows the focus.
class Panels : public ScrollView {
 public:
  bool init() override {
    if (!ScrollView::init()) return false;
    setDirection(Axis::horizontal);
    setContentSize(1920, 815);
    // The inner width of 2415 leaves 495 to scroll. At 0 percent the list (90 to 755) and the info
    // (757.5 to 1657.5) are in view; at 100 the info starts at 262.5 and the panel to watch covers
    // 1165 to 1830, again 90 from the edge.
    setInnerContainerSize({2415, 815});
    setScrollBarEnabled(false);
    setInertiaEnabled(false);
    setBounceEnabled(false);
    add(this, GameQueueList::create(), {90, 0, anchor::bottomLeft});
    add(this, make<GameQueueInfo>(), {757.5, 0, anchor::bottomLeft});
    const Node* watching = add(this, make<GameQueueGameObserve>(), {1660, 0, anchor::bottomLeft});

    onFocusMoved(this, [this, watching](Widget* gained) {
      if (gained && !isDragging() && ContainChild(getInnerContainer(), gained)) slide(ContainChild(watching, gained));
    });
    return true;
  }

 protected:
  void onScrolled() override {
    // Clamped because the queue's list turns it into an eight-bit opacity: -0.1 would give 280,
    // which doesn't fit.
    emit(events::GAMEQUEUESCENE_POSITION_CHANGE_NAME, std::clamp(getScrolledPercent() / 100, 0.f, 1.f));
  }
  void onReleased(float) override { slide(getScrolledPercent() > 50); }
  void onWheel(float turns) override { slide(turns > 0); }

 private:
  void slide(bool toPreview) { scrollToPercent(toPreview ? 100 : 0, 0.2f); }
};

/// The queue's screen goes with the queue; the lobby's client says why.
bool closeIfEnded(const NlsRunningGames& games) {
  const bool isOffered =
      isPlaying(games) && (GameServerOffer::held || isHeld(games.runningGame));  // or taken elsewhere
  // joining counts as waiting, or a change of region could close the screen between the old queue
  // and the new one. An error code says nothing about the queue, so the screen stays then too.
  const bool waits = NLSRunningGames_GameQueuing(&games) || isOffered || NLS::getInstance()->joining;
  if (games.code != 0 || waits) return false;
  emit(events::GAMEQUEUESCENE_EXIT);
  return true;
}

}  // namespace

bool GameQueueLayer::init() {
  if (!Layer::init()) return false;
  addHintBar(this, {BUTTON_A, BUTTON_B})->AddJoystickButton(BUTTON_Y, "game_queue_mini.png");
  addScreenTitle(this, tr("game_queue_name"), 36);
  on<I_NlsNotify::kRunningGames>(this, [this](const NlsRunningGames& games) { takeRunningGames(games); });
  on(this, events::GAMEQUEUE_CHANGESERVER, [this](int region) { changeServer(region); });
  on<I_NlsNotify::kQueueInfo>(this, [](const NlsUserQueueInfo& queue) {
    // An info without a queue leaves the last one in place, for changeServer() takes the join from
    // it.
    if (firstQueue(queue)) gGameQueueRunningGames.queueInfo = queue;  // changed on another device, perhaps
  });
  // Also below another screen, or the user would come back to a queue that they have left there.
  on<I_NlsNotify::kLeaveQueueResult>(lifetime(), [this](const ResultMessage& result) {
    // A late answer may be about an earlier queue than this one.
    if (result.code == 0 && !NLS::getInstance()->joining)
      NLS::getInstance()->WhetherAtQueue(whileAlive(this, closeIfEnded));
  });
  on<I_NlsNotify::kQueueKicked>(lifetime(), [] { emit(events::GAMEQUEUESCENE_EXIT); });
  scheduleUpdate(3);
  return true;
}

void GameQueueLayer::onEnter() {
  Layer::onEnter();
  panels_ ? ask() : load();
}

void GameQueueLayer::update(float) {
  if (!panels_) ask();  // the link may have been down
}

void GameQueueLayer::load() {
  LoadState::of(this)->begins("queue", true);
  unschedule("answer");
  scheduleOnce("answer", Global::HTTP_REQUEST_TIMEOUT / 1000.f,
               [this](float) { giveUp("nls_request_server_timeout"); });
  ask();
}

void GameQueueLayer::ask() {
  if (NLS::getInstance()->RequestRunningGame() != 0) giveUp("nls_unconnect_tips");
}

void GameQueueLayer::giveUp(const char* why) {
  // An answer doesn't stop the timer set in load(); once there are panels it runs out here without
  // effect.
  if (!panels_) LoadState::of(this)->failed("queue", tr(why), [this] { load(); });
}

void GameQueueLayer::takeRunningGames(const NlsRunningGames& games) {
  if (games.code != 0 || closeIfEnded(games)) return;
  LoadState::of(this)->arrived("queue");
  // Stored before the panels are made, since they read it while they are built and entered.
  gGameQueueRunningGames = games;
  const int game = games.queueInfo.gameInfo.gameId;
  // With panels for game 12, a report of 12 or of 0 changes only the stored state, while 15 has
  // them built anew.
  if (panels_ && (game <= 0 || game == game_)) return;
  if (panels_) panels_->removeFromParent();
  game_ = game;
  panels_ = add(this, make<Panels>(), {0, 120, anchor::bottomLeft});
}

void GameQueueLayer::changeServer(int region) {
  if (region == awaitedRegion()) return PopToast(tr("game_queue_aleady_in"));  // by now
  NLS::Join join = joinOf(gGameQueueRunningGames.queueInfo.gameInfo);
  join.regionIds = {region};
  if (!MyUser::getSVIPValid()) join.text1.clear();
  join.premiumLevel = 0;
  // Before the place in the old queue is lost.
  checkSpeed(join, whileAlive(this, [join] {
               // Read after the check, as the queue may have changed meanwhile; join is the copy
               // made before it.
               const NlsUserQueueInfo& queue = gGameQueueRunningGames.queueInfo;
               if (queue.otherQueues.empty()) UserProfile::setSelectServer(join.regionIds.front(), true);
               JoinRun::start(join, queuedRegions(queue));
             }));
}
