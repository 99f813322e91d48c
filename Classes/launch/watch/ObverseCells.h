#pragma once

#include "launch/watch/Watching.h"

class AnyImageView;
class LabelFadeout;

/// A picture over a line of text.
class ObverseCell : public Button {
 public:
  static constexpr Size size{412, 295};
  bool init() override;

 protected:
  AnyImageView* picture_ = nullptr;
};

/// A running game, or an advert.
class ObverseGameItem : public ObverseCell {
 public:
  bool init() override;
  void Reset(const ObservableGame& game);

 private:
  void clicked();

  ObservableGame game_;
  Node *ofGame_ = nullptr, *ofAdvert_ = nullptr;
  Text* time_ = nullptr;
  ImageView *member_ = nullptr, *quality_ = nullptr, *full_ = nullptr, *room_ = nullptr;
  LabelFadeout* caption_ = nullptr;
};

/// A title, which leads to those who play it.
class ObverseGameCateItem : public ObverseCell {
 public:
  bool init() override;
  void Reset(const GameCate& title);

 private:
  std::string pictureUrl_;
  Text *count_ = nullptr, *name_ = nullptr;
};
