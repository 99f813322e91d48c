/*
 * Lays out an account's medals as a list whose first item is a header with counts and scores,
 * followed by rows of tiles. The scores have a layout of their own within the header, so they can
 * be cleared or hidden without touching the counts.
 */
#include "tasks/achievements/PersonalAchievementListView.h"

#include "core/text/Figures.h"
#include "core/text/NorvaLanguage.h"
#include "tasks/achievements/MedalCount.h"
#include "tasks/achievements/PersonalAchievementItem.h"
#include "ui/Build.h"
#include "ui/FitWidth.h"

static constexpr Color figure{254, 244, 68, 255};
static constexpr float headerLine = 78;

bool PersonalAchievementListView::init() {
  if (!ListView::init()) return false;
  setContentSize(Size{1281, 871});
  header_ = addLayout(this, {0, 0, {}, {1281, 100}});
  scores_ = addLayout(header_, {});
  return true;
}

void PersonalAchievementListView::setScores(int total, int weekly) {
  scores_->removeAllChildren();
  // The figure starts where the translated title ends and gets the room up to `right`: a title
  // from 840 to 960 leaves it 100 before 1060.
  const auto addScore = [this](const std::string& title, int score, float x, float right) {
    const float end = addText(scores_, title, 30, {x, headerLine, anchor::left})->getBoundingBox().right();
    fitWidth(addText(scores_, figureOf(score), 30, {end, headerLine, anchor::left}, figure), right - end);
  };
  addScore(tr("game_achievement_total_score"), total, 840, 1060);
  addScore(tr("game_achievement_week_score"), weekly, 1070, 1281);
}

void PersonalAchievementListView::pushAchievementProperty(std::vector<Achievements::AchievementKind> levels) {
  std::ranges::reverse(levels);
  float x = 0;
  // A grade without medals takes no room but keeps its number, so the pictures stay right. Counts
  // of 4, 0 and 2 from the lowest up become 2, 0, 4: grade 0 at x 0 and grade 2 at 139.
  for (size_t grade = 0; grade < levels.size(); ++grade) {
    if (levels[grade].get_count() <= 0) continue;
    addMedalCount(header_, grade, levels[grade].get_count(), {x, headerLine});
    x += 139;
  }
}

void PersonalAchievementListView::pushPersonalAchievement(PersonalAchievementItem* item) {
  constexpr int perRow = 5;
  if (tiles_ % perRow == 0)
    add(addLayout(this, {0, 0, {}, {1281, 273}}), SolidBox::create({117, 177, 117, 77}, {1281, 2}), {0, 23});
  add(getItems().back(), item, {23.f + tiles_++ % perRow * 260, 33, anchor::bottomLeft});
}
