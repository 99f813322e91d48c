/*
 * Builds the ranking of players by achievement: a list with a header for the user's own figures,
 * and rows made separately and pushed into it. A row needs init first, which makes the badge,
 * place and score labels; setItemProperty then fills these and adds the parts that depend on the
 * player. Positions are worked out from measured widths, so texts and sizes have to be set before
 * anything is placed after them.
 */
#include "tasks/achievements/AchievementRankingListView.h"

#include "core/text/NorvaLanguage.h"
#include "tasks/achievements/MedalCount.h"
#include "ui/Build.h"
#include "ui/FitWidth.h"
#include "ui/player/Avatar.h"

namespace {

constexpr Color gold{255, 239, 65, 255};

/// Puts the widget at the row's end.
template <class T>
T* append(Layout* row, T* widget, float gap) {
  const float x = row->getContentSize().width;
  row->setContentSize(x + widget->getContentSize().width + gap, 38);
  return add(row, widget, {x, 19, anchor::left});
}

}  // namespace

bool AchievementRankingItem::init() {
  if (!Tile::init()) return false;
  setContentSize(1350, 130);
  auto* ground = addNineSlice(this, "advset_item_bk.png", {0, 0, anchor::bottomLeft, getContentSize()});
  setLook(pictures(ground, "advset_item_bk.png", "speed_region_selected.png"));
  badge_ = addPicture(this, "", {19, 65, anchor::left});
  // A child of the badge, so it moves with it; setRanking gives it its text and position.
  place_ = addText(badge_, "", 30, {0, 0});
  ImageView* panel = addPicture(this, "personal_achievement_score_bg.png", {1236, 65});
  panel->setName("personalScore");
  const float middle = panel->getContentSize().width / 2;
  scoreTitle_ = addText(panel, tr("game_achievement_week_score_in_ranking"), 36, {middle, 76});
  scoreTitle_->setName("weekScoreTitle");
  score_ = addText(panel, "", 36, {middle, 10, anchor::bottom}, gold);
  return true;
}

// Other values leave the title as it is; init starts with that of the week.
void AchievementRankingItem::setType(int type) {
  if (type == 0) scoreTitle_->setString(tr("game_achievement_week_score_in_ranking"));
  if (type == 1) scoreTitle_->setString(tr("game_achievement_total_score_in_ranking"));
}

void AchievementRankingItem::setRanking(int place) {
  constexpr std::array medals{"1st_ranking.png", "2nd_ranking.png", "3rd_ranking.png"};
  // A negative place leaves the badge unchanged.
  if (place < 0) return;
  // Places 0 to 2 have a medal picture and no number; place 3 gets the common badge with "4" on
  // it.
  const bool hasMedal = place < std::ssize(medals);
  badge_->loadTexture(hasMedal ? medals[place] : "other_ranking.png");
  place_->setString(hasMedal ? "" : std::to_string(place + 1));
  // Centred anew, as the size of the badge may change with its picture.
  place_->setPosition(badge_->getContentSize().width / 2, badge_->getContentSize().height / 2);
}

// Adds the avatar, names, level and medals as new children, so a second call would lay another set
// over the first.
void AchievementRankingItem::setItemProperty(int place, const std::string& avatar, const std::string& titleImage,
                                             int vipGrade, int faithLevel, const std::string& faithIcon,
                                             const std::string& nickname, int level, const std::vector<int>& medals,
                                             const std::string& score) {
  setRanking(place);
  const Membership membership = vipGrade == 1 ? Membership::vip : vipGrade == 2 ? Membership::svip : Membership::none;
  add(this, Avatar::create(91, 100), {158, 65, anchor::center})->show(membership, avatar, titleImage);

  Layout* names = addLayout(this, {220, 68});
  names->setName("baseInfo");
  if (membership != Membership::none) append(names, ImageView::create(markOf(membership)), 10);
  if (!faithIcon.empty()) {
    // Made without a parent but with its size, because append reads the width before it gives the
    // widget its place in the row.
    AnyImageView* faith = append(names, add(nullptr, AnyImageView::create(), {0, 0, {}, {43, 37}}), 10);
    faith->setImageURL(faithIcon);
    addText(faith, std::to_string(faithLevel), 26, {21.5, 18.5});
  }
  if (!nickname.empty())
    append(names, addText(nullptr, nickname, 30, {}, vipGrade > 0 ? gold : Color::white)->setOneLine(500), 10);

  const std::string digits = std::to_string(level);
  // The plate grows by 15 for each digit: level 7 gets a width of 55, level 12 gets 70. The number
  // sits at half the width.
  const Size plate{15.f * digits.size() + 40, 44};
  addText(addNineSlice(this, "user_level_background.png", {220, 10, anchor::bottomLeft, plate}), digits, 34,
          {plate.width / 2, 22});

  Layout* counts = addLayout(this, {302, 15});
  counts->setName("countInfo");
  float x = 0;
  for (size_t grade = 0; grade < medals.size(); ++grade) {
    // A grade without medals takes up no room: counts of 2, 0 and 5 put the first grade at 0 and
    // the third at 136.
    if (medals[grade] < 1) continue;
    addMedalCount(counts, grade, medals[grade], {x, 19});
    x += 136;
  }
  score_->setString(score);
}

bool AchievementRankingListView::init() {
  if (!ListView::init()) return false;
  setContentSize(1350, 861);
  setItemsMargin(30);
  Layout* header = addLayout(this, {0, 0, {}, {1350, 61}});
  header->setName("topLayout");
  tip_ = addText(header, tr("game_achievement_refresh_tip"), 30, {0, 61, anchor::topLeft});
  tip_->setName("tip");
  own_ = addLayout(header, {0, 61});
  // Puts a figure right behind its label, whose width depends on the language. The figure's left
  // edge is fixed here, and setAchievementRankingProperty works out the room from it.
  const auto addFigure = [this](const std::string& name, const std::string& label, float x) {
    Text* title = addText(own_, label, 30, {x, 0, anchor::topLeft});
    title->setName(name);
    Text* figure = addText(own_, "", 30, {x + title->getContentSize().width, 0, anchor::topLeft}, {255, 242, 75, 255});
    figure->setName(name + "Num");
    return figure;
  };
  score_ = addFigure("myScore", tr("game_achievement_my_score"), 850);
  ranking_ = addFigure("myRanking", tr("game_achievement_my_ranking"), 1120);
  return true;
}

void AchievementRankingListView::setAchievementRankingProperty(const std::string& score, const std::string& ranking) {
  score_->setString(score);
  // The score may reach to 1110, which keeps 10 free before the ranking's label at 1120. If the
  // score starts at 1000, it has 110.
  fitWidth(score_, 1110 - score_->getPosition().x);
  ranking_->setString(ranking);
  // The ranking may reach to 1350, the right edge of the header.
  fitWidth(ranking_, 1350 - ranking_->getPosition().x);
}
