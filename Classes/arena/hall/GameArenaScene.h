#pragma once

#include "arena/hall/ArenaHallScene.h"
#include "core/Screens.h"

/// The arena of a game in which two players simply fight.
class GameArenaScene : public ArenaHallScene, public ScreenOfKind {
 public:
  explicit GameArenaScene(const ptc::gameentity& game);
  GameArenaScene(int game, int arena) : GameArenaScene(gameOf(game, arena, 0)) {}
  bool init() override;

 private:
  void recordArrived(const Record& record) override;
};
