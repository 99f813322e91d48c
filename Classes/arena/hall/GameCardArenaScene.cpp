/*
 * Runs the screen of an arena that is fought with a team. Each entry to the scene asks for the
 * record, whose arrival fills teams_ and sets the red points. The fight button works from those
 * teams: it opens team building or lets the user pick one, and hands the chosen team as text to
 * the join node.
 */
#include "arena/hall/GameCardArenaScene.h"

#include "arena/Teams.h"
#include "core/Analytics.h"
#include "core/entries/Ninja.h"
#include "core/text/NorvaLanguage.h"
#include "core/user/UserProfile.h"
#include "ui/Build.h"
#include "ui/controls/GameDetailMaskBtn.h"
#include "ui/dialog/Dialog.h"
#include "ui/focus/FocusManager.h"

namespace {

GameDetailMaskBtn* addMarkedButton(Node* parent, const std::string& title, Point place, OnClick onClick) {
  auto* button = add(parent, GameDetailMaskBtn::create(), {place.x, place.y});
  button->setTitleText(title);
  button->addClickEventListener(onClick);
  return button;
}

}  // namespace

GameCardArenaScene::GameCardArenaScene(int game, int arena)
    : ArenaHallScene(gameOf(game, arena, 1), {.hall = 1,
                                              .bannerY = 354,
                                              .join = {.vipEvent = "BuyVipWithGameCardArenaScene",
                                                       .svipEvent = "BuySvipWithGameCardArenaScene"}}) {}

bool GameCardArenaScene::init() {
  if (!ArenaHallScene::init()) return false;
  // A reference into the join node's own entity, not a copy. The handlers below keep it, so they
  // see what take() assigns later, and join_ has to live as long as the buttons.
  const ptc::gameentity& game = join_->game();
  title_->setString(tr("ninja_card_arena_scene_title"));
  Button* fight = addButton(this, plainButton, tr("ninja_startgame_btn_title"), {58, 221, anchor::bottomLeft},
                            [this] { FightBtnClick(); });
  addButton(this, plainButton, tr("ninja_car_team_btn_title"), {58, 121, anchor::bottomLeft},
            [&game] { screens::openNinjaTeamBuilding(game, lastTeam); });
  myNinjas_ = addMarkedButton(this, tr("ninja_car_myninja_btn_title"), {455, 221},
                              [&game] { screens::openMyNinjas(game.get_game_id(), game.get_fight_game_id()); });
  addRulesButton({455, 121});
  store_ = addMarkedButton(this, tr("to_ninja_store_btn_title"), {847, 221},
                           [&game] { screens::openNinjaStore(game.get_game_id()); });
  addRegionButton({847, 121});
  FocusManager::ChangeFocus(fight);
  NorvaAnalytics(110);
  return true;
}

void GameCardArenaScene::onEnter() {
  ArenaHallScene::onEnter();
  getData();  // teams and red points change on the screens above
}

void GameCardArenaScene::recordArrived(const Record& record) {
  teams_ = record.get_setting();
  store_->showRedPoint(record.get_reddot_market() == 1);
  myNinjas_->showRedPoint(record.get_reddot_ninja() == 1);
  UserProfile::setSelectedNinja(hasAnyTeam(*teams_));
}

void GameCardArenaScene::FightBtnClick() {
  // Without a record there are no teams to judge, so this press only asks for it; the user has to
  // press again.
  if (!teams_) return getData();
  const ptc::gameentity& game = join_->game();
  if (!hasAnyTeam(*teams_) && UserProfile::isFirestEnterSelectNinjaDialog())
    return screens::openNinjaTeamBuilding(game, lastTeam);
  NorvaAnalytics(117);
  screens::showNinjaTeams(this, *teams_, game, game.get_game_id(), [this](int choice, Dialog* dialog) {
    // A choice outside lastTeam to teamB leaves the dialog open. The others close it: a team that
    // gives a text starts the game, one that gives none leads to building that same team.
    if (choice < lastTeam || choice > teamB) return;
    if (const auto team = ninjaTeamText(*teams_, choice))
      join_->StartGame(*team);
    else
      screens::openNinjaTeamBuilding(join_->game(), choice);
    dialog->dismiss();
  });
}
