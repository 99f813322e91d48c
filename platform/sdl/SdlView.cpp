/*
 * Opens a window with an OpenGL ES 3 context, wraps its graphics device, and feeds SDL's events to
 * keyboard, pointer and controllers. The main loop's input comes in through pollInput, which sends
 * each event to handle, or to handleEnding alone while the Director's loop is stopped. SDL gives
 * the mouse in window units and fingers as fractions of the window; both become drawable pixels
 * before the pointer sees them. SdlGuard is held while windows, contexts and the video system come
 * and go.
 */
#include <GLES3/gl3.h>
#include <SDL.h>
#include <glog/logging.h>

#include <cstring>

#include "gles/GlesDevice.h"
#include "graphics/PictureLoading.h"
#include "graphics/SparingDevice.h"
#include "host/Application.h"
#include "host/View.h"
#include "scene/Director.h"
#include "sdl/SdlControllers.h"
#include "sdl/SdlGuard.h"
#include "sdl/SdlKeyboard.h"
#include "sdl/SdlPointer.h"
#include "widget/TextField.h"

namespace engine {

namespace {

// Must stay where it is once open: the device's callbacks and the pointer refer to it.
class SdlView : public View {
 public:
  ~SdlView() override {
    const SdlGuard guard;
    // The view that takes this one's place is open already.
    SDL_Window* const nextWindow = SDL_GL_GetCurrentWindow();
    // Remembered because this view has to make its own context current for a while, and the next
    // view goes on drawing in the other.
    const SDL_GLContext nextContext = SDL_GL_GetCurrentContext();
    if (context_) SDL_GL_MakeCurrent(window_, context_);
    // While its context is current and still exists, since the device's graphics objects belong to
    // it.
    device_.reset();
    if (context_) SDL_GL_DeleteContext(context_);
    if (nextContext && nextContext != context_) SDL_GL_MakeCurrent(nextWindow, nextContext);
    if (window_) SDL_DestroyWindow(window_);
  }

  // May give up halfway. What was made by then is left to the destructor, which checks each part,
  // and the reason is left in SDL's error for the caller to log.
  bool open(const std::string& title, int width, int height) {
    const SdlGuard guard;
    // Fingers and mouse are told apart here, and a controller works while its window has the focus.
    SDL_SetHint(SDL_HINT_TOUCH_MOUSE_EVENTS, "0");
    SDL_SetHint(SDL_HINT_MOUSE_TOUCH_EVENTS, "0");
    SDL_SetHint(SDL_HINT_IME_INTERNAL_EDITING, "1");
    SDL_SetHint(SDL_HINT_IME_SHOW_UI, "1");
    SDL_SetHint(SDL_HINT_VIDEO_X11_FORCE_EGL, "1");  // as on a device; the other way opens a trial context first
    if (SDL_InitSubSystem(SDL_INIT_VIDEO) != 0) return false;
    // Without a display nothing waits for a frame, and a slow driver would pile them up.
    const bool shown = std::strcmp(SDL_GetCurrentVideoDriver(), "offscreen") != 0;
    // SDL can fall back on the offscreen driver by itself. That counts as a failure unless the
    // driver was chosen by the hint, which SDL also reads from the environment.
    if (!shown && !SDL_GetHint(SDL_HINT_VIDEODRIVER)) {
      SDL_SetError("there is no display");
      return false;
    }

    Application* application = Application::getInstance();
    const auto surface = application ? application->surfaceAttributes() : Application::SurfaceAttributes{};
    const std::pair<SDL_GLattr, int> attributes[] = {
        {SDL_GL_CONTEXT_PROFILE_MASK, SDL_GL_CONTEXT_PROFILE_ES},
        {SDL_GL_CONTEXT_MAJOR_VERSION, 3},
        {SDL_GL_CONTEXT_MINOR_VERSION, 0},
        {SDL_GL_RED_SIZE, surface.red},
        {SDL_GL_GREEN_SIZE, surface.green},
        {SDL_GL_BLUE_SIZE, surface.blue},
        {SDL_GL_ALPHA_SIZE, surface.alpha},
        {SDL_GL_DEPTH_SIZE, surface.depth},
        {SDL_GL_STENCIL_SIZE, surface.stencil},
    };
    // Before the window is made: SDL reads these while it creates window and context.
    for (const auto& [attribute, value] : attributes) SDL_GL_SetAttribute(attribute, value);
    // Video system and driver are never given back: the next window would load them anew.
    if (SDL_GL_LoadLibrary(nullptr) != 0) return false;

    window_ = SDL_CreateWindow(title.c_str(), SDL_WINDOWPOS_CENTERED, SDL_WINDOWPOS_CENTERED, width, height,
                               SDL_WINDOW_OPENGL | SDL_WINDOW_RESIZABLE | SDL_WINDOW_ALLOW_HIGHDPI);
    context_ = window_ ? SDL_GL_CreateContext(window_) : nullptr;
    if (!context_) return false;
    SDL_GL_SetSwapInterval(0);  // the main loop keeps its own time, also behind a minimised window
    // SDL may start text input along with the video system. Here it runs only between the calls of
    // setKeyboardVisible.
    SDL_StopTextInput();
    const auto pixels = [this] { return windowSize(); };
    auto device = createGlesDevice(Director::designSize, pixels,
                                   [this, shown] { shown ? SDL_GL_SwapWindow(window_) : glFinish(); });
    if (device) device_ = std::make_unique<SparingDevice>(std::move(device), pixels);
    return device_ != nullptr;
  }

