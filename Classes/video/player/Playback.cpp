/*
 * Plays the current video of the parent's list and keeps picture, bullet comments, covers and time
 * bar in step. start() hands the address to the player, whose events come back through
 * playerChanged(); from there a timer of one second drives the progress, and the end brings up a
 * panel. started_ lets events through only between start() and reset(), and endPanel_ doubles as
 * the sign that the video has ended. When the parent moves its list on, it has to call reset()
 * before start(), or the old video's state stays.
 */
#include "video/player/Playback.h"

#include "core/screen/AdChecks.h"
#include "core/text/Dates.h"
#include "core/text/NorvaLanguage.h"
#include "net/http/Secrets.h"
#include "ui/Build.h"
#include "video/BelowChat.h"
#include "video/player/ArenaVideoOverlay.h"
#include "video/player/BulletComments.h"
#include "video/player/VideoEndLayouts.h"

namespace {
constexpr float barHeight = 40;
const Place picture{0, barHeight, anchor::bottomLeft, {1440, 810}};
const std::string progressTimer = "updateVideoProgress";
}  // namespace

bool Playback::init() {
  if (!Layout::init()) return false;
  setContentSize(1440, barHeight + picture.size.height);
  addLayout(this, picture)->setBackgroundColor({0, 0, 0, 255});
  player_ = add(this, VideoPlayer::create(), picture);
  player_->addEventListener([this](VideoPlayer*, VideoPlayer::Event event) { playerChanged(event); });
  comments_ = add(this, BulletComments::create(&videos_), picture);
  standStillBelowChat(player_, [this] { return interrupt(); });

  Layout* surface = addTouchArea(this, picture, [this] { togglePlay(); });
  surface->setFocusEnabled(false);
  // A finger that has moved so far ends as "cancelled".
  surface->addTouchEventListener([this](Widget* touched, TouchPhase phase) {
    // Only the sideways distance counts: 150 to the right seeks forward, 150 to the left back, and
    // 100 or less does nothing.
    const float distance = touched->getTouchMovePosition().x - touched->getTouchBeganPosition().x;
    if (phase == TouchPhase::cancelled && std::abs(distance) > 100) seek(distance > 0);
  });
  fighters_ = add(surface, ArenaVideoOverlay::create(), {});
  showFighters();
  endLayer_ = addLayout(this, {0, 10, anchor::bottomLeft, {1440, 840}});
  // The end panel slides in from above this layer; clipping keeps it out of sight until it reaches
  // the picture.
  endLayer_->setClippingEnabled(true);

  addBar();
  loading_ = addNineSlice(this, "myshoft_video_name_bk.png", picture);
  loading_->setVisible(false);
  loadingText_ = addText(loading_, "", 36, {720, 405});
  playIcon_ = addPicture(this, "video_play_icon.png", {720, 460});
  playIcon_->setVisible(false);
  return true;
}

void Playback::addBar() {
  const float middle = barHeight / 2;
  addNineSlice(this, "myshoft_video_name_bk.png", {0, 0, anchor::bottomLeft, {1440, barHeight}});
  addNineSlice(this, "image/controlslider_bk.png", {720, middle, anchor::center, {1125, 6}}, Rect{5, 0, 1403, 0});
  progress_ = add(this, LoadingBar::create("image/controlslider_current_bk.png"), {720, middle, anchor::center});
  currentTime_ = addText(this, "00:00", 24, {79, middle});
  totalTime_ = addText(this, "00:00", 24, {1361, middle});
}

void Playback::showFighters() {
  if (const auto* battle = videos_.battle()) fighters_->show(*battle, videos_.entrance == VE_ACCOUNT);
}

void Playback::onExit() {
  // A video that the user had paused leaves resumeAt_ empty, so coming back doesn't set it going.
  if (player_->isPlaying()) resumeAt_ = player_->getCurrentTime();
  Layout::onExit();
}

void Playback::onEnter() {
  Layout::onEnter();
  // The exchange empties resumeAt_, so that one return resumes once. The base call has to come
  // first, because start() only stores a position while the layout isn't running.
  if (const auto position = std::exchange(resumeAt_, std::nullopt)) {
    start();
    player_->seekTo(*position);
  }
}

// --- One video

void Playback::reset() {
  unschedule(progressTimer);
  // Cleared before stop(), so that an event raised by stopping is dropped in playerChanged() and
  // doesn't show the failure text.
  started_ = false;
  player_->stop();
  comments_->reset();
  removeEnd();
  showProgress(0, 0);
  for (Node* sign : {loading_, playIcon_}) sign->setVisible(false);
  showFighters();
  // Told directly, as playerChanged() no longer passes anything on once started_ is false.
  onPlaying_(false);
}

void Playback::cover(const std::string& text) {
  loadingText_->setString(text);
  loading_->setVisible(!text.empty());
  playIcon_->setVisible(text.empty());
}

void Playback::start() {
  if (!videos_.hasCurrent()) return;
  // Below another screen nothing plays yet: the 0 makes onEnter() call start() again and begin at
  // the front.
  if (!isRunning()) {
    resumeAt_ = 0;
    return;
  }
  started_ = true;
  cover(tr("gamevideo_loading_tips"));
  player_->setURL(videos_.current().url);
  LOG(INFO) << "_videoPlayer->setURL>>" << maskSecrets(player_->getURL());
  player_->play();
}

