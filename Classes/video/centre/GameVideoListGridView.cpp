/*
 * Shows one category of the video centre in three columns and fetches it in pages. Entries go from
 * take, for some categories by way of the adverts, into battles_ or videos_, and then show reports
 * the page. Once battles_ holds something, counting, filling and clicks all go by it instead of
 * videos_. A click plays the entry, reports an advert or opens the screen that suits the category.
 */
#include "video/centre/GameVideoListGridView.h"

#include "core/Global.h"
#include "core/NumberedActions.h"
#include "core/Utils.h"
#include "core/entries/Arena.h"
#include "core/events/Video.h"
#include "core/text/NorvaLanguage.h"
#include "tasks/adverts/AdvertClick.h"
#include "ui/ServerRequest.h"
#include "ui/WhenShown.h"
#include "ui/dialog/LeaveVR.h"
#include "video/centre/GameShortVideoScene.h"
#include "video/centre/ListAdverts.h"

constexpr int pageSize = 12;

// The base reads type before it is moved into type_. category_ is worked out from type_, so type_
// has to stay declared ahead of it.
GameVideoListGridView::GameVideoListGridView(std::string type)
    : VideoGrid({.view = {1325, 870},
                 .columns = 3,
                 .cell = {450, isLow(categoryOf(type)) ? 330.f : 369.f},
                 .item = {0, 40, anchor::bottomLeft},
                 .band = GridShape::Band{112, 156, 982, 983},
                 .ahead = 370},
                {[this] { return count(); }, [this] { return GameVideoListItemLayout::create(category_); },
                 [this](Widget* cell, int index) { fill(static_cast<GameVideoListItemLayout*>(cell), index); }}),
      type_(std::move(type)),
      category_(categoryOf(type_)) {}

bool GameVideoListGridView::init() {
  if (!VideoGrid::init()) return false;
  getTable()->setName("GAMEVIDEOLISTGRIDVIEW_INNERVIEW");
  adverts_ = add(this, ListAdverts::create(), {});
  setEmptyText(tr("gamevideo_list_empty_tips"));
  useTriggers();
  return true;
}

void GameVideoListGridView::onEnter() {
  VideoGrid::onEnter();
  // Coming back on stage refills the cells through the base but must not start the paging again.
  if (!std::exchange(started_, true)) setPages(pageSize, [this](int page) { getVideoList(page); });
}

void GameVideoListGridView::fill(GameVideoListItemLayout* cell, int index) {
  if (battles_.empty())
    cell->setData(videos_->at(index));
  else
    cell->setData(battles_.at(index));
  cell->addClickEventListener([this, index](Widget* clickedCell) { clicked(clickedCell, index); });
}

// --- Pages

void GameVideoListGridView::getVideoList(int page) {
  ptc::GetGameShortVideoCenterList request;
  request.set_type(type_);
  request.set_rows(pageSize);
  request.set_page(page);
  request.set_ver(Global::getVersionCode());
  askServer(
      this, request, [this](const ptc::GetGameShortVideoCenterList::response& reply) { take(reply); }, FAILURE_ON_PAGE);
}

void GameVideoListGridView::take(const ptc::GetGameShortVideoCenterList::response& reply) {
  // Battles end the matter: videos in the same reply are not looked at.
  if (const auto& battles = reply.get_arena_video_list(); !battles.empty()) {
    battles_.insert(battles_.end(), battles.begin(), battles.end());
    return show(battles.size());
  }
  // The size is copied now, since the adverts may call this after the reply is gone and with fewer
  // entries: of 12 sent with one slot dropped, 11 are added and 12 reported.
  const auto append = [this, sent = reply.get_video_list().size()](const ListAdverts::Page& page) {
    videos_->insert(videos_->end(), page.begin(), page.end());
    show(sent);
  };
  if (category_ == VideoCategory::latest || category_ == VideoCategory::liked)
    adverts_->fill(reply.get_video_list(), 3, append);
  else
    append(reply.get_video_list());
}

void GameVideoListGridView::show(size_t entriesSent) {
  pageArrived(entriesSent);
  // The exchange comes first, so the first page uses up the wish even while the grid is hidden,
  // and a later page can't pull the focus away.
  if (std::exchange(autoSelect_, false) && isVisible()) focusItem(0);
}

// --- Clicks

void GameVideoListGridView::clicked(Widget* cell, int index) {
  // Sent before anything opens; the scene hands the same event to its focus keeper.
  emit(events::share_video_center, cell);
  if (!battles_.empty()) return screens::playArenaVideos(battles_, index, battles_[index].get_game_name(), VE_ACCOUNT);
  const ptc::GameShortVideoEntity& entry = videos_->at(index);
  switch (category_) {
    case VideoCategory::games:
      return getGameVideoByGameid(entry.get_game_id());
    case VideoCategory::gamesWithBattles:
      return screens::openArenaVideos(entry.get_game_id());
    case VideoCategory::stages:
      // A stage that isn't a number becomes 0.
      return screens::openChallengeVideos(entry.get_type(), std::atoi(entry.get_stage().c_str()),
                                          entry.get_stage_title());
    default:
      if (isAdvert(entry)) return reportAdvertClick(entry.get_title_pic(), cell, 4);
      CheckVRQuitMessageDialog([videos = videos_, index] { screens::playShortVideos(videos, index); });
  }
}

void GameVideoListGridView::getGameVideoByGameid(int game) {
  ptc::GetGameShortVideo request;
  request.set_game_id(game);
  request.set_ver(Global::getVersionCode());
  askServer(this, request, [this, game](const ptc::GetGameShortVideo::response& reply) {
    ListAdverts::Page videos = videosOf(reply);
    // Counted before adverts are removed, as the next screen reports this number for its first
    // page.
    const FirstVideoPage first{game, videos.size()};
    if (!Utils::ISPHONE) std::erase_if(videos, isAdvert);
    adverts_->fill(videos, 5, [this, first](const ListAdverts::Page& page) {
      // The page is only lent to this function, so it is copied into a vector of its own, which
      // the new scene then shares and extends.
      whenShown(this, "open", [first, videos = std::make_shared<ListAdverts::Page>(page)] {
        openScreen<GameShortVideoScene>(videos, first);
      });
    });
  });
}
