/*
 * Blurs in two passes, along the rows into `across` and then down the columns into `result`, as a
 * Gaussian splits into two one-dimensional ones. With a reach of r a byte takes 2 * (2r + 1)
 * additions instead of (2r + 1) squared. Both passes gather one row of weighted floats in `sums`
 * before storing it as bytes.
 */
#include "ui/picture/GaussBlur.h"

#include <algorithm>
#include <cmath>

namespace {

/// From the middle to one end; both sides together weigh 1.
std::vector<float> kernel(float radius) {
  // Three deviations hold nearly all the weight: a radius of 8 reaches 24 pixels and gives 25
  // weights. The radius must not be 0, as the exponent divides by its square.
  const int reach = std::max(1, static_cast<int>(radius * 3 + 0.5));
  std::vector<float> weights;
  float sum = 0;
  for (int i = 0; i <= reach; ++i) {
    const auto distance = static_cast<float>(i);
    weights.push_back(std::exp(distance * distance * (-0.5f / (radius * radius))));
    // Each weight but the middle one serves both sides, so it counts twice.
    sum += weights.back() * (i == 0 ? 1.f : 2.f);
  }
  for (float& weight : weights) weight /= sum;
  return weights;
}

void addScaled(std::vector<float>& sums, const uint8_t* bytes, float weight) {
  for (size_t i = 0; i < sums.size(); ++i) sums[i] += weight * static_cast<float>(bytes[i]);
}

void store(const std::vector<float>& sums, uint8_t* bytes) {
  for (size_t i = 0; i < sums.size(); ++i) bytes[i] = static_cast<uint8_t>(sums[i]);
}

}  // namespace

RefPtr<Image> GaussBlur(const Image& image, float radius) {
  const std::vector<float> weights = kernel(radius);
  const int width = image.width(), height = image.height(), reach = static_cast<int>(weights.size()) - 1;
  const size_t stride = size_t{4} * width;
  const RefPtr<Image> source = image.converted(Image::Format::RGBA);
  std::vector<uint8_t> across(stride * height), result(stride * height);
  std::vector<float> sums(stride);

  // Whole rows at a time, which the compiler turns into vector code. Beyond an edge its pixels repeat.
  std::vector<uint8_t> row(stride + size_t{8} * reach);
  for (int y = 0; y < height; ++y) {
    const uint8_t* from = source->pixels().data() + y * stride;
    // With a reach of 24, x from 0 to 24 copies pixel 0, so the sums below can read past either
    // edge without a test.
    for (int x = 0; x < width + 2 * reach; ++x)
      std::copy_n(from + size_t{4} * std::clamp(x - reach, 0, width - 1), 4, row.data() + size_t{4} * x);
    std::ranges::fill(sums, 0.f);
    for (int k = -reach; k <= reach; ++k) addScaled(sums, row.data() + size_t{4} * (reach + k), weights[std::abs(k)]);
    store(sums, across.data() + y * stride);
  }
  for (int y = 0; y < height; ++y) {
    std::ranges::fill(sums, 0.f);
    for (int k = -reach; k <= reach; ++k)
      addScaled(sums, across.data() + std::clamp(y + k, 0, height - 1) * stride, weights[std::abs(k)]);
    store(sums, result.data() + y * stride);
  }
  // Alpha was blurred like a colour; this overwrites it.
  for (size_t alpha = 3; alpha < result.size(); alpha += 4) result[alpha] = 255;
  return Image::fromPixels(std::move(result), width, height);
}
