/*
 * Decodes a PNG held in memory into rows of 8-bit RGBA. decodePng() sizes the buffer from the
 * caller's header, libpng pulls the file through readBytes(), and readPixels() fills the buffer.
 * An error while reading jumps back into readPixels(), and the result is then empty.
 */
#include "png/PngDecoder.h"

#include <png.h>

namespace engine {

namespace {
void readBytes(png_structp png, png_bytep target, size_t count) {
  auto& rest = *static_cast<std::string_view*>(png_get_io_ptr(png));
  if (count > rest.size()) png_error(png, "cut short");
  rest.remove_prefix(rest.copy(reinterpret_cast<char*>(target), count));
}

/// An error jumps back into this function, so it holds nothing that needs a destructor.
bool readPixels(png_structp png, png_infop info, const PictureHeader& header, uint8_t* pixels) {
  if (setjmp(png_jmpbuf(png))) return false;
  png_read_info(png, info);
  png_set_expand(png);
  png_set_strip_16(png);
  png_set_gray_to_rgb(png);
  png_set_add_alpha(png, 0xff, PNG_FILLER_AFTER);
  const int passes = png_set_interlace_handling(png);
  png_read_update_info(png, info);
  const size_t rowLength = size_t{4} * header.width;
  // Both sizes must match the header that the buffer was made for: a width of 100 needs rows of
  // exactly 400 bytes.
  if (png_get_rowbytes(png, info) != rowLength || png_get_image_height(png, info) != png_uint_32(header.height))
    return false;
  // An interlaced file takes several passes over the same rows, each adding to the pixels the
  // earlier ones left there.
  for (int pass = 0; pass < passes; ++pass)
    for (int row = 0; row < header.height; ++row) png_read_row(png, pixels + row * rowLength, nullptr);
  return true;
}
}  // namespace

std::vector<uint8_t> decodePng(std::string_view bytes, const PictureHeader& header) {
  std::vector<uint8_t> pixels(size_t{4} * header.width * header.height);
  const auto giveUp = [](png_structp png, const char*) { png_longjmp(png, 1); };
  png_structp png = png_create_read_struct(PNG_LIBPNG_VER_STRING, nullptr, giveUp, [](png_structp, const char*) {});
  png_infop info = png_create_info_struct(png);
  png_set_read_fn(png, &bytes, readBytes);
  if (!info || !readPixels(png, info, header, pixels.data())) pixels.clear();
  png_destroy_read_struct(&png, &info, nullptr);
  return pixels;
}

}  // namespace engine
