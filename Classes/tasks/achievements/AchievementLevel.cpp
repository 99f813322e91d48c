/*
 * Finds the table row of the game's level and turns total scores into points counted from where
 * that level starts.
 */
#include "tasks/achievements/AchievementLevel.h"

#include "core/text/Figures.h"

AchievementLevel levelOf(const Achievements::GameAchievement& game,
                         const std::vector<Achievements::AchievementKind>& table) {
  const auto kind = std::ranges::find(table, game.get_level(), &Achievements::AchievementKind::get_level);
  // An unknown level gives empty names and needed -1, which percent() shows as 100.
  if (kind == table.end()) return {};
  const bool hasNext = kind->get_next_score() > 0 && kind + 1 != table.end();
  // If a level starts at 100 and the next at 250, needed is 150.
  const auto above = [&](int64_t score) { return static_cast<int>(score - kind->get_score()); };
  return {kind->get_title(), hasNext ? kind[1].get_title() : "", countOf(above(game.get_score())),
          above(kind->get_next_score())};
}
