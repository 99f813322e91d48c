#pragma once

#include <cstdlib>
#include <map>
#include <memory>
#include <ostream>

#include "graphics/Canvas.h"
#include "graphics/Image.h"
#include "host/View.h"

namespace engine {

/// A window that exists only in memory, to look at what is drawn without a scene.
class Screen {
 public:
  explicit Screen(int width = 1920, int height = 1080) {
    setenv("SDL_VIDEODRIVER", "offscreen", 1);
    view_ = View::open("", width, height);
  }

  template <class Draw>
  RefPtr<Image> show(Draw draw, Color background = Color::black) {
    GraphicsDevice& device = view_->device();
    device.beginTarget(0, background);
    Canvas canvas(&device);
    canvas.begin({1920, 1080});
    draw(canvas);
    canvas.end();
    statistics = canvas.statistics();
    return device.readTarget(0);
  }

  Canvas::Statistics statistics;

 private:
  std::unique_ptr<View> view_;
};

inline const std::map<char, Color> paints = {{'.', {0, 0, 0, 0}},     {'R', {255, 0, 0, 255}}, {'G', {0, 255, 0, 255}},
                                             {'B', {0, 0, 255, 255}}, {'W', Color::white},     {'K', Color::black}};

/// A picture from a letter for each pixel.
inline RefPtr<Image> paint(std::initializer_list<std::string> rows) {
  std::vector<uint8_t> pixels;
  for (const std::string& row : rows) {
    for (char letter : row) {
      const Color c = paints.at(letter);
      pixels.insert(pixels.end(), {c.r, c.g, c.b, c.a});
    }
  }
  return Image::fromPixels(std::move(pixels), static_cast<int>(rows.begin()->size()), static_cast<int>(rows.size()));
}

/// The colour at a point counted from the lower left corner.
inline Color colorAt(const Image& image, int x, int y) {
  const uint8_t* pixel = &image.pixels().at((size_t(image.height() - 1 - y) * image.width() + x) * 4);
  return {pixel[0], pixel[1], pixel[2], pixel[3]};
}

/// The letters of the colours at these points; '?' for any other colour.
inline std::string lettersAt(const Image& image, std::initializer_list<std::pair<int, int>> points) {
  std::string letters;
  for (const auto& [x, y] : points) {
    char found = '?';
    for (const auto& [letter, color] : paints) {
      const Color c = colorAt(image, x, y);
      const int difference = std::max(
          {std::abs(c.r - color.r), std::abs(c.g - color.g), std::abs(c.b - color.b), std::abs(c.a - color.a)});
      if (difference < 12) found = letter;  // smoothing leaves traces
    }
    letters += found;
  }
  return letters;
}

inline std::ostream& operator<<(std::ostream& out, Color c) {
  return out << "(" << +c.r << ", " << +c.g << ", " << +c.b << ", " << +c.a << ")";
}

}  // namespace engine
