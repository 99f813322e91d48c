/*
 * Plays a video with three threads around one Playback. The decoder's thread reads packets and
 * fills the queues of pictures and sound, advance() moves the time on the main thread, and mix()
 * hands out sound that fits that time. mutex_ guards what they share, and changed_ wakes the
 * decoder's thread when there is room, a seek or the end. Opening and seeking are one path: the
 * start position is a pending seek. The state goes from opening to ready with the first picture or
 * sound, then to finished; a seek brings it back to opening, while failed is final.
 */
#include "ffmpeg/VideoSource.h"

#include <algorithm>
#include <cmath>
#include <condition_variable>
#include <deque>
#include <mutex>
#include <optional>
#include <thread>

#include "audio/AudioOutput.h"
#include "ffmpeg/Media.h"

namespace engine {

namespace {

// How far the decoder works ahead.
constexpr size_t picturesAhead = 4;
// In seconds, as are the other limits of sound.
constexpr double soundAhead = 0.5;
// The main thread's time moves in frames, the sound steadily: it may lag behind by this.
constexpr double soundLag = 0.15;
// What a badly mixed file may make it keep until the other stream comes.
constexpr double mostSound = 20;
constexpr size_t mostPackets = 2000;

constexpr int maxWidth = 1920, maxHeight = 1080;

/// To RGBA, no larger than the screen.
class Scaler {
 public:
  ~Scaler() { ffmpeg().sws_freeContext(context_); }

  RefPtr<Image> convert(const AVFrame& frame) {
    if (frame.width <= 0 || frame.height <= 0) return nullptr;
    // Shrinks to fit but never enlarges: 3840x2160 gets 0.5 and becomes 1920x1080, 1280x720 stays
    // as it is.
    const double scale = std::min({1.0, double{maxWidth} / frame.width, double{maxHeight} / frame.height});
    // A very long and thin picture would otherwise round to no pixels.
    const int width = std::max(1, static_cast<int>(frame.width * scale));
    const int height = std::max(1, static_cast<int>(frame.height * scale));
    // Returns the old context where nothing changed, else frees it and makes another, so the
    // result must replace context_ even when it is null.
    context_ =
        ffmpeg().sws_getCachedContext(context_, frame.width, frame.height, static_cast<AVPixelFormat>(frame.format),
                                      width, height, AV_PIX_FMT_RGBA, SWS_BILINEAR, nullptr, nullptr, nullptr);
    if (!context_) return nullptr;
    const size_t size = size_t{4} * static_cast<size_t>(width) * static_cast<size_t>(height);
    std::vector<uint8_t> pixels(size + 64);  // the scaler writes whole vectors at the end of a line
    uint8_t* const planes[] = {pixels.data()};
    const int strides[] = {4 * width};
    ffmpeg().sws_scale(context_, frame.data, frame.linesize, 0, frame.height, planes, strides);
    pixels.resize(size);
    return Image::fromPixels(std::move(pixels), width, height);
  }

 private:
  SwsContext* context_ = nullptr;
};

}  // namespace

/// What the three threads share: the main thread's time, the decoder's pictures and samples, the device's sound.
class VideoSource::Playback : public AudioSource, public std::enable_shared_from_this<Playback> {
 public:
  // Since seekTo_ is set from the beginning, the first waitForWork() takes the way of a seek and
  // sets all times.
  Playback(std::string address, int startAt) : address_(std::move(address)), seekTo_(startAt / 1000.0) {}

  // Not part of the constructor: shared_from_this() needs a shared_ptr that already owns the
  // object. The thread's own reference keeps the Playback alive until run() returns.
  void start() {
    std::thread([self = shared_from_this()] { self->run(); }).detach();
  }

  // Wakes a waiting decoder's thread; one that is held up by the network learns it through
  // cancelled_.
  void end() {
    std::lock_guard lock(mutex_);
    ended_ = true;
    changed_.notify_all();
  }

  State state() const {
    std::lock_guard lock(mutex_);
    return state_;
  }

  int position() const {
    std::lock_guard lock(mutex_);
    // While a seek is pending its target counts as the position, not the time from before.
    return static_cast<int>(std::lround(1000 * seekTo_.value_or(time_)));
  }

  int duration() const {
    std::lock_guard lock(mutex_);
    return static_cast<int>(std::lround(1000 * duration_));
  }

