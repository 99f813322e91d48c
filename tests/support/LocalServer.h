#pragma once

#include <functional>
#include <memory>
#include <mutex>
#include <string>
#include <thread>
#include <vector>

/// A real web server on the loopback interface, in a thread of its own.
class LocalServer {
 public:
  struct Request {
    std::string uri;  ///< path and query
    std::string body = {};
    size_t from = 0;           ///< the first byte that is wanted
    std::string ifRange = {};  ///< of this version of the file
    int connection = 0;        ///< the client's port
  };
  struct Reply {
    std::string body = {};
    int status = 200;
    std::vector<std::pair<std::string, std::string>> headers = {};
    bool never = false;    ///< takes the request and says nothing
    bool hangsUp = false;  ///< ends the connection without an answer
  };
  /// Called on the server's thread.
  using Handler = std::function<Reply(const Request&)>;

  /// What a TLS server shows: a certificate of its own making, written to `file` for those who trust it.
  struct Certificate {
    std::string file;
    std::string host = "127.0.0.1";
    bool isExpired = false;
  };

  explicit LocalServer(Handler handler, const Certificate* certificate = nullptr);
  ~LocalServer();

  /// "http://127.0.0.1:port", without a trailing slash.
  const std::string& url() const { return url_; }
  std::vector<Request> requests() const;

 private:
  struct Engine;
  std::unique_ptr<Engine> engine_;
  std::string url_;
  std::thread thread_;
};

/// Passes the main loop until the condition holds; false after 20 s.
bool runUntil(const std::function<bool()>& condition);
