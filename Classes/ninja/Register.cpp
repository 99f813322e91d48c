/*
 * Fills the function slots of screens with lambdas that open the ninja scenes and the team dialog,
 * so callers needn't know those classes.
 */
#include "ninja/Register.h"

#include "core/NumberedActions.h"
#include "core/entries/Ninja.h"
#include "ninja/collection/MyNinjaScene.h"
#include "ninja/store/Register.h"
#include "ninja/teams/NinjaSelectRoleScene.h"
#include "ninja/teams/NinjaTeamDialog.h"

void registerNinja() {
  registerNinjaStore();
  screens::openMyNinjas = [](int game, int arena) { openScreen<MyNinjaScene>(game, arena); };
  screens::openNinjaTeamBuilding = [](const ptc::gameentity& game, int team) {
    // The cast checks nothing, so callers must pass a value of TEAM_TYPE.
    openScreen<NinjaSelectRoleScene>(game, static_cast<NinjaSelectRoleScene::TEAM_TYPE>(team));
  };
  screens::showNinjaTeams = [](Node* parent, ptc::NinjaTeamConfig& teams, const ptc::gameentity& game, int gameId,
                               std::function<void(int, Dialog*)> onChoice) {
    auto* dialog = make<NinjaTeamDialog>(parent, &teams, game, false, gameId);
    // The choice comes with the dialog itself, so that the caller can decide what becomes of it.
    dialog->setCallback([dialog, onChoice = std::move(onChoice)](int team) { onChoice(team, dialog); });
    dialog->show();
  };
}
