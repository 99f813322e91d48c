/*
 * Shows an arena's battles in a grid, with an extra cell behind a full page that asks for more
 * through an event. The grid takes its count and contents from videos_ whenever it builds cells,
 * so the reply is stored before the table reloads. Each cell holds both looks, card and button,
 * and setData switches between them.
 */
#include "arena/hall/AreanVideoLayout.h"

#include "arena/videos/VersusRow.h"
#include "core/entries/Video.h"
#include "core/events/Arena.h"
#include "core/text/NorvaLanguage.h"
#include "protocol/WebProtocol6.h"
#include "ui/ServerRequest.h"
#include "ui/dialog/LeaveVR.h"
#include "ui/picture/AnyImageView.h"

// Doubles as the index of the extra cell: 0 to 9 are battles, 10 is the button.
constexpr int pageSize = 10;

bool GameAreanVideoListItemLayout::init() {
  if (!Tile::init()) return false;
  setContentSize(637, 179);
  card_ = addLayout(this, {318.5, 89.5, anchor::center, {637, 164}});
  auto* ground = addNineSlice(card_, "image/gamelist_item_normal.png", {0, 0, anchor::bottomLeft, {637, 164}});
  cover_ = add(card_, AnyImageView::create(), {10, 10, anchor::bottomLeft, {255, 144}});
  players_ = add(card_, VersusRow::create({.diameter = 75, .spread = 103, .scoreY = -66.5, .gap = -4}), {455.5, 105.5});
  more_ = addButton(this, plainButton, tr("arena_video_more_video_lab"), {318.5, 89.5, anchor::center, {372, 128}});
  more_->setTouchEnabled(false);  // the cell takes clicks and focus for both of its looks
  more_->setFocusEnabled(false);
  // Both looks follow the press, whichever is visible, so setData need not change the callback.
  setLook([this,
           card = pictures(ground, "image/gamelist_item_normal.png", "image/gamelist_item_select.png")](bool pressed) {
    card(pressed);
    more_->setHighlighted(pressed);
  });
  return true;
}

void GameAreanVideoListItemLayout::setData(const ptc::ArenaVideoListItemEntity* video) {
  card_->setVisible(video);
  more_->setVisible(!video);
  if (!video) return;
  cover_->reuse("game_title_pic_default.png", video->get_short_pic());
  players_->show(*video);
}

bool AreanVideoLayout::init() {
  if (!Layout::init()) return false;
  setContentSize(664, 739);
  // Seven battles give seven cells; ten give eleven, since a full page suggests that there are
  // more.
  const GridItems items{
      [this] { return videos_.size() >= pageSize ? pageSize + 1 : static_cast<int>(videos_.size()); },
      GameAreanVideoListItemLayout::create,
      [this](Widget* item, int index) { fill(static_cast<GameAreanVideoListItemLayout*>(item), index); }};
  table_ = add(
      this,
      PagedGrid::create({.view = {637, 732}, .cell = {637, 179}, .band = GridShape::Band{122, 209, 818, 848}}, items),
      {14, 0});
  table_->setEmptyText(tr("gamevideo_list_empty_tips"));
  // The focus on that tab turns the page.
  table_->setNeighbours(rankingTab_, nullptr, videoTab_);
  return true;
}

void AreanVideoLayout::fill(GameAreanVideoListItemLayout* item, int index) {
  // At index 10 videos_ has no element to point to, so null must be passed.
  item->setData(index < pageSize ? &videos_[index] : nullptr);
  item->addClickEventListener([this, index](Widget* clicked) {
    if (index == pageSize) return emit(events::arena_video_list_scene_action);
    emit(events::last_focuse_widge, clicked);
    // The list and name are copied, so that starting the video does not depend on this page or on
    // a later reload.
    CheckVRQuitMessageDialog(
        [videos = videos_, index, name = gameName_] { screens::playArenaVideos(videos, index, name, VE_ARENA); });
  });
}

void AreanVideoLayout::getAreanVideoList() {
  // The flag is set when a reply arrives, so a call after a failed request asks again.
  if (loaded_) return;
  ptc::GetArenaVideoList request;
  request.set_fight_game_id(arena_);
  request.set_game_id(game_);
  request.set_rows(pageSize);
  request.set_page(1);
  askServer(
      table_, request,
      [this](const ptc::GetArenaVideoList::response& reply) {
        loaded_ = true;
        gameName_ = reply.get_result().get_game_name();
        videos_ = reply.get_result().get_video_list();
        table_->reload();
      },
      FAILURE_ON_PAGE);
}
