#pragma once

#include "protocol/WebProtocol2.h"
#include "ui/controls/Tile.h"

/// A game's card in a row: its picture, name and marks.
class GameCardLayout : public Tile {
 public:
  void onEnter() override;
  /// Hears when the cell is pressed or highlighted.
  void setFocuseCallback(std::function<void()> callback) { onFocus_ = std::move(callback); }

 protected:
  struct Card {
    int game;
    std::string name, picture;
    int vipLevel, svipLevel;
  };
  /// Gives the picture.
  Node* addCard(const Card& card, Rect box, float pictureHeight);

 private:
  int game_ = -1;
  ImageView* newMark_ = nullptr;
  std::function<void()> onFocus_;
};

/// A played game above its stretch of the time line.
class PlayListItemLayout : public GameCardLayout {
 public:
  using Game = ptc::get_played_list::response::playedgame;

  static PlayListItemLayout* create(const Game& game) { return make<PlayListItemLayout>(game); }
  explicit PlayListItemLayout(Game game) : record_(std::move(game)) {}
  bool init() override;

  /// For the first game of a day; the others only carry the line on.
  void ShowDateLab(bool show);
  void setCurrentDatePointSelect(bool selected);
  void lengthenLine(float by);

 private:
  const Game record_;
  Node *line_ = nullptr, *day_ = nullptr;
  ImageView* point_ = nullptr;
};

class RecommendGameItemLayout : public GameCardLayout {
 public:
  using Game = ptc::get_like_list::response::likegame;

  static RecommendGameItemLayout* create(const Game& game) { return make<RecommendGameItemLayout>(game); }
  explicit RecommendGameItemLayout(Game game) : record_(std::move(game)) {}
  bool init() override;

 private:
  const Game record_;
};
