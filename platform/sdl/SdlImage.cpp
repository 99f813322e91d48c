/*
 * Decodes pictures to pixels and encodes pixels to PNG, with memory as source and target in both
 * directions. decodePicture leaves PNG to decodePng and the other kinds to SDL_image. It returns
 * RGBA, four bytes a pixel and rows without gaps, the layout that encodePng reads from an Image.
 * Failure comes back as an empty vector or string.
 */
#include <SDL_image.h>

#include <memory>

#include "graphics/Image.h"
#include "graphics/PictureCodec.h"
#include "png/PngDecoder.h"

namespace engine {

namespace {
using Surface = std::unique_ptr<SDL_Surface, decltype(&SDL_FreeSurface)>;

/// Once and for all: the library itself doesn't guard its start against several threads.
void startLibrary() {
  // A local static is initialised once while other threads wait for it, so each call may come here
  // first.
  [[maybe_unused]] static const int started = IMG_Init(IMG_INIT_PNG | IMG_INIT_JPG | IMG_INIT_WEBP);
}
}  // namespace

std::vector<uint8_t> decodePicture(std::string_view bytes, const PictureHeader& header) {
  if (header.kind == PictureHeader::Kind::png) return decodePng(bytes, header);
  startLibrary();
  SDL_RWops* source = SDL_RWFromConstMem(bytes.data(), static_cast<int>(bytes.size()));
  // The 1 hands the source over: the library closes it, also when decoding fails.
  Surface decoded(IMG_LoadTyped_RW(source, 1, header.kind == PictureHeader::Kind::jpeg ? "JPG" : "WEBP"),
                  SDL_FreeSurface);
  // The buffer below is sized by the header, so a picture that turns out otherwise is refused.
  if (!decoded || decoded->w != header.width || decoded->h != header.height) return {};
  if (decoded->format->palette)  // what mere pixels don't tell
    decoded.reset(SDL_ConvertSurfaceFormat(decoded.get(), SDL_PIXELFORMAT_RGBA32, 0));
  // Starting with size_t keeps the product out of int: 4 * 30000 * 20000 is 2400000000, more than
  // an int holds.
  std::vector<uint8_t> pixels(size_t{4} * header.width * header.height);
  if (!decoded || SDL_ConvertPixels(header.width, header.height, decoded->format->format, decoded->pixels,
                                    decoded->pitch, SDL_PIXELFORMAT_RGBA32, pixels.data(), 4 * header.width) != 0) {
    return {};
  }
  return pixels;
}

std::string encodePng(const Image& image, bool withAlpha) {
  startLibrary();
  // Borrows the image's pixels without copying them, so the image must outlive this surface.
  const Surface rgba(SDL_CreateRGBSurfaceWithFormatFrom(const_cast<uint8_t*>(image.pixels().data()), image.width(),
                                                        image.height(), 32, 4 * image.width(), SDL_PIXELFORMAT_RGBA32),
                     SDL_FreeSurface);
  if (!rgba) return {};
  Surface opaque(nullptr, SDL_FreeSurface);
  if (!withAlpha) {
    // Colours are copied as they are, not mixed by alpha: 200, 100, 50 with alpha 0 stays 200,
    // 100, 50.
    SDL_SetSurfaceBlendMode(rgba.get(), SDL_BLENDMODE_NONE);
    opaque.reset(SDL_ConvertSurfaceFormat(rgba.get(), SDL_PIXELFORMAT_RGB24, 0));
    if (!opaque) return {};
  }

  std::string png;
  SDL_RWops* target = SDL_AllocRW();
  target->type = SDL_RWOPS_UNKNOWN;
  target->hidden.unknown.data1 = &png;
  target->size = [](SDL_RWops* rw) {
    return static_cast<Sint64>(static_cast<std::string*>(rw->hidden.unknown.data1)->size());
  };
  target->seek = [](SDL_RWops* rw, Sint64, int) { return rw->size(rw); };  // only asked where it stands
  target->read = [](SDL_RWops*, void*, size_t, size_t) { return size_t{0}; };
  target->write = [](SDL_RWops* rw, const void* data, size_t size, size_t count) {
    static_cast<std::string*>(rw->hidden.unknown.data1)->append(static_cast<const char*>(data), size * count);
    // SDL expects the number of items here, not of bytes.
    return count;
  };
  target->close = [](SDL_RWops* rw) {
    SDL_FreeRW(rw);
    return 0;
  };
  return IMG_SavePNG_RW(opaque ? opaque.get() : rgba.get(), target, 1) == 0 ? png : std::string();
}

}  // namespace engine
