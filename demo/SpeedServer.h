#pragma once

#include <chrono>
#include <list>
#include <mutex>
#include <string>
#include <thread>
#include <vector>

namespace demo {

/// The line between the client and a region.
struct Line {
  std::chrono::milliseconds delay{0};  ///< of a ping's answer
  int kbps = 1 << 20;                  ///< at most; never more than the client asks for
  int fragment = 4096;                 ///< the most payload in one frame
  int breaksAfter = -1;                ///< bytes of the download; -1: never
  bool closesThen = false;             ///< or only stalls
  bool isDown = false;                 ///< nobody listens
};

/// A region's speed-test server on a free port of the loopback interface. It speaks as much WebSocket as the test
/// needs.
class SpeedServer {
 public:
  explicit SpeedServer(const Line& line);
  ~SpeedServer();

  const std::string& port() const { return port_; }
  /// The texts that clients have sent.
  std::vector<std::string> received() const;

 private:
  void serve(int socket);
  void joinServed();
  bool sendDownload(int socket, const std::string& request) const;
  bool sendMessage(int socket, const std::string& payload) const;

  const Line line_;
  const int listener_;
  std::string port_;
  std::thread acceptor_;

  mutable std::mutex mutex_;
  std::vector<std::string> received_;
  struct Connection {
    int socket;  ///< -1 once it is served
    std::thread thread;
  };
  std::list<Connection> connections_;
};

}  // namespace demo