  GraphicsDevice& device() override { return *device_; }

  Size windowSize() const override {
    int width = 0, height = 0;
    SDL_GL_GetDrawableSize(window_, &width, &height);
    return {static_cast<float>(width), static_cast<float>(height)};
  }

  void setKeyboardVisible(bool visible) override {
    if (!visible) return SDL_StopTextInput();
    if (const TextField* field = TextField::getAttached()) {
      // An input method shows there what is being composed, and what it offers.
      int width = 0, height = 0;
      SDL_GetWindowSize(window_, &width, &height);
      const Rect box = field->getWindowBoundingBox();
      // The field's box is in drawable pixels, but SDL wants window units: 800 units over 1600
      // pixels give 0.5, and a box at 300 is placed at 150.
      const float scale = static_cast<float>(width) / windowSize().width;
      const SDL_Rect place{static_cast<int>(box.x * scale), static_cast<int>(box.y * scale),
                           static_cast<int>(box.width * scale), static_cast<int>(box.height * scale)};
      SDL_SetTextInputRect(&place);
    }
    SDL_StartTextInput();
  }

  void pollInput() override {
    if (pictureLoading::isWorkLeft()) device_->invalidate();
    controllers_.update();
    // Asked once, so an event that stops or resumes the loop changes the handling only from the
    // next poll on.
    const bool stopped = Director::getInstance().isLoopStopped();
    SDL_Event event;
    while (SDL_PollEvent(&event)) stopped ? handleEnding(event) : handle(event);
    // After the whole queue: several mouse moves in it become one event with the last point.
    pointer_.flush();
  }

 private:
  /// What matters while the application is suspended, too.
  void handleEnding(const SDL_Event& event) {
    // Releases pass, so nothing pressed before the stop stays held after it. Presses, typing and
    // moves are dropped.
    switch (event.type) {
      case SDL_QUIT:
        return Director::getInstance().end();
      case SDL_WINDOWEVENT:
        return device_->invalidate();
      case SDL_KEYUP:
        return keyboard_.keyUp(event.key);
      case SDL_MOUSEBUTTONUP:
        return mouseButton(event.button);
      case SDL_FINGERUP:
        return pointer_.fingerUp(event.tfinger.fingerId);
      case SDL_CONTROLLERDEVICEADDED:
        return controllers_.added(event.cdevice.which);
      case SDL_CONTROLLERDEVICEREMOVED:
        return controllers_.removed(event.cdevice.which);
      case SDL_CONTROLLERBUTTONUP:
        return controllers_.button(event.cbutton);
      case SDL_CONTROLLERAXISMOTION:
        return controllers_.axis(event.caxis);
    }
  }

