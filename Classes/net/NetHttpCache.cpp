#include "net/NetHttpCache.h"

#include "core/Global.h"
#include "net/http/HttpGet.h"

NetHttpCache* NetHttpCache::getInstance() {
  static auto* instance = new NetHttpCache;  // other threads may still ask while the process ends
  return instance;
}

void NetHttpCache::Destroy() {
  NetHttpCache* self = getInstance();
  self->dropWaiters();
  std::lock_guard lock(self->mutex_);
  self->texts_.clear();
}

void NetHttpCache::Get(const std::string& url, long owner, Callback callback) {
  if (url.empty()) return;
  std::unique_lock lock(mutex_);
  if (const auto known = texts_.find(url); known != texts_.end()) {
    const std::string text = known->second;
    lock.unlock();
    return callback(0, text);
  }
  if (!addWaiter(url, owner, std::move(callback))) return;
  lock.unlock();

  const auto finish = [this, url](int code, const std::string& text) {
    if (code == 0) {
      std::lock_guard lock(mutex_);
      texts_.emplace(url, text);
    }
    answer(url, code, text);
  };
  const auto transfer = HttpGet::create(url, finish, Global::HTTP_REQUEST_TIMEOUT);
  transfer->setRepeatable(true);
  transfer->async();
}

void NetHttpCache::Get(Lifetime& owner, const std::string& url, Callback callback) {
  if (!url.empty()) Get(url, reinterpret_cast<long>(&owner), bind(owner, url, std::move(callback)));
}
