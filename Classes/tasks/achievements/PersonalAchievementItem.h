#pragma once

#include "tasks/achievements/AchievementLevel.h"
#include "ui/controls/Tile.h"

/// A game's medal. A click tells how far the next level is.
class PersonalAchievementItem : public Tile {
 public:
  PersonalAchievementItem(const Achievements::GameAchievement& game, AchievementLevel level)
      : game_(game), level_(std::move(level)) {}
  bool init() override;

 private:
  void addMedal(Node* parent, Point center, float picture, float frame) const;
  void showDetails();

  const Achievements::GameAchievement game_;
  const AchievementLevel level_;
};
