/*
 * Shows a game's comments in a grid of two columns, read from the service page by page as the grid
 * asks for them. GetCommentList names the game and starts the paging; what arrives goes into
 * comments_, from which the grid fills its items, and sent_ keeps the count that yields the next
 * page's number. Events about a like, a report or a deletion change comments_ first and reload the
 * grid after. Replies also decide what a click on the button above the grid does.
 */
#include "catalog/detail/comments/GameDetailCommentTableview.h"

#include "Android/Toast.h"
#include "catalog/detail/comments/GameDetailCommentItem.h"
#include "core/Capped.h"
#include "core/Global.h"
#include "core/entries/Catalog.h"
#include "core/entries/Social.h"
#include "core/events/Catalog.h"
#include "core/events/Social.h"
#include "core/text/NorvaLanguage.h"
#include "social/comments/Comments.h"
#include "ui/WhenShown.h"
#include "ui/list/PagedGrid.h"

namespace {

// Used for asking and for working out which page a comment is on, so both must keep to the same
// number.
constexpr int rowsPerPage = 24;

class GameDetailSendCommentButton : public Tile {
 public:
  bool init() override {
    if (!Tile::init()) return false;
    setContentSize(498, 85);
    const Look ground = pictures(addPicture(this, "", {0, 0, anchor::bottomLeft}), "gamedetail_send_comment_normal.png",
                                 "gamedetail_send_comment_select.png");
    const Look icon = pictures(addPicture(this, "", {100, 42.5, anchor::left}),
                               "gamedetail_send_comment_normal_icon.png", "gamedetail_send_comment_select_icon.png");
    Text* label = addText(this, tr("gameinfo_send_or_modify_comment"), 39, {167, 42.5, anchor::left});
    setLook([=](bool pressed) {
      ground(pressed);
      icon(pressed);
      label->setTextColor(pressed ? Color::white : Color{51, 193, 49, 255});
    });
    return true;
  }
};

}  // namespace

bool GameDetailCommentTableview::init() {
  if (!Layout::init()) return false;
  setContentSize(1310, 734);
  send_ = add(this, make<GameDetailSendCommentButton>(), {655, 615, anchor::bottom});
  send_->setUpFocusWidget(tab_);
  tab_->setDownFocusWidget(send_);
  const GridShape shape{.view = {1284, 583},
                        .columns = 2,
                        .cell = {631, 251},
                        .item = {0, 11},
                        .band = GridShape::Band{112, 141, 664, 695},
                        .ahead = 370};
  const auto fillItem = [this](GameDetailCommentItem* item, const ptc::CommentEntity& comment) { fill(item, comment); };
  grid_ = add(this, PagedGrid::create(shape, gridItems<GameDetailCommentItem>(comments_, fillItem)), {13, 0});
  grid_->setNeighbours(left_, right_, send_);
  grid_->setEmptyText(tr("game_comment_list_empty_tips"), 50);

  // An answer may come while another screen covers this one.
  on(lifetime(), events::update_gamedetail_comment_list,
     [this] { whenShown(this, "own comment", [this] { UpdateCommentEntity(); }); });
  on(lifetime(), events::update_comment_list, [this](const ptc::CommentEntity& changed) { likeChanged(changed); });
  // The id is part of the name, as in "like 7", so that two comments waiting at the same time have
  // different names.
  on(lifetime(), events::comment_like_unknown,
     [this](int id) { whenShown(this, sf("like %d", id), [this, id] { readAnew(id); }); });
  on(lifetime(), events::comment_reported, [this](int id) {
    for (ptc::CommentEntity& comment : comments_)
      if (comment.get_id() == id) comment.set_is_report(1);
    grid_->reload();
  });
  on(lifetime(), events::comment_deleted, [this](int id) {
    if (std::erase_if(comments_, [=](const auto& comment) { return comment.get_id() == id; }) == 0) return;
    // The service's list is one shorter now, so the later comments have moved up by one. With
    // sent_ at 48 the next page would be 3; at 47 it is 47 / 24 + 1 = 2, which brings the comment
    // that slid from page 3 to page 2.
    --sent_;
    grid_->reload();
  });
  return true;
}

