#pragma once

#include "protocol/WebProtocol1.h"
#include "ui/controls/Tile.h"
#include "ui/list/PagedGrid.h"

class AnyImageView;
class VersusRow;

/// A battle, or behind the last one the button for more.
class GameAreanVideoListItemLayout : public Tile {
 public:
  static GameAreanVideoListItemLayout* create() { return make<GameAreanVideoListItemLayout>(); }
  bool init() override;
  /// Null: the button.
  void setData(const ptc::ArenaVideoListItemEntity* video);

 private:
  Layout* card_ = nullptr;
  Button* more_ = nullptr;
  AnyImageView* cover_ = nullptr;
  VersusRow* players_ = nullptr;
};

/// The arena's third page: its latest battles.
class AreanVideoLayout : public Layout {
 public:
  static AreanVideoLayout* create(const ptc::gameentity& game, Widget* videoTab, Widget* rankingTab) {
    return make<AreanVideoLayout>(game, videoTab, rankingTab);
  }
  AreanVideoLayout(const ptc::gameentity& game, Widget* videoTab, Widget* rankingTab)
      : game_(game.get_game_id()), arena_(game.get_fight_game_id()), videoTab_(videoTab), rankingTab_(rankingTab) {}
  bool init() override;

  /// Nothing once they have come.
  void getAreanVideoList();

 private:
  void fill(GameAreanVideoListItemLayout* item, int index);

  const int game_, arena_;
  Widget *const videoTab_, *const rankingTab_;
  PagedGrid* table_ = nullptr;
  std::vector<ptc::ArenaVideoListItemEntity> videos_;
  std::string gameName_;
  bool loaded_ = false;
};
