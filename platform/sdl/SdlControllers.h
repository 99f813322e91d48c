#pragma once

#include <SDL.h>

#include <map>
#include <memory>
#include <string>

namespace engine {

/// Finds game controllers as long as the client looks for them.
class SdlControllers {
 public:
  ~SdlControllers();

  /// Starts looking once the client asks for it.
  void update();
  void added(int index);
  void removed(SDL_JoystickID id);
  void button(const SDL_ControllerButtonEvent& event);
  void axis(const SDL_ControllerAxisEvent& event);

 private:
  struct Pad {
    std::unique_ptr<SDL_GameController, void (*)(SDL_GameController*)> device;
    std::string name;
    std::string fingerprint;
  };
  std::map<SDL_JoystickID, Pad> pads_;
  bool discovering_ = false;
};

}  // namespace engine
