#pragma once

#include <chrono>
#include <memory>

#include "streaming/Service.h"
#include "streaming/demo/game/SpaceView.h"
#include "streaming/demo/game/Synth.h"
#include "streaming/ffmpeg/FFMpegEncoders.h"

namespace DiriziDara::demo {

/// The game's picture and sound on their way to one client, as it has asked for them.
class Broadcast {
 public:
  using Clock = std::chrono::steady_clock;

  Broadcast(GameLink& link, const GsConnect::Description& description);

  const VideoEncoder::Settings& settings() const { return settings_; }
  void obey(const game::SwitchAVC& request);
  void obey(const game::Bitrate& request);
  void obey(const game::FrameRate& request);
  void obey(const game::Resolution& request);

  /// `draw` is called only if a picture is wanted. False: it can't be encoded.
  bool sendPicture(const std::function<const uint8_t*(SpaceView&)>& draw);
  void sendSound(float seconds, const std::vector<Noise>& noises);
  /// Of the time since the last one.
  void sendStatistic(int bytesFromClient);

 private:
  GameLink& link_;
  VideoEncoder::Settings settings_;
  bool audio_ = false, video_ = false;
  bool needsKeyFrame_ = true;
  Clock::time_point pausedUntil_;
  std::unique_ptr<SpaceView> view_;
  std::unique_ptr<VideoEncoder> videoEncoder_;
  std::unique_ptr<AudioEncoder> audioEncoder_;
  Synth synth_{AudioEncoder::kRate};
  float samplesDue_ = 0;
  int bytes_ = 0, frames_ = 0, dropped_ = 0, delay_ = 0;
};

}  // namespace DiriziDara::demo
