#pragma once

#include <atomic>
#include <condition_variable>
#include <mutex>
#include <thread>

#include "core/Base.h"

struct fifo;

/// A connected socket with a thread that reads and one that writes. Main thread.
///
/// A subclass stops in its own destructor at the latest: the threads call it.
class TcpClient {
 public:
  TcpClient() = default;
  TcpClient(const TcpClient&) = delete;
  TcpClient& operator=(const TcpClient&) = delete;
  virtual ~TcpClient();

  /// Takes the socket over.
  virtual bool start(int socket);
  /// Not from the two threads.
  virtual void stop();
  /// From start to stop, also when the peer has gone.
  virtual bool isRunning() { return running_; }
  /// Queues all of it or, when there is no room, nothing.
  virtual bool write(const char* data, int length);

 protected:
  /// On the reader thread. The bytes are good during the call.
  virtual void onRead(const char* data, int length) = 0;
  /// Once, on the reader thread, when the connection has ended without stop(): 0 when the peer closed it, negative
  /// after an error.
  virtual void onDisconnect(int result) = 0;

 private:
  void readAll(int socket);
  void writeAll(int socket);

  std::atomic<bool> running_{false};
  int socket_ = 0;
  std::thread reader_, writer_;

  fifo* sendBuffer_ = nullptr;
  std::mutex sendMutex_;
  std::condition_variable sendWake_;
};
