/*
 * Opens a comment according to whose it is, and lays out its figures from right to left. Each
 * piece is placed by the left edge of the one to its right, so a text must be set before its
 * neighbour is moved.
 */
#include "social/comments/Comments.h"

#include "core/entries/Catalog.h"
#include "core/entries/Social.h"
#include "core/text/Figures.h"
#include "core/user/MyUser.h"
#include "ui/Build.h"

void openComment(const ptc::CommentEntity& comment, int game) {
  if (comment.get_account_id() == MyUser::getAccountID())
    screens::writeComment(game);
  else
    screens::showComment(comment, game);
}

bool CommentFigures::init() {
  const Place right{0, 0, anchor::right};
  likes_ = addText(this, "", 26, right, colors::grey);
  likeIcon_ = addPicture(this, "gamevideocenter_support_icon.png", right);
  playTime_ = addText(this, "", 26, right, colors::grey);
  playTimeIcon_ = addPicture(this, "game_comment_list_date_icon.png", right);
  return Node::init();
}

void CommentFigures::show(const ptc::CommentEntity& comment, float width) {
  likes_->setString(std::to_string(countOf(comment.get_laud_num())));
  playTime_->setString(comment.get_game_time());
  likeIcon_->setPositionX(likes_->getBoundingBox().x - 7);
  const float right = likeIcon_->getBoundingBox().x - 20;
  // `right` is negative, as all lies left of the origin. With a width of 280, `right` at -80 and
  // an icon 26 wide, 280 - 80 - 26 - 7 leaves 167 for the play time. The floor of 1 keeps the
  // width positive behind a very long like count.
  playTime_->setOneLine(std::max(1.f, width + right - playTimeIcon_->getContentSize().width - 7));
  playTime_->setPositionX(right);
  playTimeIcon_->setPositionX(playTime_->getBoundingBox().x - 7);
}
