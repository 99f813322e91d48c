#pragma once

#include <chrono>

#include "core/Base.h"

struct event_base;
struct evhttp_request;

/// The local HTTP server, by which pages in the web view call the client. Only this device reaches it.
class HttpServerUtils {
 public:
  /// A connection that says nothing for so long is closed.
  explicit HttpServerUtils(std::chrono::seconds idleLimit = std::chrono::seconds(5));
  ~HttpServerUtils();
  HttpServerUtils(const HttpServerUtils&) = delete;
  HttpServerUtils& operator=(const HttpServerUtils&) = delete;

  /// Listens on a port that the system chooses, see localServerPort, and serves until it is told to stop. Always 0.
  int httpserverRegister();
  /// From any thread, also before the server has begun.
  void httpserverUnRegister();

 private:
  static void root_handler(evhttp_request* request, void*);
  static void generic_handler(evhttp_request* request, void*);

  event_base* const loop_;
  const std::chrono::seconds idleLimit_;
};
