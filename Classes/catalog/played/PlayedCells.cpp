/*
 * Builds and fills the game cards of the played-games screen. A subclass's init() must call
 * addCard() before setCard() runs or the cell enters the screen, since both work on the nodes that
 * it creates. A time line cell is made empty and filled again by each setData(), while a
 * recommendation is filled once from the record that it owns.
 */
#include "catalog/played/PlayedCells.h"

#include "catalog/games/Games.h"
#include "core/text/Dates.h"
#include "core/text/Texts.h"
#include "tasks/GameListItemLayout.h"
#include "ui/Build.h"
#include "ui/picture/AnyImageView.h"
#include "ui/player/Membership.h"

Node* GameCardLayout::addCard(Rect box, float pictureHeight) {
  ImageView* ground =
      addNineSlice(this, "image/gamelist_item_normal.png", {box.x, box.y, anchor::bottomLeft, box.size()});
  // The callback is looked up at each press, so it may be set or replaced long after the card was
  // built.
  setLook([this,
           look = pictures(ground, "image/gamelist_item_normal.png", "image/gamelist_item_select.png")](bool pressed) {
    look(pressed);
    if (pressed && onFocus_) onFocus_();
  });
  picture_ = add(ground, AnyImageView::create(), {5, box.height - 5, anchor::topLeft, {box.width - 10, pictureHeight}});
  newMark_ = addPicture(ground, "new_save_flag_icon.png", {box.width - 5, box.height - 5, anchor::topRight});
  // Middle of the strip below the picture: a box of 315 with a picture of 251 gives (315 - 251 -
  // 5) / 2 + 1 = 30.5.
  const float y = (box.height - pictureHeight - 5) / 2 + 1;
  memberMark_ = addPicture(ground, "vip_icon.png", {12, y, anchor::left, {30, 30}});
  name_ = addText(ground, "", 30, {0, y, anchor::left});
  nameEnd_ = box.width - 5;
  return picture_;
}

void GameCardLayout::setCard(const Card& card) {
  game_ = card.game;
  showNewMark(newMark_, game_, false);
  picture_->reuse("game_title_pic_default.png", card.picture);
  const Membership needed = membershipOf(card.vipLevel, card.svipLevel);
  const bool forMembers = needed != Membership::none;
  memberMark_->setVisible(forMembers);
  if (forMembers) memberMark_->loadTexture(markOf(needed));
  // The mark covers 12 to 42, so the name starts at 47 beside it, or at 10 without it. In a box of
  // 462 the name ends at 457, which leaves it 410 or 447.
  const float x = forMembers ? 47 : 10;
  name_->setPositionX(x);
  name_->setOneLine(nameEnd_ - x)->setString(card.name);
}

void GameCardLayout::onEnter() {
  Tile::onEnter();
  showNewMark(newMark_, game_, false);  // the user may have seen the game meanwhile
}

bool PlayListItemLayout::init() {
  if (!GameCardLayout::init()) return false;
  setContentSize(size);
  addCard({0, 121, 462, 315}, 251);
  line_ = addNineSlice(this, "image/vr_slider.png", {0, 54, anchor::left});
  day_ = addLayout(this, {0, 0});
  dayText_ = addText(day_, "", 24, {22, 3, anchor::bottomLeft});
  addPicture(day_, "played_timeline_date_point.png", {8, 10, anchor::bottomLeft});
  point_ = addPicture(day_, "played_timeline_normal_point.png", {0, 42, anchor::bottomLeft});
  return true;
}

void PlayListItemLayout::setData(const Game& game) {
  setCard(
      {game.get_game_id(), game.get_game_name(), pictureOfPlayed(game), game.get_vip_level(), game.get_svip_level()});
  dayText_->setString(LongTime2YMD(game.get_last_end_time()));
}

void PlayListItemLayout::ShowDateLab(bool show) {
  // A date leaves the first 24 of the cell to its point, so the line covers 463 of 487; otherwise
  // it takes the full width and joins the line of the cell before.
  const float start = show ? 24 : 0;
  day_->setVisible(show);
  line_->setPositionX(start);
  line_->setContentSize(getContentSize().width - start, 3);
}

// Adds to the present width, so ShowDateLab() must have set that anew first; a second call would
// add twice.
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
  Node* picture = addCard({16, 0, 325, 225}, 176);
  setCard({record_.get_game_id(), name, record_.get_title_pic(), record_.get_vip_level(), record_.get_svip_level()});
  if (const std::string discount = discountText(record_.get_chargepoints()); !discount.empty()) {
    // The backing is as wide as the text at the same font size plus 20, and hangs from the
    // picture's top left corner, 176 being the picture's height.
    const Place corner{0, 176, anchor::topLeft, {GetTextDisplayLength(discount, 26) + 20, 40}};
    addNineSlice(picture, "gameitem_superscript_bk.png", corner);
    addText(picture, discount, 26, corner);
  }
  return true;
}
