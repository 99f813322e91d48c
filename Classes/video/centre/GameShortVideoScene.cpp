/*
 * Shows short videos as a grid of cards, among which adverts and a way to a player's battles may
 * stand. The scene and its grid share one vector: fetched pages are appended to it, and a clicked
 * video passes it on to the player with its index. With a first page, the grid asks for the pages
 * after it; without one, it shows just what it was given.
 */
#include "video/centre/GameShortVideoScene.h"

#include "core/Analytics.h"
#include "core/Global.h"
#include "core/NumberedActions.h"
#include "core/text/NorvaLanguage.h"
#include "tasks/adverts/AdvertClick.h"
#include "ui/ServerRequest.h"
#include "ui/controls/LabelFadeout.h"
#include "ui/controls/ScreenFrame.h"
#include "ui/dialog/LeaveVR.h"
#include "ui/player/PlayerMarks.h"
#include "video/centre/ListAdverts.h"
#include "video/own/MyArenaVideoScene.h"

namespace {

constexpr int pageSize = 10;

bool leadsToBattles(const ptc::GameShortVideoEntity& entry) {
  // The convert time doubles as a marker here: this one value means that the entry is no video.
  return entry.get_convert_time() == arenaVideosPlaceholder;
}

}  // namespace

// The entries by score come first, then those by time: 3 and 7 make 10. An entry that is in both
// lists is kept twice.
std::vector<ptc::GameShortVideoEntity> videosOf(const ptc::GetGameShortVideo::response& reply) {
  std::vector<ptc::GameShortVideoEntity> videos = reply.get_video_list().get_by_score();
  const auto& latest = reply.get_video_list().get_by_time();
  videos.insert(videos.end(), latest.begin(), latest.end());
  return videos;
}

bool GameShortVideoListItem::init() {
  if (!VideoCard::init()) return false;
  name_ = addLine(this, 36, {343, 138, anchor::left, {484, 36}});
  secondLine_ = add(this, NameRow::create(30, 490), {343, 86, anchor::left});
  advertText_ = addText(this, "", 30, {343, 100, anchor::topLeft});
  advertText_->setMaxLineWidth(490);
  advertMark_ = add(this, CornerLabel::create(), {325, 5, anchor::bottomRight});
  counts_ = addCounts();
  return true;
}

void GameShortVideoListItem::setData(const ptc::GameShortVideoEntity& entry, bool showsGame) {
  // Exactly one of the three is true. The marker for battles is tested first, so it wins over
  // isAdvert.
  const bool battles = leadsToBattles(entry), advert = !battles && isAdvert(entry), video = !battles && !advert;
  if (battles)
    showThumbnail("", "image/vs_video_placeholder.png");
  else
    showThumbnail(entry.get_short_pic());
  name_->setString(battles  ? tr("ta_arena_video_placeholder")
                   : advert ? entry.get_short_game_name()
                            : entry.get_video_name());
  // The way to the battles has no line below its name, so the name moves to 95, half of the card's
  // height of 190.
  name_->setPositionY(battles ? 95 : 138);
  advertText_->setString(advert ? entry.get_video_name() : "");
  // An empty text hides the mark, which clears it from a card that showed an advert before.
  advertMark_->show(advert ? tr("ad_lab_vip_not_at_tips") : "");
  secondLine_->setVisible(video);
  counts_.row->setVisible(video);
  counts_.show(likesOf(entry), sf(tr("playcount_d_lab"), viewsOf(entry)));
  if (showsGame)
    secondLine_->show(entry.get_game_name(), Membership::none);
  else
    showName(secondLine_, entry);
}

// Bases are built before members, so *videos is read before the pointer is moved into videos_.
GameShortVideoGridView::GameShortVideoGridView(ShortVideos videos, std::optional<FirstVideoPage> firstPage)
    : VideoCardGrid(gridItems<GameShortVideoListItem>(
          *videos,
          [this](GameShortVideoListItem* item, const ptc::GameShortVideoEntity& entry, int index) {
            // firstPage_ isn't built yet when this function is handed to the base. It may be read
            // here only because cells are filled later, from reload on.
            item->setData(entry, !firstPage_);
            item->addClickEventListener([this, index](Widget* cell) { clicked(cell, index); });
          })),
      videos_(std::move(videos)),
      firstPage_(firstPage) {}

bool GameShortVideoGridView::init() {
  if (!VideoCardGrid::init()) return false;
  adverts_ = add(this, ListAdverts::create(), {});
  if (firstPage_) setPages(pageSize, [this](int page) { getGameVideoByGameid(page); });
  reload();
  return true;
}

void GameShortVideoGridView::clicked(const Widget* cell, int index) {
  const ptc::GameShortVideoEntity& entry = videos_->at(index);
  if (leadsToBattles(entry)) return openScreen<MyArenaVideoScene>(entry.get_account_id(), false);
  if (isAdvert(entry)) return reportAdvertClick(entry.get_title_pic(), cell, 6);
  // The function holds its own share of the vector, so the videos stay alive even if the grid is
  // gone by the time it runs. The index counts adverts too, as the whole vector is passed.
  CheckVRQuitMessageDialog([videos = videos_, index] { screens::playShortVideos(videos, index); });
}

void GameShortVideoGridView::getGameVideoByGameid(int page) {
  if (page == 1) return pageArrived(firstPage_->sent);  // the opener has brought it
  ptc::GetGameShortVideo request;
  request.set_ver(Global::getVersionCode());
  request.set_game_id(firstPage_->game);
  request.set_rows(pageSize);
  request.set_page(page);
  askServer(
      this, request,
      [this](const ptc::GetGameShortVideo::response& reply) {
        const auto sent = videosOf(reply);
        // The count is taken before slots are dropped: if 2 of 10 entries are slots without an
        // advert, videos_ grows by 8 but pageArrived gets 10.
        adverts_->fill(sent, 5, [this, count = sent.size()](const ListAdverts::Page& videos) {
          videos_->insert(videos_->end(), videos.begin(), videos.end());
          pageArrived(count);
        });
      },
      FAILURE_ON_PAGE);
}

bool GameShortVideoScene::init() {
  if (!NorvaScene::init()) return false;
  setBackEnable(true);
  Text* heading = addScreenTitle(this, "");
  if (!videos_->empty()) {
    const bool titled = title_ && !title_->empty();
    // Adverts are passed over because their game name isn't that of the list. If there is nothing
    // but adverts, the game's name stays empty.
    const auto video = std::ranges::find_if_not(*videos_, isAdvert);
    const std::string game = video == videos_->end() ? "" : video->get_game_name();
    heading->setString(titled ? *title_ : sf(tr("gameshorvideo_scene_title"), game));
    NorvaAnalytics(titled ? 10 : 26);
  }
  auto* grid = GameShortVideoGridView::create(videos_, firstPage_);
  addCardGrid(this, grid);
  grid->focusItem(0);
  return true;
}
