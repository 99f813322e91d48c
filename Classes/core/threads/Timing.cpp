/*
 * Reads the clock, sleeps, and runs functions under a condition: at most once in an interval, at
 * the end of a scope, or again and again until they succeed.
 */
#include "core/threads/Timing.h"

#include <ctime>

int getCurrentTime() {
  return static_cast<int>(Clock::unixTime());
}
int64_t getCurrentMsTime() {
  return Clock::unixMilliseconds();
}

int norva::sleep(int milliseconds) {
  // 1500 ms become 1 s and 500,000,000 ns, as nanosleep wants less than a whole second in the
  // second part.
  const timespec time{milliseconds / 1000, milliseconds % 1000 * 1'000'000L};
  return nanosleep(&time, nullptr);
}

void LogTimer::trace(const std::string& text, bool restart) {
  LOG(INFO) << text << " used time => " << timer_.elapsed() * 1000;
  if (restart) timer_.restart();
}

bool BehaviorTimeFilter::CallBehavior(const std::function<void()>& function) {
  const int64_t now = Clock::milliseconds();
  if (now - last_ < interval_) return false;
  function();
  // An exception from the function skips this, so the next call may run it at once.
  last_ = now;
  return true;
}

AutoDestructBehavior::~AutoDestructBehavior() {
  if (cancel || !function_) return;
  // An exception that left a destructor during unwinding would end the process.
  try {
    function_();
  } catch (const std::exception& error) {
    LOG(ERROR) << "a scope's last function failed: " << error.what();
  } catch (...) {
    LOG(ERROR) << "a scope's last function failed";
  }
}

void RepeatCallInMainThread(std::function<bool()> function) {
  if (function()) return;
  postToMainThread([function = std::move(function)]() mutable { RepeatCallInMainThread(std::move(function)); });
}
