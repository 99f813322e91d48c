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
  /// What had come before this transfer. It counts, too.
  void setBefore(int64_t bytes) { before_ = bytes; }
  void attach(void* curl);

 private:
  static int report(HttpProgress* self, int64_t downTotal, int64_t downNow, int64_t upTotal, int64_t upNow);

  Direction direction_;
  Func func_;
  int64_t before_ = 0;
  int lastPercent_ = -1;
};
