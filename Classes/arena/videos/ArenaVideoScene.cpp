/*
 * Shows the recorded battles of a game page by page, two cards to a row. The grid fetches a page,
 * turns it into rows, marks the first and last of them for the focus and puts the focus on the
 * first card. A pressed card emits ENTER_ITEM, which the scene's focus keeper was given, and then
 * passes the VR question before the player opens with the videos of that row.
 */
#include "arena/videos/ArenaVideoScene.h"

#include "arena/videos/VersusRow.h"
#include "core/entries/Video.h"
#include "core/events/Arena.h"
#include "core/text/NorvaLanguage.h"
#include "protocol/WebProtocol6.h"
#include "ui/FitWidth.h"
#include "ui/controls/ScreenFrame.h"
#include "ui/dialog/LeaveVR.h"
#include "ui/focus/FocusManager.h"
#include "ui/hints/JoystickTipsWidget.h"
#include "video/FocusKeeper.h"

bool AreanVideoListItemLayout::init() {
  if (!VideoCard::init()) return false;
  showThumbnail(video_.get_short_pic());
  add(this, VersusRow::create({.diameter = 110, .spread = 140, .scoreY = -87, .gap = 0}), {585, 118})->show(video_);
  Text* likes = addText(this, std::to_string(likesOf(video_)), 26, {615, 31}, colors::grey);
  fitWidth(likes, 100);
  // Placed after fitWidth(), since it depends on the final width of the number: at 60 wide the
  // icon stands at 592.5 - 30 = 562.5.
  addPicture(this, "arena_video_list_item_thum_icon.png", {592.5f - likes->getBoundingBox().width / 2, 31});
  if (video_.get_superscript() == 1) addPicture(this, "new_save_flag_icon.png", {840, 190, anchor::topRight});
  return true;
}

bool AreanVideoListItem::init() {
  if (!Layout::init()) return false;
  setContentSize(1800, 215);
  // The cells are centred at 450 and 1350, the middles of the two halves of the 1800 wide row. A
  // single video leaves the right half empty.
  for (int index = 0; index < std::ssize(videos_); ++index) {
    Widget* cell =
        add(this, AreanVideoListItemLayout::create(videos_[index]), {450.f + 900 * index, 107.5, anchor::center});
    cell->addClickEventListener([this, index](Widget* clicked) {
      emit(events::ENTER_ITEM, clicked);
      // The callback may run after the row has gone, so it holds its own copy of the videos and
      // doesn't use the row.
      CheckVRQuitMessageDialog([videos = videos_, index] {
        screens::playArenaVideos(videos, index, videos[index].get_game_name(), VE_ARENA);
      });
    });
    cells.push_back(cell);
  }
  return true;
}

bool AreanVideoListGridView::init() {
  if (!PagedList::init()) return false;
  setContentSize(1800, 845.5);
  build({0, 0, anchor::bottomLeft, getContentSize()}, tr("gamevideo_list_empty_tips"), {900, 422.5},
        [this] { getShopList(); });
  getShopList();
  return true;
}

void AreanVideoListGridView::getShopList() {
  ptc::GetArenaVideoList request;
  request.set_game_id(game_);
  fetch(request, [this](const auto& reply) {
    // The scene knows only the game's id, so the name in the title has to come from the reply.
    title_->setString(reply.get_result().get_game_name() + " " + tr("arena_video_listscene_title"));
    append(reply.get_result().get_video_list());
    return reply.get_result().get_video_list().size();
  });
}

void AreanVideoListGridView::append(const std::vector<ptc::ArenaVideoListItemEntity>& videos) {
  for (size_t at = 0; at < videos.size(); at += 2) {
    // Five videos give the rows 0-1, 2-3 and 4 alone; the minimum keeps the last row within the
    // list.
    const size_t end = std::min(at + 2, videos.size());
    auto* row = AreanVideoListItem::create({videos.begin() + at, videos.begin() + end});
    list_->pushBackItem(row);
    // Only a short page proves the end. With 19 videos the last row is marked, with a full 20 it
    // is not, as more may follow.
    const bool first = list_->getItemCount() == 1, last = end == videos.size() && videos.size() < pageSize;
    for (Widget* cell : row->cells) {
      if (first) cell->setUpFocusWidget(INVALIDP);
      if (last) cell->setDownFocusWidget(INVALIDP);
    }
    // Later pages must not pull the focus back, so only the list's very first row takes it.
    if (first) FocusManager::ChangeFocus(row->cells.front());
  }
}

bool ArenaVideoScene::init() {
  if (!NorvaScene::init()) return false;
  setBackEnable(true);
  addFocusKeeper(this, events::ENTER_ITEM);
  // The title starts empty, and the grid fills it through the pointer it gets here.
  add(this, AreanVideoListGridView::create(game_, addScreenTitle(this, "")), {60, 122});
  addHintBar(this, {BUTTON_A, BUTTON_B, BUTTON_RIGHT_SHOULDER});
  return true;
}
