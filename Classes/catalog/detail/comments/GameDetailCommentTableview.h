#pragma once

#include "core/Base.h"
#include "protocol/WebProtocol2.h"
#include "ui/ServerRequest.h"

class GameDetailCommentItem;
class PagedGrid;

/// The page of a game's comments, under a button by which the user writes or changes their own.
class GameDetailCommentTableview : public Layout {
 public:
  /// The tabs above it, to its left and to its right, for the focus.
  static GameDetailCommentTableview* create(Widget* tab, Widget* left, Widget* right) {
    return make<GameDetailCommentTableview>(tab, left, right);
  }
  GameDetailCommentTableview(Widget* tab, Widget* left, Widget* right) : tab_(tab), left_(left), right_(right) {}
  bool init() override;

  /// The first page unless it is there; others follow as the user scrolls.
  void GetCommentList(int game);
  /// The user's right to write alone.
  void UpdateCommentEntity();

 private:
  using Comments = ptc::getCommentByGameDetail::response::Comment;

  void ask(int page, int rows, std::function<void(const Comments&)> onReply);
  void fill(GameDetailCommentItem* item, const ptc::CommentEntity& comment);
  void setAuditStatus(int status, const std::string& refusal);
  void likeChanged(const ptc::CommentEntity& changed);
  void readAnew(int id);

  Widget *const tab_, *const left_, *const right_;
  int game_ = -1;
  std::vector<ptc::CommentEntity> comments_;
  int sent_ = 0;  // so many of the service's list, as it stands now
  Widget* send_ = nullptr;
  PagedGrid* grid_ = nullptr;
};
