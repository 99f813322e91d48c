/*
 * Plays a video through a source that play() opens on demand. Each frame update() moves the source
 * on, puts a new picture into a texture for draw() and turns the source's state into the player's
 * own. Events are posted to the main thread, so a listener doesn't run inside the call that caused
 * them.
 */
#include "widget/VideoPlayer.h"

#include "base/MainThread.h"
#include "ffmpeg/VideoSource.h"
#include "graphics/Canvas.h"
#include "graphics/Texture.h"

namespace engine {

VideoPlayer::VideoPlayer() = default;
// Defined here, where VideoSource is complete, as the unique_ptr needs.
VideoPlayer::~VideoPlayer() = default;

bool VideoPlayer::init() {
  if (!Widget::init()) return false;
  setAnchorPoint(0.5f, 0.5f);
  scheduleUpdate();
  return true;
}

void VideoPlayer::setSource(const std::string& address) {
  address_ = address;
  source_.reset();
  texture_.reset();
  state_ = State::idle;
  startAt_ = 0;
}

void VideoPlayer::play() {
  if (isPlaying()) return;
  // The start time is handed over once; a source opened after a stop begins at 0.
  if (!source_) source_ = std::make_unique<VideoSource>(address_, std::exchange(startAt_, 0));
  if (state_ == State::completed) source_->seek(0);
  source_->setPaused(false);
  state_ = State::starting;
}

void VideoPlayer::pause() {
  if (!isPlaying()) return;
  source_->setPaused(true);
  state_ = State::paused;
  raise(Event::paused);
}

void VideoPlayer::stop() {
  if (state_ == State::idle) return;
  setSource(address_);
  raise(Event::stopped);
}

void VideoPlayer::restart() {
  seekTo(0);
  play();
}

void VideoPlayer::seekTo(int milliseconds) {
  if (!source_) {
    startAt_ = std::max(milliseconds, 0);
    return;
  }
  source_->seek(milliseconds);
  // Otherwise play() would seek to 0 and lose the new position.
  if (state_ == State::completed) state_ = State::paused;
}

int VideoPlayer::getCurrentTime() const {
  return source_ ? source_->position() : startAt_;
}

int VideoPlayer::getDuration() const {
  return source_ ? source_->duration() : 0;
}

void VideoPlayer::onExit() {
  pause();
  Widget::onExit();
}

void VideoPlayer::update(float seconds) {
  if (!source_) return;
  source_->advance(seconds);
  if (RefPtr<Image> picture = source_->takePicture()) {
    if (!texture_) texture_ = Texture::create();
    texture_->update(std::move(picture));
  }
  switch (source_->state()) {
    case VideoSource::State::opening:
      return;
    case VideoSource::State::ready:
      // The source may stay ready for many frames; leaving the starting state makes the event come
      // once for each play.
      if (state_ != State::starting) return;
      state_ = State::playing;
      return raise(Event::playing);
    case VideoSource::State::finished:
      if (!isPlaying()) return;
      state_ = State::completed;
      return raise(Event::completed);
    case VideoSource::State::failed:
      return stop();
  }
}

void VideoPlayer::raise(Event event) {
  postToMainThread([this, alive = aliveFlag(), event] {
    // The pause from onExit() is dropped here, unless the player is back on stage by then.
    if (!*alive || !isRunning()) return;
    const RefPtr<VideoPlayer> self(this);
    listener_(this, event);
  });
}

void VideoPlayer::draw(Canvas& canvas, const Transform& world, uint32_t) {
  if (!texture_) return;
  const Size box = getContentSize(), picture = texture_->size();
  Size shown = box;
  // A picture of 1920 x 1080 in a box of 400 x 300 takes the smaller scale and shows as 400 x 225,
  // with 37.5 free above and below.
  if (keepRatio_) shown = picture * std::min(box.width / picture.width, box.height / picture.height);
  const Rect place((box.width - shown.width) / 2, (box.height - shown.height) / 2, shown.width, shown.height);
  canvas.quad(world, place, texture_.get(), {0, 0, 1, 1}, getDisplayedColor());
}

}  // namespace engine
