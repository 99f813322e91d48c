#pragma once

#include <atomic>
#include <chrono>
#include <condition_variable>
#include <deque>
#include <memory>
#include <mutex>
#include <type_traits>
#include <vector>

#include "streaming/Media.h"
#include "streaming/SerialThread.h"

namespace DiriziDara {

inline void present(I_VideoRender& render, Video_DATA_OUT& picture) {
  render.RenderVideo(&picture);
}
inline void present(I_AudioPlayer& player, Audio_DATA_OUT& sound) {
  player.PlayAudio(&sound);
}

/// The way of one stream through its two devices, on a thread of its own.
///
/// Frames never pile up: a picture that newer ones already wait behind isn't shown, and when even decoding
/// can't keep up, the stream begins anew at a key frame.
template <class Decoder, class Output, class In, class Out>
class MediaChannel : public std::enable_shared_from_this<MediaChannel<Decoder, Output, In, Out>> {
 public:
  /// False: dropped, the channel waits for a key frame.
  bool push(std::vector<uint8_t> frame, bool keyFrame) {
    std::lock_guard lock(mutex_);
    if (!on_ || !decoder_) return false;
    if (fallsBehind()) restart();
    if (needsKeyFrame_ && !keyFrame) return false;
    needsKeyFrame_ = false;
    frames_.push_back({std::move(frame), Clock::now()});
    thread_.start();
    thread_.post([self = this->shared_from_this()] { self->playNext(); });
    return true;
  }

  void enable(bool on) {
    std::lock_guard lock(mutex_);
    if (on != on_) restart();
    on_ = on;
  }

  // On return the old device is called no more, unless this is called from inside it.
  void setDecoder(std::shared_ptr<Decoder> decoder) {
    std::unique_lock lock(mutex_);
    restart();
    replace(lock, decoder_, decoder, decoding_);
  }
  void setOutput(std::shared_ptr<Output> output) {
    std::unique_lock lock(mutex_);
    replace(lock, output_, output, presenting_);
  }

  /// Lets the devices go, for good.
  void close() {
    enable(false);
    setDecoder(nullptr);
    setOutput(nullptr);
    thread_.end();
  }

  /// Of the last frame, in milliseconds.
  std::atomic<int> lastDecoding = 0, lastDelay = 0;

 private:
  using Clock = std::chrono::steady_clock;
  struct Frame {
    std::vector<uint8_t> bytes;
    Clock::time_point arrived;
  };

  static constexpr size_t kMostSoundWaiting = 60;
  static constexpr std::chrono::milliseconds kLate{250}, kLongestLate{1000};
  static constexpr std::chrono::milliseconds kLongestFreeze{100};
  static constexpr bool kMaySkip = std::is_same_v<Output, I_VideoRender>;

  void restart() {
    frames_.clear();
    needsKeyFrame_ = true;
    onTime_ = Clock::now();
  }

  /// Pictures may be late for a while: what comes at once after a stall is soon caught up with.
  bool fallsBehind() {
    if (!kMaySkip) return frames_.size() >= kMostSoundWaiting;
    const auto now = Clock::now();
    if (frames_.empty() || now - frames_.front().arrived <= kLate) onTime_ = now;
    return now - onTime_ > kLongestLate;
  }

  template <class Device>
  void replace(std::unique_lock<std::mutex>& lock, std::shared_ptr<Device>& device, std::shared_ptr<Device>& with,
               Device* const& inUse) {
    device.swap(with);
    if (!with || with == device) return;
    free_.wait(lock, [&] { return inUse != with.get() || user_ == std::this_thread::get_id(); });
  }

  void playNext() {
    Frame frame;
    std::shared_ptr<Decoder> decoder;
    {
      std::lock_guard lock(mutex_);
      if (frames_.empty()) return;
      frame = std::move(frames_.front());
      frames_.pop_front();
      decoder = decoder_;
      decoding_ = decoder.get();
      user_ = std::this_thread::get_id();
    }
    const In in{frame.bytes.data(), static_cast<int>(frame.bytes.size())};
    Out out;
    const auto begin = Clock::now();
    const bool good = decoder->Decode(&in, &out) == 0;
    lastDecoding = (Clock::now() - begin) / std::chrono::milliseconds(1);
    lastDelay = (Clock::now() - frame.arrived) / std::chrono::milliseconds(1);
    if (good && out.data) show(out);
    release(decoding_);
  }

  void show(Out& out) {
    std::shared_ptr<Output> output;
    {
      std::lock_guard lock(mutex_);
      const bool skip = kMaySkip && !frames_.empty() && Clock::now() - shown_ < kLongestFreeze;
      if (!on_ || !output_ || skip) return;
      output = output_;
      presenting_ = output.get();
    }
    present(*output, out);
    release(presenting_);
    shown_ = Clock::now();
  }

  template <class Device>
  void release(Device*& inUse) {
    std::lock_guard lock(mutex_);
    inUse = nullptr;
    free_.notify_all();
  }

  std::mutex mutex_;
  std::condition_variable free_;
  std::shared_ptr<Decoder> decoder_;
  std::shared_ptr<Output> output_;
  Decoder* decoding_ = nullptr;  // what the channel's thread is calling
  Output* presenting_ = nullptr;
  std::thread::id user_;
  std::deque<Frame> frames_;
  Clock::time_point onTime_;  // when nothing that waited was late
  Clock::time_point shown_;   // the channel's thread only
  bool on_ = false;
  bool needsKeyFrame_ = true;
  SerialThread thread_;
};

class VideoChannel : public MediaChannel<I_VideoDecoder, I_VideoRender, Video_DATA_IN, Video_DATA_OUT> {};
class AudioChannel : public MediaChannel<I_AudioDecoder, I_AudioPlayer, Audio_DATA_IN, Audio_DATA_OUT> {};

}  // namespace DiriziDara
