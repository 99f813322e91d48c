/*
 * Fills a picture with one colour and turns its pixels into an Image.
 */
#include "ui/gif/Bitmap.h"

void Bitmap::eraseColor(Rgba color) {
  // Colours are stored multiplied by alpha: 200 at alpha 128 becomes 100. Opaque ones are left
  // out, or 255 would become 254.
  if (color.alpha != 255)
    for (uint8_t* part : {&color.red, &color.green, &color.blue})
      *part = static_cast<uint8_t>(*part * color.alpha / 256);
  std::fill(pixels_.begin(), pixels_.end(), color);
}

RefPtr<Image> Bitmap::toImage() const {
  const auto* bytes = reinterpret_cast<const uint8_t*>(pixels_.data());
  return Image::fromPixels({bytes, bytes + pixels_.size() * sizeof(Rgba)}, width, height);
}
