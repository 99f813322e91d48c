#pragma once

#include <SDL.h>

#include <cstdint>

namespace engine {

/// A loudspeaker or microphone of the machine. One that fails or goes is opened again, at most once a second.
/// Used by one thread at a time.
class SdlSoundDevice {
 public:
  explicit SdlSoundDevice(const SDL_AudioSpec& wanted, bool capture = false) : wanted_(wanted), capture_(capture) {}
  ~SdlSoundDevice() { close(); }
  SdlSoundDevice(const SdlSoundDevice&) = delete;
  SdlSoundDevice& operator=(const SdlSoundDevice&) = delete;

  /// Whether the machine has sound at all. It is never ended: the last user would wait a tenth of a second for that.
  static bool startSound();

  /// Before each use. False when there is none now.
  bool open();
  void close();
  const SDL_AudioSpec& format() const { return wanted_; }
  SDL_AudioDeviceID id() const { return id_; }  ///< 0 while closed

 private:
  const SDL_AudioSpec wanted_;
  const bool capture_;
  SDL_AudioDeviceID id_ = 0;
  int64_t nextTry_ = 0;
  bool failed_ = false;
};

}  // namespace engine
