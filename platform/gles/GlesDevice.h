#pragma once

#include <functional>
#include <memory>

#include "graphics/GraphicsDevice.h"

namespace engine {

/// Draws with OpenGL ES in the context that is current. The window is asked for its size in pixels with every frame and
/// shows the design area whole, with bars of black; `present` shows the finished picture.
std::unique_ptr<GraphicsDevice> createGlesDevice(std::function<Size()> windowSize, std::function<void()> present);

}  // namespace engine
