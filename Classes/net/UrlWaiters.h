#pragma once

#include <list>
#include <map>
#include <mutex>

#include "core/Base.h"

/// Who waits for which URL: what the caches that fetch each URL once have in common.
class UrlWaiters {
 public:
  /// Code 0 and the text or the file's path, or the transfer's code.
  using Callback = std::function<void(int code, const std::string& result)>;
  struct ComplexFunc {
    long owner;
    Callback callback;
  };

 protected:
  UrlWaiters() = default;
  ~UrlWaiters() = default;

  /// Under the lock. Whether nobody waited for the URL yet: then the caller fetches it.
  bool addWaiter(const std::string& url, long owner, Callback callback);
  void removeWaiter(const std::string& url, long owner);
  /// Calls all who wait, in the order they came. Meanwhile they may ask again, and withdraw others.
  void answer(const std::string& url, int code, const std::string& result);
  void dropWaiters();
  /// The callback, withdrawn when its owner ends. The owner's address is its id.
  Callback bind(Lifetime& owner, const std::string& url, Callback callback);

  std::mutex mutex_;  // also for what the cache knows: nothing may arrive between a look there and waiting

 private:
  using Waiters = std::list<ComplexFunc>;
  using Lists = std::multimap<std::string, Waiters>;

  Lists waiting_;
  Lists answered_;  // those whose turn comes while others are called
};
