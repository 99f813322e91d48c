/*
 * Turns quads into vertices and gathers them until a change of texture, effect or scissor, a
 * stencil step, a full buffer or the end of the frame sends them off as a batch. A quad that can't
 * show is dropped; the rest are fitted to the last clip, upright boxes by moving their corners and
 * others by the scissor, and split where they fade. State changes flush first, so that vertices
 * are drawn under the state they came with. Drawing belongs between begin() and end(), with clips
 * and stencils closed in reverse order.
 */
#include "graphics/Canvas.h"

#include "graphics/PictureLoading.h"

namespace engine {

namespace {
constexpr int maxStencilLevels = 8;  // bits of a stencil buffer

Rect boxAround(const Vertex (&corners)[4]) {
  const auto [left, right] =
      std::minmax({corners[0].position.x, corners[1].position.x, corners[2].position.x, corners[3].position.x});
  const auto [bottom, top] =
      std::minmax({corners[0].position.y, corners[1].position.y, corners[2].position.y, corners[3].position.y});
  return {left, bottom, right - left, top - bottom};
}

bool contains(const Rect& outer, const Rect& inner) {
  return inner.x >= outer.x && inner.y >= outer.y && inner.right() <= outer.right() && inner.top() <= outer.top();
}

/// Whether the corners stand as those of an upright box, so that cutting it gives a box again.
bool isUpright(const Vertex (&c)[4]) {
  // Colours must agree because cut() moves only position and uv. A box turned by a quarter counts
  // as not upright.
  return c[0].position.y == c[1].position.y && c[2].position.y == c[3].position.y &&
         c[0].position.x == c[3].position.x && c[1].position.x == c[2].position.x && c[0].color == c[1].color &&
         c[0].color == c[2].color && c[0].color == c[3].color;
}

/// Moves the corners of an upright box inside the limits and their place in the texture with them.
void cut(Vertex (&corners)[4], const Rect& limits) {
  // Copies, because the loop overwrites the corners it measures against. With x from 0 to 10, uv.x
  // from 0 to 1 and a left limit of 4, the left corners move to 4 and take uv.x 0.4.
  const Vertex from = corners[0], to = corners[2];
  const Point size = to.position - from.position;
  for (Vertex& corner : corners) {
    corner.position.x = std::clamp(corner.position.x, limits.x, limits.right());
    corner.position.y = std::clamp(corner.position.y, limits.y, limits.top());
    corner.uv.x = from.uv.x + (to.uv.x - from.uv.x) * (corner.position.x - from.position.x) / size.x;
    corner.uv.y = from.uv.y + (to.uv.y - from.uv.y) * (corner.position.y - from.position.y) / size.y;
  }
}

Vertex between(const Vertex& a, const Vertex& b, float share) {
  const auto mix = [share](uint8_t x, uint8_t y) { return static_cast<uint8_t>(std::lround(std::lerp(x, y, share))); };
  return {a.position + (b.position - a.position) * share,
          a.uv + (b.uv - a.uv) * share,
          {mix(a.color.r, b.color.r), mix(a.color.g, b.color.g), mix(a.color.b, b.color.b), mix(a.color.a, b.color.a)}};
}

/// What lies above the height, or below it, of a shape without dents.
std::vector<Vertex> sideOf(const std::vector<Vertex>& shape, float height, bool above) {
  const auto isIn = [&](const Vertex& corner) {
    return above ? corner.position.y >= height : corner.position.y <= height;
  };
  std::vector<Vertex> side;
  for (size_t i = 0; i < shape.size(); ++i) {
    const Vertex &from = shape[i], &to = shape[(i + 1) % shape.size()];
    if (isIn(from)) side.push_back(from);
    // The ends of an edge that crosses the height differ in y, so this never divides by zero. A
    // shape without dents is crossed twice at most and gains one corner at most.
    if (isIn(from) != isIn(to))
      side.push_back(between(from, to, (height - from.position.y) / (to.position.y - from.position.y)));
  }
  return side;
}
}  // namespace

void Canvas::begin(Size designSize) {
  counting_ = {};
  clips_ = {};
  pushClip(Rect({}, designSize));
  stencilLevel_ = 0;
  scissor_.reset();
  // Told directly, since setScissor() would skip the call now that scissor_ is empty.
  if (device_) device_->setScissor(nullptr);
}

void Canvas::end() {
  flush();
  texture_ = nullptr;
  statistics_ = counting_;
}

void Canvas::quad(const Transform& world, const Rect& box, Texture* texture, const Rect& uv, Color color,
                  Effect effect) {
  const Vertex corners[4] = {
      {world.apply(box.origin()), {uv.x, uv.top()}, color},
      {world.apply(Point{box.right(), box.y}), {uv.right(), uv.top()}, color},
      {world.apply(Point{box.right(), box.top()}), {uv.right(), uv.y}, color},
      {world.apply(Point{box.x, box.top()}), {uv.x, uv.y}, color},
  };
  quad(corners, texture, effect);
}

void Canvas::quad(const Vertex (&corners)[4], Texture* texture, Effect effect) {
  const bool invisible =
      corners[0].color.a == 0 && corners[1].color.a == 0 && corners[2].color.a == 0 && corners[3].color.a == 0;
  const Rect box = boxAround(corners);
  // isHidden() is also true when there is no clip, which guards the clips_.back() below.
  if (invisible || isHidden(box)) return;
  if (!isReady(texture)) return;

  const Clip& limits = clips_.back();
  const Rect& clip = limits.box;
  const bool whole = contains(clip, box), upright = whole || isUpright(corners);
  // Comes before the vertices go in, as it may send off those of the previous state.
  setState(texture, effect, upright ? nullptr : &clip);
  ++counting_.quads;
  // Leaves room for the most addFading() can add: three parts of up to six corners, each drawn as
  // two quads, make 3 * 2 * 4 = 24 vertices.
  if (vertices_.size() > GraphicsDevice::maxVertices - 24) flush();
  Vertex placed[4];
  std::copy(std::begin(corners), std::end(corners), placed);
  // Cutting here instead of by the device keeps lists of clipped boxes in one batch.
  if (upright && !whole) cut(placed, clip);
  const Rect shown = clip.overlap(box);
  if (shown.y < limits.lowest || shown.top() > limits.highest) return addFading(placed, shown, limits);
  vertices_.insert(vertices_.end(), std::begin(placed), std::end(placed));
}

bool Canvas::isReady(Texture* texture) {
  if (!device_ || texture_ == texture) return true;
  flush();  // first: the time of its upload counts
  return pictureLoading::isDue(texture, *device_);
}

float Canvas::Clip::opacityAt(float y) const {
  // A strip without height gives 1 instead of a division by zero. With the box from 0 to 100,
  // `lowest` 20 and `highest` 90, y 5 gives 0.25 and y 95 gives 0.5.
  const float below = lowest > faded.y ? (y - faded.y) / (lowest - faded.y) : 1;
  const float above = highest < faded.top() ? (faded.top() - y) / (faded.top() - highest) : 1;
  return std::clamp(std::min(below, above), 0.f, 1.f);
}

/// In parts, in each of which the opacity changes evenly.
void Canvas::addFading(const Vertex (&corners)[4], const Rect& box, const Clip& clip) {
  // A box from 0 to 100 with limits 20 and 90 is split at both; limits beyond the box are clamped
  // and leave empty parts, skipped below.
  const float ends[] = {box.y, std::clamp(clip.lowest, box.y, box.top()), std::clamp(clip.highest, box.y, box.top()),
                        box.top()};
  for (int i = 0; i < 3; ++i) {
    if (ends[i] >= ends[i + 1]) continue;
    std::vector<Vertex> part =
        sideOf(sideOf({std::begin(corners), std::end(corners)}, ends[i], true), ends[i + 1], false);
    for (Vertex& corner : part)
      corner.color.a = static_cast<uint8_t>(std::lround(corner.color.a * clip.opacityAt(corner.position.y)));
    // Quads fan out from the first corner: six corners give 0 1 2 3 and 0 3 4 5. With an odd count
    // the last corner is repeated, so the last quad shrinks to a triangle.
    for (size_t next = 2; next < part.size(); next += 2)
      vertices_.insert(vertices_.end(),
                       {part[0], part[next - 1], part[next], part[std::min(next + 1, part.size() - 1)]});
  }
}

void Canvas::setState(Texture* texture, Effect effect, const Rect* scissor) {
  if (texture_ != texture || effect_ != effect) {
    flush();
    texture_ = texture;
    effect_ = effect;
  }
  setScissor(scissor);
}

void Canvas::setScissor(const Rect* scissor) {
  if (scissor ? scissor_ == *scissor : !scissor_) return;
  flush();
  scissor_ = scissor ? std::optional(*scissor) : std::nullopt;
  if (device_) device_->setScissor(scissor);
}

void Canvas::flush() {
  if (vertices_.empty()) return;
  ++counting_.batches;
  if (device_) device_->drawQuads(texture_ ? texture_->id(*device_) : 0, effect_, vertices_);
  vertices_.clear();
}

void Canvas::pushClip(const Rect& worldBox) {
  if (clips_.empty()) return clips_.push_back({worldBox, worldBox, worldBox.y, worldBox.top()});
  // The copy keeps the outer clip's fading, so what lies in a nested clip fades at the outer
  // edges, not at its own.
  Clip inner = clips_.back();
  inner.box = inner.box.overlap(worldBox);
  clips_.push_back(inner);
}

void Canvas::fadeEdges(float below, float above) {
  const Rect box = clips_.back().box;
  clips_.back() = {box, box, box.y + below, box.top() - above};
}

void Canvas::popClip() {
  clips_.pop_back();
}

bool Canvas::isHidden(const Rect& worldBox) const {
  return clips_.empty() || !clips_.back().box.intersects(worldBox);
}

void Canvas::beginStencil(float alphaThreshold) {
  flush();
  setScissor(nullptr);  // the level is wiped as far as the scissor reaches
  // The same box again, so that fadeEdges() changes a clip that useStencil() pops and the
  // surrounding one keeps its fading.
  pushClip(clips_.back().box);
  fadeEdges(0, 0);  // a shape that faded would end where it is half gone
  // Counts on past the last level the device is given, so that each endStencil() still undoes its
  // own beginStencil().
  if (++stencilLevel_ > maxStencilLevels || !device_) return;
  device_->stencil(GraphicsDevice::StencilStep::drawShape, stencilLevel_, alphaThreshold);
}

void Canvas::useStencil(bool inverted) {
  flush();
  popClip();
  if (stencilLevel_ > maxStencilLevels || !device_) return;
  using enum GraphicsDevice::StencilStep;
  device_->stencil(inverted ? drawOutside : drawInside, stencilLevel_, 0);
}

void Canvas::endStencil() {
  flush();
  // Tests the old level but passes on the lowered one: from 9 nothing is sent, from 8 the device
  // goes back to 7.
  if (stencilLevel_-- > maxStencilLevels || !device_) return;
  device_->stencil(GraphicsDevice::StencilStep::restore, stencilLevel_, 0);
}

}  // namespace engine
