#pragma once

#include "protocol/WebProtocol1.h"
#include "ui/controls/Tile.h"

class AnyImageView;
class LabelFadeout;
class NameRow;

/// A short video with its author and likes, or an advertisement in its place.
class GameDetailVideoListItemLayout : public Tile {
 public:
  static GameDetailVideoListItemLayout* create() { return make<GameDetailVideoListItemLayout>(); }
  bool init() override;

  void setData(const ptc::GameShortVideoEntity& video);

 private:
  AnyImageView* cover_ = nullptr;
  Node *advertMark_ = nullptr, *likeIcon_ = nullptr;
  LabelFadeout* title_ = nullptr;
  NameRow* author_ = nullptr;
  Text* likes_ = nullptr;
};
