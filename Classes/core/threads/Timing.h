#pragma once

#include <cstdint>

#include "core/Base.h"

/// Seconds, or milliseconds, since 1970.
int getCurrentTime();
int64_t getCurrentMsTime();

namespace norva {
/// In milliseconds, unlike the system's own. Gives 0, or -1 when a signal cut it short.
int sleep(int milliseconds);
}  // namespace norva

/// A stopwatch. The time of a sleeping device counts; setting its calendar changes nothing.
class GTimer {
 public:
  GTimer() { restart(); }
  void restart() { start_ = Clock::milliseconds(); }
  double elapsed() const { return static_cast<double>(Clock::milliseconds() - start_) / 1000.0; }  ///< in seconds

 private:
  int64_t start_;
};

class LogTimer {
 public:
  void trace(const std::string& text, bool restart = false);

 private:
  GTimer timer_;
};

/// Lets an action through at most once in an interval, which begins when the filter is made.
class BehaviorTimeFilter {
 public:
  explicit BehaviorTimeFilter(uint32_t milliseconds) : interval_(milliseconds), last_(Clock::milliseconds()) {}
  /// Whether the function ran.
  bool CallBehavior(const std::function<void()>& function);

 private:
  int64_t interval_;
  int64_t last_;
};

/// Runs a function when its scope ends.
class AutoDestructBehavior {
 public:
  explicit AutoDestructBehavior(std::function<void()> function) : function_(std::move(function)) {}
  AutoDestructBehavior(const AutoDestructBehavior&) = delete;
  AutoDestructBehavior& operator=(const AutoDestructBehavior&) = delete;
  ~AutoDestructBehavior();

  bool cancel = false;

 private:
  std::function<void()> function_;
};

/// Calls the function now, on this thread, and then once in each pass of the main loop until it returns true.
void RepeatCallInMainThread(std::function<bool()> function);
