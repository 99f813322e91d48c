/*
 * Mixes the playing sources in a callback on SDL's audio thread. add() opens the device, lists the
 * source and lets the device run; fill() drops sources whose mix() returns false and pauses the
 * device when none is left. openingMutex_ orders opening and pausing, mutex_ guards the list
 * shared with the callback; add() takes them in that order.
 */
#include <algorithm>
#include <mutex>
#include <vector>

#include "audio/AudioOutput.h"
#include "sdl/SdlSoundDevice.h"

namespace engine {

namespace {

/// Paused while nothing plays.
class Mixer {
 public:
  // Never destroyed: the device's thread may still run while the process ends.
  static Mixer& getInstance() {
    static auto* mixer = new Mixer;
    return *mixer;
  }

  bool add(std::shared_ptr<AudioSource> source) {
    const std::lock_guard opening(openingMutex_);
    if (!device_.open()) return false;
    {
      const std::lock_guard lock(mutex_);
      sources_.push_back(std::move(source));
    }
    // Comes after the source is listed, or fill() could find the list empty and pause the device
    // again. Passing paused_ keeps a pause set by the client.
    SDL_PauseAudioDevice(device_.id(), paused_);
    return true;
  }

  void setPaused(bool paused) {
    const std::lock_guard opening(openingMutex_);
    paused_ = paused;
    SDL_PauseAudioDevice(device_.id(), paused);
  }

  void remove(const AudioSource* source) {
    // Waits for a running fill(), so the source is no longer being mixed by it when this returns.
    const std::lock_guard lock(mutex_);
    std::erase_if(sources_, [&](const auto& playing) { return playing.get() == source; });
  }

 private:
  SDL_AudioSpec format() {
    SDL_AudioSpec wanted{};
    wanted.freq = AudioOutput::rate;
    wanted.format = AUDIO_F32SYS;
    wanted.channels = 2;
    wanted.samples = 1024;
    wanted.userdata = this;
    wanted.callback = [](void* mixer, Uint8* bytes, int size) {
      static_cast<Mixer*>(mixer)->fill(reinterpret_cast<float*>(bytes), static_cast<size_t>(size) / sizeof(float));
    };
    return wanted;
  }

  void fill(float* samples, size_t count) {
    std::fill_n(samples, count, 0.f);
    const std::lock_guard lock(mutex_);
    // Two floats make one stereo frame: a buffer of 8192 bytes is 2048 floats, thus 1024 frames.
    std::erase_if(sources_, [&](const auto& source) { return !source->mix(samples, count / 2); });
    // Several loud sources together can exceed the range of a float sample.
    for (size_t i = 0; i < count; ++i) samples[i] = std::clamp(samples[i], -1.f, 1.f);
    if (sources_.empty()) SDL_PauseAudioDevice(device_.id(), 1);
  }

  std::mutex openingMutex_;
  SdlSoundDevice device_{format()};
  bool paused_ = false;
  std::mutex mutex_;  // never held while the device opens or closes, which waits for fill()
  std::vector<std::shared_ptr<AudioSource>> sources_;
};

}  // namespace

bool AudioOutput::add(std::shared_ptr<AudioSource> source) {
  return Mixer::getInstance().add(std::move(source));
}

void AudioOutput::remove(const AudioSource* source) {
  Mixer::getInstance().remove(source);
}

void AudioOutput::setPaused(bool paused) {
  Mixer::getInstance().setPaused(paused);
}

}  // namespace engine
