/*
 * Lets the user build a team, then fight with it or keep it as team A or B. init sets up the
 * screen and asks the service for the ninjas, the two lists and the configuration. slot_ holds the
 * place that the start offers to fill; starting or pressing the set-default button clears it, so
 * the offer is not repeated. Both ways of keeping a team go through SaveTeamInfo, whose owner
 * decides how long the request lives.
 */
#include "ninja/teams/NinjaSelectRoleScene.h"

#include "Android/Toast.h"
#include "arena/join/ArenaJoin.h"
#include "core/Analytics.h"
#include "core/Global.h"
#include "core/NumberedActions.h"
#include "core/entries/Input.h"
#include "core/text/Encoding.h"
#include "core/text/NorvaLanguage.h"
#include "ninja/cards/NinjaListItemLayout.h"
#include "ninja/teams/NinjaArenaSelectPlaygroudSubstituteDialog.h"
#include "ninja/teams/NinjaTeamDialog.h"
#include "ninja/teams/SelectSpecialNinjaScene.h"
#include "protocol/WebProtocol7.h"
#include "ui/ServerRequest.h"
#include "ui/controls/GameDetailMaskBtn.h"
#include "ui/dialog/DialogMessage.h"
#include "ui/focus/PressRules.h"

// Whatever is not TEAM_B counts as team A, even TEAM_NONE, so callers must have a real slot in
// hand.
static const char* teamName(int slot) {
  return slot == NinjaSelectRoleScene::TEAM_B ? "b_team" : "a_team";
}

bool NinjaSelectRoleScene::init() {
  if (!build(tr("ninja_team_scene_title"), 199, false)) return false;
  addLockable(tr("ninja_changesubstitute_btn_title"), {1172, 94}, [this] {
    make<NinjaArenaSelectPlaygroudSubstituteDialog>(this, &playgrounds_, &substitutes_, &config_, gameId())->show();
  });
  setDefault_ = addLockable(tr("ninja_setdefault_btn_title"), {1529, 94}, [this] {
    slot_ = TEAM_NONE;
    getNinjaTeamConfig();
  });
  // Uses setDefault_, so it has to follow the button's creation.
  lockButtons();
  getNinJaList();
  return true;
}

// The set-default button keeps its lock until the team has two members, the fewest that can fight.
void NinjaSelectRoleScene::lockButtons() {
  TeamBuildingScene::lockButtons();
  setDefault_->showLockIcon(!team_.canFight());
}

void NinjaSelectRoleScene::fillExtraCard(NinjaListItemLayout* card) {
  card->setNinjaLocalPic("image/selectninja_to_specia_ninja_scene_btn_icon.png");
  // config_ is read at the press, so the next screen gets what the service has sent by then.
  card->addClickEventListener([this](Widget*) { openScreen<SelectSpecialNinjaScene>(join_->game(), config_); });
}

void NinjaSelectRoleScene::getNinJaList() {
  askServer(
      this, ninjaAction(gameId(), Global::WEB_A_SELECT_NINJA), ptc::getSelectNinjaList(),
      [this](const ptc::getSelectNinjaList::response& reply) {
        playgrounds_ = reply.get_info().get_bg();
        substitutes_ = reply.get_info().get_sub();
        config_ = reply.get_info().get_setting();
        showNinjas(reply.get_info().get_ninjas());
      },
      FAILURE_ON_PAGE);
}

void NinjaSelectRoleScene::startClicked() {
  // Copied, because start clears slot_ while the save still needs the value.
  const int slot = slot_;
  const auto start = [this] {
    slot_ = TEAM_NONE;
    StartGame(NinjaTeam::noToken);
  };
  if (slot == TEAM_NONE) return start();
  const auto saveAndStart = [=, this] {
    if (screens::refusesPress()) return;                                   // it would start, and the team be lost
    // Goes before start and does not hold it up: the fight begins whether or not the save
    // succeeds.
    SaveTeamInfo(slot, Director::getInstance().getRunningScene(), [] {});  // this screen goes before the answer comes
    start();
  };
  // Both answers start the fight; they differ only in whether the team is kept first.
  askUser(this, sf(tr("ninja_startgame_set_team_tips"), slot == TEAM_A ? "A" : "B", slot),
          {{tr("common_cancel"), start}, {tr("common_sure"), saveAndStart, true}});
}

void NinjaSelectRoleScene::getNinjaTeamConfig() {
  askServer(this, ninjaAction(gameId(), Global::WEB_A_SELECT_NINJA), ptc::getSelectNinjaList(),
            [this](const ptc::getSelectNinjaList::response& reply) {
              config_ = reply.get_info().get_setting();
              // Tested when the answer is here, as the team may have lost a member while the
              // request was under way.
              if (!team_.canFight()) return;
              auto* dialog = make<NinjaTeamDialog>(this, &config_, game_, true, gameId());
              dialog->setCallback([this, dialog](int slot) {
                NorvaAnalytics(118, teamName(slot));
                // The dialog owns this request, so the callback cannot run with a dialog that is
                // gone.
                SaveTeamInfo(slot, dialog, [this, dialog] {
                  leave();
                  dialog->dismiss();
                });
              });
              dialog->show();
              noteUnaskedOffer();  // one press replaces a team
            });
}

// When the press is refused, nothing is sent and onSaved does not run. It runs only after the
// service has accepted the team.
void NinjaSelectRoleScene::SaveTeamInfo(int slot, Node* owner, std::function<void()> onSaved) {
  if (screens::refusesPress()) return;
  ptc::SaveNinjaTeam request;
  request.set_team(teamName(slot));
  request.set_content(UrlEncode(getTeamJson()));
  askServer(owner, ninjaAction(gameId(), Global::WEB_A_SAVE_TEAM), request,
            [onSaved = std::move(onSaved)](const ptc::SaveNinjaTeam::response&) {
              PopToast(tr("ninja_save_config_success_tips"));
              NorvaAnalytics(133);
              onSaved();
            });
}
