/*
 * Shows one comment as a tile with its author, date, figures and shortened text. `init` creates
 * the parts empty and `setData` fills them, so `init` must have succeeded first.
 */
#include "catalog/detail/comments/GameDetailCommentItem.h"

#include "core/text/Dates.h"
#include "core/text/Texts.h"
#include "core/threads/Timing.h"
#include "social/comments/Comments.h"
#include "ui/Build.h"
#include "ui/player/PlayerMarks.h"

bool GameDetailCommentItem::init() {
  if (!Tile::init()) return false;
  constexpr float line = 165;
  setContentSize(620, 240);
  addNineSlice(this, "diaphaneity_90.png", {2, 2, anchor::bottomLeft, {616, 236}});
  // Lies above the background and is shown while the tile is pressed, as `setLook` switches it.
  Node* frame = addNineSlice(this, "gamedetail_new_btn_press.png", {0, 0, anchor::bottomLeft, getContentSize()});
  setLook([frame](bool pressed) { frame->setVisible(pressed); });
  avatar_ = add(this, Avatar::create(80), {50, 190, anchor::center});
  name_ = add(this, NameRow::create(32, 500), {100, 206, anchor::left});
  date_ = addText(this, "", 26, {100, line, anchor::left}, colors::grey);
  figures_ = add(this, make<CommentFigures>(), {603, line});
  Node* bubble = addNineSlice(this, "game_comment_list_item_str_bk.png", {86, 18, anchor::bottomLeft, {524, 120}},
                              Rect(40, 20, 10, 10));
  content_ = addText(bubble, "", 26, {27, 108, anchor::topLeft, {484, 106}}, Color::white, HorizontalAlignment::left,
                     VerticalAlignment::top);
  return true;
}

void GameDetailCommentItem::setData(const ptc::CommentEntity& comment) {
  showHead(avatar_, comment);
  showName(name_, comment);
  const int64_t time = comment.get_update_time();
  // The year is left out for comments updated in the current year.
  date_->setString(LongTime2Year(time) == LongTime2Year(getCurrentTime()) ? LongTime2MD(time) : LongTime2YMDStr(time));
  // Long comments are cut, since the text box is just 106 high.
  content_->setString(CutStringWithEnd(comment.get_content(), 50));

  // Must come after the date is set, as the room left for the figures depends on its width: a date
  // ending at 220 leaves 603 - 220 - 20 = 363.
  figures_->show(comment, figures_->getPosition().x - date_->getBoundingBox().right() - 20);
}
