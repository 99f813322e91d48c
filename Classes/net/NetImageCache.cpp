/*
 * Gives pictures by URL, from the folder when they are there and else by a download whose end is
 * told to all who wait for it. DownloadFile() decides under the lock, fetch() runs the transfer,
 * and its finish step files the result before answer() passes it on. Callbacks run without the
 * lock held here, so they can call the cache again.
 */
#include "net/NetImageCache.h"

#include "net/http/HttpFileDown.h"

NetImageCache& NetImageCache::instance() {
  static auto* instance = new NetImageCache;  // other threads may still ask while the process ends
  return *instance;
}

NetImageCache* NetImageCache::getInstance() {
  NetImageCache& self = instance();
  std::lock_guard lock(self.mutex_);
  // Opens the folder at first use, and again after Destroy() has closed it.
  self.folder_.open();
  return &self;
}

void NetImageCache::Destroy() {
  NetImageCache& self = instance();
  self.dropWaiters();
  std::lock_guard lock(self.mutex_);
  self.folder_.close();
  self.tooLarge_.clear();
}

void NetImageCache::DownloadFile(const std::string& url, long owner, Callback callback, HttpProgress::Func progress,
                                 bool keep, const std::set<std::string>& servers) {
  if (url.empty()) return;
  std::unique_lock lock(mutex_);
  if (tooLarge_.contains(url)) {
    lock.unlock();
    return callback(HttpFileDown::TOO_LARGE, "");
  }
  const std::string kept = keep ? folder_.find(url) : "";
  const std::string temporary = kept.empty() ? folder_.temporaryFile(url, true) : "";
  // Empty for two reasons: the picture was found, so no path was asked for, or no path could be
  // had. The code below tells them apart.
  if (temporary.empty()) {
    lock.unlock();
    return callback(kept.empty() ? DownloadFolder::NO_FOLDER : 0, kept);
  }
  if (!addWaiter(url, owner, std::move(callback))) return;
  lock.unlock();
  fetch(url, temporary, std::move(progress), keep, servers);
}

void NetImageCache::fetch(const std::string& url, const std::string& temporary, HttpProgress::Func progress, bool keep,
                          const std::set<std::string>& servers) {
  // Copies the URL and the servers, since the caller's references end long before the download
  // does.
  const auto finish = [=, this](int code, std::string path) {
    std::unique_lock lock(mutex_);
    if (code == HttpFileDown::TOO_LARGE) tooLarge_.insert(url);
    // After a failed write the same download starts once more, into memory, and the waiters stay.
    // If that fails too, insteadOf() gives nothing and the failure is answered, so it can't go
    // round for ever.
    const std::string other = code == HttpFileDown::WRITE_FAILED ? folder_.insteadOf(path) : "";
    if (other.empty() && keep) path = folder_.keep(url, code, path);
    lock.unlock();
    other.empty() ? answer(url, code, path) : fetch(url, other, progress, keep, servers);
  };
  constexpr int64_t largest = 32 << 20;  // anybody in the network could fill the disk by an answer that never ends
  const auto download = HttpFileDown::create(url, temporary, finish);
  download->setProgressFunc(progress);
  download->setServers(servers);
  download->setLargest(largest);
  download->async();
}

void NetImageCache::DownloadFile(Lifetime& owner, const std::string& url, Callback callback) {
  if (url.empty()) return;
  DownloadFile(url, reinterpret_cast<long>(&owner), bind(owner, url, std::move(callback)), nullptr, true);
}

void NetImageCache::CleanCache() {
  std::lock_guard lock(mutex_);
  folder_.forgetAll();
}
