#pragma once

#include <SDL.h>

#include <atomic>

namespace engine {

/// The last user of SDL's sound waits up to a tenth of a second for its end. While a window is open, that is the
/// window, which has one of these.
class SdlSoundKeeper {
 public:
  SdlSoundKeeper() { ++keepers_; }
  ~SdlSoundKeeper() {
    if (--keepers_ == 0 && kept_.exchange(false)) SDL_QuitSubSystem(SDL_INIT_AUDIO);
  }
  SdlSoundKeeper(const SdlSoundKeeper&) = delete;
  SdlSoundKeeper& operator=(const SdlSoundKeeper&) = delete;

  /// By whoever has just started the sound.
  static void keep() {
    if (keepers_ > 0 && !kept_.exchange(true)) SDL_InitSubSystem(SDL_INIT_AUDIO);
  }

 private:
  static inline std::atomic<int> keepers_ = 0;
  static inline std::atomic<bool> kept_ = false;
};

}  // namespace engine
