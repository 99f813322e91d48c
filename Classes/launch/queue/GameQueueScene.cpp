/*
 * Holds the queue's layer and leads the ways out through GAMEQUEUESCENE_EXIT, so that back, the Y
 * key and other screens end up in leave(). That stops the preview, waits for the observe state to
 * be free if need be, removes the scene, and then asks the lobby whether the user still waits.
 */
#include "launch/queue/GameQueueScene.h"

#include "Android/GameHooks.h"
#include "Android/Toast.h"
#include "core/Analytics.h"
#include "core/entries/Stream.h"
#include "core/events/Launch.h"
#include "core/screen/AdChecks.h"
#include "core/text/NorvaLanguage.h"
#include "launch/queue/GameQueueLayer.h"
#include "launch/start/Starts.h"
#include "lobby/NLS.h"
#include "lobby/RunningGames.h"
#include "ui/Keys.h"
#include "ui/WhileAlive.h"
#include "ui/dialog/LoadingDialog.h"

bool GameQueueScene::init() {
  if (!NorvaScene::init()) return false;
  stackMode = reuse;
  addChild(make<GameQueueLayer>());
  const auto exit = [] { emit(events::GAMEQUEUESCENE_EXIT); };
  setBackEnable(true);
  setOnBackFunc(exit);
  onKey(this, BUTTON_Y, exit);
  // Also below another screen, or the user would come back to it after the game.
  on(lifetime(), events::GAMEQUEUESCENE_EXIT, [this] { leave(); });
  // Removes the scene directly, without the loading dialog or the question to the lobby.
  on(lifetime(), events::DISMISS_GAME_TOOLTIPS_ACTION, [this] { Director::getInstance().removeScene(this); });
  NorvaAnalytics(24);
  return true;
}

void GameQueueScene::onEnter() {
  NorvaScene::onEnter();
  CheckSpotAd("enqueue");
  StopQueueTipService();
}

static void tellThatTheWaitGoesOn(const DiriziDara::NlsRunningGames& games) {
  if (!NLSRunningGames_GameQueuing(&games)) return;
  PopToast(tr("game_queue_mini_tips"));
  showQueueTip(*firstQueue(games.queueInfo));
}

void GameQueueScene::leave() {
  // The exit event can come again while the loading dialog is up; the second one must not close
  // twice.
  if (std::exchange(leaving_, true)) return;
  // Must precede afterWatching(), which would otherwise wait for a preview that nobody has told to
  // stop.
  emit(events::GAMEQUEUEOBSERVE_EXIT);
  const auto close = [this] {
    Director::getInstance().removeScene(this);
    NLS::getInstance()->WhetherAtQueue(tellThatTheWaitGoesOn);
  };
  if (screens::runningSession()) return close();  // what a screen below watches doesn't stop for this one
  LoadingDialog::create(this)->setBackgroundType(Dialog::BACKGROUND_SHADE)->show();
  // The scene may be removed by the other event during the wait, and close would then use a dead
  // pointer.
  afterWatching(whileAlive(this, close));
}
