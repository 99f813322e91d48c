/*
 * Plays the celebration of a new star in steps that start one another: onEnter slides the old
 * stars aside, dropStar lets a large one shrink into the gap, and land puts a lasting star there.
 * The event sent by land then starts the light on all the stars together. falling_ and landed_
 * record how far this has come, because onEnter can run again after the screen was covered.
 */
#include "ninja/collection/LevelUpDialog.h"

#include "core/events/Ninja.h"
#include "core/text/NorvaLanguage.h"
#include "ui/Build.h"
#include "ui/focus/FocusManager.h"

using namespace action;

namespace {
constexpr Point parkedLight{-116.5, 213.5};
constexpr float starPitch = 156, middle = 517.5, rowY = 145;
}  // namespace

bool BigStarLayout::init() {
  if (!Layout::init()) return false;
  setContentSize(147, 139);
  addPicture(this, "ninja_star_big_icon.png", {73.5, 69.5});
  Sprite* stencil = add(nullptr, Sprite::create("ninja_star_big_icon_mask.png"), {0, 0, anchor::center});
  light_ = addPicture(add(this, ClippingNode::create(stencil), {73.5, 69.5}), "ninja_star_light.png",
                      {parkedLight.x, parkedLight.y, anchor::center, {233, 149}});
  on(this, events::light_start_action, [this] {
    LightStar();
    schedule(
        "light", [this](float) { LightStar(); }, 1.8f);
  });
  return true;
}

void BigStarLayout::LightStar() {
  // The timer comes round after 1.8 seconds but a sweep takes 2, so the last one is still moving.
  // By then the light is 90% of the way, below the star, and its jump back isn't seen.
  light_->stopAllActions();
  light_->setPosition(parkedLight);
  light_->runAction(moveTo(2, {221.5, -233}));
}

bool LevelUpDialog::init() {
  if (!Dialog::init()) return false;
  setBackgroundType(BACKGROUND_SHADE)->setDismissOnControllerKey(BUTTON_B);
  Layout* content = addLayout(nullptr, {0, 0, {}, {1035, 562}});
  ground_ = addPicture(content, "image/ninja_level_up_dialog_star_layout_bk.png", {0, 272, anchor::bottomLeft});
  row_ = addLayout(ground_, {middle, rowY, anchor::center, {starPitch * stars_, 139}});
  // A star is 147 wide in a pitch of 156, which leaves 4.5 on either side.
  for (int i = 0; i < stars_; ++i) add(row_, BigStarLayout::create(), {starPitch * i + 4.5f, 0, anchor::bottomLeft});
  Button* sure = addButton(content, plainButton, tr("common_sure"), {middle, 2, anchor::bottom}, [this] { dismiss(); });
  setContentNode(content);
  FocusManager::ChangeFocus(sure);
  return true;
}

void LevelUpDialog::onEnter() {
  Dialog::onEnter();
  if (landed_) return;
  if (falling_) return land();  // the screen was covered meanwhile, which ended the fall
  // The target is absolute, so a slide that is started again ends in the same place.
  row_->runAction(sequence({moveTo(0.2f, {middle - starPitch / 2, rowY}), call([this] { dropStar(); })}));
}

// Next to the row once that has moved half a pitch left. With two old stars the centres are then
// 361.5 and 517.5, and the new one goes to 517.5 + 78 * 2 = 673.5.
Place LevelUpDialog::newStarPlace() const {
  return {middle + starPitch / 2 * stars_, rowY, anchor::center};
}

void LevelUpDialog::dropStar() {
  falling_ = addPicture(ground_, "ninja_star_big_icon.png", newStarPlace());
  // Scaled by 0.3 this comes to 147 by 139, the size of the star that replaces it.
  falling_->setContentSize(490, 463.33f);
  falling_->setOpacity(0);
  falling_->runAction(sequence({together({scaleTo(0.2f, 0.3f), fadeIn(0.2f)}), call([this] { land(); })}));
}

void LevelUpDialog::land() {
  landed_ = true;
  getContentNode()->runAction(sequence({moveBy(0.1f, {0, -15}), moveBy(0.1f, {0, 10})}));
  Particles::Style burst = Particles::explosion(1000, {600, 200});
  burst.startRadius = {60, 0};
  burst.endRadius = {160, 5};
  add(ground_, Particles::create("image/ninja_ghost_icon.png", burst), newStarPlace());
  falling_->setVisible(false);
  add(ground_, BigStarLayout::create(), newStarPlace());
  // Comes last, as the new star has to be listening already to shine in step with the others.
  emit(events::light_start_action);
}
