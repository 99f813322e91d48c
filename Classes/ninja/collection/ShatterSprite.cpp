/*
 * Draws a texture as a list of quads that move by formula. init makes one quad of the whole
 * picture, which stands still; shatter replaces it with 70 uneven pieces and starts update, which
 * advances the clock and drops finished pieces. draw works out place, turn and opacity from
 * elapsed_ and the shard's fixed values, so nothing in a shard changes while it falls.
 */
#include "ninja/collection/ShatterSprite.h"

#include <cmath>
#include <random>

namespace {
constexpr int columns = 7, rows = 10;
constexpr float fallSeconds = 0.9f, gravity = 1700;
}  // namespace

bool ShatterSprite::init() {
  setContentSize(texture_->size());
  shards_ = {{{Point{0, 0},
               {texture_->size().width, 0},
               {texture_->size().width, texture_->size().height},
               {0, texture_->size().height}}}};
  return Node::init();
}

void ShatterSprite::shatter(float crackSeconds) {
  std::minstd_rand dice(std::random_device{}());
  const auto around = [&](float reach) { return std::uniform_real_distribution(-reach, reach)(dice); };
  const Size size = getContentSize();

  // Neighbours share their corners, so that no gap shows before a shard falls.
  Point knots[rows + 1][columns + 1];
  // Inner knots move by at most 0.35 of a cell, so neighbours in a row or column keep at least 0.3
  // between them and cannot change places. On the rim the remainder is 0 and that coordinate stays
  // put, which keeps the outline straight.
  for (int y = 0; y <= rows; ++y)
    for (int x = 0; x <= columns; ++x)
      knots[y][x] = {(x + (x % columns ? around(0.35f) : 0)) * size.width / columns,
                     (y + (y % rows ? around(0.35f) : 0)) * size.height / rows};

  shards_.clear();
  for (int y = 0; y < rows; ++y)
    for (int x = 0; x < columns; ++x) {
      // The distance from the lower left corner as a share of the diagonal. With crackSeconds 1, a
      // shard at 0.5 starts to fall between 0.4 and 0.6 s.
      const float way = std::hypot(knots[y][x].x, knots[y][x].y) / std::hypot(size.width, size.height);
      shards_.push_back({{knots[y][x], knots[y][x + 1], knots[y + 1][x + 1], knots[y + 1][x]},
                         std::clamp(way + around(0.1f), 0.f, 1.f) * crackSeconds,
                         {(x - columns / 2) * 40 + around(50), 140 + around(90)},
                         around(6)});
    }
  elapsed_ = 0;
  scheduleUpdate();
}

void ShatterSprite::update(float seconds) {
  elapsed_ += seconds;
  std::erase_if(shards_, [this](const Shard& shard) { return elapsed_ >= shard.delay + fallSeconds; });
  if (isGone()) unscheduleUpdate();
}

void ShatterSprite::draw(Canvas& canvas, const Transform& world, uint32_t) {
  const Size size = getContentSize();
  for (const Shard& shard : shards_) {
    const float t = std::max(0.f, elapsed_ - shard.delay);
    const Point middle{(shard.corners[0].x + shard.corners[2].x) / 2, (shard.corners[0].y + shard.corners[2].y) / 2};
    const Point now{middle.x + shard.speed.x * t, middle.y + shard.speed.y * t - gravity * t * t / 2};
    const float sine = std::sin(shard.spin * t), cosine = std::cos(shard.spin * t);
    // Full for the first half of the fall, then down to 0: at 0.675 s it is 2 * (1 - 0.75) = 0.5.
    const auto opacity = static_cast<uint8_t>(255 * std::clamp(2 * (1 - t / fallSeconds), 0.f, 1.f));
    Vertex vertices[4];
    for (size_t i = 0; i < 4; ++i) {
      const Point corner = shard.corners[i], arm = corner - middle;
      // The texture coordinates come from the corner at rest, so each shard carries its own piece
      // of the picture along.
      vertices[i] = {world.apply(Point{now.x + arm.x * cosine - arm.y * sine, now.y + arm.x * sine + arm.y * cosine}),
                     {corner.x / size.width, 1 - corner.y / size.height},
                     {255, 255, 255, opacity}};
    }
    canvas.quad(vertices, texture_.get());
  }
}
