#include "streaming/SerialThread.h"

#include <condition_variable>
#include <deque>
#include <mutex>

namespace DiriziDara {

// Shared with the thread, which outlives the object when a function destroys it.
struct SerialThread::Queue {
  std::mutex mutex;
  std::condition_variable changed;
  std::deque<std::function<void()>> functions;
  bool closed = false;
};

SerialThread::SerialThread() : queue_(std::make_shared<Queue>()) {}

void SerialThread::start() {
  std::lock_guard lock(queue_->mutex);
  if (!queue_->closed && !thread_.joinable()) thread_ = std::thread(run, queue_);
}

void SerialThread::post(std::function<void()> function) {
  std::lock_guard lock(queue_->mutex);
  if (queue_->closed) return;
  queue_->functions.push_back(std::move(function));
  queue_->changed.notify_one();
}

void SerialThread::close() {
  std::deque<std::function<void()>> dropped;  // destroyed outside the lock: it may hold the last of something
  std::lock_guard lock(queue_->mutex);
  queue_->closed = true;
  dropped.swap(queue_->functions);
  queue_->changed.notify_one();
}

bool SerialThread::join() {
  if (thread_.get_id() == std::this_thread::get_id()) return false;
  if (thread_.joinable()) thread_.join();
  return true;
}

void SerialThread::end() {
  close();
  if (!join()) thread_.detach();
}

void SerialThread::run(const std::shared_ptr<Queue>& queue) {
  std::unique_lock lock(queue->mutex);
  while (true) {
    queue->changed.wait(lock, [&] { return queue->closed || !queue->functions.empty(); });
    if (queue->closed) return;
    auto function = std::move(queue->functions.front());
    queue->functions.pop_front();
    lock.unlock();
    function();
    function = nullptr;  // what it holds may be the last of something that locks
    lock.lock();
  }
}

}  // namespace DiriziDara
