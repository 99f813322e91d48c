#pragma once

#include <set>

#include "core/Base.h"

struct GameUser;

/// The room's chat, running across the game from right to left. Each line takes the lowest lane that is free.
class GameDanmu : public Layout {
 public:
  static GameDanmu* create() { return make<GameDanmu>(); }
  bool init() override;
  void onExit() override;

  void AddDanmu(const GameUser& sender, std::string text);

 private:
  std::set<int> busyLanes_;  // by their height
};
