#pragma once

#include "core/screen/NorvaScene.h"
#include "protocol/WebProtocol2.h"

/// All serials of a game, free and sold.
class SaveMarketScene : public NorvaScene {
 public:
  using Game = ptc::get_gameinfo::response::game;

  explicit SaveMarketScene(const Game& game) : game_(game) {}
  /// On the serial that this offer sells.
  SaveMarketScene(int game, int chargePoint);
  bool init() override;

 private:
  Game game_;
};
