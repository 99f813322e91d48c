#include "host/View.h"

#include <algorithm>

#include "scene/Director.h"

namespace engine {

namespace {

// Never destroyed by itself: a worker may end the process while the main thread draws.
std::unique_ptr<View>& current() {
  static auto* view = new std::unique_ptr<View>;
  return *view;
}

/// Where the design area lies in a window of this size.
struct LetterBox {
  explicit LetterBox(Size window)
      : scale(std::min(window.width / Director::designSize.width, window.height / Director::designSize.height)),
        left((window.width - Director::designSize.width * scale) / 2),
        top((window.height - Director::designSize.height * scale) / 2) {}
  float scale, left, top;
};

}  // namespace

View* View::getInstance() {
  return current().get();
}

void View::setInstance(std::unique_ptr<View> view) {
  Director& director = Director::getInstance();
  if (current()) {
    director.setInputSource(nullptr);
    director.setGraphicsDevice(nullptr);
  }
  current() = std::move(view);
  if (View* opened = current().get()) {
    director.setGraphicsDevice(&opened->device());
    director.setInputSource([opened] { opened->pollInput(); });
  }
}

Point View::toWindow(Point design) const {
  const LetterBox box(windowSize());
  return {box.left + design.x * box.scale, box.top + (Director::designSize.height - design.y) * box.scale};
}

Point View::toDesign(Point window) const {
  const LetterBox box(windowSize());
  if (box.scale <= 0) return {};
  return {(window.x - box.left) / box.scale, Director::designSize.height - (window.y - box.top) / box.scale};
}

}  // namespace engine
