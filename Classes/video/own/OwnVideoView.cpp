/*
 * Plays one video at a time beneath a poster, a play icon and a text overlay. show() sets the
 * video and stops whatever ran before; a click then streams a published video or downloads a
 * recording and plays the file. started_ and downloading_ carry the state between clicks, download
 * callbacks and player events, and stop() resets both. The owner hears through onPlaying_ whether
 * the video plays.
 */
#include "video/own/OwnVideoView.h"

#include "Android/Toast.h"
#include "core/text/Dates.h"
#include "core/text/NorvaLanguage.h"
#include "net/NetVideoCache.h"
#include "ui/picture/AnyImageView.h"
#include "video/BelowChat.h"
#include "video/VideoCard.h"

constexpr size_t keptFiles = 5;

// The download is stopped first: its callback holds `this`, and a file still being written should
// not outlast the clearing.
OwnVideoView::~OwnVideoView() {
  NetVideoCache::getInstance()->StopDown();
  NetVideoCache::getInstance()->ClearAllCache();
}

bool OwnVideoView::init() {
  if (!Layout::init()) return false;
  NetVideoCache::getInstance()->ClearAllCache();
  setContentSize(912, 513);
  const Place whole{0, 0, anchor::bottomLeft, getContentSize()};
  addNineSlice(this, "myshoft_video_name_bk.png", {0, 0, anchor::topLeft, {912, 59}});
  caption_ = addLayout(this, {0, -29.5});
  // The frame is 10 larger than the 912 by 513 view and shifted by -5, which leaves a border of 5
  // on each side.
  frame_ = addButton(this, {"", "image/gamelist_item_select.png", ""}, "", {-5, -5, anchor::bottomLeft, {922, 523}},
                     [this] { ClickVideoPlayer(); });
  frame_->setUpFocusWidget(frame_);
  addLayout(this, whole)->setBackgroundColor({0, 0, 0, 255});
  player_ = add(this, VideoPlayer::create(), whole);
  player_->setKeepAspectRatio(true);
  standStillBelowChat(player_);
  player_->addEventListener([this](VideoPlayer*, VideoPlayer::Event event) { playerChanged(event); });
  // Added after the player and before the icon and the overlay, so that each covers what came
  // before it.
  poster_ = add(this, AnyImageView::create(), whole);
  playIcon_ = addPicture(this, "video_play_icon.png", {456, 256.5, anchor::center, {128, 128}});
  overlay_ = addNineSlice(this, "myshoft_video_name_bk.png", whole);
  overlayText_ = addText(overlay_, "", 36, {456, 256.5});
  for (Node* part : std::initializer_list<Node*>{poster_, playIcon_, overlay_}) part->setVisible(false);
  return true;
}

void OwnVideoView::onExit() {
  stop();  // or a download that ends meanwhile would start playing under the other screen
  Layout::onExit();
}

// video_ and type_ must be set before stop(), which reads them to decide on the play icon and the
// converting notice.
void OwnVideoView::show(const ptc::MyShortGameVideo& video, VIDEOTYPE type) {
  video_ = video;
  type_ = type;
  poster_->reuse("image/norva_default_image.png", video.get_short_pic());
  stop();
  showCaption();
}

void OwnVideoView::showNothing() {
  video_.reset();
  poster_->reuse("image/myvideo_selection_list_empty_tipsicon.webp", "");
  stop();
  caption_->removeAllChildren();
}

// started_ is cleared before the player's URL, so playerChanged() ignores an event that this sets
// off and doesn't take it for a failure.
void OwnVideoView::stop() {
  NetVideoCache::getInstance()->StopDown();
  started_ = downloading_ = false;
  player_->setURL("");
  poster_->setVisible(true);
  playIcon_->setVisible(video_.has_value());
  overlay_->setVisible(false);
  if (video_ && isConverting()) cover(tr("gamevideo_join_selection_tips2"));
  onPlaying_(false);
}

