#pragma once

#include <atomic>
#include <map>
#include <memory>
#include <mutex>
#include <thread>
#include <vector>

#include "net/http/Http.h"

/// Connections that are kept, for the transfers that share them (CURLOPT_SHARE). They go after the last of these.
using Connections = std::shared_ptr<void>;
Connections makeConnections();

/// The one thread that runs all transfers, side by side. It sleeps while there is nothing to do.
class HttpThread {
 public:
  /// Made on the first call, at start-up on the main thread.
  static HttpThread* getInstance();
  static bool isRunning();
  /// Ends what is under way without callbacks. Main thread.
  static void Destroy();
  ~HttpThread();

  /// From any thread. The worker holds the request until it has ended.
  int postHttpClient(Http* request);
  /// From any thread. A code of 0 or more cancels the request: no completion callback. With a negative one it
  /// ends like a failed transfer.
  void removeHttpClient(Http* request, int code);
  /// From any thread. New transfers take no older connection: the line may have died meanwhile, and nobody says so.
  void forgetConnections() { forgets_ = true; }

 private:
  using Requests = std::vector<engine::RefPtr<Http>>;
  struct Transfer {
    engine::RefPtr<Http> request;
    Connections connections;
    void* curl;
  };
  struct Ended {
    engine::RefPtr<Http> request;
    int code;
  };
  using Transfers = std::map<Http*, Transfer>;

  HttpThread();
  void post(Requests& list, Http* request);
  void run();
  void applyPosted();
  void endFinished();
  void end(Transfers::iterator transfer, int code);
  static void callMainThread();
  void deliver();

  void* multi_;
  // The worker's own.
  Connections connections_;
  Transfers transfers_;

  std::mutex mutex_;
  Requests additions_, removals_;
  // These wait for the main thread, where also the last references are dropped: callbacks may hold nodes.
  std::vector<Ended> ended_;
  Requests dropped_;

  std::atomic<bool> stopped_{false}, forgets_{false};
  std::thread thread_;
};
