#include <SDL.h>
#include <glog/logging.h>

#include <algorithm>
#include <mutex>
#include <vector>

#include "audio/AudioOutput.h"
#include "sdl/SdlThread.h"

namespace engine {

namespace {

class Device {
 public:
  // Never destroyed: the device's thread may still run while the process ends.
  static Device& getInstance() {
    static auto* device = new Device;
    return *device;
  }

  bool isOpen() const { return id_ != 0; }

  std::mutex mutex;
  std::vector<std::shared_ptr<AudioSource>> sources;

 private:
  Device() {
    SDL_AudioSpec wanted{};
    wanted.freq = AudioOutput::rate;
    wanted.format = AUDIO_F32SYS;
    wanted.channels = 2;
    wanted.samples = 1024;
    wanted.userdata = this;
    wanted.callback = [](void* device, Uint8* bytes, int size) {
      static_cast<Device*>(device)->fill(reinterpret_cast<float*>(bytes), static_cast<size_t>(size) / sizeof(float));
    };
    freeSdlErrorWithThread();
    if (SDL_InitSubSystem(SDL_INIT_AUDIO) == 0) id_ = SDL_OpenAudioDevice(nullptr, 0, &wanted, nullptr, 0);
    if (isOpen()) {
      SDL_PauseAudioDevice(id_, 0);
    } else {
      LOG(WARNING) << "No sound: " << SDL_GetError();
    }
  }

  void fill(float* samples, size_t count) {
    std::fill_n(samples, count, 0.f);
    std::lock_guard lock(mutex);
    std::erase_if(sources, [&](const auto& source) { return !source->mix(samples, count / 2); });
    for (size_t i = 0; i < count; ++i) samples[i] = std::clamp(samples[i], -1.f, 1.f);
  }

  SDL_AudioDeviceID id_ = 0;
};

}  // namespace

bool AudioOutput::add(std::shared_ptr<AudioSource> source) {
  Device& device = Device::getInstance();
  if (!device.isOpen()) return false;
  std::lock_guard lock(device.mutex);
  device.sources.push_back(std::move(source));
  return true;
}

void AudioOutput::remove(const AudioSource* source) {
  Device& device = Device::getInstance();
  std::lock_guard lock(device.mutex);
  std::erase_if(device.sources, [&](const auto& playing) { return playing.get() == source; });
}

}  // namespace engine
