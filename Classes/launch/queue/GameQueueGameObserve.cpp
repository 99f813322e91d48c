/*
 * Lays out the queue screen's side panel and handles its buttons. While a session is running, a
 * press on the preview or on the button for another game returns to that session; otherwise it
 * goes to preview_. Leaving the queue is a chain: a question, a request to the lobby, then a shade
 * that stays until the screen closes or the wait ends without success.
 */
#include "launch/queue/GameQueueGameObserve.h"

#include "Android/Apps.h"
#include "core/Analytics.h"
#include "core/Global.h"
#include "core/entries/Launch.h"
#include "core/entries/Stream.h"
#include "core/entries/Video.h"
#include "core/events/Launch.h"
#include "core/text/NorvaLanguage.h"
#include "launch/queue/GameQueueObserve.h"
#include "launch/queue/QueueState.h"
#include "launch/start/Starts.h"
#include "lobby/AwaitLobby.h"
#include "lobby/NLS.h"
#include "ui/dialog/DialogMessage.h"
#include "ui/dialog/LoadingDialog.h"

/// The user waits until the screen closes: who presses on would join again on the page below.
static void leaveQueue(Node* screen) {
  AnalyticsEvent("LeaveQueueWithgGameQueue");
  NorvaAnalytics(69);
  // Nothing went out, so no answer would come to take the shade away.
  if (!sentToLobby(NLS::getInstance()->LeaveQueue(gGameQueueRunningGames.queueInfo.gameInfo.regionIds))) return;
  Dialog* waiting = LoadingDialog::create(screen)->setBackgroundType(Dialog::BACKGROUND_SHADE);
  waiting->show();
  const auto end = [waiting] { waiting->dismiss(); };
  // A refusal takes the shade away, so that the user can go on in the queue. Code 0 leaves it up:
  // GameQueueLayer hears the same result, asks the lobby whether the queue is over and then closes
  // the screen.
  const auto isRefused = [end](const DiriziDara::ResultMessage& result) {
    if (result.code != 0) end();
    return result.code != 0;
  };
  awaitLobby<I_NlsNotify::kLeaveQueueResult>(waiting, isRefused, end);
}

static void askWhetherToLeave() {
  Node* screen = Director::getInstance().getRunningVirtualScene();
  askUser(screen, tr("leve_queue_tips"),
          {{tr("common_cancel")}, {tr("common_exit"), [screen] { leaveQueue(screen); }}});
}

/// That the user watches below, maybe under other screens.
static void leaveForGame() {
  returnToGame();
  emit(events::GAMEQUEUESCENE_EXIT);
}

bool GameQueueGameObserve::init() {
  if (!Layout::init()) return false;
  setContentSize(665, 815);
  addNineSlice(this, "gamequeue_queue_background.png", {0, 0, anchor::bottomLeft, getContentSize()});
  addPicture(this, "gamequeue_play.png", {30, 770});
  addText(this, tr("game_queue_game_observe"), 36, {55, 770, anchor::left}, colors::green);
  // Added before the preview and so drawn beneath it, around the same centre.
  addButton(this, {"general_empty.png", "gamequeue_video_selected.png", ""}, "",
            {332.5, 550, anchor::center, {650, 370}}, [this] { previewClicked(); })
      ->setName("preview");
  preview_ = add(this, make<GameQueueObserve>(), {332.5, 550, anchor::center});
  addText(this, tr("game_queue_game_observe_tips"), 26, {332.5, 325}, colors::grey);
  addButton(this, plainButton, tr("game_queue_game_observe_list"), {180, 235},
            [] { leaveQueueScreenFor("ToObserverListWithGameQueue", [] { screens::openWatchList({}, -1); }); });
  addButton(this, plainButton, tr("game_queue_game_observe_change_one"), {490, 235}, [this] { changeGame(); });
  addButton(this, plainButton, tr("game_queue_game_video_center"), {180, 95},
            [] { leaveQueueScreenFor("ObserverToVideoCenter", [] { screens::openVideoCenter(""); }); });
  addButton(this, plainButton, tr("game_queue_game_leave_queue"), {490, 95}, askWhetherToLeave);
  return true;
}

void GameQueueGameObserve::previewClicked() {
  if (screens::runningSession()) return leaveForGame();
  AnalyticsEvent("ClickVideoWithGameQueue");
  NorvaAnalytics(67);
  // With nothing observed the preview starts, and a game being watched is opened. In any other
  // state the press does nothing.
  if (Global::getObserveState() == Global::GAME_NONE)
    preview_->start();
  else if (Global::isWatching())
    preview_->OpenObserve();
}

void GameQueueGameObserve::changeGame() {
  if (screens::runningSession()) return leaveForGame();
  AnalyticsEvent("ChangeObserverWithGameQueue");
  NorvaAnalytics(68);
  // Unlike previewClicked() this doesn't look at the observe state, so stop() may also be called
  // when no preview runs.
  preview_->stop();
  preview_->change();
}
