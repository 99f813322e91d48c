#include "streaming/Link.h"

namespace DiriziDara {

void Link::answer(int code, std::string text) {
  std::lock_guard lock(mutex_);
  if (state_ != State::kStarting) return;
  answer_ = {code, std::move(text)};
  state_ = code == kStarted ? State::kUp : State::kLost;
  answered_.notify_all();
}

bool Link::over() const {
  std::lock_guard lock(mutex_);
  return state_ == State::kLost || state_ == State::kClosed;
}

bool Link::up() const {
  std::lock_guard lock(mutex_);
  return state_ == State::kUp;
}

void Link::deliver(std::function<void()> message) {
  std::lock_guard lock(mutex_);
  if (state_ == State::kUp) thread_.post(std::move(message));
}

void Link::deliverLast(std::function<void()> message) {
  std::lock_guard lock(mutex_);
  if (state_ != State::kUp) return;
  thread_.post(std::move(message));
  state_ = State::kLost;
}

StartAnswer Link::wait(std::chrono::milliseconds timeout) {
  std::unique_lock lock(mutex_);
  if (!answered_.wait_for(lock, timeout, [this] { return state_ != State::kStarting; })) {
    answer_ = {kTimedOut, "no answer"};
    state_ = State::kClosed;
  }
  if (state_ == State::kClosed && answer_.code == kStarted) answer_ = {};  // stopped right after the answer
  if (answer_.code == kStarted) thread_.start();
  return answer_;
}

void Link::close() {
  {
    std::lock_guard lock(mutex_);
    if (state_ == State::kStarting) answer_ = {};
    state_ = State::kClosed;
    answered_.notify_all();
  }
  thread_.close();
}

}  // namespace DiriziDara
