/*
 * Measures how long the player has pressed nothing and warns them after 300 seconds. Key and
 * gamepad events restart idleTimer_, and a clock node calls check once a second. Closing the
 * warning emits an event that this class also listens to, which starts the count anew.
 */
#include "ingame/overlays/NoOperatorTips.h"

#include "core/Global.h"
#include "ingame/InGame.h"
#include "ui/Listen.h"

bool NoOperatorTips::init() {
  if (!Layout::init()) return false;
  setContentSize(Director::designSize);
  auto* keys = KeyListener::create();
  keys->onKeyPressed = keys->onKeyReleased = [this](int, Event&) { idleTimer_.restart(); };
  EventDispatcher::getInstance().addListener(keys, this);
  auto* pads = ControllerListener::create();
  pads->onKeyDown = pads->onKeyUp = [this](Controller*, int, Event&) { idleTimer_.restart(); };
  EventDispatcher::getInstance().addListener(pads, this);
  on(lifetime(), events::GAME_STANDARD_SEND_NULL_OPERATOR, [this] { idleTimer_.restart(); });
  // After a kick no warning comes until the stream is online again.
  on<I_GsNotify::kKicked>(lifetime(), [this] { paused_ = true; });
  on<I_GsNotify::kOnline>(lifetime(), [this] { paused_ = false; });
  // Not here: while another screen covers the game, its server hears nothing of the player, and counts on.
  const RefPtr<Node> clock = make<Node>();
  clock->schedule(
      "idle", [this](float) { check(); }, 1);
  Director::getInstance().getRunningScene()->addChild(clock.get());
  // The clock hangs in the scene, not below this node, and its callback uses this object, so it
  // has to go at the end of this lifetime.
  lifetime().atEnd([clock] { clock->removeFromParent(); });
  return true;
}

void NoOperatorTips::check() {
  // Whoever takes a seat then has the full 300 seconds, however long they watched before.
  if (!Global::isPlaying()) idleTimer_.restart();  // a watcher may take a seat
  if (!paused_ && !warningShown_ && Global::isPlaying() && idleTimer_.elapsed() > 300) warn();
}

void NoOperatorTips::warn() {
  // Set first, or the next check, a second later, would put another warning on top.
  warningShown_ = true;
  Dialog* warning = tellUser(urgently(this), tr("game_long_no_operator_tips"));
  warning->setDismissOnAnyKey()->setDismissOnTouchOutside(false);
  warning->setOnDismissListener([this](Dialog*) {
    warningShown_ = false;
    // Also restarts idleTimer_ through the listener in init; otherwise it could still be past 300
    // and the next check would warn again.
    emit(events::GAME_STANDARD_SEND_NULL_OPERATOR);
    return true;
  });
}
