#include "graphics/TextLayout.h"

#include <gmock/gmock.h>

#include "engine/Screen.h"

namespace engine {
namespace {

using testing::ElementsAre;

std::vector<std::string> lines(const std::string& text, const TextStyle& style) {
  std::vector<std::string> lines;
  for (const auto& line : layoutText(text, style).lines) lines.push_back(line.text);
  return lines;
}

TEST(TextLayout, breaksBetweenWordsAndBetweenCharactersWithoutBlanks) {
  // At this size a Chinese character is 20 points wide.
  EXPECT_THAT(lines("one two three", {.width = 90}), ElementsAre("one two", "three"));
  EXPECT_THAT(lines("一二三四五六", {.width = 60}), ElementsAre("一二三", "四五六"));
  // A comma may not begin a line, so the third character moves down with it although it would fit
  // above.
  EXPECT_THAT(lines("一二三，四", {.width = 60}), ElementsAre("一二", "三，四"));
  // A word too long for a line is broken inside, and the empty line between the two breaks is
  // kept.
  EXPECT_THAT(lines("aaaaaaaaaaaaaa\n\nb", {.maxLineWidth = 100}), ElementsAre("aaaaaaaa", "aaaaaa", "", "b"));
  // Even a box narrower than a character gets one on each line, so the breaking always moves on.
  EXPECT_THAT(lines("一二", {.width = 1}), ElementsAre("一", "二"));
}

TEST(TextLayout, whatDoesNotFitEndsWithAnEllipsis) {
  // Lines are 24 points high, and a text may come as close to its box's edges as its letters let it.
  EXPECT_THAT(lines("一二三四五六七八九", {.width = 60, .height = 48}), ElementsAre("一二三", "四五…"));
  // Three lines take 72 points, yet 68 are enough, because the room above and below the letters
  // may be lost.
  EXPECT_THAT(lines("一二三四五六七八九", {.width = 60, .height = 68}), ElementsAre("一二三", "四五六", "七八九"));
  // A box too low for any line still gets one.
  EXPECT_THAT(lines("one two three", {.width = 90, .height = 5}), ElementsAre("one tw…"));
  // The first line itself fits. The ellipsis stands for the line that was left out.
  EXPECT_THAT(lines("一\n二", {.height = 24}), ElementsAre("一…"));
  EXPECT_THAT(lines("one two three", {.width = 90, .wrap = false}), ElementsAre("one tw…"));
  // Exactly 4 * 20 = 80, and a text that just fits isn't cut.
  EXPECT_THAT(lines("一二三四", {.maxLineWidth = 80, .wrap = false}), ElementsAre("一二三四"));
  EXPECT_THAT(lines("one\ntwo\nthree", {.maxLineWidth = 90, .wrap = false}), ElementsAre("one tw…"));

  const auto cut = layoutText("一二三四", {.maxLineWidth = 70, .wrap = false});
  EXPECT_TRUE(cut.cut);
  // The size is what the shortened line takes, three characters' width, and not the 70 it was
  // allowed.
  EXPECT_EQ(cut.size.width, 60);
  EXPECT_FALSE(layoutText("一二三四", {.width = 80, .height = 20}).cut);
}

TEST(TextLayout, measuresAtOnceAndInWholePoints) {
  const auto free = layoutText("Norva 云游戏", {.fontSize = 36});
  EXPECT_EQ(free.size.width, measureText("Norva 云游戏", 36));
  EXPECT_EQ(free.size.width, std::floor(free.size.width));
  EXPECT_EQ(free.size.height, 44);
  // A text given its own measured width must not wrap. A width rounded down would break this.
  EXPECT_THAT(lines("Norva 云游戏", {.fontSize = 36, .width = free.size.width}), ElementsAre("Norva 云游戏"));

  const auto spaced = layoutText("一\n二二", {.fontSize = 20, .lineSpacing = 6});
  // Spacing goes between lines and not after the last: 24 + 6 + 24 = 54.
  EXPECT_EQ(spaced.size, (Size{40, 2 * 24 + 6}));
  EXPECT_EQ(layoutText("", {}).size, Size());
}

/// The box around all that isn't black.
Rect inkOf(const Image& image) {
  // The edges start at the opposite sides, so the first lit pixel sets all four. Right and top lie
  // one past the last lit pixel, which makes the differences whole widths and heights.
  int left = image.width(), right = 0, bottom = image.height(), top = 0;
  for (int y = 0; y < image.height(); ++y) {
    for (int x = 0; x < image.width(); ++x) {
      // Looks at red alone, so what is measured has to be drawn with enough red in it.
      if (colorAt(image, x, y).r < 60) continue;
      left = std::min(left, x), right = std::max(right, x + 1);
      bottom = std::min(bottom, y), top = std::max(top, y + 1);
    }
  }
  return {float(left), float(bottom), float(right - left), float(top - bottom)};
}

RefPtr<Image> show(Screen& screen, const std::string& text, const TextStyle& style, Point place) {
  return screen.show([&](Canvas& canvas) {
    drawText(canvas, {1, 0, 0, 1, place.x, place.y}, layoutText(text, style), Color::white);
  });
}

TEST(TextLayout, standsInTheMiddleOfItsBox) {
  Screen screen;
  const TextStyle style{.fontSize = 40,
                        .width = 300,
                        .height = 80,
                        .horizontal = HorizontalAlignment::center,
                        .vertical = VerticalAlignment::center};
  for (const std::string text : {"HH", "国国"}) {
    // The box begins at 100, 200 and measures 300 by 80, so its middle is 100 + 150 = 250 and 200
    // + 40 = 240.
    const Point middle = inkOf(*show(screen, text, style, {100, 200})).center();
    EXPECT_NEAR(middle.x, 250, 2) << text;
    EXPECT_NEAR(middle.y, 240, 2) << text;
  }
}

TEST(TextLayout, emojiHaveTheirOwnColoursAndTheTextsAlpha) {
  Screen screen;
  const auto colourOf = [&](const std::string& text, Color color) {
    const auto image = screen.show([&](Canvas& canvas) {
      drawText(canvas, {1, 0, 0, 1, 100, 200}, layoutText(text, {.fontSize = 40}), color);
    });
    const Rect ink = inkOf(*image);
    EXPECT_NEAR(ink.width, 46, 4) << text;
    EXPECT_NEAR(ink.center().y, 224, 4) << text;
    return colorAt(*image, 124, 224);
  };
  for (const std::string heart : {"💛", "💛\xEF\xB8\x8F"}) {
    // The text's colour is pure blue. A tinted heart would lose its red, so a high red value shows
    // that the emoji kept its own colours.
    const Color yellow = colourOf(heart, {0, 0, 255, 255});
    EXPECT_GT(yellow.r, 200);
    EXPECT_LT(yellow.b, 120);
  }
  // Over black, half the alpha leaves about half of the red: 255 * 128 / 255 = 128.
  EXPECT_NEAR(colourOf("💛", {0, 0, 255, 128}).r, 128, 10);
  EXPECT_EQ(measureText("👍🏽", 40), measureText("👍", 40)) << "a skin's colour has no room of its own";
  EXPECT_EQ(measureText("\u2068a\u2069\u2060", 40), measureText("a", 40)) << "phones put such marks around names";
}

TEST(TextLayout, isEquallySharpWhereverItBegins) {
  Screen screen(1280, 720);
  const auto first = show(screen, "Hill 田", {.fontSize = 30}, {90, 90});
  // 0.4 of a point off must give the very same pixels, so the letters have to land on whole
  // pixels.
  const auto second = show(screen, "Hill 田", {.fontSize = 30}, {90.4f, 90.4f});
  EXPECT_EQ(first->pixels(), second->pixels());
  EXPECT_EQ(screen.statistics.batches, 1);
}

TEST(TextLayout, keepsTheGapsBetweenItsLettersWhileItRuns) {
  Screen screen(1280, 720);
  const auto lookAt = [&](float x) {
    const auto image = show(screen, "Williams 2024", {.fontSize = 30}, {x, 90});
    const Rect ink = inkOf(*image);
    std::vector<int> row;  // half way up
    // Read from the ink's own left edge, so a shift of the whole text drops out and just a changed
    // gap or letter makes two rows differ.
    for (int i = 0; i < int(ink.width); ++i) row.push_back(colorAt(*image, int(ink.x) + i, int(ink.center().y)).r);
    return row;
  };
  for (float x = 90; x < 93; x += 0.25f) EXPECT_EQ(lookAt(x), lookAt(90)) << x;
}

}  // namespace
}  // namespace engine
