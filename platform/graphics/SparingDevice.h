#pragma once

#include <functional>
#include <optional>
#include <variant>
#include <vector>

#include "graphics/GraphicsDevice.h"

namespace engine {

/// Stands before a window's device and keeps from it each frame that would show what the last one did.
///
/// While a frame goes as the last one went, nothing is handed on. At its first difference the device catches up.
class SparingDevice : public GraphicsDevice {
 public:
  SparingDevice(std::unique_ptr<GraphicsDevice> device, std::function<Size()> windowPixels)
      : device_(std::move(device)), windowPixels_(std::move(windowPixels)) {}

  /// The window has lost its picture.
  void invalidate() { changed(); }

  TextureId createTexture(int width, int height, const uint8_t* rgba) override {
    return device_->createTexture(width, height, rgba);  // changes nothing before it is drawn
  }
  void updateTexture(TextureId texture, int width, int height, const uint8_t* rgba) override {
    changed().updateTexture(texture, width, height, rgba);
  }
  void updateTexturePart(TextureId texture, int x, int y, int width, int height, const uint8_t* rgba) override {
    changed().updateTexturePart(texture, x, y, width, height, rgba);
  }
  void destroyTexture(TextureId texture) override { changed().destroyTexture(texture); }
  TargetId createTarget(int width, int height) override { return changed().createTarget(width, height); }
  void destroyTarget(TargetId target) override { changed().destroyTarget(target); }
  TextureId targetTexture(TargetId target) override { return device_->targetTexture(target); }
  RefPtr<Image> readTarget(TargetId target) override { return changed().readTarget(target); }
  float pixelsPerPoint() const override { return device_->pixelsPerPoint(); }

  void beginTarget(TargetId target, Color clearColor) override;
  void setScissor(const Rect* box) override;
  void stencil(StencilStep step, int level, float alphaThreshold) override;
  void drawQuads(TextureId texture, Effect effect, std::span<const Vertex> vertices) override;
  void present() override;

 private:
  struct Begin {
    TargetId target;
    Color clearColor;
    Size window;
    bool operator==(const Begin&) const = default;
  };
  using Scissor = std::optional<Rect>;
  struct Stencil {
    StencilStep step;
    int level;
    float alphaThreshold;
    bool operator==(const Stencil&) const = default;
  };
  struct Quads {
    TextureId texture;
    Effect effect;
    std::vector<Vertex> vertices;
    bool operator==(const Quads& other) const;
  };
  using Step = std::variant<Begin, Scissor, Stencil, Quads>;

  void take(Step step);
  void perform(const Step& step);
  /// From here on the frame is drawn.
  GraphicsDevice& changed();

  const std::unique_ptr<GraphicsDevice> device_;
  const std::function<Size()> windowPixels_;
  std::vector<Step> steps_;  // of this frame up to `taken_`; beyond it, while sparing, of the last
  size_t taken_ = 0;
  bool sparing_ = false;
};

}  // namespace engine
