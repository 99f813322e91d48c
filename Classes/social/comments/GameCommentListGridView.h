#pragma once

#include "core/Base.h"
#include "protocol/WebProtocol1.h"
#include "ui/list/Pages.h"

class GameCommentListHorItem;

/// The comments on a game, two in a row: the selected ones, then all page by page.
class GameCommentListGridView : public ListView {
 public:
  explicit GameCommentListGridView(int game) : game_(game) {}
  bool init() override;
  /// First the selected comments, then page by page all others. For a list that has its parent.
  void getCommentSelectionList();

 private:
  static constexpr size_t rowsPerPage = 20;

  void startAnew();
  void getCommentList();
  /// Under a heading they begin a row of their own.
  void addComments(const std::vector<ptc::CommentEntity>& comments, const std::string& heading);

  const int game_;
  std::optional<Pages> pages_;  // once the selected ones have come
  GameCommentListHorItem* lastRow_ = nullptr;
};
