#pragma once

#include <memory>
#include <string>

namespace demo {

/// Answers as the web API does, on a free port of the loopback interface and on a thread of its own.
class WebService {
 public:
  WebService();
  ~WebService();

  /// "http://127.0.0.1:port", without a trailing slash.
  const std::string& url() const { return url_; }

 private:
  struct Server;
  std::unique_ptr<Server> server_;
  std::string url_;
};

}  // namespace demo
