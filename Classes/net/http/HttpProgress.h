#pragma once

#include <cstdint>
#include <functional>

/// Reports a transfer's progress at most once for each whole percent, on the worker thread.
class HttpProgress {
 public:
  using Func = std::function<void(int total, int now, float fraction)>;
  enum class Direction { Up, Down };

  explicit HttpProgress(Direction direction) : direction_(direction) {}

  void setFunc(Func func) { func_ = std::move(func); }
  void attach(void* curl);

 private:
  static int report(HttpProgress* self, int64_t downTotal, int64_t downNow, int64_t upTotal, int64_t upNow);

  Direction direction_;
  Func func_;
  int lastPercent_ = -1;
};
