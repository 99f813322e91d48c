#pragma once

#include <string>

/// How far the user is on the way to the next level.
struct LevelProgress {
  int gained, needed;
  float percent;

  std::string figures() const { return std::to_string(gained) + "/" + std::to_string(needed); }
};
/// At the last level, where the thresholds are equal, the way is done.
LevelProgress levelProgress(int points, int levelStart, int nextLevelStart);

int daysOfMonth(int year, int month);

/// Until when a title is the user's; a deadline below 1 is none.
std::string titleDeadlineText(int64_t deadline, int64_t now);

/// The contact that the user has chosen for others, also while it is hidden from them, as the own page shows it.
std::string shownContactText();
