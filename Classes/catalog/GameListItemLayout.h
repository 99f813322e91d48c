#pragma once

#include "protocol/WebProtocol1.h"
#include "ui/Tile.h"

class AnyImageView;

/// A game in a grid: its cover and name, and what is special about it.
class GameListItemLayout : public Tile {
 public:
  static constexpr Size size{410, 290};

  static GameListItemLayout* create() { return make<GameListItemLayout>(); }
  bool init() override;
  void onEnter() override;

  void setData(const ptc::gameentity& game);
  /// The user's time for this game has run out: a label says so, and the cover is grey.
  void showExpirationLab(bool show);
  /// A label in the corner.
  void setLeftInfo(const std::string& text);

 private:
  void showNewMark(bool markedByService);

  AnyImageView* cover_ = nullptr;
  AnyImageView* greyCover_ = nullptr;
  ImageView* newMark_ = nullptr;
  ImageView* vipMark_ = nullptr;
  ImageView* labelBack_ = nullptr;
  Text* label_ = nullptr;
  Text* name_ = nullptr;
  int gameId_ = -1;
};

/// The best discount among a game's prices, in percent; 0 without any.
int bestDiscount(const ptc::gameentity& game);
