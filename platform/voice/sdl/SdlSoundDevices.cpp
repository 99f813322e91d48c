#include <SDL.h>

#include "sdl/SdlSoundKeeper.h"
#include "sdl/SdlThread.h"
#include "voice/SoundDevices.h"

namespace gcloud_voice {

SoundDevice::SoundDevice(bool capture) {
  SDL_AudioSpec wanted{};
  wanted.freq = kSpeechRate;
  wanted.format = AUDIO_S16SYS;
  wanted.channels = 1;
  wanted.samples = 512;
  engine::freeSdlErrorWithThread();
  if (SDL_InitSubSystem(SDL_INIT_AUDIO) != 0) return;
  engine::SdlSoundKeeper::keep();
  id_ = SDL_OpenAudioDevice(nullptr, capture, &wanted, nullptr, 0);
  if (id_ != 0) {
    SDL_PauseAudioDevice(id_, 0);
  } else {
    SDL_QuitSubSystem(SDL_INIT_AUDIO);
  }
}

SoundDevice::~SoundDevice() {
  if (id_ == 0) return;
  SDL_CloseAudioDevice(id_);
  SDL_QuitSubSystem(SDL_INIT_AUDIO);
}

Speech Microphone::take() {
  if (id_ == 0) return {};
  Speech speech(SDL_GetQueuedAudioSize(id_) / 2);
  speech.resize(SDL_DequeueAudio(id_, speech.data(), speech.size() * 2) / 2);
  return speech;
}

Loudspeaker::Loudspeaker(const Speech& speech) : SoundDevice(false) {
  if (id_ != 0) SDL_QueueAudio(id_, speech.data(), speech.size() * 2);
}

}  // namespace gcloud_voice
