#pragma once

#include <atomic>
#include <thread>

#include "core/Base.h"

/// Listens on the device's address in the local network, on a port that the system picks. Main thread.
///
/// A subclass stops in its own destructor at the latest: the listening thread calls it.
class TcpServer {
 public:
  TcpServer() = default;
  TcpServer(const TcpServer&) = delete;
  TcpServer& operator=(const TcpServer&) = delete;
  virtual ~TcpServer();

  /// Publishes the address and the port in Global. True when it listens, also when it did before.
  virtual bool start();
  virtual void stop();
  virtual bool isRunning() { return running_; }

 protected:
  /// On the listening thread. The subclass owns the socket.
  virtual void onConnect(int socket) = 0;

 private:
  void acceptAll(int socket);

  std::atomic<bool> running_{false};
  int socket_ = 0;
  std::thread listener_;
};
