#pragma once

#include <memory>

#include "voice/Wave.h"

namespace engine {
class SdlSoundDevice;
}

namespace gcloud_voice {

/// Open for as long as it lives. On a machine without one it hears and plays nothing.
class SoundDevice {
 public:
  SoundDevice(const SoundDevice&) = delete;
  SoundDevice& operator=(const SoundDevice&) = delete;

 protected:
  explicit SoundDevice(bool capture);
  ~SoundDevice();

  const std::unique_ptr<engine::SdlSoundDevice> device_;
};

class Microphone : SoundDevice {
 public:
  Microphone() : SoundDevice(true) {}
  /// What it has heard since the last call.
  Speech take();
};

class Loudspeaker : SoundDevice {
 public:
  explicit Loudspeaker(const Speech& speech);
};

}  // namespace gcloud_voice
