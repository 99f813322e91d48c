#pragma once

#include <condition_variable>
#include <deque>
#include <mutex>

/// Hands values from any thread to one that takes them, the oldest first.
template <class T>
class LockQueue {
 public:
  /// Dropped once the queue has stopped.
  void push(T value) {
    const std::lock_guard lock(mutex_);
    if (stopped_) return;
    values_.push_back(std::move(value));
    changed_.notify_one();
  }

  /// Waits for a value. False once the queue has stopped.
  bool pop(T& value) {
    std::unique_lock lock(mutex_);
    changed_.wait(lock, [this] { return stopped_ || !values_.empty(); });
    return take(value);
  }
  /// False when none is there.
  bool tryPop(T& value) {
    const std::lock_guard lock(mutex_);
    return take(value);
  }

  void clear() {
    const std::lock_guard lock(mutex_);
    values_.clear();
  }

  /// For good: drops what is queued and wakes all that wait.
  void stop() {
    const std::lock_guard lock(mutex_);
    stopped_ = true;
    values_.clear();
    changed_.notify_all();
  }

 private:
  bool take(T& value) {
    if (values_.empty()) return false;
    value = std::move(values_.front());
    values_.pop_front();
    return true;
  }

  std::mutex mutex_;
  std::condition_variable changed_;
  std::deque<T> values_;
  bool stopped_ = false;
};
