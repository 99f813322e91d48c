#include "streaming/demo/game/Painter.h"

#include <algorithm>
#include <cctype>
#include <cmath>

namespace DiriziDara::demo {
namespace {

constexpr std::string_view kLetters = "ABCDEFGHIJKLMNOPQRSTUVWXYZ0123456789/:>-+.!?";
// A byte for each row, from the top.
constexpr uint64_t kDots[] = {0x0E11111F111111, 0x1E11111E11111E, 0x0E11101010110E, 0x1E11111111111E, 0x1F10101E10101F,
                              0x1F10101E101010, 0x0E11101711110F, 0x1111111F111111, 0x0E04040404040E, 0x0702020202120C,
                              0x11121418141211, 0x1010101010101F, 0x111B1515111111, 0x11191513111111, 0x0E11111111110E,
                              0x1E11111E101010, 0x0E11111115120D, 0x1E11111E141211, 0x0F10100E01011E, 0x1F040404040404,
                              0x1111111111110E, 0x11111111110A04, 0x11111115151B11, 0x11110A040A1111, 0x11110A04040404,
                              0x1F01020408101F, 0x0E11131519110E, 0x040C040404040E, 0x0E11010204081F, 0x1E01010E01011E,
                              0x02060A121F0202, 0x1F101E0101110E, 0x0608101E11110E, 0x1F010204080808, 0x0E11110E11110E,
                              0x0E11110F01020C, 0x01010204081010, 0x00040000000400, 0x08040201020408, 0x0000001F000000,
                              0x0004041F040400, 0x00000000000004, 0x04040404040004, 0x0E110102040004};
static_assert(std::size(kDots) == kLetters.size());

float length(Vec v) {
  return std::sqrt(v.real() * v.real() + v.imag() * v.imag());
}
float dot(Vec a, Vec b) {
  return a.real() * b.real() + a.imag() * b.imag();
}

}  // namespace

Painter::Painter(int width, int height)
    : width_(width), height_(height), pixel_(kFieldWidth / width), pixels_(size_t{4} * width * height, 255) {}

template <class Cover>
void Painter::shade(Vec topLeft, Vec bottomRight, Paint paint, Cover cover) {
  const float row = kFieldHeight / height_;
  const int left = std::max(0.f, topLeft.real() / pixel_), top = std::max(0.f, topLeft.imag() / row);
  const int right = std::min<float>(width_, bottomRight.real() / pixel_ + 1);
  const int bottom = std::min<float>(height_, bottomRight.imag() / row + 1);
  const int color[] = {paint.r, paint.g, paint.b};
  for (int y = top; y < bottom; ++y) {
    uint8_t* const line = pixels_.data() + size_t{4} * width_ * y;
    for (int x = left; x < right; ++x) {
      const int part = 256 * paint.opacity * std::clamp(cover(Vec((x + 0.5f) * pixel_, (y + 0.5f) * row)), 0.f, 1.f);
      for (int i = 0; i < 3 && part > 0; ++i) line[4 * x + i] += (color[i] - line[4 * x + i]) * part / 256;
    }
  }
}

template <class Distance>
void Painter::fill(Vec center, Vec reach, Paint paint, Distance distance) {
  reach += Vec(pixel_, pixel_);
  shade(center - reach, center + reach, paint, [&](Vec at) { return 0.5f - distance(at - center) / pixel_; });
}

void Painter::gradient(Paint top, Paint bottom) {
  shade({}, {kFieldWidth, kFieldHeight}, top, [](Vec) { return 1.f; });
  shade({}, {kFieldWidth, kFieldHeight}, bottom, [](Vec at) { return at.imag() / kFieldHeight; });
}

void Painter::disc(Vec center, float radius, Paint paint) {
  fill(center, {radius, radius}, paint, [=](Vec at) { return length(at) - radius; });
}

void Painter::glow(Vec center, float radius, Paint paint) {
  shade(center - Vec(radius, radius), center + Vec(radius, radius), paint, [=](Vec at) {
    const float inside = std::max(0.f, 1 - dot(at - center, at - center) / (radius * radius));
    return inside * inside * inside;
  });
}

void Painter::ring(Vec center, float radius, float thickness, Paint paint) {
  fill(center, Vec(1, 1) * (radius + thickness), paint,
       [=](Vec at) { return std::abs(length(at) - radius) - thickness / 2; });
}

void Painter::line(Vec from, Vec to, float thickness, Paint paint) {
  const Vec half = (to - from) / 2.f;
  const Vec reach(std::abs(half.real()) + thickness, std::abs(half.imag()) + thickness);
  fill(from + half, reach, paint, [=](Vec at) {
    return length(at - half * std::clamp(dot(at, half) / (dot(half, half) + 1e-6f), -1.f, 1.f)) - thickness / 2;
  });
}

void Painter::box(Vec center, Vec size, float cornerRadius, Paint paint) {
  const Vec inner = size / 2.f - Vec(cornerRadius, cornerRadius);
  fill(center, size / 2.f, paint, [=](Vec at) {
    const float x = std::abs(at.real()) - inner.real(), y = std::abs(at.imag()) - inner.imag();
    return (x > 0 && y > 0 ? length({x, y}) : std::max(x, y)) - cornerRadius;
  });
}

void Painter::polygon(std::span<const Vec> corners, Paint paint) {
  struct Edge {
    Vec outwards;
    float offset;
  };
  Vec center;
  for (const Vec corner : corners) center += corner / static_cast<float>(corners.size());
  float reach = 0;
  std::vector<Edge> edges;
  for (size_t i = 0; i < corners.size(); ++i) {
    const Vec along = corners[(i + 1) % corners.size()] - corners[i];
    const Vec outwards = Vec(along.imag(), -along.real()) / (length(along) + 1e-6f);
    edges.push_back({outwards, dot(outwards, corners[i] - center)});
    reach = std::max(reach, length(corners[i] - center));
  }
  fill(center, {reach, reach}, paint, [&](Vec at) {
    float distance = -reach;
    for (const Edge& edge : edges) distance = std::max(distance, dot(edge.outwards, at) - edge.offset);
    return distance;
  });
}

void Painter::text(Vec center, std::string_view text, float dot, Paint paint) {
  Vec pen = center - Vec(text.size() * 3.f - 1, 3) * dot;
  for (const unsigned char letter : text) {
    const size_t index = std::min(kLetters.find(std::toupper(letter)), kLetters.size() - 1);
    for (int i = 0; i < 35 && letter != ' '; ++i)
      if (kDots[index] >> (8 * (6 - i / 5) + 4 - i % 5) & 1)
        box(pen + Vec(i % 5, i / 5) * dot, Vec(dot, dot) * 1.15f, 0, paint);
    pen += 6 * dot;
  }
}

}  // namespace DiriziDara::demo
