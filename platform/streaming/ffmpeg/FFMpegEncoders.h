#pragma once

#include <cstdint>
#include <memory>
#include <span>
#include <vector>

namespace DiriziDara {

class AvEncoder;

struct EncodedFrame {
  std::vector<uint8_t> bytes;  ///< none when nothing is due yet, or after an error
  bool keyFrame = false;
};

/// As a game server encodes: quickly, and each picture at once.
class VideoEncoder {
 public:
  struct Settings {
    int format;  ///< a StreamEncFormat
    int width, height, fps, kbps;
    bool operator==(const Settings&) const = default;
  };

  explicit VideoEncoder(const Settings& settings);
  ~VideoEncoder();

  const Settings settings;
  bool isOpen() const;
  EncodedFrame encode(const uint8_t* rgba, bool keyFrame);

 private:
  struct Scaler;
  const std::unique_ptr<AvEncoder> encoder_;
  const std::unique_ptr<Scaler> scaler_;
};

/// AAC in stereo, each frame with its ADTS header.
class AudioEncoder {
 public:
  static constexpr int kRate = 48000;
  static constexpr size_t kFrameSize = 1024;

  AudioEncoder();
  ~AudioEncoder();

  /// The same samples on both channels.
  EncodedFrame encode(std::span<const float, kFrameSize> samples);

 private:
  const std::unique_ptr<AvEncoder> encoder_;
};

}  // namespace DiriziDara
