#include "catalog/played/PlayedCells.h"

#include "catalog/games/Games.h"
#include "core/text/Dates.h"
#include "core/text/Texts.h"
#include "tasks/GameListItemLayout.h"
#include "ui/Build.h"
#include "ui/picture/AnyImageView.h"
#include "ui/player/Membership.h"

Node* GameCardLayout::addCard(const Card& card, Rect box, float pictureHeight) {
  game_ = card.game;
  ImageView* ground =
      addNineSlice(this, "image/gamelist_item_normal.png", {box.x, box.y, anchor::bottomLeft, box.size()});
  setLook([this,
           look = pictures(ground, "image/gamelist_item_normal.png", "image/gamelist_item_select.png")](bool pressed) {
    look(pressed);
    if (pressed && onFocus_) onFocus_();
  });
  auto* picture =
      add(ground, AnyImageView::create(), {5, box.height - 5, anchor::topLeft, {box.width - 10, pictureHeight}});
  picture->reuse("game_title_pic_default.png", card.picture);
  newMark_ = addPicture(ground, "new_save_flag_icon.png", {box.width - 5, box.height - 5, anchor::topRight});

  const float y = (box.height - pictureHeight - 5) / 2 + 1;
  const Membership needed = membershipOf(card.vipLevel, card.svipLevel);
  const float x = needed == Membership::none ? 10 : 47;
  if (needed != Membership::none) addPicture(ground, markOf(needed), {12, y, anchor::left, {30, 30}});
  addText(ground, card.name, 30, {x, y, anchor::left, {box.width - x - 5, 42}}, Color::white, HorizontalAlignment::left)
      ->setWrap(false);
  return picture;
}

void GameCardLayout::onEnter() {
  Tile::onEnter();
  showNewMark(newMark_, game_, false);  // the user may have seen the game meanwhile
}

bool PlayListItemLayout::init() {
  if (!GameCardLayout::init()) return false;
  setContentSize(487, 440);
  addCard({record_.get_game_id(), record_.get_game_name(), pictureOfPlayed(record_), record_.get_vip_level(),
           record_.get_svip_level()},
          {0, 121, 462, 315}, 251);
  line_ = addNineSlice(this, "image/vr_slider.png", {0, 54, anchor::left});
  day_ = addLayout(this, {0, 0});
  addText(day_, LongTime2YMD(record_.get_last_end_time()), 24, {22, 3, anchor::bottomLeft});
  addPicture(day_, "played_timeline_date_point.png", {8, 10, anchor::bottomLeft});
  point_ = addPicture(day_, "played_timeline_normal_point.png", {0, 42, anchor::bottomLeft});
  return true;
}

void PlayListItemLayout::ShowDateLab(bool show) {
  const float start = show ? 24 : 0;
  day_->setVisible(show);
  line_->setPositionX(start);
  line_->setContentSize(getContentSize().width - start, 3);
}

void PlayListItemLayout::lengthenLine(float by) {
  line_->setContentSize(line_->getContentSize().width + by, 3);
}

void PlayListItemLayout::setCurrentDatePointSelect(bool selected) {
  point_->loadTexture(selected ? "played_timeline_current_point.png" : "played_timeline_normal_point.png");
}

bool RecommendGameItemLayout::init() {
  if (!GameCardLayout::init()) return false;
  setContentSize(357, 225);
  const std::string name = CutStringWithEnd(record_.get_game_name(), record_.get_vip_level() < 1 ? 10 : 8);
  Node* picture =
      addCard({record_.get_game_id(), name, record_.get_title_pic(), record_.get_vip_level(), record_.get_svip_level()},
              {16, 0, 325, 225}, 176);
  if (const std::string discount = discountText(record_.get_chargepoints()); !discount.empty()) {
    const Place corner{0, 176, anchor::topLeft, {GetTextDisplayLength(discount, 26) + 20, 40}};
    addNineSlice(picture, "gameitem_superscript_bk.png", corner);
    addText(picture, discount, 26, corner);
  }
  return true;
}
