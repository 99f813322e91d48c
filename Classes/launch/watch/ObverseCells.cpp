/*
 * Draws the cells of the watch lists: running games, adverts among them, and titles. build()
 * creates the nodes, Reset() stores the data and calls refresh(), and fill() writes the stored
 * data into the nodes. A click on a game leads to watching it; a click on a title emits an event
 * with a series of that title alone, which the list layer then shows.
 */
#include "launch/watch/ObverseCells.h"

#include "core/text/Dates.h"
#include "core/text/NorvaLanguage.h"
#include "core/user/StreamParameters.h"
#include "launch/LobbyList.h"
#include "launch/watch/ObverseListLayer.h"
#include "lobby/speed/RegionSpeed.h"
#include "tasks/adverts/AdvertClick.h"
#include "ui/controls/LabelFadeout.h"
#include "ui/picture/AnyImageView.h"
#include "ui/player/Membership.h"

bool ObverseCell::init() {
  if (!Button::init()) return false;
  dressButton(this, {"image/gamelist_item_normal.png", "image/gamelist_item_select.png", ""}, "", {.size = size});
  setContentSize(size);
  return true;
}

void ObverseCell::build(Node* content) {
  // In the cell of 412 by 295 the picture covers x 6 to 406 and y 65 to 290. That leaves a strip
  // of 65 below it for the text.
  picture_ = add(content, AnyImageView::create(), {6, 290, anchor::topLeft, {400, 225}});
  picture_->setFocusEnabled(false);
}

bool ObverseGameItem::init() {
  if (!ObverseCell::init()) return false;
  addClickEventListener([this](Widget*) { clicked(); });
  return true;
}

void ObverseGameItem::build(Node* content) {
  ObverseCell::build(content);
  // fill() shows either this group or ofAdvert_. caption_ hangs on the content itself and so
  // appears with both.
  ofGame_ = addLayout(content, {});
  addPicture(ofGame_, "image/obverselist_game_time_shade.png", {6, 290, anchor::topLeft, {400, 225}});
  time_ = addText(ofGame_, "", 26, {12, 75, anchor::bottomLeft});
  member_ = addPicture(ofGame_, "", {10, 16, anchor::bottomLeft, {32, 32}});
  quality_ = addPicture(ofGame_, "", {406, 65, anchor::bottomRight});
  full_ = addPicture(ofGame_, "room_full.png", {406, 290, anchor::topRight});
  room_ = addPicture(ofGame_, "common_room_icon.png", {6, 290, anchor::topLeft});
  caption_ = add(content, LabelFadeout::create(), {10, 32, anchor::left});
  caption_->setFontSize(32);

  const std::string words = tr("ad_lab_vip_not_at_tips");
  // Leaves 10 on each side of the words.
  const Size badge{measureText(words, 26) + 20, 40};
  ofAdvert_ =
      addNineSlice(content, "gameitem_superscript_bk.png", {406, 65, anchor::bottomRight, badge}, Rect{3, 3, 88, 37});
  addText(ofAdvert_, words, 26, {badge.width / 2, badge.height / 2});
}

static std::string qualityPicture(int kbps) {
  static constexpr const char* levels[] = {"obverse_server_quality_0.png", "obverse_server_quality_1.png",
                                           "obverse_server_quality_2.png", "obverse_server_quality_3.png"};
  // The level less one is the index, so it must lie between 1 and 4; level 1 takes the picture
  // that ends in 0. A speed below 0 has no level and gets the empty picture.
  return kbps < 0 ? "general_empty.png" : levels[NetQualityLevel(kbps) - 1];
}

// picture_ is null until build() has run, hence the question for content. The comparison needs the
// old game, so game_ may be overwritten only after it.
void ObverseGameItem::Reset(const ObservableGame& game) {
  // That of the same game stays until its newer one has come.
  if (hasContent() && (game_.gsId != game.gsId || game_.gamePic != game.gamePic))
    picture_->reuse("image/norva_default_image.png", "");
  game_ = game;
  refresh();
}

void ObverseGameItem::fill() {
  const ObservableGame& game = game_;
  const bool isLive = !game.livePic.empty(), isAdvert = game.gameId < 1;
  picture_->setImageURL(isLive ? game.livePic : game.gamePic, nullptr, !isLive);
  ofGame_->setVisible(!isAdvert);
  ofAdvert_->setVisible(isAdvert);

  const Membership membership = membershipInLobby(game.vipLevel, game.svipLevel);
  // The member's mark takes x 10 to 42, so the caption starts at 50 and is 360 wide. Without a
  // mark it starts at 10 and is 400 wide; both end at 410.
  const float indent = membership == Membership::none ? 0 : 40;
  member_->setVisible(indent > 0);
  if (indent > 0) member_->loadTexture(markOf(membership));
  caption_->setString(game.nickname);
  caption_->setPositionX(10 + indent);
  caption_->setContentSize(400 - indent, 40);
  time_->setString(playTimeText(game.playSeconds));
  quality_->loadTexture(qualityPicture(speedOfRegion(game.regionId)));
  full_->setVisible(isFull(game));
  room_->setVisible(game.gameMode == DiriziDara::kModeRoomSaves || game.gameMode == DiriziDara::kModeRoom);
}

void ObverseGameItem::clicked() {
  if (game_.gameId >= 1) return watchListedGame(game_);
  reportAdvertClick(game_.gamePic, this, 8);
}

bool ObverseGameCateItem::init() {
  if (!ObverseCell::init()) return false;
  addClickEventListener([this](Widget*) {
    if (title_.id > 0) emit(events::OBVERSELISTSCENE_UPDATE, seriesOfTitle(title_.id));
  });
  return true;
}

void ObverseGameCateItem::build(Node* content) {
  ObverseCell::build(content);
  count_ = addText(content, "", 26, {10, 16, anchor::bottomLeft}, colors::grey);
  // Set from the right edge at 402 and 270 wide, it reaches left to 132, which leaves the space
  // from 10 on for the count.
  name_ = addText(content, "", 26, {402, 16, anchor::bottomRight})->setOneLine(270);
}

void ObverseGameCateItem::Reset(const GameCate& title) {
  title_ = title;
  refresh();
}

void ObverseGameCateItem::fill() {
  picture_->reuse("image/norva_default_image.png", title_.picture);
  count_->setString(sf(tr("obverselist_game_count"), title_.count));
  name_->setString(title_.name);
}