  void seek(double seconds) {
    std::lock_guard lock(mutex_);
    // After a failure the decoder's thread is gone, and nobody would carry out the seek.
    if (state_ == State::failed) return;
    seekTo_ = std::max(seconds, 0.0);
    // A duration of 0 means unknown, so there is no upper limit then.
    if (duration_ > 0) seekTo_ = std::min(*seekTo_, duration_);
    state_ = State::opening;
    changed_.notify_all();
  }

  void setPaused(bool paused) {
    std::lock_guard lock(mutex_);
    paused_ = paused;
  }

  void advance(double seconds) {
    std::lock_guard lock(mutex_);
    if (state_ != State::ready || paused_) return;
    time_ += seconds;
    // How far something is there to play: the last waiting picture or the end of the waiting
    // sound, whichever is later.
    const double decodedTo = std::max(pictures_.empty() ? 0 : pictures_.back().time, soundTime_ + soundLength());
    if (!decodedAll_) {
      // The time stops at what is decoded but never runs back. From 10.00 with a step of 0.05 it
      // gets to 10.02 if decoded to there, and stays at 10.00 if decoded to 9.90.
      time_ = std::min(time_, std::max(decodedTo, time_ - seconds));
    } else if (time_ >= std::max(decodedTo, lastPicture_)) {
      if (duration_ > 0) time_ = duration_;
      state_ = State::finished;
    }
    dropSoundBefore(time_ - soundLag);  // nobody takes it where there is no device
    changed_.notify_all();
  }

  // Skips pictures whose successor is due as well: of 1.00, 1.04 and 1.08 at time 1.05 the one of
  // 1.04 is returned, and 1.08 waits.
  RefPtr<Image> takePicture() {
    std::lock_guard lock(mutex_);
    while (pictures_.size() > 1 && pictures_[1].time <= time_) pictures_.pop_front();
    if (pictures_.empty() || (pictures_.front().time > time_ && !showNext_)) return nullptr;
    showNext_ = false;
    RefPtr<Image> image = std::move(pictures_.front().image);
    pictures_.pop_front();
    // There is room for another picture now.
    changed_.notify_all();
    return image;
  }

  // Adds to what is already in `pairs`, where `count` is in pairs, not floats. Returns false once
  // end() was called. It doesn't wake the decoder's thread; advance() does.
  bool mix(float* pairs, size_t count) override {
    std::lock_guard lock(mutex_);
    if (paused_ || state_ != State::ready) return !ended_;
    dropSoundBefore(time_ - soundLag);
    // Sound that is too far ahead waits until the time comes near.
    if (soundTime_ > time_ + 0.3) return !ended_;
    const size_t samples = std::min(sound_.size(), 2 * count);
    for (size_t i = 0; i < samples; ++i) pairs[i] += sound_[i];
    takeSound(samples);
    return !ended_;
  }

 private:
  struct Picture {
    double time;
    RefPtr<Image> image;
  };

  double soundLength() const { return static_cast<double>(sound_.size()) / 2 / AudioOutput::rate; }

  // `samples` must be even, or left and right would change places. soundTime_ moves along, so that
  // it stays the time of the first sample left.
  void takeSound(size_t samples) {
    sound_.erase(sound_.begin(), sound_.begin() + static_cast<ptrdiff_t>(samples));
    soundTime_ += static_cast<double>(samples) / 2 / AudioOutput::rate;
  }

  void dropSoundBefore(double time) {
    // Also keeps a negative difference out of the conversion to size_t below.
    if (soundTime_ >= time) return;
    // At a rate of 48000, 0.1 seconds are 4800 pairs or 9600 floats. If less is there, all of it
    // goes.
    takeSound(std::min(sound_.size(), 2 * static_cast<size_t>((time - soundTime_) * AudioOutput::rate)));
  }

  // --- The decoder's thread

  void run() {
    open();
    while (waitForWork()) work();
  }

  // Runs without the lock until the file is open: cancelled_ takes the same mutex, and the main
  // thread must not wait for the network.
  void open() {
    format_ = media::open(address_, &cancelled_, &network_);
    atStart_ = true;
    if (format_) {
      video_.emplace(*format_, AVMEDIA_TYPE_VIDEO);
      audio_.emplace(*format_, AVMEDIA_TYPE_AUDIO);
    }
    std::lock_guard lock(mutex_);
    // After a failed first opening the decoders have no value. waitForWork() therefore asks for
    // the failure before hasWork(), which looks into them.
    if (!format_ || (!*video_ && !*audio_))
      state_ = State::failed;
    else if (format_->duration > 0)
      duration_ = static_cast<double>(format_->duration) / AV_TIME_BASE;
  }

