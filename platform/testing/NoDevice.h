/*
 * Stands in for a graphics device where nothing is to be seen: creating gives ids, every other
 * call does nothing or returns a fixed value. Callers must cope with readTarget() giving no image.
 */
#pragma once

#include "graphics/GraphicsDevice.h"

namespace engine {

/// Takes everything and draws nothing: what remains is the engine's own time.
class NoDevice : public GraphicsDevice {
 public:
  // Textures and targets share one counter that starts at 1: a texture and then a target get 1 and
  // 2.
  TextureId createTexture(int, int, const uint8_t*) override { return ++last_; }
  void updateTexture(TextureId, int, int, const uint8_t*) override {}
  void updateTexturePart(TextureId, int, int, int, int, const uint8_t*) override {}
  void destroyTexture(TextureId) override {}
  TargetId createTarget(int, int) override { return ++last_; }
  void destroyTarget(TargetId) override {}
  TextureId targetTexture(TargetId) override { return 0; }
  void beginTarget(TargetId, Color) override {}
  RefPtr<Image> readTarget(TargetId) override { return nullptr; }
  float pixelsPerPoint() const override { return 1; }
  void setScissor(const Rect*) override {}
  void stencil(StencilStep, int, float) override {}
  void drawQuads(TextureId, Effect, std::span<const Vertex>) override {}
  void present() override {}

 private:
  uint32_t last_ = 0;
};

}  // namespace engine
