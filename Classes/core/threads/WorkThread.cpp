/*
 * Runs posted jobs one after another on a single thread, earliest due time first. Posting and
 * running share the job map under one mutex, and a condition variable wakes the thread for new
 * work or for its end. The worker must have been started before a post counts.
 */
#include "core/threads/WorkThread.h"

#include <chrono>

// Never destroyed: other threads may still post while the process ends.
WorkThread& WorkThread::worker() {
  static auto* instance = new WorkThread;
  return *instance;
}

WorkThread* WorkThread::getInstance() {
  WorkThread& self = worker();
  std::lock_guard lock(self.mutex_);
  if (!self.running_ && !self.thread_.joinable()) {
    self.running_ = true;
    self.thread_ = std::thread([&self] { self.run(); });
  }
  return &self;
}

void WorkThread::post(std::function<void()> job, int milliseconds) {
  WorkThread& self = worker();
  std::lock_guard lock(self.mutex_);
  if (!self.running_) return;
  self.jobs_.emplace(Clock::milliseconds() + milliseconds, std::move(job));
  self.wake_.notify_one();
}

void WorkThread::run() {
  std::unique_lock lock(mutex_);
  while (running_) {
    const auto first = jobs_.begin();
    if (first != jobs_.end() && first->first <= Clock::milliseconds()) {
      // Taken out of the map under the lock, since a post may change the map while the job runs.
      std::function<void()> job = std::move(first->second);
      jobs_.erase(first);
      lock.unlock();
      job();
      // What the job holds is destroyed before the lock is taken again, as its destructors may
      // post and the mutex isn't recursive.
      job = nullptr;
      lock.lock();
    } else if (jobs_.empty()) {
      wake_.wait(lock);
    } else {
      wake_.wait_for(lock, std::chrono::milliseconds(100));  // the machine may sleep meanwhile, which counts
    }
  }
}

void WorkThread::Destroy() {
  LOG(INFO) << "WorkThread Destructor";
  WorkThread& self = worker();
  std::thread thread;
  std::multimap<int64_t, std::function<void()>> dropped;  // destroyed outside the lock: what they hold may post
  {
    std::lock_guard lock(self.mutex_);
    self.running_ = false;
    thread.swap(self.thread_);
    dropped.swap(self.jobs_);
    self.wake_.notify_one();
  }
  // A thread can't join itself. Without a worker the id is that of no thread, so neither branch is
  // taken.
  if (thread.get_id() == std::this_thread::get_id()) {
    thread.detach();  // a job ends the process
  } else if (thread.joinable()) {
    LOG(INFO) << "WorkThread Waiting Thread Detach";
    thread.join();
    LOG(INFO) << "WorkThread Thread Detach Complete";
  }
  LOG(INFO) << "WorkThread Destructor Complete";
}
