/*
 * Keeps a card's comment beside the nodes that draw it. The nodes are null until init has run, so
 * setData must come after it.
 */
#pragma once

#include "protocol/WebProtocol1.h"
#include "ui/controls/Tile.h"

class Avatar;
class CommentFigures;
class NameRow;

/// A comment's card in the list of all.
class GameCommentListItem : public Tile {
 public:
  static GameCommentListItem* create() { return make<GameCommentListItem>(); }
  bool init() override;
  void setData(const ptc::CommentEntity& comment);
  // A reference into the card: the next setData changes what it shows.
  const ptc::CommentEntity& getComment() const { return comment_; }

 private:
  ptc::CommentEntity comment_;
  Avatar* avatar_ = nullptr;
  NameRow* name_ = nullptr;
  Text *time_ = nullptr, *text_ = nullptr;
  CommentFigures* figures_ = nullptr;
};
