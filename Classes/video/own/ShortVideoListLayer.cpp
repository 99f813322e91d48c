/*
 * Shows a list of videos as a grid whose cells are reused, with placeholder entries among them
 * that stand for an action. setData() takes the entries, may append the offer of a place and
 * reloads the grid, which draws its cells through fill(). Later changes look an entry up by its id
 * and refill just its cell. Cells hold nothing of their own that counts: entries_ and playing_
 * decide what they show.
 */
#include "video/own/ShortVideoListLayer.h"

#include "core/text/NorvaLanguage.h"
#include "ui/controls/LabelFadeout.h"
#include "ui/list/PagedGrid.h"
#include "ui/picture/AnyImageView.h"
#include "video/VideoCard.h"

// One negative value goes into all three ids, for example -1 for toBuyPlace, so isRealVideo()
// rejects the entry and its id can't be that of a real video.
ptc::MyShortGameVideo placeholder(Placeholder kind) {
  ptc::MyShortGameVideo entry;
  entry.set_id(kind);
  entry.set_game_id(kind);
  entry.set_account_id(kind);
  return entry;
}

bool isRealVideo(const ptc::MyShortGameVideo& entry) {
  return entry.get_id() > 0 && entry.get_game_id() > 0 && entry.get_account_id() > 0;
}

bool isArenaEntry(const ptc::MyShortGameVideo& entry) {
  return entry.get_id() == toArenaVideos && entry.get_game_id() == toArenaVideos &&
         entry.get_account_id() == toArenaVideos;
}

bool ShortVideoListItem::init() {
  if (!Tile::init()) return false;
  setContentSize(330, 190);
  const Place picture{5, 5, anchor::bottomLeft, {320, 180}};
  // Lies below the cover, which is smaller by 5 on each side (320 x 180 within 330 x 190), so a
  // press shows as a border.
  auto* frame = addNineSlice(this, "image/gamelist_item_select.png", {0, 0, anchor::bottomLeft, getContentSize()});
  cover_ = add(this, AnyImageView::create(), picture);
  nameBar_ = addNineSlice(this, "myshoft_video_name_bk.png", {5, 5, anchor::bottomLeft, {320, 50}});
  name_ = addLine(nameBar_, 30, {5, 25, anchor::left, {310, 30}});
  status_ = addPicture(this, "video_play_icon.png", {165, 120, anchor::center, {64, 64}});
  converting_ = addNineSlice(this, "myshoft_video_name_bk.png", picture);
  addText(converting_, tr("gamevideo_conver_lab"), 28, {160, 90});
  setLook([frame](bool pressed) { frame->setVisible(pressed); });
  return true;
}

// Sets each part for every kind of entry, because the cell may have shown another one before. A
// recording with a job id is still being converted and gets the overlay instead of the play sign;
// in the published list a job id has no effect.
void ShortVideoListItem::setData(const ptc::MyShortGameVideo& entry, VIDEOTYPE type, bool playing) {
  const bool real = isRealVideo(entry), converting = real && type == VT_MINE && !entry.get_job_id().empty();
  if (real)
    cover_->reuse("game_title_pic_default.png", entry.get_short_pic());
  else
    cover_->reuse(
        isArenaEntry(entry) ? "image/vs_video_placeholder.png" : "image/add_gamevideo_selection_postion_icon.png", "");
  nameBar_->setVisible(real);
  name_->setString(type == VT_MINE ? entry.get_game_name() : entry.get_video_name());
  converting_->setVisible(converting);
  status_->setVisible(real && !converting);
  status_->loadTexture(playing ? "video_pause_icon.png" : "video_play_icon.png");
}

bool ShortVideoListLayer::init() {
  if (!Layout::init()) return false;
  setContentSize(350, 834);
  addNineSlice(this, "rechargeitem_bk.png", {0, 0, anchor::bottomLeft, getContentSize()}, Rect{5, 5, 5, 5});
  titleIcon_ = addPicture(this, "", {19, 788, anchor::left});
  title_ = addText(this, "", 33, {64, 788, anchor::left}, colors::green)->setOneLine(276);
  emptyText_ = addText(this, tr("gamevideo_list_empty_tips"), 30, {175, 417});
  emptyText_->setVisible(false);
  table_ = add(this,
               PagedGrid::create({.view = {330, 746}, .cell = {330, 195}, .band = GridShape::Band{121, 151, 837, 867}},
                                 gridItems<ShortVideoListItem>(entries_, [this](ShortVideoListItem* item, const auto&,
                                                                                int index) { fill(item, index); })),
               {10, 2});
  return true;
}

void ShortVideoListLayer::fill(ShortVideoListItem* item, int index) {
  // The index is good until the next setData(), whose reload fills the cells anew.
  item->setData(entries_[index], type, entries_[index].get_id() == playing_);
  // Hands out a copy: if the receiver answers the click with setData(), the entry in the list is
  // destroyed while it is still in use.
  item->addClickEventListener([this, index](Widget*) { onClicked_(ptc::MyShortGameVideo(entries_[index])); });
}

void ShortVideoListLayer::setData(std::vector<ptc::MyShortGameVideo> entries) {
  entries_ = std::move(entries);
  emptyText_->setVisible(entries_.empty());
  // The offer needs a real video in the list. An arena entry alone keeps the empty text away but
  // doesn't bring the offer.
  if (type == VT_SELECTION && offersPlace_ && firstVideo()) entries_.push_back(placeholder(toBuyPlace));
  table_->reload();
}

void ShortVideoListLayer::setTitleInfo(const std::string& picture, const std::string& text) {
  titleIcon_->loadTexture(picture);
  title_->setString(text);
}

// Passes over placeholders. The pointer leads into entries_, as does that of find(), so neither
// may be kept beyond the next setData().
const ptc::MyShortGameVideo* ShortVideoListLayer::firstVideo() const {
  const auto video = std::ranges::find_if(entries_, isRealVideo);
  return video == entries_.end() ? nullptr : &*video;
}

const ptc::MyShortGameVideo* ShortVideoListLayer::find(int id) const {
  const int index = indexOf(id);
  return index < 0 ? nullptr : &entries_[index];
}

int ShortVideoListLayer::indexOf(int id) const {
  const auto video = std::ranges::find(entries_, id, &ptc::MyShortGameVideo::get_id);
  return video == entries_.end() ? -1 : static_cast<int>(video - entries_.begin());
}

// An entry that has no cell at the moment is skipped; it is drawn from entries_ when it gets one.
void ShortVideoListLayer::refill(int id) {
  const int index = indexOf(id);
  if (auto* item = index < 0 ? nullptr : table_->getItem<ShortVideoListItem>(index)) fill(item, index);
}

void ShortVideoListLayer::replace(const ptc::MyShortGameVideo& video) {
  if (const int index = indexOf(video.get_id()); index >= 0) entries_[index] = video;
  refill(video.get_id());
}

void ShortVideoListLayer::setPlaying(int id) {
  // The new id is stored before the old cell is drawn, since fill() compares with playing_. If 5
  // plays and 7 comes, cell 5 is drawn without the pause sign, then cell 7 with it. Id 0 belongs
  // to no video or placeholder, so it just clears the old sign.
  refill(std::exchange(playing_, id));
  refill(id);
}

void ShortVideoListLayer::focusVideo(int id) {
  table_->focusItem(indexOf(id));
}
