#pragma once

#include "net/UrlWaiters.h"

/// Replies of the web API that stay good as long as the process runs. Any thread.
class NetHttpCache : public UrlWaiters {
 public:
  static NetHttpCache* getInstance();
  /// Those who wait are never called.
  static void Destroy();

  /// A known text is given within the call, others on the main thread. The owner is any number to withdraw by, usually
  /// an address.
  void Get(const std::string& url, long owner, Callback callback);
  void StopGet(const std::string& url, long owner) { removeWaiter(url, owner); }
  /// The same for a node: `Get(lifetime(), url, callback)` ends with it. Main thread.
  void Get(Lifetime& owner, const std::string& url, Callback callback);

 private:
  NetHttpCache() = default;

  std::map<std::string, std::string> texts_;
};
