/*
 * Shows the head of a seat's player, or an invitation if user_ isn't valid, with an arrow below it
 * while the layout is pressed.
 */
#include "stream/GameUserHeaderImage.h"

#include "ui/Build.h"
#include "ui/player/Avatar.h"

Node* addUserHead(Node* parent, const GameUser& user, Point center) {
  Avatar* head = add(parent, Avatar::create(GameUserHeaderImage::diameter, 78), {center.x, center.y, anchor::center});
  // Account 0 passes Valid(), but gets neither avatar nor membership here, just the title's
  // picture.
  if (user.accountId > 0)
    head->show(membershipInLobby(user.vipLevel, user.svipLevel), user.avatar, user.titleImage);
  else
    head->show(Membership::none, "", user.titleImage);
  return head;
}

bool GameUserHeaderImage::init() {
  if (!Layout::init()) return false;
  constexpr float middle = diameter / 2;
  setContentSize({diameter, diameter});
  setTouchEnabled(true);
  setFocusEnabled(true);
  arrow_ = addPicture(this, "game_head_arrow.png", {middle, -25});
  arrow_->setVisible(false);
  if (user_.Valid())
    addUserHead(this, user_, {middle, middle});
  else
    addPicture(this, "image/game_player_info_invite_icon.png", {middle, middle});
  return true;
}

void GameUserHeaderImage::onPressStateChangedToNormal() {
  // arrow_ is null until init() has added it, so both handlers check it.
  if (arrow_) arrow_->setVisible(false);
}

void GameUserHeaderImage::onPressStateChangedToPressed() {
  if (arrow_) arrow_->setVisible(true);
}
