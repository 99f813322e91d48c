/*
 * Plays 16-bit sound through the queue of an SDL audio device. The player's calls go to one
 * Output, whose mutex keeps play() and suspend() from working on the device at the same time.
 * play() fits the device to the sound's format and then queues the data; while suspended it drops
 * the sound instead.
 */
#include <mutex>
#include <optional>

#include "sdl/SdlSoundDevice.h"
#include "streaming/AndroidKit.h"

namespace DiriziDara::AndroidKit {

/// The speaker, opened with the first sound, in that sound's format.
class OpenSLPlayer::Output {
 public:
  void suspend(bool suspended) {
    std::lock_guard lock(mutex_);
    // Kept even without a device, so that play() opens none before suspend(false).
    suspended_ = suspended;
    if (!device_) return;
    if (suspended) SDL_ClearQueuedAudio(device_->id());
    SDL_PauseAudioDevice(device_->id(), suspended);
  }

  void play(const Audio_DATA_OUT& sound) {
    std::lock_guard lock(mutex_);
    if (suspended_ || !openDevice(sound.sampleRate, sound.channels)) return;
    // Sound that the speaker is behind with would stay late for the rest of the game.
    if (SDL_GetQueuedAudioSize(device_->id()) > bytesPerSecond() / 4) SDL_ClearQueuedAudio(device_->id());
    SDL_QueueAudio(device_->id(), sound.data, sound.size);
  }

 private:
  bool openDevice(int sampleRate, int channels) {
    if (!device_ || sampleRate != device_->format().freq || channels != device_->format().channels) {
      SDL_AudioSpec format{};
      format.freq = sampleRate;
      format.channels = static_cast<Uint8>(channels);
      format.format = AUDIO_S16SYS;
      format.samples = 1024;
      device_.emplace(format);
    }
    if (!device_->open()) return false;
    // SDL opens a device paused; without this the queue would fill in silence.
    SDL_PauseAudioDevice(device_->id(), 0);
    return true;
  }

  // 44100 Hz in stereo gives 44100 * 2 * 2 = 176400, so play() clears the queue once more than
  // 44100 bytes, a quarter of a second, are waiting.
  Uint32 bytesPerSecond() const { return device_->format().freq * device_->format().channels * sizeof(int16_t); }

  std::mutex mutex_;
  bool suspended_ = false;
  std::optional<engine::SdlSoundDevice> device_;
};

OpenSLPlayer::OpenSLPlayer(int /*buffers*/, int& code) : output_(std::make_unique<Output>()) {
  code = engine::SdlSoundDevice::startSound() ? 0 : 1;
}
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
