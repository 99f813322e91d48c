#include "graphics/Picture.h"

namespace engine {

namespace {
/// A part of a side: from where to where in the box, and in the texture.
struct Slice {
  float begin, end;
  float uvBegin, uvEnd;
};

/// One or three slices along a side.
struct Slices {
  Slice slices[3];
  int count;
  const Slice* begin() const { return slices; }
  const Slice* end() const { return slices + count; }
};

/// `pixels` of the texture from `start` on fill the place between `begin` and `end`.
Slice slice(float begin, float end, float start, float pixels, float textureSide) {
  // Smoothing mixes a pixel with its neighbours. Where pixels are drawn larger, those beyond the slice would show.
  const float inset = end - begin > pixels ? (1 - pixels / (end - begin)) / 2 : 0;
  return {begin, end, (start + inset) / textureSide, (start + pixels - inset) / textureSide};
}

/// `first` and `last` pixels keep their size at both ends, or shrink together when there is no room for them.
Slices nineSlices(float side, float start, float pixels, float first, float last, float textureSide) {
  const float shrink = std::min(1.f, side / std::max(first + last, 1.f));
  const float left = first * shrink, right = side - last * shrink;
  return {
      {slice(0, left, start, first, textureSide), slice(left, right, start + first, pixels - first - last, textureSide),
       slice(right, side, start + pixels - last, last, textureSide)},
      3};
}
}  // namespace

void Picture::draw(Canvas& canvas, const Transform& world, Size size, Color color) {
  if (!frame || !drawn_ || drawn_ == frame || canvas.isReady(frame->getTexture())) drawn_ = frame;
  if (!drawn_ || size.width <= 0 || size.height <= 0) return;
  const Rect& box = drawn_->getBox();
  const Size texture = drawn_->getTexture()->size();
  Slices columns{{slice(0, size.width, box.x, box.width, texture.width)}, 1};
  Slices rows{{slice(0, size.height, box.y, box.height, texture.height)}, 1};  // from the top
  if (nineSlice) {
    const Rect thirds(box.width / 3, box.height / 3, box.width / 3, box.height / 3);
    Rect middle = capInsets ? Rect({}, box.size()).overlap(*capInsets) : thirds;
    if (middle.width <= 0 || middle.height <= 0) middle = thirds;
    columns = nineSlices(size.width, box.x, box.width, middle.x, box.width - middle.right(), texture.width);
    rows = nineSlices(size.height, box.y, box.height, middle.y, box.height - middle.top(), texture.height);
  }

  for (const Slice& row : rows) {
    for (const Slice& column : columns) {
      const auto corner = [&](float x, float y, float u, float v) {
        return Vertex{world.apply(Point{x, size.height - y}), {u, v}, color};
      };
      canvas.quad({corner(column.begin, row.end, column.uvBegin, row.uvEnd),
                   corner(column.end, row.end, column.uvEnd, row.uvEnd),
                   corner(column.end, row.begin, column.uvEnd, row.uvBegin),
                   corner(column.begin, row.begin, column.uvBegin, row.uvBegin)},
                  drawn_->getTexture(), effect);
    }
  }
}

}  // namespace engine
