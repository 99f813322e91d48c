#pragma once

#include <complex>
#include <cstdint>
#include <span>
#include <string_view>
#include <vector>

namespace DiriziDara::demo {

/// A place or a direction on a field of 1920 x 1080, y down. A product turns.
using Vec = std::complex<float>;
inline constexpr float kFieldWidth = 1920, kFieldHeight = 1080;

struct Paint {
  uint8_t r, g, b;
  float opacity = 1;

  Paint faded(float part) const { return {r, g, b, opacity * part}; }
};

/// Draws smooth shapes of the field into RGBA pixels of any size.
class Painter {
 public:
  Painter(int width, int height);

  const std::vector<uint8_t>& pixels() const { return pixels_; }
  /// What is drawn now is what each later clear() leaves.
  void keepAsBackground() { background_ = pixels_; }
  void clear() { pixels_ = background_; }

  void gradient(Paint top, Paint bottom);
  void disc(Vec center, float radius, Paint paint);
  /// Fades to its rim.
  void glow(Vec center, float radius, Paint paint);
  void ring(Vec center, float radius, float thickness, Paint paint);
  void line(Vec from, Vec to, float thickness, Paint paint);
  void box(Vec center, Vec size, float cornerRadius, Paint paint);
  /// Convex, its corners clockwise.
  void polygon(std::span<const Vec> corners, Paint paint);
  /// Letters, digits and a few marks, in capitals of 5 x 7 dots of this size.
  void text(Vec center, std::string_view text, float dot, Paint paint);

 private:
  /// `cover` says for a place how much of the paint it gets.
  template <class Cover>
  void shade(Vec topLeft, Vec bottomRight, Paint paint, Cover cover);
  /// `distance` from the shape's edge, below 0 inside.
  template <class Distance>
  void fill(Vec center, Vec reach, Paint paint, Distance distance);

  const int width_, height_;
  const float pixel_;  // its width on the field
  std::vector<uint8_t> pixels_, background_;
};

}  // namespace DiriziDara::demo
