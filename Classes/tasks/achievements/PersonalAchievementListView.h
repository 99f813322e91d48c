#pragma once

#include "core/Base.h"
#include "tasks/achievements/AchievementLevel.h"

class PersonalAchievementItem;

/// One account's medals, five to a row, below their counts and the scores.
class PersonalAchievementListView : public ListView {
 public:
  bool init() override;

  void pushPersonalAchievement(PersonalAchievementItem* item);
  /// The levels from the lowest up, each with its count.
  void pushAchievementProperty(std::vector<Achievements::AchievementKind> levels);
  void setScores(int total, int weekly);
  void setScoresVisible(bool visible) { scores_->setVisible(visible); }

 private:
  Layout* header_ = nullptr;
  Layout* scores_ = nullptr;
  int tiles_ = 0;
};
