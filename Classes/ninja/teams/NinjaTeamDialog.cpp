/*
 * Shows the user's kept teams as tiles and reports the number of the one pressed. For saving it
 * offers A and B; for fighting it adds the last team and buttons to build a new team, take a
 * special ninja or change playground and substitute. All of it works on the caller's configuration
 * through a pointer, so a choice made in the dialog that MoreOption opens reaches the caller too.
 */
#include "ninja/teams/NinjaTeamDialog.h"

#include "arena/Teams.h"
#include "core/Analytics.h"
#include "core/Global.h"
#include "core/NumberedActions.h"
#include "core/text/NorvaLanguage.h"
#include "core/user/UserProfile.h"
#include "ninja/cards/NinjaPortrait.h"
#include "ninja/cards/NinjaScreen.h"
#include "ninja/teams/NinjaArenaSelectPlaygroudSubstituteDialog.h"
#include "ninja/teams/NinjaSelectRoleScene.h"
#include "ninja/teams/SelectSpecialNinjaScene.h"
#include "protocol/WebProtocol7.h"
#include "ui/ServerRequest.h"
#include "ui/focus/FocusManager.h"

bool NinjaTeamDialogItem::init() {
  if (!Tile::init()) return false;
  setContentSize(340, 348);
  setLook(risingRow(this, {170, 174}, {305, 210}));
  addText(this, tr("ninja_cutom_team_lab"), 30, {170, 314, anchor::bottom});
  addText(this, label_, 30, {170, 0, anchor::bottom});

  const auto& helpers = team_.get_teammate();
  // An empty team shows two helper places, like a full one. A single helper sits level with the
  // lead at 174; two sit 47.5 above and below it.
  const bool hasTwo = isEmpty() || helpers.size() >= 2;
  auto* lead = add(this, NinjaPortrait::create(180), {123, 174});
  std::vector places{add(this, NinjaPortrait::create(85, 20), {265, hasTwo ? 221.5f : 174})};
  if (hasTwo) places.push_back(add(this, NinjaPortrait::create(85, 20), {265, 126.5}));

  // The lead's star level is used for the helpers as well.
  const int level = team_.get_lead().get_star_level();
  isEmpty() ? lead->showEmpty("ninja_add_icon.png") : lead->show(team_.get_lead().get_skin(), level);
  for (size_t i = 0; i < places.size(); ++i)
    if (!isEmpty() && i < helpers.size())
      places[i]->showHelper(helpers[i], level);
    else
      places[i]->showEmpty(isEmpty() ? "ninja_add_icon.png" : "image/ninja_helper_200_bk.png");
  return true;
}

bool NinjaTeamDialog::init() {
  if (!Dialog::init()) return false;
  panel_ =
      addNinjaPanel(this, tr(forSaving_ ? "ninja_setdefault_team_dialog_title" : "ninja_select_team_dialog_title"));
  // Worked out anew at each opening, from the teams that the configuration holds now.
  UserProfile::setSelectedNinja(hasAnyTeam(*config_));
  forSaving_ ? buildForSaving() : buildForFighting();
  return true;
}

// The number goes to the callback unchanged; 1 and 2 match TEAM_A and TEAM_B of
// NinjaSelectRoleScene.
NinjaTeamDialogItem* NinjaTeamDialog::addTeam(int number, const ptc::NinjaTeamEntity& team, const char* label,
                                              float x) {
  auto* tile = add(panel_, NinjaTeamDialogItem::create(team, tr(label)), {x, 421, anchor::center});
  tile->addClickEventListener([this, number](Widget*) {
    const RefPtr<Dialog> self(this);  // the function may dismiss it
    if (number == 0) NorvaAnalytics(118, "lasttime");
    if (onChoice_) onChoice_(number);
  });
  return tile;
}

// The tiles are 340 wide and their centres 340 apart, so they stand side by side about the panel's
// middle.
void NinjaTeamDialog::buildForSaving() {
  FocusManager::ChangeFocus(addTeam(1, config_->get_a_team(), "ninja_team_a_lab", 404.5));
  addTeam(2, config_->get_b_team(), "ninja_team_b_lab", 744.5);
  addButton(panel_, plainButton, tr("common_cancel"), {ninjaPanelMiddle, 86, anchor::bottom}, [this] { dismiss(); });
}

// Each button shares its x with the tile above it, so a move of one needs a move of the other.
void NinjaTeamDialog::buildForFighting() {
  const std::array tiles{addTeam(0, config_->get_last_team(), "ninja_useteam_lab", 234.5),
                         addTeam(1, config_->get_a_team(), "ninja_team_a_lab", 574.5),
                         addTeam(2, config_->get_b_team(), "ninja_team_b_lab", 914.5)};
  addButton(panel_, plainButton, tr("ninja_moresetting_btn_title"), {234.5, 86, anchor::bottom}, [this] {
    NorvaAnalytics(118, "more");
    MoreOption();
  });
  Widget* rebuild =
      addButton(panel_, plainButton, tr("ninja_reconfig_team_btn_title"), {574.5, 86, anchor::bottom}, [this] {
        NorvaAnalytics(118, "reset");
        // Without a slot, so the start there does not offer to keep the team. The screen is opened
        // before dismiss, while game_ is surely still there.
        openScreen<NinjaSelectRoleScene>(game_);
        dismiss();
      });
  addButton(panel_, plainButton, tr("specialninja_scene_title"), {914.5, 86, anchor::bottom}, [this] {
    openScreen<SelectSpecialNinjaScene>(game_, *config_);
    dismiss();
  });
  // Takes the first filled tile in the order last, A, B. With no last team but a team A, the focus
  // goes to A; with none at all, to the button that builds one.
  const auto filled = std::ranges::find_if_not(tiles, &NinjaTeamDialogItem::isEmpty);
  FocusManager::ChangeFocus(filled == tiles.end() ? rebuild : *filled);
}

// Asks the service first, so the dialog opens with fresh lists and the choice that is stored
// there.
void NinjaTeamDialog::MoreOption() {
  askServer(this, ninjaAction(gameId_, Global::WEB_A_SELECT_NINJA), ptc::getSelectNinjaList(),
            [this](const ptc::getSelectNinjaList::response& reply) {
              // The next dialog works through pointers to these members, so they are filled before
              // it is made and must outlast it.
              playgrounds_ = reply.get_info().get_bg();
              substitutes_ = reply.get_info().get_sub();
              // Another device may have chosen others; the teams stay those that show.
              const ptc::NinjaTeamConfig& setting = reply.get_info().get_setting();
              // Each id is copied together with its index, so that the two keep describing the
              // same item.
              config_->set_bg_id(setting.get_bg_id());
              config_->set_bg_g_index(setting.get_bg_g_index());
              config_->set_sub_id(setting.get_sub_id());
              config_->set_sub_g_index(setting.get_sub_g_index());
              make<NinjaArenaSelectPlaygroudSubstituteDialog>(parentNode(), &playgrounds_, &substitutes_, config_,
                                                              game_.get_game_id())
                  ->ownedBy(this)
                  ->show();
            });
}
