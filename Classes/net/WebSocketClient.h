#pragma once

#include <chrono>
#include <memory>
#include <string>

/// One WebSocket connection without TLS, for a thread that may block. No call takes longer than it is given.
class WebSocketClient {
 public:
  using Duration = std::chrono::milliseconds;
  static constexpr int BROKEN = -1;

  WebSocketClient();
  ~WebSocketClient();

  /// Once for each object.
  bool connect(const std::string& host, const std::string& port, const std::string& path, Duration limit);
  bool sendText(const std::string& text, Duration limit);
  /// Takes up to so many bytes of payload, however it was cut into frames, and says only how many: 0 when none came in
  /// time, or BROKEN.
  int skip(int bytes, Duration limit);

 private:
  struct Connection;
  const std::unique_ptr<Connection> connection_;
};
