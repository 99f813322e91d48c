/*
 * Works out the box around a transformed rectangle and the inverse of a transform.
 */
#include "base/Geometry.h"

namespace engine {

Rect Transform::apply(const Rect& rect) const {
  const Point corners[] = {apply(Point{rect.x, rect.y}), apply(Point{rect.right(), rect.y}),
                           apply(Point{rect.x, rect.top()}), apply(Point{rect.right(), rect.top()})};
  // A rotation can make any corner the outermost, so all four count: a quarter turn to the left
  // takes a 2 by 1 box at the origin to x -1 to 0, y 0 to 2.
  Point low = corners[0], high = corners[0];
  for (Point p : corners) {
    low = {std::min(low.x, p.x), std::min(low.y, p.y)};
    high = {std::max(high.x, p.x), std::max(high.y, p.y)};
  }
  return {low.x, low.y, high.x - low.x, high.y - low.y};
}

Transform Transform::inverse() const {
  const float determinant = a * d - b * c;
  if (determinant == 0) return {0, 0, 0, 0, -1, -1};  // something scaled to nothing contains no point
  const float i = 1 / determinant;
  return {d * i, -b * i, -c * i, a * i, (c * ty - d * tx) * i, (b * tx - a * ty) * i};
}

}  // namespace engine
