/*
 * Shows one comment as a card and keeps it in step with likes and reports made elsewhere. init
 * makes the parts empty and setData fills them, so the comment can be replaced at any time. The
 * events are matched by comment id. A like goes through setData again, while a report only marks
 * the stored copy that getComment hands out.
 */
#include "social/comments/GameCommentListItem.h"

#include "core/Capped.h"
#include "core/events/Social.h"
#include "core/text/Dates.h"
#include "core/text/NorvaLanguage.h"
#include "core/text/Texts.h"
#include "core/threads/Timing.h"
#include "social/Players.h"
#include "social/comments/Comments.h"
#include "ui/Build.h"

static std::string datesOf(const ptc::CommentEntity& comment) {
  const int64_t written = comment.get_create_time(), changed = comment.get_update_time();
  // The year of the last change picks one form for both dates.
  const auto date = LongTime2Year(changed) == LongTime2Year(getCurrentTime()) ? LongTime2MD : LongTime2YMD;
  return written == changed ? date(changed) : sf(tr("game_comment_update_time_lab"), date(written), date(changed));
}

bool GameCommentListItem::init() {
  if (!Tile::init()) return false;
  setContentSize(Size{858, 247});
  setLook(pictures(addNineSlice(this, "", {0, 0, anchor::bottomLeft, {858, 247}}), "image/gamelist_item_normal.png",
                   "image/gamelist_item_select.png"));
  avatar_ = add(this, Avatar::create(80), {55, 197, anchor::center});
  name_ = add(this, NameRow::create(32, 420), {105, 216, anchor::left});
  time_ = addText(this, "", 32, {105, 148, anchor::bottomLeft}, colors::grey);
  figures_ = add(this, make<CommentFigures>(), {820, 218});
  ImageView* bubble = addNineSlice(this, "game_comment_list_item_str_bk.png", {90, 15, anchor::bottomLeft, {753, 130}},
                                   Rect{40, 20, 10, 10});
  text_ = addText(bubble, "", 26, {27, 116, anchor::topLeft, {713, 110}}, Color::white, HorizontalAlignment::left,
                  VerticalAlignment::top);
  on(this, events::update_comment_list, [this](const ptc::CommentEntity& liked) {
    if (liked.get_id() != comment_.get_id()) return;
    ptc::CommentEntity changed = comment_;
    changed.set_is_laud(liked.get_is_laud());
    // The dialog flips only the like mark and leaves the number alone, so it is worked out here: 7
    // becomes 8 for a like and 6 for one taken back. The other fields stay the card's own.
    changed.set_laud_num(cappedSum(changed.get_laud_num(), liked.get_is_laud() != 0 ? 1 : -1));
    setData(changed);
  });
  on(this, events::comment_reported, [this](int id) {
    // A dialog opened from this card later sees the mark and refuses a second report.
    if (id == comment_.get_id()) comment_.set_is_report(1);
  });
  return true;
}

void GameCommentListItem::setData(const ptc::CommentEntity& comment) {
  comment_ = comment;
  showHead(avatar_, comment);
  showName(name_, comment);
  time_->setString(datesOf(comment));
  text_->setString(CutStringWithEnd(comment.get_content(), 100));
  figures_->show(comment, 280);  // beside the longest name
}
