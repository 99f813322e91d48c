/*
 * Builds two mirrored sides around a picture and fills them from a battle's two players; init must
 * have run before show, which takes the sides by index.
 */
#include "arena/videos/VersusRow.h"

#include "core/text/Figures.h"
#include "ui/Build.h"
#include "ui/FitWidth.h"
#include "ui/player/PlayerMarks.h"

bool VersusRow::init() {
  addPicture(this, "image/game_battle_vs.png", {0, 0, anchor::center, {77, 87}});
  for (const float x : {-shape_.spread, shape_.spread})
    sides_.push_back({add(this, Avatar::create(shape_.diameter), {x, 0, anchor::center}),
                      addPicture(this, "task_item_user_title_icon.png", {x, shape_.scoreY, anchor::right}),
                      addText(this, "", 26, {x + 8, shape_.scoreY})});
  return Node::init();
}

void VersusRow::show(const ptc::ArenaVideoListItemEntity& video) {
  show(sides_[0], video.get_p1_account_info());
  show(sides_[1], video.get_p2_account_info());
}

void VersusRow::show(const Side& side, const ptc::ArenaVideoListItemEntity::ArenaVideoUserInfo& player) const {
  showHead(side.avatar, player);
  side.score->setString(figureOf(player.get_score()));
  fitWidth(side.score, 110);
  // Needs the score's fitted width: with the head at -100, a score 60 wide and a gap of 10, the
  // mark goes to -140.
  side.mark->setPositionX(side.avatar->getPosition().x - side.score->getBoundingBox().width / 2 - shape_.gap);
}
