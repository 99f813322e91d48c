/*
 * Turns samples into the bytes of a WAV file and back, accepting on the way back only the header
 * that the way out would write.
 */
#include "voice/Wave.h"

#include <cstring>

namespace gcloud_voice {
namespace {

constexpr size_t kHeaderSize = 44;

std::string header(size_t dataSize) {
  // The low byte goes first: number(16000, 2) gives 0x80, 0x3E.
  const auto number = [](size_t value, int bytes) {
    std::string text;
    for (int i = 0; i < bytes; ++i) text += static_cast<char>(value >> (8 * i));
    return text;
  };
  const std::string format =
      number(1, 2) + number(1, 2) + number(kSpeechRate, 4) + number(kSpeechRate * 2, 4) + number(2, 2) + number(16, 2);
  // Two samples, 4 bytes, give 40 as the first size, since the first eight bytes don't count.
  return "RIFF" + number(kHeaderSize - 8 + dataSize, 4) + "WAVEfmt " + number(format.size(), 4) + format + "data" +
         number(dataSize, 4);
}

}  // namespace

std::string toWave(const Speech& speech) {
  const auto* bytes = reinterpret_cast<const char*>(speech.data());
  return header(speech.size() * 2).append(bytes, bytes + speech.size() * 2);
}

std::optional<Speech> fromWave(const std::string& bytes) {
  // A header without samples gives nothing too, so an empty speech does not come back.
  if (bytes.size() <= kHeaderSize || !bytes.starts_with(header(bytes.size() - kHeaderSize))) return std::nullopt;
  Speech speech((bytes.size() - kHeaderSize) / 2);
  std::memcpy(speech.data(), bytes.data() + kHeaderSize, speech.size() * 2);
  return speech;
}

}  // namespace gcloud_voice
