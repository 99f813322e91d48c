#pragma once

// For the benchmarks that run the whole client in real time.

#include <algorithm>
#include <chrono>
#include <cstdio>
#include <filesystem>
#include <thread>

#include "core/Base.h"

/// The same in all processes.
inline double milliseconds() {
  return std::chrono::duration<double, std::milli>(std::chrono::steady_clock::now().time_since_epoch()).count();
}

inline void playFrame(double seconds) {
  Director::getInstance().step(seconds);
}

/// Frames at the client's pace. Gives the time at the end of the one that fulfils the condition.
inline double runUntil(const std::function<bool()>& condition, const std::function<void(double)>& frame = playFrame) {
  Director& director = Director::getInstance();
  static double last = milliseconds();
  for (const double giveUp = milliseconds() + 30'000; !condition();) {
    CHECK_LT(last, giveUp);
    const std::chrono::duration<double, std::milli> pause(last + director.getFrameInterval() * 1000 - milliseconds());
    std::this_thread::sleep_for(pause);
    const double before = std::exchange(last, milliseconds());
    frame((last - before) / 1000);
  }
  return milliseconds();
}

inline double quantile(std::vector<double> values, double part) {
  std::ranges::sort(values);
  return values[static_cast<size_t>(values.size() * part)];
}
inline double median(const std::vector<double>& values) {
  return quantile(values, 0.5);
}

struct Limit {
  const char* what;
  double most;
  const char* unit;
};

/// Prints figures beside their limits.
struct Verdict {
  void hold(const Limit& limit, double figure) {
    const auto [what, most, unit] = limit;
    std::printf("%-45s %7.2f %s  (limit %g)%s\n", what, figure, unit, most, figure > most ? "  TOO MUCH" : "");
    allKept &= figure <= most;
  }
  bool allKept = true;
};

/// Takes the client's settings and files while it lives.
struct ScratchHome {
  ScratchHome() {
    CHECK(mkdtemp(path.data()));
    setenv("XDG_DATA_HOME", path.c_str(), 1);
  }
  ~ScratchHome() { std::filesystem::remove_all(path); }
  std::string path = std::filesystem::temp_directory_path() / "norva_bench.XXXXXX";
};
