#pragma once

#include <memory>

#include "core/Base.h"

/// Fetches a batch of pictures into the image cache. Main thread.
class MultiNetImageCache {
 public:
  struct URLLRU {
    std::string url;
    int code = -1;  ///< until its download has ended
  };
  using Callback = std::function<void(int successes, int total)>;

  MultiNetImageCache() = default;
  MultiNetImageCache(const MultiNetImageCache&) = delete;
  MultiNetImageCache& operator=(const MultiNetImageCache&) = delete;
  ~MultiNetImageCache() { Reset(); }

  void AddURL(const std::string& url);
  /// Calls back once, never within the call and not after a Reset().
  void perform(Callback callback);
  void Reset();

 private:
  long ownerId(size_t index) const { return reinterpret_cast<long>(this) + static_cast<long>(index); }

  std::vector<URLLRU> urls_;
  std::shared_ptr<bool> batch_ = std::make_shared<bool>();  // ends with the batch
};
