/*
 * Draws one entry of a row of medal counts: picture, "X" and number, placed from `left`. A grade
 * past the six pictures still gets its "X" and number, just without a picture.
 */
#include "tasks/achievements/MedalCount.h"

#include "ui/Build.h"
#include "ui/FitWidth.h"

void addMedalCount(Node* parent, size_t grade, int count, Point left) {
  static constexpr std::array medals{"max_achievement.png",  "diamond_achievement.png", "platinum_achievement.png",
                                     "gold_achievement.png", "silver_achievement.png",  "copper_achievement.png"};
  if (grade < medals.size()) addPicture(parent, medals[grade], {left.x, left.y, anchor::left});
  addText(parent, "X", 30, {left.x + 55, left.y});
  fitWidth(addText(parent, std::to_string(count), 30, {left.x + 70, left.y, anchor::left}, {254, 244, 68, 255}), 60);
}
