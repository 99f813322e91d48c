/*
 * Opens an SDL sound device on demand: open() returns at once while the device lives, and
 * otherwise closes the lost one and tries again, 1000 milliseconds after the last try at the
 * earliest.
 */
#include "sdl/SdlSoundDevice.h"

#include <glog/logging.h>

#include <utility>

#include "base/Clock.h"
#include "sdl/SdlGuard.h"

namespace engine {

bool SdlSoundDevice::startSound() {
  const SdlGuard guard;
  return SDL_WasInit(SDL_INIT_AUDIO) || SDL_InitSubSystem(SDL_INIT_AUDIO) == 0;
}

bool SdlSoundDevice::open() {
  // One that has gone is stopped; neither playing nor paused.
  if (id_ != 0 && SDL_GetAudioDeviceStatus(id_) != SDL_AUDIO_STOPPED) return true;
  if (Clock::milliseconds() < nextTry_) return false;
  nextTry_ = Clock::milliseconds() + 1000;
  close();
  const SdlGuard guard;
  if (startSound()) id_ = SDL_OpenAudioDevice(nullptr, capture_, &wanted_, nullptr, 0);
  // Only the first failure in a row is logged, not each try.
  const bool hadFailed = std::exchange(failed_, id_ == 0);
  LOG_IF(WARNING, failed_ && !hadFailed) << "No sound: " << SDL_GetError();
  return !failed_;
}

void SdlSoundDevice::close() {
  if (id_ == 0) return;
  const SdlGuard guard;
  SDL_CloseAudioDevice(id_);
  id_ = 0;
}

}  // namespace engine
