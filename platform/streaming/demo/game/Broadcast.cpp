/*
 * Encodes drawn pictures and game noises and sends them over the link, with settings that the
 * client may change on the way. The obey() methods mostly just store what is wanted; sendPicture()
 * then rebuilds its view or encoder when they no longer fit. Both senders add to counters that
 * sendStatistic() reports and clears. Nothing here locks, so calls must not overlap.
 */
#include "streaming/demo/game/Broadcast.h"

#include <algorithm>
#include <array>
#include <utility>

namespace DiriziDara::demo {
namespace {

using namespace std::chrono_literals;

/// The client needs a new decoder and renderer for a new size.
constexpr auto kPauseForNewSize = 500ms;

// Clearing the lowest bit makes the side even: 721 becomes 720, while 50 is raised to 128.
int side(int wanted, int usual) {
  return wanted > 0 ? std::clamp(wanted, 128, 3840) & ~1 : usual;
}
int frameRate(int wanted) {
  return wanted > 0 ? std::clamp(wanted, 5, 120) : 30;
}
int bitrate(int wanted) {
  return wanted > 0 ? std::clamp(wanted, 100, 50000) : 3000;
}

}  // namespace

Broadcast::Broadcast(GameLink& link, const GsConnect::Description& description)
    : link_(link),
      settings_{description.encodeFormat == kStreamHevc ? kStreamHevc : kStreamH264, side(description.width, 1280),
                side(description.height, 720), frameRate(description.fps), bitrate(description.bitrate)} {}

void Broadcast::obey(const game::SwitchAVC& request) {
  audio_ = request.audio;
  video_ = request.video;
  needsKeyFrame_ = true;
}

void Broadcast::obey(const game::Bitrate& request) {
  settings_.kbps = bitrate(request.kbps);
}

void Broadcast::obey(const game::FrameRate& request) {
  settings_.fps = frameRate(request.fps);
}

void Broadcast::obey(const game::Resolution& request) {
  // A side that isn't given stays as it is: 1920 by 0 turns 1280 by 720 into 1920 by 720.
  const int width = side(request.width, settings_.width), height = side(request.height, settings_.height);
  if (width == settings_.width && height == settings_.height) return;
  settings_.width = width;
  settings_.height = height;
  view_.reset();
  pausedUntil_ = Clock::now() + kPauseForNewSize;
  link_.send<I_GsNotify::kPictureSize>({.width = width, .height = height});
}

bool Broadcast::sendPicture(const std::function<const uint8_t*(SpaceView&)>& draw) {
  if (!video_ || Clock::now() < pausedUntil_) return true;
  if (!view_) view_ = std::make_unique<SpaceView>(settings_.width, settings_.height);
  // Any changed setting takes effect here through a new encoder. One that failed to open is kept,
  // so each further try returns false until the settings change.
  if (!videoEncoder_ || videoEncoder_->settings != settings_) videoEncoder_ = std::make_unique<VideoEncoder>(settings_);
  if (!videoEncoder_->isOpen()) return false;

  const auto begin = Clock::now();
  EncodedFrame frame = videoEncoder_->encode(draw(*view_), needsKeyFrame_);
  const int size = frame.bytes.size();
  // Later frames build on earlier ones, so after a lost frame a key frame is asked for until one
  // is sent.
  needsKeyFrame_ = size == 0 || !link_.sendVideo(std::move(frame.bytes), frame.keyFrame);
  ++frames_;
  if (needsKeyFrame_) {
    ++dropped_;
    return true;
  }
  bytes_ += size;
  delay_ = (Clock::now() - begin) / 1ms + link_.videoTimes().delay;
  link_.send<I_GsNotify::kDelay>(delay_);
  return true;
}

void Broadcast::sendSound(float seconds, const std::vector<Noise>& noises) {
  if (!audio_) return;
  if (!audioEncoder_) audioEncoder_ = std::make_unique<AudioEncoder>();
  for (const Noise noise : noises) synth_.play(noise);
  std::array<float, AudioEncoder::kFrameSize> samples;
  // Only whole frames are rendered, so the debt may end below zero; that surplus shortens the next
  // call's work and keeps the sound in step with time.
  for (samplesDue_ += seconds * AudioEncoder::kRate; samplesDue_ > 0; samplesDue_ -= samples.size()) {
    synth_.render(samples);
    EncodedFrame frame = audioEncoder_->encode(samples);
    bytes_ += frame.bytes.size();
    if (!frame.bytes.empty()) link_.sendAudio(std::move(frame.bytes));
  }
}

void Broadcast::sendStatistic(int bytesFromClient) {
  // Counts cover the time since the last report: 3 dropped of 120 gives 2 percent. Without frames
  // the divisor is 1.
  const int droppedPercent = 100 * std::exchange(dropped_, 0) / std::max(1, std::exchange(frames_, 0));
  link_.send<I_GsNotify::kStatistic>(
      {std::exchange(bytes_, 0), bytesFromClient, droppedPercent, link_.videoTimes().decoding, delay_});
}

}  // namespace DiriziDara::demo
