/*
 * Shows a game's shared short videos in a grid of three columns that loads page by page.
 * getGameVideoByGameid starts the paging, askForPage fetches one page and sends it through the
 * adverts, and the merged entries join the list from which fill and clicked read by index. This
 * class only appends to that list, so an index bound to a tile keeps its meaning as more pages
 * come. The player is handed the same list, not a copy.
 */
#include "catalog/detail/videos/GameDetailVideoGridView.h"

#include "Android/Apps.h"
#include "catalog/detail/videos/GameDetailVideoListItemLayout.h"
#include "catalog/games/Games.h"
#include "core/Analytics.h"
#include "core/Global.h"
#include "core/Utils.h"
#include "core/entries/Tasks.h"
#include "core/events/Catalog.h"
#include "core/text/NorvaLanguage.h"
#include "tasks/adverts/AdvertClick.h"
#include "ui/ServerRequest.h"
#include "ui/dialog/LeaveVR.h"
#include "ui/focus/FocusManager.h"
#include "video/centre/ListAdverts.h"

namespace {
constexpr int rows = 24;
constexpr int shownOnGamePage = 5;  // for the statistics of adverts
}  // namespace

bool GameDetailVideoGridView::init() {
  if (!Layout::init()) return false;
  setContentSize(1310, 734);
  const GridShape shape{.view = {1284, 734},
                        .columns = 3,
                        .cell = {424, 344},
                        .item = {0, 11},
                        .band = GridShape::Band{112, 141, 815, 846},
                        .ahead = 370};
  const auto fillItem = [this](GameDetailVideoListItemLayout* item, const auto&, int index) { fill(item, index); };
  grid_ = add(this, PagedGrid::create(shape, gridItems<GameDetailVideoListItemLayout>(*videos_, fillItem)), {13, 0});
  grid_->setNeighbours(left_, right_, tab_);
  grid_->setEmptyText(tr("gamedeitail_videllist_empty_tips"));
  adverts_ = add(this, ListAdverts::create(), {});
  return true;
}

void GameDetailVideoGridView::onEnter() {
  Layout::onEnter();
  if (!videos_->empty()) grid_->reload();  // the player counts likes
}

void GameDetailVideoGridView::getGameVideoByGameid(int game) {
  // The game is bound into the callback, so later pages ask for the same one.
  if (grid_->isMissing()) grid_->setPages(rows, [this, game](int page) { askForPage(game, page); });
}

void GameDetailVideoGridView::askForPage(int game, int page) {
  ptc::GetGameShortVideo request;
  request.set_ver(Global::getVersionCode());
  request.set_game_id(game);
  request.set_rows(rows);
  request.set_page(page);
  askServer(
      grid_, request,
      [this](const ptc::GetGameShortVideo::response& reply) {
        const auto& latest = reply.get_video_list().get_by_time();
        ListAdverts::Page arrived = reply.get_video_list().get_by_score();
        arrived.insert(arrived.end(), latest.begin(), latest.end());
        // The count is taken before the adverts come in, so the grid hears what the service sent
        // and not what shows. If 20 videos become 22 entries by merging, videos_ grows by 22 and
        // pageArrived gets 20.
        adverts_->fill(arrived, shownOnGamePage, [this, count = arrived.size()](const ListAdverts::Page& merged) {
          videos_->insert(videos_->end(), merged.begin(), merged.end());
          // Judged by the whole list: an empty later page doesn't close the way down to the videos
          // above it.
          tab_->setDownFocusWidget(videos_->empty() ? Widget::INVALIDP : nullptr);
          grid_->pageArrived(count);
        });
      },
      FAILURE_ON_PAGE);
}

void GameDetailVideoGridView::fill(GameDetailVideoListItemLayout* item, int index) {
  item->setData((*videos_)[index]);
  item->setFocusChangedCallback([item](Widget*, Widget* gained) {
    // The callback hears of losses as well; then the gained widget is another one.
    if (gained == item) emit(events::share_video_list_by_game_id, gained);
  });
  item->addClickEventListener([this, index](Widget* clickedItem) { clicked(clickedItem, index); });
}

void GameDetailVideoGridView::clicked(Widget* item, int index) {
  if (const ptc::GameShortVideoEntity& video = (*videos_)[index]; isAdvert(video))
    return reportAdvertClick(video.get_title_pic(), item, 2);
  FocusManager::ChangeFocus(item);
  emit(events::share_video_list_by_game_id, item);
  AnalyticsEvent("PlayGameVideoWithGameDetail");
  // Holding the list by shared pointer keeps it alive however late the dialog is answered. The
  // index counts adverts too, which fits because the player gets the merged list.
  CheckVRQuitMessageDialog([videos = videos_, index] { screens::playShortVideos(videos, index); });
}
