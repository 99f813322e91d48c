/*
 * Shows one player's arena videos as a grid of cards, fetched page by page. The scene hands an
 * empty title text to the grid, which appends the replies to its own vector and names the screen
 * once the first video arrives. A click opens the processing dialog in the user's own list and
 * plays the battle in another player's. Changes come back through an event: the rows are rebuilt
 * from the vector, and an emptied vector starts the paging afresh.
 */
#include "video/own/MyArenaVideoScene.h"

#include "Android/Toast.h"
#include "core/Global.h"
#include "core/events/Video.h"
#include "core/text/Figures.h"
#include "core/text/NorvaLanguage.h"
#include "protocol/WebProtocol6.h"
#include "ui/ServerRequest.h"
#include "ui/controls/LabelFadeout.h"
#include "ui/controls/ScreenFrame.h"
#include "video/own/MyShortVideoScene.h"
#include "video/own/ProcessBattleVideoDialog.h"

namespace {

constexpr int pageSize = 10;

// The account may be either side of the battle, so both players are compared. An empty nickname or
// no match falls back to the general title.
std::string titleFor(int account, const ptc::ArenaVideoListItemEntity& video) {
  if (account != MyArenaVideoScene::ownAccount)
    for (const auto* player : {&video.get_p1_account_info(), &video.get_p2_account_info()})
      if (player->get_account_id() == account && !player->get_nickname().empty())
        return sf(tr("other_arena_video_title"), player->get_nickname());
  return tr("my_arena_video_title");
}

}  // namespace

bool MyArenaVideoListItem::init() {
  if (!VideoCard::init()) return false;
  name_ = addLine(this, 36, {343, 138, anchor::left, {484, 36}});
  game_ = addLine(this, 30, {343, 100, anchor::topLeft, {490, 30}});
  counts_ = addCounts();
  return true;
}

void MyArenaVideoListItem::setData(const ptc::ArenaVideoListItemEntity& video) {
  showThumbnail(video.get_short_pic(), "image/norva_default_image.png");
  name_->setString(video.get_video_name());
  game_->setString(video.get_game_name());
  const std::string& status = video.get_video_status();
  counts_.show(likesOf(video),
               status.empty() ? sf(tr("playcount_d_lab"), countOf(video.get_inner_played_time())) : status);
}

MyArenaVideoGridView::MyArenaVideoGridView(int account, Text* title)
    : VideoCardGrid(gridItems<MyArenaVideoListItem>(
          videos_,
          [this](MyArenaVideoListItem* item, const ptc::ArenaVideoListItemEntity& video, int index) {
            item->setData(video);
            item->addClickEventListener([this, index](Widget*) { clicked(index); });
          })),
      account_(account),
      title_(title) {}

bool MyArenaVideoGridView::init() {
  if (!VideoCardGrid::init()) return false;
  const auto load = [this] { setPages(pageSize, [this](int) { getGameVideoByGameid(); }); };
  on(lifetime(), events::MY_ARENA_VIDEO_RELOAD, [this, load] {
    reload();  // rows must not outlast their videos
    if (videos_.empty()) load();
  });
  load();
  return true;
}

// With 23 videos known, this asks for page 3 and skips its first 3 entries. After one of 20 is
// deleted, 19 remain: page 2 is read again and only its tenth entry is appended.
void MyArenaVideoGridView::getGameVideoByGameid() {
  // The first missing one's page: since the last was asked for, deleted videos may have moved others up.
  const size_t page = videos_.size() / pageSize + 1, known = videos_.size() % pageSize;
  ptc::GetUserArenaVideoList request;
  request.set_ver(Global::getVersionCode());
  request.set_row(pageSize);
  request.set_page(static_cast<int>(page));
  request.set_account_id(account_);
  askServer(
      this, request,
      [this, known](const ptc::GetUserArenaVideoList::response& reply) {
        const auto& page = reply.get_result();
        const bool isFirst = videos_.empty();
        // min() keeps the start inside a page that has become shorter than the known part; nothing
        // is appended then.
        videos_.insert(videos_.end(), page.begin() + std::min(known, page.size()), page.end());
        pageArrived(page.size());
        if (!isFirst || videos_.empty()) return;
        title_->setString(titleFor(account_, videos_.front()));
        focusItem(0);
      },
      FAILURE_ON_PAGE);
}

// A video with a status text is still being processed, so it opens neither the dialog nor the
// player.
void MyArenaVideoGridView::clicked(int index) {
  if (!videos_[index].get_video_status().empty()) return PopToast(tr("my_arena_video_processing"));
  if (account_ == MyArenaVideoScene::ownAccount) return ProcessBattleVideoDialog::create(this, videos_, index)->show();
  playOwnBattle(videos_, index);
}

bool MyArenaVideoScene::init() {
  if (!NorvaScene::init()) return false;
  setBackEnable(true);
  // The short videos screen was replaced, not kept beneath this one, so going back has to build a
  // new one.
  if (backReplaces_) setOnBackFunc([] { Director::getInstance().replaceScene(make<MyShortVideoScene>()); });
  addCardGrid(this, MyArenaVideoGridView::create(account_, addScreenTitle(this, "")));
  return true;
}
