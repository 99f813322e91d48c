#pragma once

#include <random>
#include <span>
#include <vector>

#include "streaming/demo/game/Space.h"

namespace DiriziDara::demo {

/// The game's sound: a quiet tune, and a tone for each thing that happens.
class Synth {
 public:
  explicit Synth(int rate) : rate_(rate) {}

  void play(Noise noise);
  /// The next samples of one channel.
  void render(std::span<float> samples);

 private:
  struct Tone {
    float fromHertz, toHertz, seconds, gain;
    float hiss = 0;  // its part of noise
    float age = 0, phase = 0;
  };

  const int rate_;
  std::vector<Tone> tones_;
  float untilNote_ = 0;
  size_t note_ = 0;
  std::minstd_rand random_;
};

}  // namespace DiriziDara::demo
