#pragma once

#include <optional>

#include "graphics/Canvas.h"
#include "graphics/SpriteFrame.h"

namespace engine {

/// How a frame fills a box: whole, or as nine slices whose corners keep their size. Sprites, image views, buttons
/// and layouts draw their pictures with it. A frame that isn't ready leaves the place to the one before it.
class Picture {
 public:
  RefPtr<SpriteFrame> frame;
  bool nineSlice = false;
  /// The part that stretches: x, y, width, height in pixels from the top left corner. Limited to the picture;
  /// without it the middle third stretches.
  std::optional<Rect> capInsets;
  Effect effect = Effect::normal;

  explicit operator bool() const { return static_cast<bool>(frame); }
  Size naturalSize() const { return frame ? frame->getSize() : Size{}; }
  void draw(Canvas& canvas, const Transform& world, Size size, Color color);

 private:
  RefPtr<SpriteFrame> drawn_;
};

}  // namespace engine
