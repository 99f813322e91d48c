/*
 * Draws the team that it is given: the lead with picture, skills and stars, two places for
 * helpers, a progress bar with three steps, a hint, and a seal that flies in when the team is
 * full. init() creates the widgets once and show() refills them from the whole team, so the panel
 * keeps no copy of the team and a member taken back needs no special handling. Since showing a
 * full team restarts the flight, calling show() without a change has a visible effect.
 */
#include "ninja/teams/TeamPanel.h"

#include "core/text/NorvaLanguage.h"
#include "ninja/cards/NinjaPortrait.h"
#include "pay/NinjaPictures.h"
#include "ui/Build.h"
#include "ui/picture/AnyImageView.h"

namespace {
constexpr Point sealStart{1665, 778}, sealEnd{1745, 628};
constexpr float sealScale = 0.3f;
}  // namespace

bool TeamPanel::init() {
  const Place portrait{1175, 413, anchor::bottomLeft, {300, 440}};
  hint_ = addText(this, "", 36, {1501, 877, anchor::bottom});
  ground_ = add(this, ImageView::create(), portrait);
  lead_ = addLayout(this, {});
  picture_ = add(lead_, AnyImageView::create(), portrait);
  ImageView* plate = addPicture(lead_, "my_ninja_ninjanamebk.png", {1488, 800, anchor::bottomLeft});
  name_ = addText(plate, "", 30, {32, 8, anchor::bottomLeft})->setOneLine(250);
  addText(lead_, tr("my_ninja_ultra_skill_lab"), 26, {1523, 781, anchor::topLeft});
  ultraSkill_ = addText(lead_, "", 26, {1523, 733, anchor::topLeft})->setOneLine(370);
  addText(lead_, tr("my_ninja_skill_lab"), 26, {1523, 658, anchor::topLeft});
  skill_ = addText(lead_, "", 26, {1523, 610, anchor::topLeft})->setOneLine(370);
  stars_ = addLayout(lead_, {1170, 405});

  addNineSlice(this, "select_ninja_progressnormal.png", {1502.5, 360, anchor::center, {655, 8}});
  bar_ = add(this, ProgressSprite::create(Sprite::create("select_ninja_controlslider_current_bk.png")),
             {1502.5, 360, anchor::center});
  steps_ = {add(this, ImageView::create(), {1303, 360}), add(this, ImageView::create(), {1567, 360}),
            add(this, ImageView::create(), {1743, 360})};
  helpers_ = {add(this, NinjaPortrait::create(130, 30), {1588, 478}),
              add(this, NinjaPortrait::create(130, 30), {1765, 478})};
  seal_ = addPicture(this, "select_ninja_done_anim_icon.png", {0, 0, anchor::center, {466.67f, 466.67f}});
  // Puts the panel into its empty state. It must come after all the widgets exist, as show()
  // writes to them.
  show({});
  return Node::init();
}

void TeamPanel::onEnter() {
  Node::onEnter();
  // Another screen may have cut its flight short.
  seal_->setPosition(sealEnd);
  seal_->setScale(sealScale);
}

void TeamPanel::show(const NinjaTeam& team) {
  const std::vector<Ninja>& members = team.members();
  // Hides the name, picture, skills and stars together, as they are children of lead_. They keep
  // the last lead's values, unseen, until ShowNinjaInfo() overwrites them.
  lead_->setVisible(!members.empty());
  if (members.empty())
    ground_->loadTexture("image/ninja_placehold.png");
  else
    ShowNinjaInfo(members.front());
  // Member 0 is the lead, so helper place i shows member i + 1. With two members, place 0 shows
  // member 1 and place 1 falls back to the placeholder.
  for (size_t i = 0; i < helpers_.size(); ++i)
    if (i + 1 < members.size())
      helpers_[i]->showHelper(members[i + 1], members.front().get_star_level());
    else
      helpers_[i]->showEmpty("image/ninja_placehold_200.png");
  setProgress(team.size());

  // Ends a flight still under way; otherwise it would go on moving the seal after an undo, or run
  // against the new one.
  seal_->stopAllActions();
  seal_->setVisible(team.isFull());
  if (!team.isFull()) return;
  seal_->setPosition(sealStart);
  // The seal rests small after its last flight, so size and place are both reset before it shrinks
  // and moves again.
  seal_->setScale(1);
  seal_->runAction(action::together({action::moveTo(0.35f, sealEnd), action::scaleTo(0.35f, sealScale)}));
}

void TeamPanel::ShowNinjaInfo(const Ninja& lead) {
  const NinjaSkin& skin = lead.get_skin();
  ground_->loadTexture(largeTierPicture(lead.get_star_level()));
  picture_->reuse("", skin.get_pic());
  name_->setString(skin.get_name());
  ultraSkill_->setString(skin.get_ultra_skill());
  skill_->setString(skin.get_skill());
  // The stars are added anew for each lead; without this they would pile up on those of the one
  // before.
  stars_->removeAllChildren();
  addNinjaStars(stars_, "ninja_star_icon.png", lead.get_star_level(), {0, 0, anchor::bottomLeft}, {0, 37});
}

void TeamPanel::setProgress(int members) {
  // Indexed by the number of members, so it must stay within 0 to 3. Two members give 76 percent
  // and light the first two steps. The uneven values go with the uneven spacing of the step icons.
  constexpr float percents[] = {0, 33, 76, 100};
  bar_->setPercentage(percents[members]);
  for (int i = 0; i < std::ssize(steps_); ++i)
    steps_[i]->loadTexture(i < members ? "ninja_select_step_select_icon.png" : "ninja_select_step_normal_icon.png");
  hint_->setString(tr(members == 0   ? "ninja_selectmainrole_tips"
                      : members == 1 ? "ninaj_selenctninja_selecthelper_tips"
                                     : "ninja_cutom_team_lab"));
}
