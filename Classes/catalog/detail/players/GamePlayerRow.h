#pragma once

#include "protocol/WebProtocol1.h"
#include "ui/controls/Tile.h"

class Avatar;
class NameRow;

/// One of a game's players: the avatar, and beside it the name above the level and a note.
class GamePlayerRow : public Tile {
 public:
  bool init() override;

 protected:
  struct Shape {
    Size size;
    float avatarX;
    float textX;
    float nameWidth;
  };
  explicit GamePlayerRow(const Shape& shape) : shape_(shape) {}
  void showPlayer(const ptc::GameRankEntity& player);
  /// A line at its foot, and in the right one of two columns another at its left.
  void showRules(bool inRightColumn);

  Text* note_ = nullptr;

 private:
  const Shape shape_;
  Avatar* avatar_ = nullptr;
  NameRow* name_ = nullptr;
  Text* level_ = nullptr;
  Node* leftRule_ = nullptr;
};

/// One of the best three on the page itself.
class GamedetailRankUserItem : public GamePlayerRow {
 public:
  static constexpr Size size{393, 100};

  static GamedetailRankUserItem* create() { return make<GamedetailRankUserItem>(); }
  GamedetailRankUserItem() : GamePlayerRow({size, 56, 105, 280}) {}
  void setData(const ptc::GameRankEntity& player);
};

/// What a player has reached in a ranking: the service's words, or else the time played.
std::string rankText(const ptc::GameRankEntity& player);
void openRankedPlayer(int account);
/// For the chat, which then knows the player without asking.
void rememberPlayer(const ptc::GameRankEntity& player);
