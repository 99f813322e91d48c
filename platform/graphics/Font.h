#pragma once

#include <cstdint>
#include <vector>

/// The client's font, with a second one for emoji, as the font library gives them. Main thread only.
namespace engine::font {

/// How far the next letter stands away, as a part of the font size.
float advance(char32_t character);

/// A letter's pixels, four bytes each, rows from the top: white with its alpha, or, for emoji, as they are.
struct Glyph {
  int width = 0;
  int height = 0;
  int left = 0;  ///< of the first column from where the letter starts
  int top = 0;   ///< of the first row above the baseline
  bool coloured = false;
  std::vector<uint8_t> rgba;
};
Glyph render(char32_t character, int pixelSize);

}  // namespace engine::font
