#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

namespace engine {

class Image;

/// What the first bytes of a picture file say.
struct PictureHeader {
  enum class Kind { png, jpeg, webp };
  Kind kind;
  int width;
  int height;
};

std::optional<PictureHeader> readPictureHeader(std::string_view bytes);

// --- From the picture library.

/// RGBA, rows from the top; empty for a damaged picture.
std::vector<uint8_t> decodePicture(std::string_view bytes, const PictureHeader& header);
std::string encodePng(const Image& rgba, bool withAlpha);

}  // namespace engine
