#include "base/Clock.h"

#include <atomic>
#include <chrono>

namespace engine {

namespace {
std::atomic<bool> stopped{false};
std::atomic<int64_t> steadyStop{0};  // real times at which the clock was stopped
std::atomic<int64_t> unixStop{0};
std::atomic<int64_t> added{0};

template <class RealClock>
int64_t real() {
  using namespace std::chrono;
  return duration_cast<std::chrono::milliseconds>(RealClock::now().time_since_epoch()).count();
}
}  // namespace

int64_t Clock::milliseconds() {
  return (stopped ? steadyStop.load() : real<std::chrono::steady_clock>()) + added;
}
int64_t Clock::unixMilliseconds() {
  return (stopped ? unixStop.load() : real<std::chrono::system_clock>()) + added;
}

void Clock::stop() {
  steadyStop = real<std::chrono::steady_clock>();
  unixStop = real<std::chrono::system_clock>();
  stopped = true;
}
void Clock::advance(int64_t milliseconds) {
  added += milliseconds;
}
void Clock::resume() {
  stopped = false;
}

}  // namespace engine
