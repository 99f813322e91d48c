/*
 * Plays one video over the whole screen, starting on entry. Clicks, swipes and triggers only give
 * the player commands; its events come back through playerChanged, which sets the overlays, the
 * finished_ flag and the timer behind the progress bar. A visible play icon also serves as the
 * mark of a paused or ended video, which togglePause and the swipe both read.
 */
#include "catalog/detail/videos/GameDetailShortVideoScene.h"

#include "catalog/detail/GameDetailScene.h"
#include "core/screen/AdChecks.h"
#include "core/text/Dates.h"
#include "core/text/NorvaLanguage.h"
#include "ui/Build.h"
#include "ui/Keys.h"
#include "ui/controls/LoadState.h"
#include "ui/focus/FocusManager.h"
#include "video/BelowChat.h"

static const Place wholeScreen{0, 0, anchor::bottomLeft, Director::designSize};

bool GameDetailShortVideoScene::init() {
  if (!NorvaScene::init()) return false;
  setBackEnable(true);
  setBackGroudPic(false);
  player_ = add(this, VideoPlayer::create(), wholeScreen);
  player_->setKeepAspectRatio(true);
  standStillBelowChat(player_);
  player_->setURL(url_);
  player_->addEventListener([this](VideoPlayer*, VideoPlayer::Event event) { playerChanged(event); });
  // Added after the player, so that it covers the picture. The transparent button of addControls
  // comes later still and lies above both overlays.
  loading_ = addNineSlice(this, "myshoft_video_name_bk.png", wholeScreen);
  addText(loading_, tr("gamevideo_loading_tips"), 36, {960, 540, anchor::center});
  playIcon_ = addPicture(this, "video_play_icon.png", {960, 540, anchor::center});
  playIcon_->setVisible(false);
  addControls();
  addProgressBar();
  return true;
}

void GameDetailShortVideoScene::onEnter() {
  NorvaScene::onEnter();
  GameDetailScene::REFRESH_GAMINFO = false;
  play();
}

void GameDetailShortVideoScene::play() {
  loading_->setVisible(true);
  player_->play();
}

void GameDetailShortVideoScene::addControls() {
  Button* screen = addButton(this, {"transparency_img.png", "", ""}, "", wholeScreen, [this] { togglePause(); });
  screen->addTouchEventListener([this](Widget* touched, TouchPhase phase) {
    constexpr float swipe = 100;
    const float moved = touched->getTouchEndPosition().x - touched->getTouchBeganPosition().x;
    // Only a touch that was cancelled counts as a swipe, and only past 100: from x 900 to 1050
    // seeks ahead, to 980 does nothing. While the play icon shows, swipes are ignored.
    if (phase == TouchPhase::cancelled && !playIcon_->isVisible() && std::abs(moved) > swipe) seek(moved > 0);
  });
  onFocusedKey(screen, keys::left | keys::right | keys::up | keys::down, [] {});  // the focus stays
  FocusManager::ChangeFocus(screen);
  state_ = add(this, LoadState::create(), {960, 540});
  state_->standFor(screen);
  state_->setTakeFocus([screen] { FocusManager::ChangeFocus(screen); });
  onKey(this, keys::triggers, [this](int key) { seek(key == AXIS_RIGHT_TRIGGER); });
}

void GameDetailShortVideoScene::addProgressBar() {
  Node* bar = addNineSlice(this, "myshoft_video_name_bk.png", {0, 0, anchor::bottomLeft, {1920, 40}});
  addNineSlice(bar, "image/controlslider_bk.png", {960, 20, anchor::center, {1620, 6}});
  progress_ = add(bar, Slider::create("", "image/controlslider_current_full_bk.png", "image/controlslider_bar.png"),
                  {960, 20, anchor::center, {1620, 24}});
  position_ = addText(bar, "00:00", 24, {75, 20, anchor::center});
  duration_ = addText(bar, "00:00", 24, {1845, 20, anchor::center});
}

void GameDetailShortVideoScene::playerChanged(VideoPlayer::Event event) {
  using enum VideoPlayer::Event;
  // Holds only until the next event, so playing again clears it.
  finished_ = event == completed;
  loading_->setVisible(false);
  playIcon_->setVisible(event == paused || event == completed);
  if (event == playing) state_->arrived("video");
  if (event == stopped) {
    // A stop is treated as a failed download, and the retry calls play() again.
    state_->startAnew();
    state_->failed("video", tr("gamevide_download_fail"), [this] { play(); });
  }
  updateVideoProgress();
  // `last` lives on between the ticks, one a second. If the position goes from 4000 to 5000 the
  // video runs; a second 5000 means that it has stalled, and the loading text shows. Starting at
  // -1 keeps the first tick from matching.
  const auto update = [this, last = -1](float) mutable {
    const int position = player_->getCurrentTime();
    loading_->setVisible(std::exchange(last, position) == position);  // it waits for the line
    updateVideoProgress();
  };
  // The timer must stop on a pause, or the unmoving position would be taken for a stall.
  event == playing ? schedule("updateVideoProgress", update, 1) : unschedule("updateVideoProgress");
  if (event == completed) CheckSpotAd("game_video");
}

void GameDetailShortVideoScene::updateVideoProgress() {
  const int position = player_->getCurrentTime(), duration = player_->getDuration();
  // A duration of 0 would divide by zero, so the bar then stays at the start. At 30000 of 120000
  // it stands at 25.
  progress_->setPercent(duration > 0 ? 100 * static_cast<float>(position) / static_cast<float>(duration) : 0);
  position_->setString(SecondToMMSS(position / 1000));
  duration_->setString(SecondToMMSS(duration / 1000));
}

void GameDetailShortVideoScene::togglePause() {
  // Asked first, because the play icon is visible after the end too and the next branch would
  // resume instead of restarting.
  if (finished_) {
    playIcon_->setVisible(false);
    loading_->setVisible(true);
    player_->restart();
  } else if (playIcon_->isVisible()) {
    player_->resume();
  } else if (player_->isPlaying()) {
    player_->pause();
    CheckSpotAd("pause_video");
  }
}

void GameDetailShortVideoScene::seek(bool forward) {
  constexpr int ahead = 5800, back = 11600;  // milliseconds
  const int position = player_->getCurrentTime(), duration = player_->getDuration();
  // Does nothing at the end, nor while position and duration are both 0.
  if (position >= duration) return;
  // Kept within the video: back from 8000 gives -3600 and so 0; ahead from 57000 of 60000 gives
  // 62800 and so 60000.
  player_->seekTo(std::clamp(position + (forward ? ahead : -back), 0, duration));
  // Moves the bar at once instead of at the next tick.
  updateVideoProgress();
}