  /// Makes the next packets those from this place on, or from somewhere before it.
  void moveTo(double seconds) {
    if (atStart_ && seconds == 0) return;
    const auto place = static_cast<int64_t>(seconds * AV_TIME_BASE);
    // Some files don't begin at 0; seconds count from their start.
    const int64_t start = format_->start_time == AV_NOPTS_VALUE ? 0 : format_->start_time;
    const bool seekable = !format_->pb || format_->pb->seekable;
    // Lands on a key frame at or before the place; addPicture() and addSound() drop what comes
    // before the target.
    if (seekable && ffmpeg().av_seek_frame(format_.get(), -1, place + start, AVSEEK_FLAG_BACKWARD) >= 0) {
      atStart_ = false;
      // Removes frames of the old place and lets a decoder that was drained take packets again.
      if (*video_) video_->flush();
      if (*audio_) audio_->flush();
    } else if (!atStart_) {
      open();  // a server that only tells its files from the beginning
    }
  }

  // Video packets are decoded only when a picture is wanted, sound as soon as it is read. Too much
  // waiting sound stops the pictures, and too many waiting packets stop the reading for sound.
  bool needsPictures() const { return *video_ && pictures_.size() < picturesAhead && soundLength() < mostSound; }
  bool needsSound() const { return *audio_ && soundLength() < soundAhead && packets_.size() < mostPackets; }
  bool hasWork() const {
    if (decodedAll_) return false;
    // With everything read and no packets left, one more work() is needed to set decodedAll_.
    if (readAll_) return packets_.empty() || needsPictures();
    return needsPictures() || needsSound();
  }

  /// False when there is nothing more to do.
  bool waitForWork() {
    std::unique_lock lock(mutex_);
    changed_.wait(lock, [&] { return ended_ || state_ == State::failed || seekTo_ || hasWork(); });
    if (ended_ || state_ == State::failed) return false;
    if (!seekTo_) return true;
    const double target = *seekTo_;
    // moveTo() may wait for the network and calls cancelled_, which would lock the mutex a second
    // time.
    lock.unlock();
    moveTo(target);
    packets_.clear();
    readAll_ = false;
    skipTo_ = target;
    lock.lock();
    pictures_.clear();
    sound_.clear();
    // From here on the new place counts for all threads; what was queued for the old one is gone.
    soundTime_ = time_ = lastPicture_ = target;
    decodedAll_ = false;
    showNext_ = true;
    if (seekTo_ == target) seekTo_.reset();  // else there is a newer one
    return !ended_ && state_ != State::failed;
  }

  /// One packet: read it, or decode a picture that was read before its time.
  void work() {
    bool picturesWanted;
    {
      std::lock_guard lock(mutex_);
      // Still true if hasWork() found it so: the other threads only take from the queues. The last
      // branch below thus can't be reached with packets left.
      picturesWanted = needsPictures();
    }
    if (picturesWanted && !packets_.empty()) {
      video_->decode(packets_.front().get(), [this](const AVFrame& frame, double time) { addPicture(frame, time); });
      packets_.pop_front();
    } else if (!readAll_) {
      readPacket();
    } else {
      std::lock_guard lock(mutex_);
      decodedAll_ = true;
      // A seek close to the end may bring no picture at all; advance() needs the ready state to
      // finish.
      if (state_ == State::opening && !seekTo_) state_ = State::ready;
    }
  }

  void readPacket() {
    media::PacketPtr packet(ffmpeg().av_packet_alloc());
    atStart_ = false;
    if (ffmpeg().av_read_frame(format_.get(), packet.get()) < 0) {
      // Tells a broken connection from the end of the file.
      if (format_->pb && format_->pb->error < 0) return fail();
      readAll_ = true;
      // Sound has no queue of packets, so its decoder can be drained at once, while that of the
      // pictures must first get the packets that wait.
      if (*audio_) audio_->decode(nullptr, [this](const AVFrame& frame, double time) { addSound(frame, time); });
      if (*video_) packets_.push_back(nullptr);  // takes out the last pictures
    } else if (audio_->owns(*packet)) {
      audio_->decode(packet.get(), [this](const AVFrame& frame, double time) { addSound(frame, time); });
    } else if (video_->owns(*packet)) {
      packets_.push_back(std::move(packet));
    }
  }