  void handle(const SDL_Event& event) {
    switch (event.type) {
      case SDL_KEYDOWN:
        return keyboard_.keyDown(event.key);
      case SDL_TEXTINPUT:
        return keyboard_.textInput(event.text.text);
      case SDL_MOUSEMOTION:
        return pointer_.mouseMoved(pixels(event.motion.x, event.motion.y));
      case SDL_MOUSEBUTTONDOWN:
        return mouseButton(event.button);
      case SDL_MOUSEWHEEL:
        if (event.wheel.preciseY == 0) return;  // sideways
        // SDL counts turns away from the user as positive. A notch towards the user comes as -1
        // and is passed on as 1.
        return pointer_.wheel(pixels(event.wheel.mouseX, event.wheel.mouseY), -event.wheel.preciseY);
      case SDL_FINGERDOWN:
        // Fingers on a touchpad don't point at a place in the window. Without this start, the
        // pointer ignores their moves and lifting too.
        if (SDL_GetTouchDeviceType(event.tfinger.touchId) == SDL_TOUCH_DEVICE_DIRECT)
          pointer_.fingerDown(event.tfinger.fingerId, place(event.tfinger), event.tfinger.pressure);
        return;
      case SDL_FINGERMOTION:
        return pointer_.fingerMoved(event.tfinger.fingerId, place(event.tfinger), event.tfinger.pressure);
      case SDL_CONTROLLERBUTTONDOWN:
        return controllers_.button(event.cbutton);
      default:
        // What is handled alike in both states stands only there.
        return handleEnding(event);
    }
  }

  void mouseButton(const SDL_MouseButtonEvent& event) {
    // SDL numbers left, middle and right 1, 2 and 3; here they are 0, 2 and 1. Buttons from 4 on
    // are dropped below.
    const int button = event.button == SDL_BUTTON_LEFT ? 0 : event.button == SDL_BUTTON_RIGHT ? 1 : 2;
    if (event.button <= SDL_BUTTON_RIGHT)
      pointer_.mouseButton(pixels(event.x, event.y), button, event.state == SDL_PRESSED);
  }

  /// The mouse counts in the system's units, of which a pixel may be a part.
  Point pixels(int x, int y) const {
    int width = 0, height = 0;
    SDL_GetWindowSize(window_, &width, &height);
    const Size size = windowSize();
    // With 800 units over 1600 pixels, x = 100 becomes 200. The lower bound of 1 avoids dividing
    // by zero.
    return {static_cast<float>(x) * size.width / static_cast<float>(std::max(width, 1)),
            static_cast<float>(y) * size.height / static_cast<float>(std::max(height, 1))};
  }
  // SDL gives fingers from 0 to 1 across the window: 0.5 of 1600 pixels is 800.
  Point place(const SDL_TouchFingerEvent& finger) const {
    const Size size = windowSize();
    return {finger.x * size.width, finger.y * size.height};
  }

  SDL_Window* window_ = nullptr;
  SDL_GLContext context_ = nullptr;
  std::unique_ptr<SparingDevice> device_;
  SdlKeyboard keyboard_;
  // Only the reference is kept at this point, since the view is still being built.
  SdlPointer pointer_{*this};
  SdlControllers controllers_;
};

}  // namespace

std::unique_ptr<View> View::open(const std::string& title, int width, int height) {
  auto view = std::make_unique<SdlView>();
  if (view->open(title, width, height)) return view;
  // Logged before the half-open view is destroyed, whose own SDL calls might replace the error.
  LOG(ERROR) << "Cannot open a window: " << SDL_GetError();
  return nullptr;
}

Size View::displaySize() {
  const SdlGuard guard;
  SDL_DisplayMode mode{};
  if (SDL_InitSubSystem(SDL_INIT_VIDEO) != 0) return {};
  SDL_GetDesktopDisplayMode(0, &mode);
  // SDL counts the starts of a subsystem, so this takes back only the one above and leaves an open
  // window alone.
  SDL_QuitSubSystem(SDL_INIT_VIDEO);
  return {static_cast<float>(mode.w), static_cast<float>(mode.h)};
}

}  // namespace engine
