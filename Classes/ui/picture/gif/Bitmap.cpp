/*
 * Fills a bitmap with one colour, turns its pixels into an Image and makes a striped test picture.
 */
#include "ui/picture/gif/Bitmap.h"

void Bitmap::eraseColor(Rgba color) {
  // An opaque colour skips the scaling, which would darken it: 255 * 255 / 256 is 254. At alpha
  // 128 a channel of 255 becomes 127.
  if (color.alpha != 255)
    for (uint8_t* part : {&color.red, &color.green, &color.blue})
      *part = static_cast<uint8_t>(*part * color.alpha / 256);
  std::fill(pixels_.begin(), pixels_.end(), color);
}

RefPtr<Image> Bitmap::toImage() const {
  const auto* bytes = reinterpret_cast<const uint8_t*>(pixels_.data());
  return Image::fromPixels({bytes, bytes + pixels_.size() * sizeof(Rgba)}, width, height);
}

Bitmap Bitmap::getDebugBitmap() {
  Bitmap stripes;
  stripes.width = stripes.height = 64;
  stripes.allocateBitmap();
  stripes.eraseColor({0, 0, 255, 255});
  std::fill(stripes.getAddr(0, 0), stripes.getAddr(0, 20), Rgba{255, 0, 0, 255});
  std::fill(stripes.getAddr(0, 20), stripes.getAddr(0, 40), Rgba{0, 255, 0, 255});
  return stripes;
}
