/*
 * Keeps the last record of the account's games and turns it into at most one tooltip. Requests go
 * out when the layer enters, when the account's status changes and when none has gone out for a
 * while; the record comes back as a notification that replaces games_ and runs ProcessMain(). That
 * method picks one state by rank, playing before battle matching before queueing before watching,
 * and the current screen can suppress it.
 */
#include "lobby/status/AccountStatusLayer.h"

#include "core/entries/Arena.h"
#include "core/entries/Launch.h"
#include "core/events/Core.h"
#include "core/events/Launch.h"
#include "core/events/Lobby.h"
#include "core/text/NorvaLanguage.h"
#include "lobby/GameLookup.h"
#include "lobby/NLS.h"
#include "lobby/RunningGames.h"
#include "lobby/status/TooltipWidget.h"

using namespace DiriziDara;

bool AccountStatusLayer::init() {
  if (!Layout::init()) return false;
  setName("ACCOUNTSTATUSLAYER");
  setContentSize(Director::designSize);
  on<I_NlsNotify::kRunningGames>(this, [this](const NlsRunningGames& games) {
    games_ = games;
    ProcessMain();
  });
  on<I_NlsNotify::kAccountStatusChange>(this, [this] { ask(); });
  // No request is needed here: the record is the same, but another screen may call for another
  // tooltip.
  on(this, events::GLOBAL_SCENE_ONENTER, [this] { ProcessMain(); });
  on(this, events::ACCOUNTSTATUSLAYER_MOVEGAME_DIALOG, [this] { offerMove(); });
  on(this, events::ACCOUNTSTATUSLAYER_BATTLEMATCH_DIALOG, [this] {
    const auto& [queues, game] = std::tie(games_.queueInfo.arenaQueues, games_.queueInfo.gameInfo);
    if (queues.empty()) return;
    screens::showArenaWaitFor(queues.front().regionId, static_cast<int>(queues.size()), game.shortGameName);
  });
  on(this, events::DISMISS_GAME_TOOLTIPS_ACTION, [this] { showNothing(); });
  scheduleUpdate(5);
  return true;
}

void AccountStatusLayer::onEnter() {
  Layout::onEnter();
  ask();
}

void AccountStatusLayer::update(float) {
  // Each request restarts the timer, so this one only steps in when nothing else has asked for a
  // while.
  if (sinceRequest_.elapsed() <= 30) return;
  LOG(INFO) << "AccountStatusLayer RequestRunningGames With Timeout";
  ask();
}

void AccountStatusLayer::ask() {
  NLS::getInstance()->RequestRunningGame();
  sinceRequest_.restart();
}

void AccountStatusLayer::ProcessMain() {
  // A name still being looked up belongs to the former state and could otherwise overwrite the new
  // tooltip.
  lookup_.end();
  const ScreenKind screen = runningScreenKind();
  if (screen == ScreenKind::welcome) games_ = {};  // they are of the account that has signed out
  // A held game does not count as played, but a stopping one does.
  const bool plays = (isPlaying(games_) && !isHeld(games_.runningGame)) || NLSRunningGames_Stoping(&games_);
  const bool watches = NLSRunningGames_Obversing(&games_);
  // The game's screen shows the game itself, and the queue's screen the queue.
  if (screen == ScreenKind::game && (plays || !watches)) return showNothing();
  if (plays) return ProcessGame();

  // Watching while queued gives ObverseGameAndQueueTooltip on most screens, but GameQueueTooltip
  // on the game's screen, where the watched game can be seen anyway, and nothing on the queue's
  // screen.
  const bool tellsOfWatching = watches && screen != ScreenKind::game;
  if (NLSRunningGames_BattleMatching(&games_))
    ProcessBattleMatching(tellsOfWatching ? ObverseGameAndMatchTooltip : BattleMatchTooltip);
  else if (screen == ScreenKind::queue)
    showNothing();
  else if (NLSRunningGames_GameQueuing(&games_))
    ProcessGameQueue(tellsOfWatching ? ObverseGameAndQueueTooltip : GameQueueTooltip);
  else
    tellsOfWatching ? ProcessObverseGame() : showNothing();
}

void AccountStatusLayer::ProcessGame() {
  if (games_.runningGame.gameId < 1) return;
  if (games_.starting >= 1) return show(GameTooltip, tr("nls_game_starting"));
  if (games_.stopping >= 1) return show(GameTooltip, tr("nls_game_stoping"));
  showGame(GameTooltip, games_.runningGame.gameId);
}

void AccountStatusLayer::ProcessObverseGame() {
  if (games_.watchedGame.gameId >= 1) showGame(GameObverseTooltip, games_.watchedGame.gameId);
}

// The callback keeps a reference to kind, so pass only kinds that outlive the lookup. Without a
// reply a general text stands in for the name.
void AccountStatusLayer::showGame(const TooltipKind& kind, int game) {
  lookUpGame(lookup_, game, [this, &kind](const ptc::get_gameinfo::response* reply) {
    show(kind, reply ? reply->get_game().get_short_game_name() : tr("nls_move_game_gaming"));
  });
}

void AccountStatusLayer::ProcessBattleMatching(const TooltipKind& kind) {
  // Needs at least one queue for front(), which is why ProcessMain() asks
  // NLSRunningGames_BattleMatching() first.
  const auto& queues = games_.queueInfo.arenaQueues;
  show(kind, queues.front().regionName + (queues.size() > 1 ? tr("nls_move_game_match_region_more") : ""));
}

void AccountStatusLayer::ProcessGameQueue(const TooltipKind& kind) {
  const auto* queue = firstQueue(games_.queueInfo);
  show(kind, queue->regionName, queue->position);
}

void AccountStatusLayer::offerMove() const {
  // Nothing is offered while a game is starting or stopping, nor while the tagged dialog is
  // already on the scene, which would give a second one.
  if (games_.starting < 1 && games_.stopping < 1 &&
      !Director::getInstance().getRunningScene()->getChildByTag(moveGameDialogTag))
    screens::showRunningGame(games_);
}

void AccountStatusLayer::show(const TooltipKind& kind, const std::string& text, int position) {
  TooltipWidget* tooltip = tooltips_.GetTooltip(kind.NAME);
  if (!tooltip) {
    tooltips_.RemoveAllTooltip();
    tooltip = tooltips_.AddTooltip(TooltipWidget::create(kind));
  }
  tooltip->Reset(text, position);
}

void AccountStatusLayer::showNothing() {
  lookup_.end();
  tooltips_.RemoveAllTooltip();
}
