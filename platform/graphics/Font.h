#pragma once

#include <cstdint>
#include <vector>

/// The client's one font, as the font library gives it. Main thread only.
namespace engine::font {

/// How far the next letter stands away, as a part of the font size.
float advance(char32_t character);

/// A letter's pixels: white with its alpha, four bytes each, rows from the top.
struct Glyph {
  int width = 0;
  int height = 0;
  int left = 0;  ///< of the first column from where the letter starts
  int top = 0;   ///< of the first row above the baseline
  std::vector<uint8_t> rgba;
};
Glyph render(char32_t character, int pixelSize);

}  // namespace engine::font
