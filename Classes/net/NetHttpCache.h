#pragma once

#include "core/threads/Timing.h"
#include "net/UrlWaiters.h"

/// Replies of the web API that stay good for hours. Refusals aren't kept. Any thread.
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

  struct Text {
    std::string text;
    GTimer age;
  };
  std::map<std::string, Text> texts_;
};
