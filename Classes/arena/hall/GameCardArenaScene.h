#pragma once

#include "arena/hall/ArenaHallScene.h"

class GameDetailMaskBtn;

/// The arena of a game that is fought with a team of ninjas.
class GameCardArenaScene : public ArenaHallScene {
 public:
  GameCardArenaScene(int game, int arena);
  bool init() override;
  void onEnter() override;

 private:
  void recordArrived(const Record& record) override;
  void FightBtnClick();

  std::optional<ptc::NinjaTeamConfig> teams_;
  GameDetailMaskBtn* myNinjas_ = nullptr;
  GameDetailMaskBtn* store_ = nullptr;
};