void OwnVideoView::showCaption() {
  const bool published = type_ == VT_SELECTION;
  caption_->removeAllChildren();
  addText(caption_, LongTime2YMDHM(published ? video_->get_convert_time() : video_->get_record_start_time()), 26,
          {17, 0, anchor::left});
  const std::string text = published ? std::to_string(likesOf(*video_))
                                     : sf(tr("gamevideo_expire_time_lab"), LongTime2MDHM(video_->get_expire_time()));
  // The counts are laid out from right to left, each from the edge of the last. A text 30 wide
  // begins at 852, so the like icon ends at 842 and the views end at 789.
  const float left = addText(caption_, text, 26, {882, 0, anchor::right})->getBoundingBox().x;
  if (!published) return;
  addPicture(caption_, "support_icon_normal.png", {left - 10, 0, anchor::right});
  const Text* views = addText(caption_, std::to_string(viewsOf(*video_)), 26, {left - 63, 0, anchor::right});
  addPicture(caption_, "gamevideo_watch_num_icon.png", {views->getBoundingBox().x - 10, 0, anchor::right});
}

void OwnVideoView::cover(const std::string& text) {
  playIcon_->setVisible(false);
  overlay_->setVisible(true);
  overlayText_->setString(text);
}

void OwnVideoView::ClickVideoPlayer() {
  if (!video_) return;
  if (isConverting()) return PopToast(tr("gamevideo_join_selection_tips3"));
  // While the overlay is up the video is still loading, and a click doesn't pause it.
  if (player_->isPlaying() && !overlay_->isVisible()) return player_->pause();
  if (video_->get_video_url().empty() || downloading_) return;  // it would begin anew
  cover(tr("gamevideo_loading_tips"));
  if (!started_ && type_ == VT_MINE) return DownloadVideo();
  // The URL is set only for a fresh start. After a pause started_ is still true, and play() goes
  // on from there.
  if (!std::exchange(started_, true)) player_->setURL(video_->get_video_url());
  player_->play();
}

void OwnVideoView::DownloadVideo() {
  // Set before the call, as the callback clears it and might come at once.
  downloading_ = true;
  NetVideoCache::getInstance()->DownloadFile(
      video_->get_video_url(), video_->get_id(), [this](int code, const std::string& path) { downloaded(code, path); },
      nullptr, true);
}

void OwnVideoView::downloaded(int code, const std::string& path) {
  constexpr int cannotWrite = -4;
  downloading_ = false;
  if (code != 0) return downloadFailed(code == cannotWrite);
  overlay_->setVisible(false);
  // A recording played again keeps its place in the list. Only a new path can exceed the limit:
  // the sixth file removes the first, never the one about to play.
  if (!std::ranges::count(playedFiles_, path)) playedFiles_.push_back(path);
  if (playedFiles_.size() > keptFiles) {
    NetVideoCache::getInstance()->ClearCache(playedFiles_.front());
    playedFiles_.erase(playedFiles_.begin());
  }
  // playerChanged() drops events while this is false, so it is set before the player starts.
  started_ = true;
  player_->setFileName(path);
  player_->play();
}

void OwnVideoView::downloadFailed(bool onWriting) {
  PopToast(tr(onWriting ? "gamevide_download_fail_1" : "gamevide_download_fail"));
  cover(tr("gamevide_download_fail"));
}

void OwnVideoView::playerChanged(VideoPlayer::Event event) {
  if (!started_) return;  // of a video that was left meanwhile
  const bool playing = event == VideoPlayer::Event::playing;
  // A pause keeps the video started; the end or a stop doesn't, so the next click loads it anew.
  started_ = playing || event == VideoPlayer::Event::paused;
  overlay_->setVisible(false);
  playIcon_->setVisible(!playing);
  if (playing) poster_->setVisible(false);
  onPlaying_(playing);
  // stop() never gets this far, as it clears started_ first. A stop that arrives here came from
  // the player itself and is treated as a failure.
  if (event != VideoPlayer::Event::stopped) return;
  if (type_ == VT_MINE) {
    // A server's error page downloads like a video. The next click fetches it anew.
    NetVideoCache::getInstance()->ClearCache(player_->getURL());
    // The path leaves the list together with the file, or it would take up one of the five places.
    std::erase(playedFiles_, player_->getURL());
  }
  downloadFailed(false);
}
