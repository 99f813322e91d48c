/*
 * Draws a ninja's face on the ground of a tier; show and showHelper both pass through showEmpty
 * first, so no face or badge of an earlier call stays behind.
 */
#include "ninja/cards/NinjaPortrait.h"

#include "pay/NinjaPictures.h"
#include "ui/Build.h"
#include "ui/picture/AnyImageView.h"

bool NinjaPortrait::init() {
  if (!ImageView::init()) return false;
  setContentSize(side_, side_);
  face_ = add(nullptr, addNinjaPart(this, "", Rect{50, 14, 200, 200}), {2, 2, {}, {side_ - 4, side_ - 4}});
  badge_ = add(this, ImageView::create(), {side_ - 2, side_ - 2, anchor::topRight, {badgeSide_, badgeSide_}});
  return true;
}

void NinjaPortrait::SetAvatarBk(int tier) {
  showEmpty(smallTierPicture(tier));
}

void NinjaPortrait::show(const NinjaSkin& skin, int tier) {
  SetAvatarBk(tier);
  face_->setImageURL(skin.get_pic());
}

void NinjaPortrait::showHelper(const Ninja& helper, int tier) {
  // Has to come before the badge is loaded, since show ends up in showEmpty, which takes the badge
  // away.
  show(helper.get_skin(), tier);
  badge_->loadTexture(GetNinjaMateTypePic(helper.get_AttackType()));
}

void NinjaPortrait::showEmpty(const std::string& picture) {
  loadTexture(picture);
  face_->reuse("", "");
  badge_->setSpriteFrame(nullptr);
}
