/*
 * Builds a player's avatar from three layers: a remote picture clipped by a round mask, the
 * membership's ring and the title's picture. init() creates them once, and show() then only
 * exchanges what they display, so it can be called again for another player.
 */
#include "ui/player/Avatar.h"

#include "core/user/MyUser.h"
#include "ui/Build.h"

namespace {

/// Not touched and not focused: what lies below is.
AnyImageView* addRemotePicture(Node* parent, float size, Point center, bool resized) {
  AnyImageView* picture =
      add(parent, AnyImageView::create(resized), {center.x, center.y, anchor::center, {size, size}});
  picture->setFocusEnabled(false);
  picture->setTouchEnabled(false);
  return picture;
}

}  // namespace

AnyImageView* addRoundPicture(Node* parent, float diameter, Point center) {
  Sprite* mask = Sprite::create("round_clip_mask.png");
  mask->setAnchorPoint(anchor::center);
  mask->setContentSize(diameter, diameter);
  // The clipping node carries the position; the mask and the picture are both centred on its
  // origin and so stay aligned.
  AnyImageView* picture =
      addRemotePicture(add(parent, ClippingNode::create(mask), {center.x, center.y}), diameter, {}, true);
  picture->setSmall();
  picture->loadTexture("user_default_avatar.png");
  return picture;
}

bool Avatar::init() {
  if (!Layout::init()) return false;
  setContentSize(Size{diameter_, diameter_});
  const Point center{diameter_ / 2, diameter_ / 2};
  // For a diameter of 80 the circle is 85.6 across, 2.8 more than the box on each side.
  picture_ = addRoundPicture(this, 1.07f * diameter_, center);
  // Covers the picture's edge, which isn't smooth.
  frame_ = addPicture(this, headFrameOf(Membership::none), {center.x, center.y, anchor::center, getContentSize()});
  // Added last, to lie over the picture and the ring.
  title_ = addRemotePicture(this, titleSize_, center, false);
  return true;
}

void Avatar::show(Membership membership, const std::string& avatarUrl, const std::string& titleUrl) {
  frame_->loadTexture(headFrameOf(membership));
  picture_->reuse("user_default_avatar.png", avatarUrl);
  title_->reuse("", titleUrl);
}

void Avatar::showOwn() {
  show(ownMembership(), MyUser::getAvatar(), MyUser::getTitleImg());
}
