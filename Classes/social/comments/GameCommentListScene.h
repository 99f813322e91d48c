#pragma once

#include "core/screen/NorvaScene.h"
#include "protocol/WebProtocol1.h"

class PagedGrid;

/// All comments on a game, two in a row: the selected ones, then the others page by page.
class GameCommentListScene : public NorvaScene {
 public:
  GameCommentListScene(std::string gameName, int game) : gameName_(std::move(gameName)), game_(game) {}
  bool init() override;

 private:
  void getCommentList(int page);
  void fill(Widget* cell, int index);

  const std::string gameName_;
  const int game_;
  std::vector<ptc::CommentEntity> comments_;
  int selectedCount_ = 0;  // with a gap that fills their last row
  PagedGrid* grid_ = nullptr;
};
