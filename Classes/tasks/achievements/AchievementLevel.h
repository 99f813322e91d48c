#pragma once

#include "protocol/AllProtocols.h"

using Achievements = ptc::GetAchievementByType::response::Data;

/// How far a player has come in one game.
struct AchievementLevel {
  std::string name;
  std::string nextName;  ///< empty at the top
  int current = 0;       ///< points since this level
  int needed = -1;       ///< from this level to the next; below 1 there is none

  float percent() const { return needed > 0 ? std::clamp(100.f * current / needed, 0.f, 100.f) : 100; }
};

/// The table begins with the lowest level.
AchievementLevel levelOf(const Achievements::GameAchievement& game,
                         const std::vector<Achievements::AchievementKind>& table);
