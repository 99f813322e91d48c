#pragma once

#include "protocol/WebProtocol2.h"
#include "ui/controls/Tile.h"

class AnyImageView;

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
  Node* addCard(Rect box, float pictureHeight);
  void setCard(const Card& card);

 private:
  int game_ = -1;
  AnyImageView* picture_ = nullptr;
  ImageView *newMark_ = nullptr, *memberMark_ = nullptr;
  Text* name_ = nullptr;
  float nameEnd_ = 0;
  std::function<void()> onFocus_;
};

/// A played game above its stretch of the time line.
class PlayListItemLayout : public GameCardLayout {
 public:
  using Game = ptc::get_played_list::response::playedgame;

  static constexpr Size size{487, 440};

  static PlayListItemLayout* create() { return make<PlayListItemLayout>(); }
  bool init() override;

  void setData(const Game& game);
  /// For the first game of a day; the others only carry the line on.
  void ShowDateLab(bool show);
  void setCurrentDatePointSelect(bool selected);
  void lengthenLine(float by);

 private:
  Node *line_ = nullptr, *day_ = nullptr;
  Text* dayText_ = nullptr;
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
