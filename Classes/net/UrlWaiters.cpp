/*
 * Keeps lists of callbacks by URL and calls them when the result arrives. answer() moves a URL's
 * list from the waiting to the answered ones and takes callbacks from it one by one, so that
 * removals still reach those whose turn hasn't come.
 */
#include "net/UrlWaiters.h"

// Callbacks are called and destroyed outside the lock: they, and what they hold, may call the cache.

bool UrlWaiters::addWaiter(const std::string& url, long owner, Callback callback) {
  // Lists being answered don't count, so asking again from a callback starts a new round.
  auto list = waiting_.find(url);
  const bool isFirst = list == waiting_.end();
  if (isFirst) list = waiting_.emplace(url, Waiters());
  list->second.push_back({owner, std::move(callback)});
  return isFirst;
}

void UrlWaiters::removeWaiter(const std::string& url, long owner) {
  // Declared before the lock, so it is destroyed after the unlocking.
  Waiters removed;
  std::lock_guard lock(mutex_);
  for (Lists* lists : {&waiting_, &answered_}) {
    // A URL may have several answered lists, when a new round ends before the last is through.
    for (auto [list, end] = lists->equal_range(url); list != end; ++list) {
      Waiters& waiters = list->second;
      for (auto waiter = waiters.begin(); waiter != waiters.end();) {
        // Taken first, because splice() moves the node into the other list.
        const auto next = std::next(waiter);
        if (waiter->owner == owner) removed.splice(removed.end(), waiters, waiter);
        waiter = next;
      }
    }
  }
}

void UrlWaiters::answer(const std::string& url, int code, const std::string& result) {
  std::unique_lock lock(mutex_);
  auto arrived = waiting_.extract(url);
  if (!arrived) return;
  const auto list = answered_.insert(std::move(arrived));
  // The iterator survives the unlocked calls: others may empty this list, but only this call
  // erases it.
  while (!list->second.empty()) {
    Waiters next;
    next.splice(next.end(), list->second, list->second.begin());
    lock.unlock();
    next.front().callback(code, result);
    next.clear();
    lock.lock();
  }
  answered_.erase(list);
}

void UrlWaiters::dropWaiters() {
  Waiters dropped;
  std::lock_guard lock(mutex_);
  for (Lists* lists : {&waiting_, &answered_})
    for (auto& [url, waiters] : *lists) dropped.splice(dropped.end(), waiters);
  waiting_.clear();
}

UrlWaiters::Callback UrlWaiters::bind(Lifetime& owner, const std::string& url, Callback callback) {
  const auto id = owner.atEnd([this, url, &owner] { removeWaiter(url, reinterpret_cast<long>(&owner)); });
  return [id, &owner, callback = std::move(callback)](int code, const std::string& result) {
    // Before the callback, which may end the owner; afterwards the reference could be dangling.
    owner.forget(id);
    callback(code, result);
  };
}
