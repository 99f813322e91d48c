#pragma once

#include "arena/hall/ArenaHallScene.h"

class GameDetailMaskBtn;

/// The team as the lobby's join request takes it. `choice` 0: the last team; 1: team A; 2: team B. Nothing for a team
/// that isn't complete.
std::optional<std::string> ninjaTeamText(const ptc::NinjaTeamConfig& teams, int choice);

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
