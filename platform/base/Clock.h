#pragma once

#include <cstdint>
#include <ctime>

namespace engine {

/// The one clock of the process: stopwatches, due times of background jobs and dates read it.
/// From any thread. A test stops it and moves it by hand.
class Clock {
 public:
  /// Milliseconds since an arbitrary start, a sleeping machine's included; never goes back.
  static int64_t milliseconds();
  static double seconds() { return static_cast<double>(milliseconds()) / 1000.0; }
  /// Milliseconds since 1970.
  static int64_t unixMilliseconds();
  static std::time_t unixTime() { return static_cast<std::time_t>(unixMilliseconds() / 1000); }

  /// Stops the clock, and sets its calendar right; from then on only advance() moves it.
  static void stop();
  static void advance(int64_t milliseconds);
  /// Back to real time; what advance() added stays added.
  static void resume();
};

}  // namespace engine
