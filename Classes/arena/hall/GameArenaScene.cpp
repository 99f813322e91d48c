/*
 * Builds the screen of an arena that needs no team: start, regions and rules buttons on the hall's
 * base, with the join node doing the work behind start. The title is set at once and again when
 * the record arrives.
 */
#include "arena/hall/GameArenaScene.h"

#include "core/Analytics.h"
#include "core/text/NorvaLanguage.h"
#include "ui/Build.h"
#include "ui/focus/FocusManager.h"

GameArenaScene::GameArenaScene(const ptc::gameentity& game)
    : ArenaHallScene(game, {.hall = -1, .bannerY = 282, .join = {.reportsRegionChoice = true}}),
      ScreenOfKind(ScreenKind::arena) {}

bool GameArenaScene::init() {
  if (!ArenaHallScene::init()) return false;
  title_->setString(join_->game().get_game_name());
  Button* start = addButton(this, plainButton, tr("arena_start_btn_title"), {58, 143, anchor::bottomLeft},
                            [this] { join_->StartGame(); });
  addRegionButton({358, 143});
  addRulesButton({658, 143});
  getData();
  FocusManager::ChangeFocus(start);
  NorvaAnalytics(21);
  return true;
}

// Reads from the join node again, because take() replaces its whole entity, name included.
void GameArenaScene::recordArrived(const Record&) {
  title_->setString(join_->game().get_game_name());
}
