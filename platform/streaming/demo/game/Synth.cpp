/*
 * Mixes short decaying tones into blocks of samples. Game noises enter through play and the notes
 * of a looping tune through render, both into the same list. Each tone carries its own age and
 * phase, so it goes on seamlessly from one block to the next until render drops it.
 */
#include "streaming/demo/game/Synth.h"

#include <algorithm>
#include <cmath>
#include <numbers>

namespace DiriziDara::demo {

void Synth::play(Noise noise) {
  static constexpr Tone kTones[] = {{1300, 380, 0.12f, 0.10f}, {140, 50, 0.35f, 0.22f, 0.6f},
                                    {990, 1980, 0.18f, 0.14f}, {220, 60, 0.45f, 0.25f, 0.15f},
                                    {300, 620, 0.25f, 0.12f},  {90, 260, 0.4f, 0.16f, 0.35f},
                                    {520, 1560, 0.6f, 0.16f}};
  constexpr size_t kMostAtOnce = 8;
  // Further noises are dropped while eight tones sound. Notes of the tune count too, but are added
  // regardless.
  if (tones_.size() < kMostAtOnce) tones_.push_back(kTones[static_cast<int>(noise)]);
}

void Synth::render(std::span<float> samples) {
  static constexpr int kTune[] = {0, 7, 12, 15, -4, 3, 8, 12, -7, 0, 5, 8, -2, 5, 10, 14};  // in half tones
  const float step = 1.f / rate_;
  untilNote_ -= samples.size() * step;
  if (untilNote_ <= 0) {
    untilNote_ += 0.32f;
    const float hertz = 220 * std::exp2(kTune[note_++ % std::size(kTune)] / 12.f);
    tones_.push_back({hertz, hertz, 0.6f, 0.05f});
  }

  std::ranges::fill(samples, 0.f);
  for (Tone& tone : tones_) {
    for (float& sample : samples) {
      const float part = tone.age / tone.seconds;
      if (part >= 1) break;
      tone.age += step;
      // Summing up the phase keeps the wave unbroken while the pitch glides.
      tone.phase += (tone.fromHertz + (tone.toHertz - tone.fromHertz) * part) * step;
      const float wave = std::sin(2 * std::numbers::pi_v<float> * tone.phase);
      const float hiss = tone.hiss > 0 ? 2.f * random_() / random_.max() - 1 : 0;
      // Fades in over 5 ms against clicks, then out by the square of the time left.
      sample +=
          (wave + (hiss - wave) * tone.hiss) * tone.gain * std::min(1.f, tone.age * 200) * (1 - part) * (1 - part);
    }
  }
  std::erase_if(tones_, [](const Tone& tone) { return tone.age >= tone.seconds; });
}

}  // namespace DiriziDara::demo
