// Prints the memory of a program that has the client's window and context, and nothing else.

#include <GLES3/gl3.h>
#include <SDL.h>

#include <iostream>

#include "client/Resident.h"

int main() {
  // SDL reads hints and GL attributes when it makes the window and context, so all of them are set
  // before that.
  SDL_SetHint(SDL_HINT_VIDEO_X11_FORCE_EGL, "1");
  SDL_Init(SDL_INIT_VIDEO);
  SDL_GL_SetAttribute(SDL_GL_CONTEXT_PROFILE_MASK, SDL_GL_CONTEXT_PROFILE_ES);
  SDL_GL_SetAttribute(SDL_GL_CONTEXT_MAJOR_VERSION, 3);
  SDL_GL_SetAttribute(SDL_GL_CONTEXT_MINOR_VERSION, 0);
  for (SDL_GLattr channel : {SDL_GL_RED_SIZE, SDL_GL_GREEN_SIZE, SDL_GL_BLUE_SIZE, SDL_GL_ALPHA_SIZE})
    SDL_GL_SetAttribute(channel, 8);
  SDL_GL_SetAttribute(SDL_GL_DEPTH_SIZE, 24);
  SDL_GL_SetAttribute(SDL_GL_STENCIL_SIZE, 8);
  SDL_Window* window = SDL_CreateWindow("", 0, 0, 1280, 720, SDL_WINDOW_OPENGL);
  if (!window || !SDL_GL_CreateContext(window)) return 1;
  // The swap and glFinish() make the driver carry out each frame, so that the memory is read after
  // it has really drawn.
  for (int frame = 0; frame < 3; ++frame) {
    glClear(GL_COLOR_BUFFER_BIT | GL_STENCIL_BUFFER_BIT);
    SDL_GL_SwapWindow(window);
    glFinish();
  }
  // A bare number, as numbersOf() can read it.
  std::cout << residentMegabytes() << "\n";
}
