/*
 * Moves speech through SDL's audio queue: each object opens a device in one format, then drains
 * what was recorded or queues one speech.
 */
#include "sdl/SdlSoundDevice.h"
#include "voice/SoundDevices.h"

namespace gcloud_voice {

static SDL_AudioSpec speechFormat() {
  SDL_AudioSpec format{};
  format.freq = kSpeechRate;
  format.format = AUDIO_S16SYS;
  format.channels = 1;
  format.samples = 512;
  return format;
}

SoundDevice::SoundDevice(bool capture) : device_(std::make_unique<engine::SdlSoundDevice>(speechFormat(), capture)) {
  if (device_->open()) SDL_PauseAudioDevice(device_->id(), 0);
}

// Defined here, where engine::SdlSoundDevice is a complete type, as unique_ptr needs for deleting
// it.
SoundDevice::~SoundDevice() = default;

Speech Microphone::take() {
  Speech speech(SDL_GetQueuedAudioSize(device_->id()) / 2);
  // SDL may hand over less than was counted, so the size follows what came.
  speech.resize(SDL_DequeueAudio(device_->id(), speech.data(), speech.size() * 2) / 2);
  return speech;
}

Loudspeaker::Loudspeaker(const Speech& speech) : SoundDevice(false) {
  SDL_QueueAudio(device_->id(), speech.data(), speech.size() * 2);
}

}  // namespace gcloud_voice
