#include "graphics/PictureCodec.h"

namespace engine {

namespace {
/// A number of `count` bytes, or 0 beyond the end.
int bigEndian(std::string_view bytes, size_t at, int count) {
  if (at + count > bytes.size()) return 0;
  uint32_t value = 0;
  for (int i = 0; i < count; ++i) value = value << 8 | static_cast<uint8_t>(bytes[at + i]);
  return static_cast<int>(value);
}

int littleEndian(std::string_view bytes, size_t at, int count) {
  if (at + count > bytes.size()) return 0;
  uint32_t value = 0;
  for (int i = count - 1; i >= 0; --i) value = value << 8 | static_cast<uint8_t>(bytes[at + i]);
  return static_cast<int>(value);
}

/// The size stands in the frame header, which follows any number of other segments.
std::optional<PictureHeader> readJpegHeader(std::string_view bytes) {
  for (size_t at = 2; at + 9 <= bytes.size();) {
    const int marker = bigEndian(bytes, at, 2);
    if (marker == 0xffff) {  // padding
      ++at;
      continue;
    }
    // Behind a marker without a length the decoder would find another frame than we do, as large as a stranger likes.
    if (marker <= 0xff01 || (marker >= 0xffd0 && marker <= 0xffd9)) return std::nullopt;
    const bool isFrame =
        marker >= 0xffc0 && marker <= 0xffcf && marker != 0xffc4 && marker != 0xffc8 && marker != 0xffcc;
    if (isFrame)
      return PictureHeader{PictureHeader::Kind::jpeg, bigEndian(bytes, at + 7, 2), bigEndian(bytes, at + 5, 2)};
    at += 2 + static_cast<size_t>(bigEndian(bytes, at + 2, 2));
  }
  return std::nullopt;
}

std::optional<PictureHeader> readWebpHeader(std::string_view bytes) {
  constexpr auto webp = PictureHeader::Kind::webp;
  const auto chunk = bytes.substr(12, 4);
  if (chunk == "VP8X") return PictureHeader{webp, littleEndian(bytes, 24, 3) + 1, littleEndian(bytes, 27, 3) + 1};
  if (chunk == "VP8 ") {
    return PictureHeader{webp, littleEndian(bytes, 26, 2) & 0x3fff, littleEndian(bytes, 28, 2) & 0x3fff};
  }
  if (chunk == "VP8L") {
    const auto sizes = static_cast<uint32_t>(littleEndian(bytes, 21, 4));
    return PictureHeader{webp, static_cast<int>(sizes & 0x3fff) + 1, static_cast<int>(sizes >> 14 & 0x3fff) + 1};
  }
  return std::nullopt;
}
}  // namespace

std::optional<PictureHeader> readPictureHeader(std::string_view bytes) {
  if (bytes.starts_with("\x89PNG\r\n\x1a\n")) {
    return PictureHeader{PictureHeader::Kind::png, bigEndian(bytes, 16, 4), bigEndian(bytes, 20, 4)};
  }
  if (bytes.starts_with("\xff\xd8")) return readJpegHeader(bytes);
  if (bytes.starts_with("RIFF") && bytes.size() > 16 && bytes.substr(8, 4) == "WEBP") return readWebpHeader(bytes);
  return std::nullopt;
}

}  // namespace engine
