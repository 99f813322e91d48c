#pragma once

#include <string>
#include <vector>

#include "base/Geometry.h"

namespace engine {

class Canvas;

enum class HorizontalAlignment { left, center, right };
enum class VerticalAlignment { top, center, bottom };

/// How a text is set. All sizes in design points.
struct TextStyle {
  float fontSize = 20;
  /// 0: as wide as the text. Lines break between words and, where no blank exists, between any two characters.
  float width = 0;
  /// 0: as high as the text; else the last line that fits ends with "…" when there are more.
  float height = 0;
  HorizontalAlignment horizontal = HorizontalAlignment::left;
  VerticalAlignment vertical = VerticalAlignment::top;
  float maxLineWidth = 0;  ///< breaks lines without fixing the width
  float indent = 0;        ///< taken from the first line, which stays empty when no word fits into the rest
  float lineSpacing = 0;
  bool wrap = true;  ///< or a line that is too long ends with "…"

  friend bool operator==(const TextStyle&, const TextStyle&) = default;
};

/// A text broken into lines, with its measures. The font is part of the client, so they are equal on every machine, and
/// whole numbers.
struct TextLayout {
  struct Line {
    std::string text;
    float width = 0;
    Point origin;  ///< where its baseline begins, from the lower left corner of the box
  };
  std::vector<Line> lines;
  float fontSize = 0;
  float lineHeight = 0;
  Size textSize;     ///< of the lines alone; an empty text has none
  Size size;         ///< of the box, or of the text where the style fixes none
  bool cut = false;  ///< not all of the text shows
};

TextLayout layoutText(const std::string& text, const TextStyle& style);
/// The width of one line; equals what a label of that text measures.
float measureText(const std::string& text, float fontSize);
/// Draws the text into its box, whose lower left corner is the node's. Letters are rendered once, as sharp as the
/// window shows them, and shared by all texts.
void drawText(Canvas& canvas, const Transform& world, const TextLayout& layout, Color color);

}  // namespace engine
