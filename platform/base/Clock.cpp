#include "base/Clock.h"

#include <atomic>

namespace engine {

namespace {
std::atomic<bool> stopped{false};
std::atomic<int64_t> steadyStop{0};  // real times at which the clock was stopped
std::atomic<int64_t> unixStop{0};
std::atomic<int64_t> added{0};

int64_t real(clockid_t clock) {
  timespec time{};
  clock_gettime(clock, &time);
  return time.tv_sec * int64_t{1000} + time.tv_nsec / 1'000'000;
}
}  // namespace

int64_t Clock::milliseconds() {
  return (stopped ? steadyStop.load() : real(CLOCK_BOOTTIME)) + added;
}
int64_t Clock::unixMilliseconds() {
  return (stopped ? unixStop.load() : real(CLOCK_REALTIME)) + added;
}

void Clock::stop() {
  steadyStop = real(CLOCK_BOOTTIME);
  unixStop = real(CLOCK_REALTIME) - added;  // or it would be ahead of any server's
  stopped = true;
}
void Clock::advance(int64_t milliseconds) {
  added += milliseconds;
}
void Clock::resume() {
  stopped = false;
}

}  // namespace engine
