#include "launch/watch/ObverseCells.h"

#include "Android/Advertisements.h"
#include "core/Analytics.h"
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
  picture_ = add(this, AnyImageView::create(), {6, 290, anchor::topLeft, {400, 225}});
  picture_->setFocusEnabled(false);
  return true;
}

bool ObverseGameItem::init() {
  if (!ObverseCell::init()) return false;
  ofGame_ = addLayout(this, {});
  addPicture(ofGame_, "image/obverselist_game_time_shade.png", {6, 290, anchor::topLeft, {400, 225}});
  time_ = addText(ofGame_, "", 26, {12, 75, anchor::bottomLeft});
  member_ = addPicture(ofGame_, "", {10, 16, anchor::bottomLeft, {32, 32}});
  quality_ = addPicture(ofGame_, "", {406, 65, anchor::bottomRight});
  full_ = addPicture(ofGame_, "room_full.png", {406, 290, anchor::topRight});
  room_ = addPicture(ofGame_, "common_room_icon.png", {6, 290, anchor::topLeft});
  caption_ = add(this, LabelFadeout::create(), {10, 32, anchor::left});
  caption_->setFontSize(32);

  const std::string words = tr("ad_lab_vip_not_at_tips");
  const Size badge{measureText(words, 26) + 20, 40};
  ofAdvert_ =
      addNineSlice(this, "gameitem_superscript_bk.png", {406, 65, anchor::bottomRight, badge}, Rect{3, 3, 88, 37});
  addText(ofAdvert_, words, 26, {badge.width / 2, badge.height / 2});
  addClickEventListener([this](Widget*) { clicked(); });
  return true;
}

static std::string qualityPicture(int kbps) {
  static constexpr const char* levels[] = {"obverse_server_quality_0.png", "obverse_server_quality_1.png",
                                           "obverse_server_quality_2.png", "obverse_server_quality_3.png"};
  return kbps < 0 ? "general_empty.png" : levels[NetQualityLevel(kbps) - 1];
}

void ObverseGameItem::Reset(const ObservableGame& game) {
  const ObservableGame last = std::exchange(game_, game);
  // That of the same game stays until its newer one has come.
  if (last.gsId != game.gsId || last.gamePic != game.gamePic) picture_->reuse("image/norva_default_image.png", "");
  const bool isLive = !game.livePic.empty(), isAdvert = game.gameId < 1;
  picture_->setImageURL(isLive ? game.livePic : game.gamePic, nullptr, !isLive);
  ofGame_->setVisible(!isAdvert);
  ofAdvert_->setVisible(isAdvert);

  const Membership membership = membershipInLobby(game.vipLevel, game.svipLevel);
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
  count_ = addText(this, "", 26, {10, 16, anchor::bottomLeft}, colors::grey);
  name_ = addText(this, "", 26, {402, 16, anchor::bottomRight})->setOneLine(270);
  return true;
}

void ObverseGameCateItem::Reset(const GameCate& title) {
  picture_->reuse("image/norva_default_image.png", title.picture);
  count_->setString(sf(tr("obverselist_game_count"), title.count));
  name_->setString(title.name);
  id_ = title.id;
  addClickEventListener([this](Widget*) {
    if (id_ > 0) emit(events::OBVERSELISTSCENE_UPDATE, seriesOfTitle(id_));
  });
}
