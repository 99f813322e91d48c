#pragma once

#include <condition_variable>
#include <map>
#include <mutex>
#include <thread>

#include "core/Base.h"

/// The one background worker. It runs one job at a time, so what a user waits to see has threads of its own.
class WorkThread {
 public:
  /// Starts the worker if it doesn't run; for the start-up alone, since jobs never start it.
  static WorkThread* getInstance();
  /// Runs the job after that many milliseconds, jobs of the same time in the order of posting. From any thread, also
  /// from a job. Dropped while no worker runs.
  static void post(std::function<void()> job, int milliseconds = 0);
  /// Waits for the job that is running. Those that wait never run.
  static void Destroy();

 private:
  WorkThread() = default;
  static WorkThread& worker();
  void run();

  std::mutex mutex_;  // the innermost lock: nothing is called while it is held
  std::condition_variable wake_;
  std::multimap<int64_t, std::function<void()>> jobs_;  // by due time, as Clock::milliseconds() counts
  bool running_ = false;
  std::thread thread_;
};
