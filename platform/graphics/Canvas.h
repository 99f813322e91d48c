#pragma once

#include <cstdint>
#include <optional>
#include <vector>

#include "base/Geometry.h"
#include "graphics/Texture.h"

namespace engine {

/// What nodes draw on. Collects quads and hands them to the device in batches of one texture; drops what lies
/// outside the screen or the clip. Without a device it counts and forgets. The owner calls beginTarget() before a frame
/// and present() after it.
class Canvas {
 public:
  explicit Canvas(GraphicsDevice* device) : device_(device) {}

  void begin(Size designSize);
  void end();

  /// `box` in the node's space, `uv` in fractions of the texture from its top left corner. Null draws plain colour.
  void quad(const Transform& world, const Rect& box, Texture* texture, const Rect& uv, Color color,
            Effect effect = Effect::normal);
  /// Four corners of any place, from the lower left one counter-clockwise.
  void quad(const Vertex (&corners)[4], Texture* texture, Effect effect = Effect::normal);

  /// Limits what follows to the box in world space; nested clips overlap.
  void pushClip(const Rect& worldBox);
  /// Has what follows fade out towards the lower and the upper edge of the last clip, over these heights.
  void fadeEdges(float below, float above);
  void popClip();
  /// False while a large picture is still decoded or uploaded, and quads of it don't show. Asking ends a batch.
  bool isReady(Texture* texture);
  /// True when nothing of the box in world space can show.
  bool isHidden(const Rect& worldBox) const;

  /// Shapes drawn between beginStencil and useStencil limit what is drawn until endStencil.
  void beginStencil(float alphaThreshold);
  void useStencil(bool inverted);
  void endStencil();

  /// Hands over what has been collected; for those who use the device themselves.
  void flush();
  GraphicsDevice* device() const { return device_; }
  float pixelsPerPoint() const { return device_ ? device_->pixelsPerPoint() : 1; }

  /// Of the last whole frame.
  struct Statistics {
    int batches = 0;
    int quads = 0;
  };
  const Statistics& statistics() const { return statistics_; }

 private:
  /// Where things fade: they are whole from `lowest` to `highest`, and gone where the clip ends.
  struct Clip {
    Rect box;
    Rect faded;  // the box whose edges fade; inner clips keep it
    float lowest = 0, highest = 0;
    float opacityAt(float y) const;
  };
  void addFading(const Vertex (&corners)[4], const Rect& box, const Clip& clip);
  void setState(Texture* texture, Effect effect, const Rect* scissor);
  void setScissor(const Rect* scissor);

  GraphicsDevice* device_;
  RefPtr<Texture> texture_;
  Effect effect_ = Effect::normal;
  std::optional<Rect> scissor_;
  std::vector<Vertex> vertices_;
  std::vector<Clip> clips_;  // each already limited by those before it
  int stencilLevel_ = 0;
  Statistics statistics_, counting_;
};

}  // namespace engine
