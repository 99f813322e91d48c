#pragma once

#include <cstddef>
#include <memory>

namespace engine {

/// Samples on their way to the loudspeaker, as stereo pairs.
class AudioSource {
 public:
  virtual ~AudioSource() = default;
  /// Adds its next pairs to the mix, on the device's thread. False when nothing follows.
  virtual bool mix(float* pairs, size_t count) = 0;
};

/// The machine's sound device, opened with the first source. Any thread.
class AudioOutput {
 public:
  static constexpr int rate = 48000;

  /// False on a machine without sound; the source is then never asked.
  static bool add(std::shared_ptr<AudioSource> source);
  /// Afterwards the source is not asked any more.
  static void remove(const AudioSource* source);
  /// Nothing is heard meanwhile: effects wait, videos go on.
  static void setPaused(bool paused);
};

}  // namespace engine
