#pragma once

#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

#include "base/Ref.h"

namespace engine {

/// A decoded picture: rows from the top, four bytes a pixel. Any thread.
class Image : public Ref {
 public:
  enum class Format { BGRA = 1, RGBA = 2 };

  /// PNG, JPEG or WebP, told by content. Null, and one log line, for what can't be read or is larger than
  /// `maxSide` on a side (seen before its memory is taken).
  static RefPtr<Image> load(const std::string& path);
  /// Begins on another thread what the next load() of this path would do; that one waits for the rest.
  static void loadAhead(const std::string& path);
  static RefPtr<Image> decode(std::string_view bytes, const std::string& nameForLog = "");
  static RefPtr<Image> fromPixels(std::vector<uint8_t> pixels, int width, int height, Format format = Format::RGBA);
  static constexpr int maxSide = 8192;
  /// How many the calling thread has decoded. On the main thread each one holds up a frame.
  static int decodedByThisThread();

  int width() const { return width_; }
  int height() const { return height_; }
  Format format() const { return format_; }
  std::vector<uint8_t>& pixels() { return pixels_; }
  const std::vector<uint8_t>& pixels() const { return pixels_; }

  /// A copy in this format.
  RefPtr<Image> converted(Format format) const;
  bool savePng(const std::string& path, bool withAlpha = true) const;

 private:
  Image(std::vector<uint8_t> pixels, int width, int height, Format format)
      : pixels_(std::move(pixels)), width_(width), height_(height), format_(format) {}

  std::vector<uint8_t> pixels_;
  int width_;
  int height_;
  Format format_;
};

}  // namespace engine
