#pragma once

#include <SDL.h>

#include <mutex>

namespace engine {

/// Held while a part of SDL starts or ends, or a window or device of its opens or closes: the library guards none of
/// these against another thread. One thread may hold it several times.
class SdlGuard {
 public:
  SdlGuard() : lock_(mutex()) { freeErrorWithThread(); }

 private:
  // Never destroyed: sounds may still play while the process ends.
  static std::recursive_mutex& mutex() {
    static auto* instance = new std::recursive_mutex;
    return *instance;
  }

  /// SDL keeps the last error for each thread, and sees only those end that it has started. Clearing it at once would
  /// make the main thread forget its graphics context.
  static void freeErrorWithThread() {
    thread_local const struct Cleaner {
      ~Cleaner() { SDL_TLSCleanup(); }
    } cleaner;
  }

  const std::lock_guard<std::recursive_mutex> lock_;
};

}  // namespace engine
