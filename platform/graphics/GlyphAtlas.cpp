/*
 * Renders a letter once for each pixel size, packs it into rows on square texture pages and
 * remembers where it lies. find() answers from glyphs_ or fills the next free place on the last
 * page. The references it returns end when glyphs_ is cleared, for a new device or when the pages
 * run out.
 */
#include "graphics/GlyphAtlas.h"

#include "graphics/Font.h"

namespace engine {

namespace {
constexpr int side = 512;
constexpr size_t maxPages = 32;
constexpr int gap = 1;  // neighbours must not shine through at the edges
}  // namespace

GlyphAtlas& GlyphAtlas::getInstance() {
  static auto* instance = new GlyphAtlas;
  return *instance;
}

const GlyphAtlas::Glyph& GlyphAtlas::find(char32_t character, int pixelSize, GraphicsDevice& device) {
  if (deviceAlive_.expired()) {
    glyphs_.clear();
    pages_.clear();
    deviceAlive_ = device.aliveFlag();
  }
  const uint64_t key = uint64_t{static_cast<uint32_t>(pixelSize)} << 32 | character;
  if (const auto known = glyphs_.find(key); known != glyphs_.end()) return known->second;

  const font::Glyph pixels = font::render(character, pixelSize);
  const int width = pixels.width + gap, height = pixels.height + gap;
  // Letters without pixels or too large for a page are remembered as empty, so they aren't
  // rendered again.
  if (pixels.rgba.empty() || width > side || height > side) return glyphs_[key] = {};
  if (x_ + width > side) {
    x_ = 0;
    y_ += rowHeight_;
    rowHeight_ = 0;
  }
  // After a change of device pages_ is empty, and addPage() also resets the stale place in the
  // row.
  if (pages_.empty() || y_ + height > side) addPage();
  const RefPtr<Texture>& page = pages_.back();
  device.updateTexturePart(page->id(device), x_, y_, pixels.width, pixels.height, pixels.rgba.data());

  const Rect place(x_, y_, pixels.width, pixels.height);
  x_ += width;
  rowHeight_ = std::max(rowHeight_, height);
  // The box starts at its lower edge: top 10 and height 12 put it at -2, below the baseline.
  return glyphs_[key] = {page,
                         {place.x / side, place.y / side, place.width / side, place.height / side},
                         {static_cast<float>(pixels.left), static_cast<float>(pixels.top) - place.height, place.width,
                          place.height},
                         pixels.coloured};
}

void GlyphAtlas::addPage() {
  if (pages_.size() == maxPages) {  // start anew; letters still in use come back at once
    glyphs_.clear();
    pages_.clear();
  }
  pages_.push_back(Texture::create(Image::fromPixels(std::vector<uint8_t>(size_t{4} * side * side), side, side)));
  x_ = y_ = rowHeight_ = 0;
}

}  // namespace engine
