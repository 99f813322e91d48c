#pragma once

#include "core/Base.h"

struct Rgba {
  uint8_t red, green, blue, alpha;
};

/// Pixels to draw on: rows from the top, without gaps. Whoever shows them makes an Image of them.
class Bitmap {
 public:
  int width = 0;
  int height = 0;

  void allocateBitmap() { pixels_.resize(getPixelLenth()); }
  void resetBitmap() { pixels_ = std::vector<Rgba>(); }
  bool hasData() const { return !pixels_.empty(); }
  bool isValid() const { return width > 0 && height > 0 && hasData(); }

  size_t getPixelLenth() const { return static_cast<size_t>(width) * height; }
  const Rgba* getRGBA() const { return pixels_.data(); }
  Rgba* getAddr(int x, int y) { return pixels_.data() + static_cast<size_t>(y) * width + x; }

  /// With the colour premultiplied.
  void eraseColor(Rgba color);
  /// Exchanges the pixels; both have the same size.
  void swap(Bitmap& other) { pixels_.swap(other.pixels_); }

  RefPtr<Image> toImage() const;
  /// Stripes of red, green and blue from the top: shows whether channels and rows arrive in their order.
  static Bitmap getDebugBitmap();

 private:
  std::vector<Rgba> pixels_;
};
