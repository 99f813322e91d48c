/*
 * Fills a grid with the recorded runs of one stage, fetched ten at a time. The scene hands type
 * and stage to the grid, which asks the server for the pages the base grid calls for, appends each
 * reply to one shared list and reports how many came. Cards are filled from that list by index,
 * and the index also gives the place on the badge.
 */
#include "arena/videos/GameChallengeVideoScene.h"

#include "core/NumberedActions.h"
#include "core/text/Figures.h"
#include "core/text/NorvaLanguage.h"
#include "protocol/WebProtocol5.h"
#include "ui/ServerRequest.h"
#include "ui/controls/LabelFadeout.h"
#include "ui/controls/ScreenFrame.h"
#include "ui/dialog/LeaveVR.h"
#include "ui/player/PlayerMarks.h"
#include "video/player/PlayGameShortVideoScene.h"

constexpr int pageSize = 10, ranksWithBadge = 20;

bool GameChallengeVideoListItem::init() {
  if (!VideoCard::init()) return false;
  addLayout(this, {5, 5, anchor::bottomLeft, {320, 180}})->setBackgroundColor({0, 0, 0, 100});
  avatar_ = add(this, Avatar::create(111, 127), {165, 95, anchor::center});
  rank_ = addPicture(this, "", {35, 176, anchor::top});
  name_ = add(this, NameRow::create(36, 484), {343, 132});
  length_ = addLine(this, 30, {343, 70, anchor::bottomLeft, {490, 30}});
  counts_ = addCounts();
  return true;
}

void GameChallengeVideoListItem::setData(const ptc::GameShortVideoEntity& video, int index) {
  showThumbnail(video.get_short_pic());
  showHead(avatar_, video);
  showName(name_, video);
  // Places start at 1 and the index at 0: index 19 loads rank_20.png, and index 20 hides the
  // badge, so no higher picture is asked for.
  rank_->setVisible(index < ranksWithBadge);
  if (rank_->isVisible()) rank_->loadTexture(sf("rank_%d.png", index + 1));
  length_->setString(sf(tr("gamevideo_challenge_senconds"), video.get_seconds()));
  counts_.show(countOf(video.get_inner_thumb_up()), sf(tr("playcount_d_lab"), countOf(video.get_inner_played_time())));
}

// The base is constructed before videos_, so these functions capture this and must not be called
// until the constructor is done.
GameChallengeVideoGridView::GameChallengeVideoGridView(std::string type, int stage)
    : VideoCardGrid({[this] { return static_cast<int>(videos_->size()); }, GameChallengeVideoListItem::create,
                     [this](Widget* item, int index) {
                       static_cast<GameChallengeVideoListItem*>(item)->setData(videos_->at(index), index);
                       item->addClickEventListener([this, index](Widget*) {
                         // The callback holds its own pointer to the shared list, which therefore
                         // stays alive even if the grid is gone by then.
                         CheckVRQuitMessageDialog([videos = videos_, index] {
                           openScreen<PlayGameShortVideoScene>(PlayList(videos, index, SVT_COMPETE));
                         });
                       });
                     }}),
      type_(std::move(type)),
      stage_(stage) {}

bool GameChallengeVideoGridView::init() {
  if (!VideoCardGrid::init()) return false;
  setEmptyText(tr("gamevideo_challenge_empty"));
  setPages(pageSize, [this](int page) { getChallengeVideoList(page); });
  return true;
}

void GameChallengeVideoGridView::getChallengeVideoList(int page) {
  ptc::GetChallengeVideoList request;
  request.set_type(type_);
  request.set_stage(stage_);
  request.set_rows(pageSize);
  request.set_page(page);
  askServer(
      this, request,
      [this, page](const ptc::GetChallengeVideoList::response& reply) {
        const auto& videos = reply.get_content().get_video_list();
        videos_->insert(videos_->end(), videos.begin(), videos.end());
        // The list must have grown before this call, because the base counts its cards through
        // videos_->size().
        pageArrived(videos.size());
        // Later pages leave the focus where the user has moved it.
        if (page == 1) focusItem(0);
      },
      FAILURE_ON_PAGE);
}

bool GameChallengeVideoScene::init() {
  if (!NorvaScene::init()) return false;
  setBackEnable(true);
  addScreenTitle(this, title_);
  addCardGrid(this, GameChallengeVideoGridView::create(type_, stage_));
  return true;
}
