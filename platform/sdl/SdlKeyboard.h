#pragma once

#include <SDL.h>

#include <map>

namespace engine {

/// Keys as the client knows them. While a text field is attached, typing goes to it alone.
class SdlKeyboard {
 public:
  void keyDown(const SDL_KeyboardEvent& event);
  void keyUp(const SDL_KeyboardEvent& event);
  void textInput(const char* text);

 private:
  /// What each key that is held was reported as; KEY_NONE when it went to a text field.
  std::map<SDL_Scancode, int> held_;
};

}  // namespace engine
