/*
 * Plain value types for places, sizes, colours and affine transforms, from which layout and hit
 * tests can be computed. A transform maps points directly and rectangles by the box around their
 * corners; transforms combine by multiplication, the inner one on the right. Nothing is normalised
 * or checked on construction.
 */
#pragma once

#include <algorithm>
#include <cmath>
#include <cstdint>

namespace engine {

/// Design points: origin bottom left, y up.
struct Point {
  float x = 0;
  float y = 0;

  friend Point operator+(Point a, Point b) { return {a.x + b.x, a.y + b.y}; }
  friend Point operator-(Point a, Point b) { return {a.x - b.x, a.y - b.y}; }
  friend Point operator-(Point a) { return {-a.x, -a.y}; }
  friend Point operator*(Point a, float f) { return {a.x * f, a.y * f}; }
  // Exact comparison, without a tolerance for rounding.
  friend bool operator==(const Point&, const Point&) = default;
  float length() const { return std::hypot(x, y); }
};

struct Size {
  float width = 0;
  float height = 0;

  friend Size operator*(Size a, float f) { return {a.width * f, a.height * f}; }
  friend bool operator==(const Size&, const Size&) = default;
};

struct Rect {
  float x = 0;
  float y = 0;
  float width = 0;
  float height = 0;

  Rect() = default;
  Rect(float x, float y, float width, float height) : x(x), y(y), width(width), height(height) {}
  Rect(Point origin, Size size) : Rect(origin.x, origin.y, size.width, size.height) {}

  Point origin() const { return {x, y}; }
  Size size() const { return {width, height}; }
  float right() const { return x + width; }
  float top() const { return y + height; }
  Point center() const { return {x + width / 2, y + height / 2}; }
  // The edges belong to the rectangle, so one of zero size still contains its origin. With a
  // negative width or height no point is inside.
  bool contains(Point p) const { return p.x >= x && p.x <= right() && p.y >= y && p.y <= top(); }
  // Unlike in contains(), edges don't count: rectangles that merely touch don't intersect.
  bool intersects(const Rect& o) const { return x < o.right() && o.x < right() && y < o.top() && o.y < top(); }
  /// What both cover; empty when they don't meet.
  Rect overlap(const Rect& o) const {
    // Spans 0 to 10 and 20 to 30 give left 20 and a width of 10 - 20, raised to 0. The origin of
    // an empty result is therefore not a common point.
    const float left = std::max(x, o.x), bottom = std::max(y, o.y);
    return {left, bottom, std::max(0.f, std::min(right(), o.right()) - left),
            std::max(0.f, std::min(top(), o.top()) - bottom)};
  }
  friend bool operator==(const Rect&, const Rect&) = default;
};

// Opaque white by default, which as a tint changes nothing.
struct Color {
  uint8_t r = 255;
  uint8_t g = 255;
  uint8_t b = 255;
  uint8_t a = 255;

  friend bool operator==(const Color&, const Color&) = default;
  /// A colour seen through a tint.
  friend Color operator*(Color a, Color b) {
    // Adding 127 rounds to the nearest: 255 times 128 stays 128, and 128 times 128 gives 64.
    const auto scale = [](int x, int y) { return static_cast<uint8_t>((x * y + 127) / 255); };
    return {scale(a.r, b.r), scale(a.g, b.g), scale(a.b, b.b), scale(a.a, b.a)};
  }
  static const Color white, black;
};
// Defined out here because Color is still incomplete inside its own body.
inline constexpr Color Color::white{255, 255, 255, 255};
inline constexpr Color Color::black{0, 0, 0, 255};

/// Two-dimensional affine transform: x' = a x + c y + tx, y' = b x + d y + ty.
struct Transform {
  // The defaults are the identity.
  float a = 1, b = 0, c = 0, d = 1, tx = 0, ty = 0;

  Point apply(Point p) const { return {a * p.x + c * p.y + tx, b * p.x + d * p.y + ty}; }
  /// The box around the transformed rectangle.
  Rect apply(const Rect& rect) const;
  // A transform that flattens the plane has no inverse; the result then sends every point to (-1,
  // -1).
  Transform inverse() const;
  /// First `inner`, then `outer`.
  friend Transform operator*(const Transform& outer, const Transform& inner) {
    // The inner shift passes through the outer matrix: scaling by 2 after a shift of 3 gives tx 6,
    // so 1 becomes 8, as 2 * (1 + 3) does.
    return {outer.a * inner.a + outer.c * inner.b,
            outer.b * inner.a + outer.d * inner.b,
            outer.a * inner.c + outer.c * inner.d,
            outer.b * inner.c + outer.d * inner.d,
            outer.a * inner.tx + outer.c * inner.ty + outer.tx,
            outer.b * inner.tx + outer.d * inner.ty + outer.ty};
  }
};

}  // namespace engine
