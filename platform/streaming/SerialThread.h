#pragma once

#include <functional>
#include <memory>
#include <thread>

namespace DiriziDara {

/// Runs functions one after the other on a thread of its own. Any thread may call it.
class SerialThread {
 public:
  SerialThread();
  ~SerialThread() { end(); }

  /// Runs what is posted from now on and what has been posted before.
  void start();
  void post(std::function<void()> function);
  /// Nothing begins any more; returns at once.
  void close();
  /// Once closed: waits for a function that still runs. False from that very function, which can't wait for
  /// itself.
  bool join();
  /// Closes, and waits for a function that still runs unless this is called from it.
  void end();

 private:
  struct Queue;
  static void run(const std::shared_ptr<Queue>& queue);

  std::shared_ptr<Queue> queue_;
  std::thread thread_;
};

}  // namespace DiriziDara
