#include <SDL.h>
#include <glog/logging.h>

#include <mutex>

#include "sdl/SdlSoundKeeper.h"
#include "sdl/SdlThread.h"
#include "streaming/AndroidKit.h"

namespace DiriziDara::AndroidKit {

/// The speaker, opened with the first sound, in that sound's format.
class OpenSLPlayer::Output {
 public:
  explicit Output(int& code) : code_(SDL_InitSubSystem(SDL_INIT_AUDIO) == 0 ? 0 : 1) {
    engine::freeSdlErrorWithThread();
    if (code_ != 0) LOG(WARNING) << "No sound: " << SDL_GetError();
    if (code_ == 0) engine::SdlSoundKeeper::keep();
    code = code_;
  }
  ~Output() {
    closeDevice();
    if (code_ == 0) SDL_QuitSubSystem(SDL_INIT_AUDIO);
  }

  void suspend(bool suspended) {
    std::lock_guard lock(mutex_);
    suspended_ = suspended;
    if (!device_) return;
    if (suspended) SDL_ClearQueuedAudio(device_);
    SDL_PauseAudioDevice(device_, suspended);
  }

  void play(const Audio_DATA_OUT& sound) {
    std::lock_guard lock(mutex_);
    if (code_ != 0 || suspended_ || !openDevice(sound.sampleRate, sound.channels)) return;
    // Sound that the speaker is behind with would stay late for the rest of the game.
    if (SDL_GetQueuedAudioSize(device_) > bytesPerSecond() / 4) SDL_ClearQueuedAudio(device_);
    SDL_QueueAudio(device_, sound.data, sound.size);
  }

 private:
  bool openDevice(int sampleRate, int channels) {
    if (sampleRate == format_.freq && channels == format_.channels) return device_ != 0;
    closeDevice();
    format_ = {};
    format_.freq = sampleRate;
    format_.channels = channels;
    format_.format = AUDIO_S16SYS;
    format_.samples = 1024;
    engine::freeSdlErrorWithThread();
    device_ = SDL_OpenAudioDevice(nullptr, 0, &format_, nullptr, 0);
    if (device_) {
      SDL_PauseAudioDevice(device_, 0);
    } else {
      LOG(WARNING) << "No sound: " << SDL_GetError();
    }
    return device_ != 0;
  }

  void closeDevice() {
    if (device_) SDL_CloseAudioDevice(device_);
    device_ = 0;
  }

  Uint32 bytesPerSecond() const { return format_.freq * format_.channels * sizeof(int16_t); }

  const int code_;
  std::mutex mutex_;
  bool suspended_ = false;
  SDL_AudioSpec format_{};
  SDL_AudioDeviceID device_ = 0;
};

OpenSLPlayer::OpenSLPlayer(int /*buffers*/, int& code) : output_(std::make_unique<Output>(code)) {}
OpenSLPlayer::~OpenSLPlayer() = default;

void OpenSLPlayer::SuspendPlayAudio() {
  output_->suspend(true);
}
void OpenSLPlayer::ResumePlayAudio() {
  output_->suspend(false);
}
void OpenSLPlayer::PlayAudio(Audio_DATA_OUT* sound) {
  output_->play(*sound);
}

}  // namespace DiriziDara::AndroidKit
