#pragma once

#include <string>

#include "graphics/Texture.h"

/// Pictures are decoded aside while their screen is built. One of the screen's size takes several frames' time to
/// decode and to upload, so the window shows it a few frames after the rest; small ones and captures are waited for.
/// Main thread only.
namespace engine::pictureLoading {

/// Null when the file can't be read. It has its size at once and its pixels later.
Texture* load(const std::string& path);

/// For who hardly ever draws: each is decoded when it is first drawn, if it ever is.
void decodeLate(bool late);
bool areDecodedLate();

/// While it lives, the window's frame is being drawn.
struct WindowFrame {
  WindowFrame();
  ~WindowFrame();
};
/// False for a texture that would hold up the window's frame. It is uploaded in one frame and drawn from the next on:
/// on a still screen that frame has nothing else to do.
bool isDue(Texture* texture, GraphicsDevice& device);
/// For other work on a picture that can wait: whether the frame has time for it.
bool hasTime();
/// Something has waited in the window's last frame, so the next one must be drawn even if it is the same.
bool isWorkLeft();

// --- For Texture

/// It has pixels that the device has never seen.
void awaitUpload(const Texture* texture);
/// It is no longer waited for. Gives the pixels that were being decoded for it, if any, and waits for them.
RefPtr<Image> take(const Texture* texture);
void forget(const Texture* texture);

}  // namespace engine::pictureLoading
