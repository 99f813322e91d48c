#include "catalog/detail/comments/GameDetailCommentItem.h"

#include "core/NodeTools.h"
#include "core/text/Dates.h"
#include "core/text/Texts.h"
#include "core/threads/Timing.h"
#include "ui/Build.h"
#include "ui/player/Avatar.h"
#include "ui/player/NameRow.h"

bool GameDetailCommentItem::init() {
  if (!Tile::init()) return false;
  constexpr float line = 165;
  setContentSize(620, 240);
  addNineSlice(this, "diaphaneity_90.png", {2, 2, anchor::bottomLeft, {616, 236}});
  Node* frame = addNineSlice(this, "gamedetail_new_btn_press.png", {0, 0, anchor::bottomLeft, getContentSize()});
  setLook([frame](bool pressed) { frame->setVisible(pressed); });
  avatar_ = add(this, Avatar::create(80), {50, 190, anchor::center});
  name_ = add(this, NameRow::create(32, 500), {100, 206, anchor::left});
  date_ = addText(this, "", 26, {100, line, anchor::left}, colors::grey);
  likes_ = addText(this, "", 26, {603, line, anchor::right}, colors::grey);
  likeIcon_ = addPicture(this, "gamevideocenter_support_icon.png", {0, line, anchor::right});
  playTime_ = addText(this, "", 26, {0, line, anchor::right}, colors::grey);
  playTimeIcon_ = addPicture(this, "game_comment_list_date_icon.png", {0, line, anchor::right});
  Node* bubble = addNineSlice(this, "game_comment_list_item_str_bk.png", {86, 18, anchor::bottomLeft, {524, 120}},
                              Rect(40, 20, 10, 10));
  content_ = addText(bubble, "", 26, {27, 116, anchor::topLeft, {484, 114}}, Color::white, HorizontalAlignment::left,
                     VerticalAlignment::top);
  return true;
}

void GameDetailCommentItem::setData(const ptc::CommentEntity& comment) {
  const Membership membership = membershipOf(comment.get_vip_level(), comment.get_svip_level());
  const std::string& title = comment.get_account_title_image();
  avatar_->show(membership, comment.get_avatar(),
                title.empty() ? "" : GetUserTitleImage(title, comment.get_account_title_gif_image()));
  name_->show(comment.get_nickname(), membership, comment.get_faith_level(), comment.get_faith_icon());
  const int64_t time = comment.get_update_time();
  date_->setString(LongTime2Year(time) == LongTime2Year(getCurrentTime()) ? LongTime2MD(time) : LongTime2YMDStr(time));
  content_->setString(CutStringWithEnd(comment.get_content(), 50));

  likes_->setString(std::to_string(comment.get_laud_num()));
  playTime_->setString(comment.get_game_time());
  likeIcon_->setPositionX(likes_->getBoundingBox().x - 7);
  playTime_->setPositionX(likeIcon_->getBoundingBox().x - 20);
  playTimeIcon_->setPositionX(playTime_->getBoundingBox().x - 7);
}
