/*
 * Encodes text with libqrencode and paints its modules into an RGBA image, which a view can show
 * as a texture.
 */
#include "ui/picture/QrCode.h"

#include <qrencode.h>

#include <algorithm>

RefPtr<Image> makeQrCode(const std::string& text, int version) {
  constexpr int largest = 10, quietModules = 4, modulePixels = 16;
  const std::unique_ptr<QRcode, decltype(&QRcode_free)> code(
      QRcode_encodeString(text.c_str(), version, QR_ECLEVEL_M, QR_MODE_8, true), QRcode_free);
  // A longer text gets a larger version, whose modules are too fine for a phone's camera across a room.
  if (!code || code->version > largest) return nullptr;

  // A version 10 code has 57 modules a side, which makes (57 + 8) * 16 = 1040 pixels.
  const int side = (code->width + 2 * quietModules) * modulePixels;
  // All white and opaque at first, so only dark modules need painting.
  std::vector<uint8_t> pixels(size_t{4} * side * side, 255);
  for (int y = 0; y < side; ++y) {
    for (int x = 0; x < side; ++x) {
      const int column = x / modulePixels - quietModules, row = y / modulePixels - quietModules;
      // Pixels 0 to 63 give columns -4 to -1, the quiet zone.
      if (std::min(column, row) < 0 || std::max(column, row) >= code->width) continue;
      // The lowest bit marks a dark module; three bytes become 0 and alpha stays 255.
      if (code->data[row * code->width + column] & 1) std::fill_n(pixels.begin() + (ptrdiff_t{side} * y + x) * 4, 3, 0);
    }
  }
  return Image::fromPixels(std::move(pixels), side, side);
}

void showQrCode(ImageView* view, const std::string& text, int version) {
  if (const RefPtr<Image> code = makeQrCode(text, version))
    view->setSpriteFrame(SpriteFrame::create(Texture::create(code)));
}
