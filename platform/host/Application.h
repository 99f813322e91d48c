#pragma once

#include <string>

namespace engine {

/// The one application object. Its overridables are what a host tells the client; its destruction is the shutdown of
/// all services.
class Application {
 public:
  struct SurfaceAttributes {
    int red = 8, green = 8, blue = 8, alpha = 8, depth = 24, stencil = 8;
  };

  Application();
  virtual ~Application();
  Application(const Application&) = delete;
  Application& operator=(const Application&) = delete;
  /// Null before the first and after the last one.
  static Application* getInstance();

  virtual SurfaceAttributes surfaceAttributes() { return {}; }
  /// False ends the application.
  virtual bool applicationDidFinishLaunching() = 0;
  virtual void applicationDidEnterBackground() {}
  virtual void applicationWillEnterForeground() {}

  /// Launches and serves frames until the application ends. Gives the process's exit code.
  /// The signals SIGUSR1 and SIGUSR2 suspend and resume it, as a device would; minimising the window does not.
  /// SIGHUP ends it.
  int run();

  /// Hands a web address to the system's browser.
  static bool openURL(const std::string& url);
};

}  // namespace engine
