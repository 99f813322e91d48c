#pragma once

#include <mutex>
#include <utility>

/// A value that one thread writes while others read it.
template <class T>
class Guarded {
 public:
  Guarded() = default;
  explicit Guarded(T value) : value_(std::move(value)) {}
  Guarded& operator=(T value) {
    std::lock_guard lock(mutex_);
    std::swap(value_, value);
    return *this;
  }
  T get() const {
    std::lock_guard lock(mutex_);
    return value_;
  }
  operator T() const { return get(); }

 private:
  mutable std::mutex mutex_;
  T value_{};
};
