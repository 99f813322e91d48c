#pragma once

#include <functional>
#include <memory>

#include "graphics/GraphicsDevice.h"

namespace engine {

/// Draws with OpenGL ES 3. Its context, with a stencil of 8 bits, is current when this is called and as long as the
/// device lives. The design area lies in the middle of the window, as large as it fits. Null, and a log line, when the
/// context can't do it.
std::unique_ptr<GraphicsDevice> createGlesDevice(Size designSize, std::function<Size()> windowPixels,
                                                 std::function<void()> swapBuffers);

}  // namespace engine
