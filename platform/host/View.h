#pragma once

#include <memory>
#include <string>

#include "base/Geometry.h"

namespace engine {

class GraphicsDevice;

/// The window: shows the design area whole, letter-boxed, and brings the input of its devices.
/// One implementation a library, in a folder named after it; none at all in most tests.
class View {
 public:
  virtual ~View() = default;

  /// The view of the process, or null.
  static View* getInstance();
  /// Takes the place of the one before; null closes it.
  static void setInstance(std::unique_ptr<View> view);
  /// A window of this size, or with SDL_VIDEODRIVER=offscreen a picture without one. Null, and a log line, when there
  /// is no way to draw.
  static std::unique_ptr<View> open(const std::string& title, int width, int height);
  /// Of the whole display, in pixels, with or without a view.
  static Size displaySize();

  virtual GraphicsDevice& device() = 0;
  /// Brings what the devices did since the last call. While the loop is stopped only endings arrive: what was held may
  /// be let go, and the window may be closed.
  virtual void pollInput() = 0;
  virtual Size windowSize() const = 0;  ///< in pixels
  virtual void setKeyboardVisible(bool visible) = 0;

  /// Between design points and pixels of the window (y down).
  Point toWindow(Point design) const;
  Point toDesign(Point window) const;
};

}  // namespace engine
