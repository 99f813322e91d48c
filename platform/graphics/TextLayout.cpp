#include "graphics/TextLayout.h"

#include <algorithm>
#include <limits>

#include "base/Unicode.h"
#include "graphics/Canvas.h"
#include "graphics/Font.h"
#include "graphics/GlyphAtlas.h"

namespace engine {

namespace {
// As parts of the font size. Capitals and Chinese characters stand in the middle of a line.
constexpr float lineHeight = 1.2f;
constexpr float baselineBelowMiddle = 0.37f;

bool isBlank(char32_t c) {
  return c == ' ' || c == '\t' || c == 0x3000;
}

/// Written without blanks between words, as emoji are.
bool isIdeograph(char32_t c) {
  return (c >= 0x2e80 && c < 0xd7a4) || (c >= 0xf900 && c < 0xfb00) || (c >= 0xfe30 && c < 0xfff0) || c >= 0x1f000;
}

bool mayBreak(char32_t before, char32_t after) {
  static constexpr std::u32string_view neverFirst = U"!),.:;?]}%’”…、。〉》」』】〕！），．：；？］｝～";
  static constexpr std::u32string_view neverLast = U"([{‘“〈《「『【〔（［｛";
  if (isBlank(before)) return !isBlank(after);
  return (isIdeograph(before) || isIdeograph(after)) && !isBlank(after) &&
         neverFirst.find(after) == std::u32string_view::npos && neverLast.find(before) == std::u32string_view::npos;
}

float widthOf(std::u32string_view text, float fontSize) {
  float width = 0;
  for (char32_t c : text) width += font::advance(c);
  return width * fontSize;
}

/// Whole points, so that a caller who cuts a width to an integer still has room for the text.
float roundUp(float length) {
  return std::ceil(length - 0.01f);
}

/// The number of characters that fit on a line, at least one unless it is indented.
size_t fitLine(std::u32string_view text, float fontSize, float limit, float indent) {
  size_t lastBreak = 0;
  float width = indent;
  for (size_t i = 0; i < text.size(); ++i) {
    if (i > 0 && mayBreak(text[i - 1], text[i])) lastBreak = i;
    width += font::advance(text[i]) * fontSize;
    if (width > limit + 0.01f && !isBlank(text[i]))
      return lastBreak > 0 || indent > 0 ? lastBreak : std::max<size_t>(i, 1);
  }
  return text.size();
}

void addLines(std::u32string_view paragraph, float limit, float indent, TextLayout& layout) {
  do {
    const size_t count = fitLine(paragraph, layout.fontSize, limit, layout.lines.empty() ? indent : 0);
    std::u32string_view line = paragraph.substr(0, count);
    paragraph.remove_prefix(count);
    while (!paragraph.empty() && !line.empty() && isBlank(line.back())) line.remove_suffix(1);
    layout.lines.push_back({utf32ToUtf8(line), roundUp(widthOf(line, layout.fontSize)), {}});
  } while (!paragraph.empty());
}

constexpr float unlimited = std::numeric_limits<float>::max();

float limitOf(const TextStyle& style) {
  const float limit = style.width > 0 ? style.width : unlimited;
  return style.maxLineWidth > 0 ? std::min(limit, style.maxLineWidth) : limit;
}

/// Ends the line with "…", in place of as many characters as that needs.
void shorten(TextLayout::Line& line, float fontSize, float limit) {
  static constexpr char32_t ellipsis = U'…';
  std::u32string text = utf8ToUtf32(line.text);
  float width = widthOf(text, fontSize) + font::advance(ellipsis) * fontSize;
  while (text.size() > 1 && (width > limit + 0.01f || isBlank(text.back()))) {
    width -= font::advance(text.back()) * fontSize;
    text.pop_back();
  }
  text += ellipsis;
  line = {utf32ToUtf8(text), roundUp(width), {}};
}

/// Leaves the lines that the style has room for, and at least one.
void cutToFit(TextLayout& layout, const TextStyle& style) {
  const float limit = limitOf(style);
  if (!style.wrap) {
    for (auto& line : layout.lines) {
      if (line.width <= roundUp(limit)) continue;
      shorten(line, style.fontSize, limit);
      layout.cut = true;
    }
  }
  if (style.height <= 0) return;
  // Above and below its letters a line has some air, which the first and last may do without.
  const float air = style.fontSize * (lineHeight - 1);
  const float fitting = (style.height + air + style.lineSpacing) / (layout.lineHeight + style.lineSpacing);
  const auto count = static_cast<size_t>(std::max(fitting, 1.f));
  if (layout.lines.size() <= count) return;
  layout.lines.resize(count);
  shorten(layout.lines.back(), style.fontSize, limit);
  layout.cut = true;
}
}  // namespace

TextLayout layoutText(const std::string& text, const TextStyle& style) {
  TextLayout layout;
  layout.fontSize = style.fontSize;
  layout.lineHeight = roundUp(style.fontSize * lineHeight);
  if (!text.empty()) {
    std::u32string characters = utf8ToUtf32(text);
    if (!style.wrap) std::ranges::replace(characters, U'\n', U' ');
    std::u32string_view rest = characters;
    const float limit = style.wrap ? limitOf(style) : unlimited;
    for (size_t end; (end = rest.find('\n')) != std::u32string_view::npos; rest.remove_prefix(end + 1)) {
      addLines(rest.substr(0, end), limit, style.indent, layout);
    }
    addLines(rest, limit, style.indent, layout);
    cutToFit(layout, style);
    const auto count = static_cast<float>(layout.lines.size());
    for (const auto& line : layout.lines) layout.textSize.width = std::max(layout.textSize.width, line.width);
    layout.textSize.height = count * layout.lineHeight + (count - 1) * style.lineSpacing;
  }
  layout.size = {style.width > 0 ? style.width : layout.textSize.width,
                 style.height > 0 ? style.height : layout.textSize.height};

  const float freeHeight = layout.size.height - layout.textSize.height;
  // The air of a text that just fits leaves its box equally above and below.
  float top = layout.size.height - freeHeight * (freeHeight < 0 ? 0.5f : static_cast<float>(style.vertical) / 2);
  for (auto& line : layout.lines) {
    const float freeWidth = std::max(0.f, layout.size.width - line.width);
    line.origin = {freeWidth * static_cast<float>(style.horizontal) / 2,
                   top - layout.lineHeight / 2 - style.fontSize * baselineBelowMiddle};
    top -= layout.lineHeight + style.lineSpacing;
  }
  return layout;
}

float measureText(const std::string& text, float fontSize) {
  return layoutText(text, {.fontSize = fontSize, .wrap = false}).textSize.width;
}

namespace {
/// How much larger than by itself a node shows, in steps: letters are rendered anew for each, and a growing node passes
/// through few.
float scaleStep(const Transform& world) {
  const float scale = std::sqrt(std::abs(world.a * world.d - world.b * world.c));
  return scale > 0 ? std::exp2(std::round(std::log2(scale) * 2) / 2) : 1;
}

void drawLine(Canvas& canvas, const Transform& world, const TextLayout::Line& line, float fontSize, Color color) {
  GraphicsDevice& device = *canvas.device();
  const float windowScale = canvas.pixelsPerPoint(), scale = windowScale * scaleStep(world);
  const int pixelSize = std::clamp(static_cast<int>(std::lround(fontSize * scale)), 1, 400);
  const bool unscaled = world.a == 1 && world.b == 0 && world.c == 0 && world.d == 1;
  // Letters that begin on a whole pixel are sharp. Rounded apart, they keep their gaps when the text moves.
  const auto place = [&](float inNode, float offset) {
    return unscaled ? (std::round(inNode * windowScale) + std::round(offset * windowScale)) / windowScale - offset
                    : inNode;
  };
  float x = line.origin.x;
  const float y = place(line.origin.y, world.ty);
  for (char32_t character : utf8ToUtf32(line.text)) {
    const GlyphAtlas::Glyph& glyph = GlyphAtlas::getInstance().find(character, pixelSize, device);
    if (glyph.page) {
      const Rect box(place(x, world.tx) + glyph.box.x / scale, y + glyph.box.y / scale, glyph.box.width / scale,
                     glyph.box.height / scale);
      canvas.quad(world, box, glyph.page.get(), glyph.uv, glyph.coloured ? Color{255, 255, 255, color.a} : color);
    }
    x += font::advance(character) * fontSize;
  }
}
}  // namespace

void drawText(Canvas& canvas, const Transform& world, const TextLayout& layout, Color color) {
  const Rect box = world.apply(Rect({}, layout.size));
  if (layout.lines.empty() || color.a == 0 || canvas.isHidden(box)) return;
  if (!canvas.device()) {
    canvas.quad(world, Rect({}, layout.size), nullptr, {}, color);
    return;
  }
  for (const auto& line : layout.lines) {
    const float size = layout.fontSize;
    const Rect letters(line.origin.x - size, line.origin.y - size, line.width + 2 * size, 3 * size);
    if (!canvas.isHidden(world.apply(letters))) drawLine(canvas, world, line, size, color);
  }
}

}  // namespace engine
