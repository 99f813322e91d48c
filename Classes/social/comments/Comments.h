#pragma once

// What the list of all comments and a game's page do alike with them.

#include "core/Base.h"
#include "protocol/WebProtocol1.h"

/// The user's own to change, another's to read.
void openComment(const ptc::CommentEntity& comment, int game);

/// A comment's likes and its author's play time, each behind an icon, leftwards from where it is placed.
class CommentFigures : public Node {
 public:
  bool init() override;
  /// No wider than this: a long play time is cut.
  void show(const ptc::CommentEntity& comment, float width);

 private:
  Text *likes_ = nullptr, *playTime_ = nullptr;
  ImageView *likeIcon_ = nullptr, *playTimeIcon_ = nullptr;
};
