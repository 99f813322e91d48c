#include "graphics/Picture.h"

namespace engine {

namespace {
/// Where slices begin and end along one axis, in the box and in the texture.
struct Stops {
  float box[4];
  float uv[4];
};

/// `first` and `last` are the pixels that keep their size at both ends.
Stops slice(float boxLength, float start, float length, float first, float last, float textureLength, bool flip) {
  const float shrink = first + last > boxLength ? boxLength / (first + last) : 1;
  Stops stops{{0, first * shrink, boxLength - last * shrink, boxLength},
              {start / textureLength, (start + first) / textureLength, (start + length - last) / textureLength,
               (start + length) / textureLength}};
  if (flip) {
    std::reverse(std::begin(stops.uv), std::end(stops.uv));
    const float oldFirst = stops.box[1];
    stops.box[1] = boxLength - stops.box[2];
    stops.box[2] = boxLength - oldFirst;
  }
  return stops;
}
}  // namespace

void Picture::draw(Canvas& canvas, const Transform& world, Size size, Color color) const {
  if (!frame || size.width <= 0 || size.height <= 0) return;
  const Rect& box = frame->getBox();
  const Size whole = frame->getTexture()->size();
  if (!nineSlice) {
    Rect uv(box.x / whole.width, box.y / whole.height, box.width / whole.width, box.height / whole.height);
    if (flipX) uv = {uv.right(), uv.y, -uv.width, uv.height};
    if (flipY) uv = {uv.x, uv.top(), uv.width, -uv.height};
    canvas.quad(world, Rect({}, size), frame->getTexture(), uv, color, effect);
    return;
  }

  const Rect all({}, box.size());
  const Rect thirds(box.width / 3, box.height / 3, box.width / 3, box.height / 3);
  Rect middle = capInsets ? all.overlap(*capInsets) : thirds;
  if (middle.width <= 0 || middle.height <= 0) middle = thirds;
  const Stops x = slice(size.width, box.x, box.width, middle.x, box.width - middle.right(), whole.width, flipX);
  const Stops y = slice(size.height, box.y, box.height, middle.y, box.height - middle.top(), whole.height, flipY);

  // Slices share their corners, so no gap can open between them.
  Vertex grid[4][4];
  for (int row = 0; row < 4; ++row) {
    for (int column = 0; column < 4; ++column) {
      grid[row][column] = {
          world.apply(Point{x.box[column], size.height - y.box[row]}), {x.uv[column], y.uv[row]}, color};
    }
  }
  for (int row = 0; row < 3; ++row) {
    for (int column = 0; column < 3; ++column) {
      if (x.box[column] == x.box[column + 1] || y.box[row] == y.box[row + 1]) continue;
      canvas.quad({grid[row + 1][column], grid[row + 1][column + 1], grid[row][column + 1], grid[row][column]},
                  frame->getTexture(), effect);
    }
  }
}

}  // namespace engine
