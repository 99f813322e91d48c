#include <SDL_ttf.h>
#include <glog/logging.h>

#include <algorithm>
#include <cstring>
#include <memory>
#include <unordered_map>

#include "graphics/Font.h"

namespace engine::font {

namespace {
constexpr const char* path = "/usr/share/fonts/opentype/noto/NotoSansCJK-Regular.ttc";
constexpr const char* face = "Noto Sans CJK SC";
constexpr int unitsPerEm = 1000;  // at this size the library's whole pixels are the font's own units

/// The file holds a face for each region; they differ in how they draw the same characters.
TTF_Font* open() {
  if (!TTF_WasInit()) TTF_Init();
  for (long index = 0, count = 1; index < count; ++index) {
    TTF_Font* font = TTF_OpenFontIndex(path, unitsPerEm, index);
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

/// Characters that only steer others.
bool isInvisible(char32_t c) {
  return c < 0x20 || (c >= 0x7f && c < 0xa0) || (c >= 0x200b && c <= 0x200f) || (c >= 0x2028 && c <= 0x202e) ||
         (c >= 0xfe00 && c <= 0xfe0f) || c == 0xfeff;
}
}  // namespace

float advance(char32_t character) {
  static auto* known = new std::unordered_map<char32_t, float>;
  if (character == '\t') character = ' ';
  if (isInvisible(character)) return 0;
  const auto [entry, isNew] = known->try_emplace(character, 0.f);
  if (TTF_Font* font = isNew ? fontOfSize(unitsPerEm) : nullptr) {
    int units = 0;
    TTF_GlyphMetrics32(font, character, nullptr, nullptr, nullptr, nullptr, &units);
    entry->second = static_cast<float>(units) / unitsPerEm;
  }
  return entry->second;
}

Glyph render(char32_t character, int pixelSize) {
  TTF_Font* const font = fontOfSize(pixelSize);
  if (isInvisible(character) || character == '\t' || !font) return {};

  int left = 0, right = 0, bottom = 0, top = 0;
  if (TTF_GlyphMetrics32(font, character, &left, &right, &bottom, &top, nullptr) != 0) return {};
  const std::unique_ptr<SDL_Surface, decltype(&SDL_FreeSurface)> surface(
      TTF_RenderGlyph32_Blended(font, character, {255, 255, 255, 255}), SDL_FreeSurface);
  if (!surface) return {};  // a blank has no pixels

  // The library draws a whole line's height and moves letters right that would begin left of their place.
  const int firstColumn = std::max(left, 0), firstRow = std::max(TTF_FontAscent(font) - top, 0);
  Glyph glyph{
      std::min(right - left, surface->w - firstColumn), std::min(top - bottom, surface->h - firstRow), left, top, {}};
  if (glyph.width <= 0 || glyph.height <= 0) return {};
  glyph.rgba.resize(size_t{4} * glyph.width * glyph.height, 255);
  for (int y = 0; y < glyph.height; ++y) {
    const auto* row = reinterpret_cast<const uint32_t*>(static_cast<const uint8_t*>(surface->pixels) +
                                                        (firstRow + y) * surface->pitch);
    for (int x = 0; x < glyph.width; ++x) {
      glyph.rgba[(static_cast<size_t>(y) * glyph.width + x) * 4 + 3] = static_cast<uint8_t>(row[firstColumn + x] >> 24);
    }
  }
  return glyph;
}

}  // namespace engine::font
