#include <SDL.h>
#include <glog/logging.h>

#include "host/Application.h"

namespace engine {

bool Application::openURL(const std::string& url) {
  // Addresses come from outside: anything but a web page might start a program.
  if (!url.starts_with("https://") && !url.starts_with("http://")) {
    LOG(WARNING) << "Not a web address, and not opened";
    return false;
  }
  // A run without a display, a test for one, starts no browser.
  if (const char* driver = SDL_GetCurrentVideoDriver(); !driver || driver == std::string("offscreen")) return false;
  if (SDL_OpenURL(url.c_str()) == 0) return true;
  LOG(WARNING) << "No browser opened: " << SDL_GetError();
  return false;
}

}  // namespace engine
