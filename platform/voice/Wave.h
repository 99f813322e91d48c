#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <vector>

namespace gcloud_voice {

/// Speech: one channel.
using Speech = std::vector<int16_t>;
inline constexpr int kSpeechRate = 16000;

/// The bytes of a WAV file.
std::string toWave(const Speech& speech);
/// Nothing for bytes that toWave() hasn't made.
std::optional<Speech> fromWave(const std::string& bytes);

}  // namespace gcloud_voice