// The click listener holds its own copy of the comment, so a change in comments_ reaches it only
// when the item is filled again.
void GameDetailCommentTableview::fill(GameDetailCommentItem* item, const ptc::CommentEntity& comment) {
  item->setData(comment);
  item->setFocusChangedCallback([item](Widget*, Widget* gained) {
    if (gained == item) emit(events::share_video_list_by_game_id, gained);
  });
  item->addClickEventListener([this, comment](Widget*) { openComment(comment, game_); });
}

void GameDetailCommentTableview::likeChanged(const ptc::CommentEntity& changed) {
  for (ptc::CommentEntity& comment : comments_) {
    if (comment.get_id() != changed.get_id()) continue;
    comment.set_is_laud(changed.get_is_laud());
    // Counts on from the number held here, not from the one in the event: 12 likes become 13 when
    // the user now likes the comment, otherwise 11.
    comment.set_laud_num(cappedSum(comment.get_laud_num(), changed.get_is_laud() == 1 ? 1 : -1));
  }
  grid_->reload();
}

void GameDetailCommentTableview::readAnew(int id) {
  const auto found = std::ranges::find(comments_, id, &ptc::CommentEntity::get_id);
  if (found == comments_.end()) return;
  // The place in comments_ tells the page: index 30 gives 30 / 24 + 1 = 2. If the comment isn't on
  // that page any more, the reply changes nothing.
  const int page = static_cast<int>(found - comments_.begin()) / rowsPerPage + 1;
  ask(page, rowsPerPage, [this, id](const Comments& comments) {
    const auto known = std::ranges::find(comments.get_comment_list(), id, &ptc::CommentEntity::get_id);
    if (known == comments.get_comment_list().end()) return;
    for (ptc::CommentEntity& comment : comments_)
      if (comment.get_id() == id) comment = *known;
    grid_->reload();
  });
}

// --- The service

void GameDetailCommentTableview::ask(int page, int rows, std::function<void(const Comments&)> onReply) {
  ptc::getCommentByGameDetail request;
  request.set_game_id(std::to_string(game_));
  request.set_ver(Global::getVersionCode());
  request.set_page(page);
  request.set_rows(rows);
  askServer(
      grid_, request,
      [this, onReply = std::move(onReply)](const ptc::getCommentByGameDetail::response& reply) {
        const Comments& comments = reply.get_comment();
        setAuditStatus(comments.get_audit_status(), comments.get_refuse_reason());
        // Null when only the right to write was wanted, which the line above has dealt with.
        if (onReply) onReply(comments);
      },
      FAILURE_ON_PAGE);
}

void GameDetailCommentTableview::GetCommentList(int game) {
  if (!grid_->isMissing()) return;
  // Has to be set before the paging starts, since each request reads it.
  game_ = game;
  // The grid's own page number is ignored: after a deletion it would skip a comment, while sent_
  // allows for that.
  grid_->setPages(rowsPerPage, [this](int) {
    const int page = sent_ / rowsPerPage + 1;  // the last one again, if one of its comments was deleted
    const auto append = [this, page](const Comments& comments) {
      const auto& list = comments.get_comment_list();
      // Taken from the reply and not from the size of comments_, because known comments are left
      // out below. A full page 2 gives 24 + 24 = 48.
      sent_ = (page - 1) * rowsPerPage + static_cast<int>(list.size());
      // A page asked for again brings comments that are here already.
      for (const ptc::CommentEntity& comment : list)
        if (!std::ranges::count(comments_, comment.get_id(), &ptc::CommentEntity::get_id)) comments_.push_back(comment);
      grid_->pageArrived(list.size());
    };
    ask(page, rowsPerPage, append);
  });
}

void GameDetailCommentTableview::UpdateCommentEntity() {
  // Asks without a callback, for the audit status alone. While the grid has no page yet there is
  // no need, as the first page brings the status too.
  if (!grid_->isMissing()) ask(1, 6, nullptr);
}

void GameDetailCommentTableview::setAuditStatus(int status, const std::string& refusal) {
  // Statuses 0 and 4 bar the user from writing; a click then shows the service's reason, or a
  // general text if that is empty.
  const bool mayWrite = status != 0 && status != 4;
  send_->addClickEventListener([this, mayWrite, refusal](Widget*) {
    if (mayWrite) return screens::writeComment(game_);
    PopToast(refusal.empty() ? tr("game_comment_no_permission_tips") : refusal);
  });
}
