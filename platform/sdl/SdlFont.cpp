#include <SDL_ttf.h>
#include <fcntl.h>
#include <glog/logging.h>
#include <unistd.h>

#include <algorithm>
#include <array>
#include <cstring>
#include <memory>
#include <unordered_map>

#include "graphics/Font.h"

namespace engine::font {

namespace {
constexpr const char* path = NORVA_FONT;
constexpr const char* face = "Noto Sans CJK SC";
constexpr int unitsPerEm = 1000;  // at this size the library's whole pixels are the font's own units

/// The font's file. SDL's own reader calls the system a dozen times for each letter, and to map the file takes
/// megabytes.
class Reader {
 public:
  static SDL_RWops* open(const char* path) {
    const int file = ::open(path, O_RDONLY | O_CLOEXEC);
    if (file < 0) return nullptr;
    SDL_RWops* stream = SDL_AllocRW();
    stream->hidden.unknown.data1 = new Reader(file);
    stream->size = [](SDL_RWops* stream) { return of(stream).size_; };
    stream->seek = [](SDL_RWops* stream, Sint64 offset, int whence) {
      Reader& self = of(stream);
      return self.at_ = offset + (whence == RW_SEEK_SET ? 0 : whence == RW_SEEK_CUR ? self.at_ : self.size_);
    };
    stream->read = [](SDL_RWops* stream, void* target, size_t size, size_t count) {
      return of(stream).read(static_cast<char*>(target), size * count) / size;
    };
    stream->write = [](SDL_RWops*, const void*, size_t, size_t) { return size_t{0}; };
    stream->close = [](SDL_RWops* stream) {
      delete &of(stream);
      SDL_FreeRW(stream);
      return 0;
    };
    return stream;
  }

 private:
  explicit Reader(int file) : file_(file), size_(lseek(file, 0, SEEK_END)) {}
  ~Reader() { close(file_); }
  static Reader& of(SDL_RWops* stream) { return *static_cast<Reader*>(stream->hidden.unknown.data1); }

  size_t read(char* target, size_t size) {
    size_t done = 0;
    while (done < size) {
      if (at_ < blockStart_ || at_ >= blockStart_ + blockSize_) {
        blockStart_ = at_;
        blockSize_ = std::max<ssize_t>(pread(file_, block_.data(), block_.size(), at_), 0);
        if (blockSize_ == 0) break;
      }
      const size_t part = std::min(size - done, static_cast<size_t>(blockStart_ + blockSize_ - at_));
      std::memcpy(target + done, &block_[at_ - blockStart_], part);
      done += part;
      at_ += static_cast<Sint64>(part);
    }
    return done;
  }

