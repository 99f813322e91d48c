#pragma once

#include <cstdint>
#include <memory>
#include <span>

#include "base/Geometry.h"
#include "base/Ref.h"
#include "graphics/Image.h"

namespace engine {

/// A corner of a quad, in design points. The colour is not premultiplied; the device does that.
struct Vertex {
  Point position;
  Point uv;
  Color color;
};

/// How pixels of a texture become pixels of the screen.
enum class Effect : uint8_t { normal, gray, additive };

/// What the graphics library does for the engine: textures, batches of quads, clips and targets.
/// One implementation a library, in a folder named after it. Main thread only.
class GraphicsDevice {
 public:
  using TextureId = uint32_t;  ///< 0 is a white pixel
  using TargetId = uint32_t;   ///< 0 is the window

  /// How a shape written to the stencil limits what follows. Levels nest.
  enum class StencilStep { drawShape, drawInside, drawOutside, restore };

  virtual ~GraphicsDevice() = default;
  /// Expires with the device; what holds its textures may live longer.
  std::weak_ptr<const bool> aliveFlag() const { return alive_; }

  /// For pictures that stay as they are: also good when drawn much smaller.
  virtual TextureId createTexture(int width, int height, const uint8_t* rgba) = 0;
  /// For pictures that change often.
  virtual void updateTexture(TextureId texture, int width, int height, const uint8_t* rgba) = 0;
  /// Replaces a part, counted from the top left corner.
  virtual void updateTexturePart(TextureId texture, int x, int y, int width, int height, const uint8_t* rgba) = 0;
  virtual void destroyTexture(TextureId texture) = 0;

  /// A picture to draw into, with a stencil, as large as the design area.
  virtual TargetId createTarget(int width, int height) = 0;
  virtual void destroyTarget(TargetId target) = 0;
  virtual TextureId targetTexture(TargetId target) = 0;
  /// Everything until the next call goes there. Clears it.
  virtual void beginTarget(TargetId target, Color clearColor) = 0;
  /// The target's pixels, rows from the top. The window's are there until present().
  virtual RefPtr<Image> readTarget(TargetId target) = 0;
  /// Of the target that is drawn to.
  virtual float pixelsPerPoint() const = 0;

  /// `box` in design points.
  virtual void setScissor(const Rect* box) = 0;
  /// Shapes drawn after drawShape go to the stencil of that level (from 1); pixels with less alpha don't count.
  virtual void stencil(StencilStep step, int level, float alphaThreshold) = 0;
  /// Four corners each, one after the other around it; at most maxVertices in a call.
  virtual void drawQuads(TextureId texture, Effect effect, std::span<const Vertex> vertices) = 0;
  static constexpr size_t maxVertices = 65536;

  /// Shows what was drawn to the window.
  virtual void present() = 0;

 private:
  std::shared_ptr<const bool> alive_ = std::make_shared<bool>(true);
};

}  // namespace engine
