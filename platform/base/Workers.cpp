/*
 * Runs jobs from one queue on detached threads, started on demand up to a limit and ending when
 * the queue is empty.
 */
#include "base/Workers.h"

#include <algorithm>
#include <deque>
#include <mutex>
#include <thread>

namespace engine {

namespace {
class Workers {
 public:
  static Workers& getInstance() {
    static auto* instance = new Workers;  // its threads may outlast main()
    return *instance;
  }

  void run(std::function<void()> job) {
    std::lock_guard lock(mutex_);
    jobs_.push_back(std::move(job));
    // The job isn't lost: a thread leaves only after seeing the queue empty under this same lock.
    if (running_ == most_) return;
    ++running_;
    std::thread([this] { work(); }).detach();
  }

 private:
  void work() {
    std::unique_lock lock(mutex_);
    while (!jobs_.empty()) {
      auto job = std::move(jobs_.front());
      jobs_.pop_front();
      lock.unlock();
      job();
      // What the job holds is destroyed while unlocked, as a destructor may queue another job.
      job = nullptr;
      lock.lock();
    }
    --running_;
  }

  // Half the cores, from 1 to 4; an unknown count, reported as 0, gives 1.
  const unsigned most_ = std::clamp(std::thread::hardware_concurrency() / 2, 1u, 4u);
  std::mutex mutex_;
  std::deque<std::function<void()>> jobs_;
  unsigned running_ = 0;
};
}  // namespace

void runAside(std::function<void()> job) {
  Workers::getInstance().run(std::move(job));
}

}  // namespace engine
