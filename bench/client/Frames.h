#pragma once

// For the benchmarks that run the whole client in real time.

#include <algorithm>
#include <chrono>
#include <cstdio>
#include <ctime>
#include <filesystem>
#include <thread>

#include "core/Base.h"

/// The same in all processes.
inline double milliseconds() {
  return std::chrono::duration<double, std::milli>(std::chrono::steady_clock::now().time_since_epoch()).count();
}

inline double processorMilliseconds(clockid_t clock) {
  timespec time;
  clock_gettime(clock, &time);
  return time.tv_sec * 1e3 + time.tv_nsec / 1e6;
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

/// The same; gives the longest frame by that clock, in milliseconds.
inline double longestFrameUntil(const std::function<bool()>& condition, double (*clock)()) {
  double longest = 0;
  runUntil(condition, [&](double seconds) {
    const double before = clock();
    playFrame(seconds);
    longest = std::max(longest, clock() - before);
  });
  return longest;
}

inline void key(int code, bool pressed) {
  KeyEvent event(code, pressed);
  EventDispatcher::getInstance().dispatch(event);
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

/// The numbers that a program prints.
inline std::vector<double> numbersOf(const std::string& program, const std::string& argument = "") {
  std::vector<double> numbers;
  FILE* output = popen(("exec '" + program + "' " + argument).c_str(), "r");
  for (double number = 0; output && std::fscanf(output, "%lf", &number) == 1;) numbers.push_back(number);
  CHECK(output && pclose(output) == 0) << program << " failed";
  return numbers;
}
inline std::vector<double> numbersOfSelf(const std::string& argument) {
  return numbersOf(std::filesystem::canonical("/proc/self/exe"), argument);
}
/// For the processes that this one starts: in small pages a virtual machine may take a hundred times the usual time for
/// memory that is new to it.
inline void useLargePages() {
  setenv("GLIBC_TUNABLES", "glibc.malloc.hugetlb=1", 1);
}

/// Takes the client's settings and files while it lives.
struct ScratchHome {
  ScratchHome() {
    CHECK(mkdtemp(path.data()));
    setenv("XDG_DATA_HOME", path.c_str(), 1);
  }
  ~ScratchHome() { std::filesystem::remove_all(path); }
  std::string path = std::filesystem::temp_directory_path() / "norva_bench.XXXXXX";
};