void Playback::togglePlay() {
  // The order matters: after the end started_ is still true, so the panel has to be asked first.
  if (endPanel_) return replay();
  if (!started_) return start();
  if (player_->isPlaying() && isScheduled(progressTimer)) {  // until it shows, the button says "play"
    player_->pause();
    return CheckSpotAd("pause_video");
  }
  if (loading_->isVisible()) cover(tr("gamevideo_loading_tips"));  // in place of what had failed
  player_->resume();
}

void Playback::seek(bool forward) {
  const int position = player_->getCurrentTime(), duration = player_->getDuration();
  // Before the length is known both values may be 0, and 0 >= 0 ends the call here.
  if (endPanel_ || position >= duration) return;
  const int target = seekTarget(position, duration, forward);
  player_->seekTo(target);
  comments_->seekTo(target);
  if (player_->isPlaying()) return;
  comments_->pause();  // Java's view goes on after a seek
  progress_->setPercent(100.f * position / duration);
}

std::function<void()> Playback::interrupt() {
  // Both this and wasPlaying are read before pause(), whose event takes the timer away. A cover
  // without the timer means that the video hasn't begun or has failed, and going on starts it from
  // the front; a cover with it is a wait in the middle, which simply resumes.
  const bool hasBegun = isScheduled(progressTimer);  // it may wait for the line all the same
  const bool wasLoading = loading_->isVisible() && !hasBegun, wasPlaying = player_->isPlaying();
  player_->pause();
  comments_->hide();
  // The caller may hold the function longer than this layout lives, so the flag is copied and
  // tested before any member is touched.
  return [=, this, alive = aliveFlag()] {
    if (!*alive) return;
    // The dialog has gone, but another screen lies above. The player was already paused when
    // onExit() looked, so the position is left here for onEnter().
    if (!isRunning()) {
      if (wasPlaying) resumeAt_ = player_->getCurrentTime();
      return;
    }
    if (wasLoading) return start();
    if (!wasPlaying) return;
    comments_->applySwitch();
    player_->resume();
  };
}

void Playback::addComment(const std::string& text) {
  comments_->addOwn(text);
  if (endPanel_) comments_->end();
}

void Playback::playerChanged(VideoPlayer::Event event) {
  using Event = VideoPlayer::Event;
  if (!started_) return;  // of the last video
  const bool playing = event == Event::playing;
  // Each event first clears the cover; a failure puts its own text back further down, so these
  // lines must stay ahead of it.
  playIcon_->setVisible(event == Event::paused);
  loading_->setVisible(false);
  onPlaying_(playing);
  if (playing) {
    comments_->resume();
    // The lambda keeps the position of the tick before. It starts at -1, which no real position
    // equals, so the first tick never counts as a wait. With ticks at 4000, 5000 and 5000 the
    // third one covers the picture.
    return schedule(
        progressTimer,
        [this, last = -1](float) mutable { updateVideoProgress(std::exchange(last, player_->getCurrentTime())); }, 1);
  }
  unschedule(progressTimer);
  comments_->pause();
  if (event == Event::stopped) {
    LOG(INFO) << "VIDEO....STOPPED";
    cover(tr("gamevide_download_fail"));
    comments_->rewind();  // "play" begins anew
  }
  if (event == Event::completed) showEnd();
}

void Playback::updateVideoProgress(int lastPosition) {
  if (!player_->isPlaying()) return;
  const int position = player_->getCurrentTime();
  if (position == lastPosition) {  // waits for the line
    comments_->pause();
    return cover(tr("gamevideo_loading_tips"));
  }
  loading_->setVisible(false);
  comments_->playsAt(position);
  showProgress(position, player_->getDuration());
}

void Playback::showProgress(int position, int duration) {
  // Until the length is known it is 0, and the test avoids dividing by it. The float factor keeps
  // fractions: 30000 of 120000 gives 25.
  progress_->setPercent(duration > 0 ? 100.f * position / duration : 0);
  currentTime_->setString(SecondToMMSS(position / 1000));
  totalTime_->setString(SecondToMMSS(duration / 1000));
}

// --- The end

void Playback::showEnd() {
  comments_->end();
  // The last tick may be almost a second old, so the bar is filled by hand.
  showProgress(player_->getDuration(), player_->getDuration());
  CheckSpotAd("short_video");
  // One of the two entries exists, since an end event gets through only after start() has found a
  // current video. The panels keep copies, so they don't depend on the list's storage.
  if (const auto* battle = videos_.battle())
    endPanel_ = make<ArenaVideoEndLayout>(*battle);
  else
    endPanel_ = make<GameShortVideoMasterInfoLayout>(*videos_.shortVideo());
  endPanel_->setTouchEnabled(true);
  endPanel_->addClickEventListener([this](Widget*) { replay(); });
  endLayer_->addChild(endPanel_);
}

void Playback::removeEnd() {
  if (endPanel_) std::exchange(endPanel_, nullptr)->removeFromParent();
}

// The player still has the address, so restart() is enough and started_ stays true.
void Playback::replay() {
  removeEnd();
  showProgress(0, 0);
  cover(tr("gamevideo_loading_tips"));
  comments_->rewind();
  player_->restart();
}
