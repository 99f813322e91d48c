/*
 * Plays effects: a name becomes decoded samples, a voice reads them at its own pace, and the audio
 * output pulls its pairs through mix(). The table of voices holds them weakly, so nothing here
 * owns a voice once play() has returned; the id leads stop() back to it. One mutex guards the
 * tables and the last id, and is released before decoding and before calls to AudioOutput.
 */
#include "audio/Sound.h"

#include <algorithm>
#include <cmath>
#include <map>
#include <mutex>

#include "audio/AudioOutput.h"
#include "ffmpeg/SoundFile.h"

namespace engine::sound {

namespace {

/// One playing of an effect.
class Voice : public AudioSource {
 public:
  // Panning only weakens the far side: `pan` 0.5 leaves the right at full gain and halves the
  // left. The clamped pitch keeps the step positive, so the place moves forward.
  Voice(Samples samples, bool loop, float pitch, float pan, float gain)
      : samples_(std::move(samples)),
        loop_(loop),
        step_(std::clamp(pitch, 0.1f, 10.f)),
        left_(gain * std::min(1.f, 1 - pan)),
        right_(gain * std::min(1.f, 1 + pan)) {}

  bool mix(float* pairs, size_t count) override {
    const std::vector<float>& samples = *samples_;
    const size_t length = samples.size() / 2;
    for (size_t i = 0; i < count; ++i, place_ += step_) {
      if (place_ >= static_cast<double>(length)) {
        if (!loop_) return false;
        // The overshoot is kept, so a loop has no jump in time: with 100 pairs and a step of 1.5,
        // place 100.5 goes on at 0.5.
        place_ = std::fmod(place_, static_cast<double>(length));
      }
      // Between two samples when the pitch isn't as recorded.
      const auto before = static_cast<size_t>(place_);
      // The last pair blends into the first in a loop, otherwise with itself, so nothing is read
      // past the end.
      const size_t after = before + 1 < length ? before + 1 : loop_ ? 0 : before;
      const auto part = static_cast<float>(place_ - static_cast<double>(before));
      pairs[2 * i] += left_ * std::lerp(samples[2 * before], samples[2 * after], part);
      pairs[2 * i + 1] += right_ * std::lerp(samples[2 * before + 1], samples[2 * after + 1], part);
    }
    return true;
  }

 private:
  const Samples samples_;
  const bool loop_;
  const double step_;
  const float left_, right_;
  double place_ = 0;
};

struct Playing {
  std::mutex mutex;
  std::map<std::string, Samples> decoded;
  std::map<int, std::weak_ptr<Voice>> voices;
  int lastId = 0;
};

Playing& playing() {
  static auto* instance = new Playing;
  return *instance;
}

/// Decoded once: effects are short and come again.
Samples load(const std::string& name) {
  {
    std::lock_guard lock(playing().mutex);
    if (const auto found = playing().decoded.find(name); found != playing().decoded.end()) return found->second;
  }
  // Decoded without the lock, so a long file holds up no other thread. Two threads may decode the
  // same name; the later result replaces the earlier. A failure is remembered too and not tried
  // again.
  Samples samples = decodeSound(name);
  std::lock_guard lock(playing().mutex);
  return playing().decoded[name] = std::move(samples);
}

}  // namespace

int play(const std::string& name, bool loop, float pitch, float pan, float gain) {
  Samples samples = load(name);
  if (!samples) return -1;
  const auto voice = std::make_shared<Voice>(std::move(samples), loop, pitch, std::clamp(pan, -1.f, 1.f), gain);
  int id;
  {
    std::lock_guard lock(playing().mutex);
    // A voice that ends by itself leaves its entry behind; these are swept out here.
    std::erase_if(playing().voices, [](const auto& entry) { return entry.second.expired(); });
    id = ++playing().lastId;
    playing().voices[id] = voice;
  }
  AudioOutput::add(voice);
  return id;
}

void stop(int id) {
  std::shared_ptr<Voice> voice;
  {
    std::lock_guard lock(playing().mutex);
    const auto found = playing().voices.extract(id);
    if (!found.empty()) voice = found.mapped().lock();
  }
  // `voice` keeps the object alive during the call, even if the output drops its own reference
  // meanwhile.
  if (voice) AudioOutput::remove(voice.get());
}

void stopAll() {
  // The ids are copied first, because stop() locks the same mutex and removes entries from the
  // map.
  std::vector<int> ids;
  {
    std::lock_guard lock(playing().mutex);
    for (const auto& [id, voice] : playing().voices) ids.push_back(id);
  }
  for (const int id : ids) stop(id);
}

}  // namespace engine::sound
