#include "base/MainThread.h"

#include <atomic>
#include <mutex>
#include <thread>
#include <vector>

namespace engine {

namespace {
struct Queue {
  std::mutex mutex;
  std::vector<std::function<void()>> functions;
  std::vector<std::function<void()>> late;  // nodes that they hold are the main thread's to destroy
  bool closed = false;
  std::atomic<std::thread::id> mainThread{};
};

// Never destroyed: worker threads may still post while the process ends.
Queue& queue() {
  static auto* instance = new Queue;
  return *instance;
}
}  // namespace

void postToMainThread(std::function<void()> function) {
  std::lock_guard lock(queue().mutex);
  (queue().closed ? queue().late : queue().functions).push_back(std::move(function));
}

void runPosted() {
  queue().mainThread = std::this_thread::get_id();
  std::vector<std::function<void()>> functions, late;
  {
    std::lock_guard lock(queue().mutex);
    queue().closed = false;
    functions.swap(queue().functions);
    late.swap(queue().late);
  }
  late.clear();
  for (auto& function : functions) {
    function();
    function = nullptr;  // what it holds ends before the next one runs
  }
}

void discardPosted(bool forGood) {
  std::vector<std::function<void()>> dropped;  // destroyed outside the lock: their destructors may post
  {
    std::lock_guard lock(queue().mutex);
    queue().closed = forGood;
    dropped.swap(queue().functions);
  }
}

bool isMainThread() {
  return queue().mainThread.load() == std::this_thread::get_id();
}

}  // namespace engine
