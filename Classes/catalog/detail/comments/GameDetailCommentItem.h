#pragma once

#include "protocol/WebProtocol1.h"
#include "ui/controls/Tile.h"

class Avatar;
class CommentFigures;
class NameRow;

/// The beginning of a comment, with its author, date and likes.
class GameDetailCommentItem : public Tile {
 public:
  static GameDetailCommentItem* create() { return make<GameDetailCommentItem>(); }
  bool init() override;

  void setData(const ptc::CommentEntity& comment);

 private:
  Avatar* avatar_ = nullptr;
  NameRow* name_ = nullptr;
  Text *date_ = nullptr, *content_ = nullptr;
  CommentFigures* figures_ = nullptr;
};