  const int file_;
  const Sint64 size_;
  Sint64 at_ = 0, blockStart_ = 0, blockSize_ = 0;
  std::array<char, 4096> block_;
};

/// The file holds a face for each region; they differ in how they draw the same characters.
TTF_Font* open() {
  if (!TTF_WasInit()) TTF_Init();
  for (long index = 0, count = 1; index < count; ++index) {
    TTF_Font* font = TTF_OpenFontIndexRW(Reader::open(path), 1, unitsPerEm, index);
    if (!font) break;
    count = TTF_FontFaces(font);
    if (std::strcmp(TTF_FontFaceFamilyName(font), face) == 0) {
      TTF_SetFontHinting(font, TTF_HINTING_LIGHT);
      return font;
    }
    TTF_CloseFont(font);
  }
  LOG(ERROR) << "No texts without the font " << face << " in " << path;
  return nullptr;
}

/// One for all sizes: each opening takes megabytes. Null without the file.
TTF_Font* fontOfSize(int pixelSize) {
  static TTF_Font* const font = open();
  static int size = unitsPerEm;
  if (font && size != pixelSize) TTF_SetFontSize(font, size = pixelSize);
  return font;
}

/// Its letters are pictures of one size. Null without the file.
TTF_Font* emojiFont() {
  static TTF_Font* const font = [] {
    TTF_Font* opened = TTF_OpenFont(NORVA_EMOJI_FONT, 0);
    LOG_IF(ERROR, !opened) << "No emoji without the font " << NORVA_EMOJI_FONT;
    return opened;
  }();
  return font;
}
constexpr float emojiAdvance = 1.2f;  // as a part of the font size

bool isEmoji(char32_t c, TTF_Font* font) {
  return c > 0xff && !TTF_GlyphIsProvided32(font, c) && emojiFont() && TTF_GlyphIsProvided32(emojiFont(), c);
}

/// Characters that only steer others, such as the colour of an emoji's skin.
bool isInvisible(char32_t c) {
  return c < 0x20 || (c >= 0x7f && c < 0xa0) || c == 0xad || c == 0x61c || c == 0x180e ||
         (c >= 0x200b && c <= 0x200f) || (c >= 0x2028 && c <= 0x202e) || (c >= 0x2060 && c <= 0x206f) ||
         (c >= 0xfe00 && c <= 0xfe0f) || c == 0xfeff || (c >= 0x1f3fb && c <= 0x1f3ff) || c >= 0xe0000;
}

/// As wide as high. To ask the font takes a third of the time of drawing one, and a new screen has a hundred.
bool isChinese(char32_t c) {
  return c >= 0x4e00 && c < 0xa000;
}

using Surface = std::unique_ptr<SDL_Surface, decltype(&SDL_FreeSurface)>;

Surface draw(TTF_Font* font, char32_t character) {
  return {TTF_RenderGlyph32_Blended(font, character, {255, 255, 255, 255}), SDL_FreeSurface};
}

uint32_t pixelAt(const SDL_Surface& surface, int x, int y) {
  return reinterpret_cast<const uint32_t*>(static_cast<const uint8_t*>(surface.pixels) + y * surface.pitch)[x];
}

/// The mean of a part of the picture; what is transparent has no say in the colour.
void average(const SDL_Surface& surface, const SDL_Rect& part, uint8_t* rgba) {
  uint32_t sum[3] = {}, alphas = 0;
  for (int y = part.y; y < part.y + part.h; ++y) {
    for (int x = part.x; x < part.x + part.w; ++x) {
      const uint32_t argb = pixelAt(surface, x, y), alpha = argb >> 24;
      for (int i = 0; i < 3; ++i) sum[i] += (argb >> (16 - 8 * i) & 0xff) * alpha;
      alphas += alpha;
    }
  }
  for (int i = 0; i < 3; ++i) rgba[i] = static_cast<uint8_t>(alphas ? sum[i] / alphas : 0);
  rgba[3] = static_cast<uint8_t>(alphas / (part.w * part.h));
}

Glyph renderEmoji(char32_t character, int pixelSize) {
  const Surface surface = draw(emojiFont(), character);
  if (!surface) return {};
  const float scale = emojiAdvance * static_cast<float>(pixelSize) / static_cast<float>(surface->w);
  const auto scaled = [scale](int length) { return std::max(1, static_cast<int>(static_cast<float>(length) * scale)); };
  Glyph glyph{scaled(surface->w), scaled(surface->h), 0, scaled(TTF_FontAscent(emojiFont())), true, {}};
  glyph.rgba.resize(size_t{4} * glyph.width * glyph.height);
  for (int y = 0; y < glyph.height; ++y) {
    const int top = y * surface->h / glyph.height, bottom = (y + 1) * surface->h / glyph.height;
    for (int x = 0; x < glyph.width; ++x) {
      const int left = x * surface->w / glyph.width, right = (x + 1) * surface->w / glyph.width;
      average(*surface, {left, top, std::max(right - left, 1), std::max(bottom - top, 1)},
              &glyph.rgba[(static_cast<size_t>(y) * glyph.width + x) * 4]);
    }
  }
  return glyph;
}
}  // namespace

float advance(char32_t character) {
  if (isChinese(character)) return 1;
  static auto* known = new std::unordered_map<char32_t, float>;
  if (character == '\t') character = ' ';
  if (isInvisible(character)) return 0;
  const auto [entry, isNew] = known->try_emplace(character, 0.f);
  if (TTF_Font* font = isNew ? fontOfSize(unitsPerEm) : nullptr) {
    int units = 0;
    TTF_GlyphMetrics32(font, character, nullptr, nullptr, nullptr, nullptr, &units);
    entry->second = isEmoji(character, font) ? emojiAdvance : static_cast<float>(units) / unitsPerEm;
  }
  return entry->second;
}

Glyph render(char32_t character, int pixelSize) {
  TTF_Font* const font = fontOfSize(pixelSize);
  if (isInvisible(character) || character == '\t' || !font) return {};
  if (isEmoji(character, font)) return renderEmoji(character, pixelSize);

  int left = 0, right = 0, bottom = 0, top = 0;
  if (TTF_GlyphMetrics32(font, character, &left, &right, &bottom, &top, nullptr) != 0) return {};
  const Surface surface = draw(font, character);
  if (!surface) return {};  // a blank has no pixels

  // The library draws a whole line's height and moves letters right that would begin left of their place.
  const int firstColumn = std::max(left, 0), firstRow = std::max(TTF_FontAscent(font) - top, 0);
  Glyph glyph{std::min(right - left, surface->w - firstColumn),
              std::min(top - bottom, surface->h - firstRow),
              left,
              top,
              false,
              {}};
  if (glyph.width <= 0 || glyph.height <= 0) return {};
  glyph.rgba.resize(size_t{4} * glyph.width * glyph.height, 255);
  for (int y = 0; y < glyph.height; ++y) {
    for (int x = 0; x < glyph.width; ++x) {
      glyph.rgba[(static_cast<size_t>(y) * glyph.width + x) * 4 + 3] =
          static_cast<uint8_t>(pixelAt(*surface, firstColumn + x, firstRow + y) >> 24);
    }
  }
  return glyph;
}

}  // namespace engine::font
