#pragma once

#include <cstdint>
#include <memory>
#include <string>
#include <vector>

#include "demo/Query.h"

namespace demo {

/// What goes wrong with a request.
enum class Fault {
  HangUp,    ///< the connection ends without an answer
  Stall,     ///< no answer ever comes
  Nonsense,  ///< the answer is not JSON
};

/// Answers as the web API does, on a port of the loopback interface and on a thread of its own. It is of one
/// mind: there is one user, and what he buys he has.
class WebService {
 public:
  /// On this port if it is free.
  explicit WebService(uint16_t port = 0);
  ~WebService();

  /// "http://127.0.0.1:port", without a trailing slash.
  const std::string& url() const { return url_; }

  /// All requests so far, the pictures' too.
  std::vector<Query> queries() const;
  /// How often an action, "User/login", was asked for.
  int count(const std::string& action) const;

  /// Spoils the next request of an action. Several calls spoil several.
  void spoilNext(const std::string& action, Fault fault);
  /// Has the next request of an action answered with a refusal, such as -1024 for an expired login.
  void refuseNext(const std::string& action, int code, const std::string& message);

 private:
  struct Server;
  std::unique_ptr<Server> server_;
  std::string url_;
};

}  // namespace demo
