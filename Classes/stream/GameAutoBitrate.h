#pragma once

#include <deque>
#include <mutex>

#include "base/Lifetime.h"
#include "core/Base.h"

/// Watches the delays that the game server reports and asks the game scene for steps of the bitrate: quickly down when
/// many of the last minute were long, slowly either way otherwise. Made and ended on the main thread.
class GameAutoBitrate {
 public:
  /// The steps are larger for a larger picture, a UserProfile::DisplaySize.
  explicit GameAutoBitrate(int displaySize);

  /// From any thread.
  void update(int delayMilliseconds);
  std::string getLog() const;

 private:
  struct OneDelay {
    int delay;
    int64_t arrival;  // by the Clock
  };
  struct Counts {
    int count300 = 0, count600 = 0, count1000 = 0;  // of the samples, by the delay that they reach
    int slowSum = 0;
    bool operator==(const Counts&) const = default;
  };

  void count(int delay, int by);
  int fastChange() const;
  int slowChange() const;
  void reset();
  std::string log() const;

  const int displaySize_;
  const float rate_;
  mutable std::mutex mutex_;
  std::deque<OneDelay> samples_;
  Counts counts_;
  int64_t stallEnd_ = 0;  // by the Clock
  bool debugLog_;
  Lifetime listeners_;
};
