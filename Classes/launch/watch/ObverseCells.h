/*
 * Declares the cells that fill the watch lists. Each kind keeps its own copy of what it shows,
 * from which fill() can write the nodes again and with which shows() compares.
 */
#pragma once

#include "launch/watch/Watching.h"
#include "ui/list/LongList.h"

class AnyImageView;
class LabelFadeout;

/// A picture over a line of text.
class ObverseCell : public LongListItem<Button> {
 public:
  static constexpr Size size{412, 295};
  bool init() override;

 protected:
  void build(Node* content) override;
  AnyImageView* picture_ = nullptr;
};

/// A running game, or an advert.
class ObverseGameItem : public ObverseCell {
 public:
  bool init() override;
  void Reset(const ObservableGame& game);
  // An advert has a gameId below 1 and never matches. Games are told apart by gsId, because
  // several may be of the same title.
  bool shows(const ObservableGame& game) const { return game.gameId > 0 && game.gsId == game_.gsId; }

 private:
  void build(Node* content) override;
  void fill() override;
  void clicked();

  ObservableGame game_;
  // Parents of what only a game or only an advert shows; fill() makes exactly one of them visible.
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
  bool shows(const GameCate& title) const { return title.id == title_.id; }

 private:
  void build(Node* content) override;
  void fill() override;

  GameCate title_;
  Text *count_ = nullptr, *name_ = nullptr;
};
