#pragma once

#include <unordered_map>
#include <vector>

#include "graphics/Texture.h"

namespace engine {

/// All letters that texts have shown, rendered once for each size and gathered on a few textures, so that texts are
/// drawn in few batches and may change at no cost.
class GlyphAtlas {
 public:
  static GlyphAtlas& getInstance();

  struct Glyph {
    RefPtr<Texture> page;  ///< null for a blank
    Rect uv;
    Rect box;               ///< in pixels from where the letter starts on the baseline, y up
    bool coloured = false;  ///< has colours of its own
  };
  const Glyph& find(char32_t character, int pixelSize, GraphicsDevice& device);

 private:
  void addPage();

  std::unordered_map<uint64_t, Glyph> glyphs_;
  std::vector<RefPtr<Texture>> pages_;
  std::weak_ptr<const bool> deviceAlive_;
  int x_ = 0;  // where the next letter goes on the last page
  int y_ = 0;
  int rowHeight_ = 0;
};

}  // namespace engine