  void fail() {
    std::lock_guard lock(mutex_);
    state_ = State::failed;
  }

  void addPicture(const AVFrame& frame, double time) {
    // After a seek to 10 that landed on a key frame at 8, the pictures between are decoded, as
    // later ones build on them, but not shown. The small margin allows for rounding.
    if (time < skipTo_ - 0.001) return;
    // Scaling takes long and is done before locking.
    RefPtr<Image> image = scaler_.convert(frame);
    std::lock_guard lock(mutex_);
    // A seek that came in the meantime makes this picture one of the old place.
    if (!image || seekTo_) return;
    if (time <= time_) pictures_.clear();  // late: only the newest one counts
    pictures_.push_back({time, std::move(image)});
    lastPicture_ = time;
    if (state_ == State::opening) state_ = State::ready;
  }

  void addSound(const AVFrame& frame, double time) {
    samples_.clear();
    resampler_.convert(frame, samples_);
    const double length = static_cast<double>(samples_.size()) / 2 / AudioOutput::rate;
    if (time + length <= skipTo_) return;
    std::lock_guard lock(mutex_);
    if (seekTo_) return;
    // Small gaps are ignored, and larger ones up to mostSound are filled with silence to keep
    // later sound on time: 0.25 seconds at a rate of 48000 are 24000 zeros.
    if (sound_.empty())
      soundTime_ = time;
    else if (const double gap = time - soundTime_ - soundLength(); gap > 0.1 && gap < mostSound)
      sound_.resize(sound_.size() + 2 * static_cast<size_t>(gap * AudioOutput::rate));
    sound_.insert(sound_.end(), samples_.begin(), samples_.end());
    // With a video the first picture makes it ready; only when sound piles up without one does the
    // sound do so.
    if (state_ == State::opening && (!*video_ || soundLength() >= mostSound)) state_ = State::ready;
  }

  const std::string address_;
  // Copied when the Playback is made, on the main thread: later changes of the settings don't
  // reach it.
  const media::Network network_{VideoSource::certificates_, proxy_};

  mutable std::mutex mutex_;
  std::condition_variable changed_;
  State state_ = State::opening;
  bool ended_ = false;
  bool paused_ = true;
  bool decodedAll_ = false;
  bool showNext_ = true;  // after a seek the first picture shows even while paused
  double time_ = 0, duration_ = 0;
  double lastPicture_ = 0;
  std::optional<double> seekTo_;
  std::deque<Picture> pictures_;
  std::deque<float> sound_;
  double soundTime_ = 0;  // of the first sample

  // The decoder's thread alone.
  const std::function<bool()> cancelled_ = [this] {
    std::lock_guard lock(mutex_);
    return ended_;
  };
  media::FormatPtr format_;
  std::optional<media::Decoder> video_, audio_;
  std::deque<media::PacketPtr> packets_;  // pictures that were read on the way to sound
  media::Resampler resampler_;
  Scaler scaler_;
  std::vector<float> samples_;
  double skipTo_ = 0;
  bool atStart_ = true;
  bool readAll_ = false;
};

VideoSource::VideoSource(const std::string& address, int startAt)
    : playback_(std::make_shared<Playback>(address, startAt)) {
  playback_->start();
  AudioOutput::add(playback_);
}

// Gives up this object's share; the decoder's thread may keep the Playback a little longer.
VideoSource::~VideoSource() {
  playback_->end();
  AudioOutput::remove(playback_.get());
}

VideoSource::State VideoSource::state() const {
  return playback_->state();
}
int VideoSource::position() const {
  return playback_->position();
}
int VideoSource::duration() const {
  return playback_->duration();
}
void VideoSource::seek(int position) {
  playback_->seek(position / 1000.0);
}
void VideoSource::setPaused(bool paused) {
  playback_->setPaused(paused);
}
void VideoSource::advance(double seconds) {
  playback_->advance(seconds);
}
RefPtr<Image> VideoSource::takePicture() {
  return playback_->takePicture();
}

}  // namespace engine
