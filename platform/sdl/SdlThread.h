#pragma once

#include <SDL.h>

namespace engine {

/// Before a call that may fail off the main thread: SDL keeps the last error for each thread, and sees only those end
/// that it has started. Clearing it at once would make the main thread forget its graphics context.
inline void freeSdlErrorWithThread() {
  thread_local const struct Cleaner {
    ~Cleaner() { SDL_TLSCleanup(); }
  } cleaner;
}

}  // namespace engine
