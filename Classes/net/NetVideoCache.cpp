/*
 * Fetches one video at a time into a folder of its own: a new download stops the one before.
 * Nothing here is locked, so calls and the end of a download must not overlap.
 */
#include "net/NetVideoCache.h"

NetVideoCache& NetVideoCache::instance() {
  static auto* instance = new NetVideoCache;
  return *instance;
}

NetVideoCache* NetVideoCache::getInstance() {
  instance().folder_.open();
  return &instance();
}

void NetVideoCache::Destroy() {
  instance().StopDown();
  instance().folder_.close();
}

void NetVideoCache::DownloadFile(const std::string& url, long, Callback callback, HttpProgress::Func progress,
                                 bool keep) {
  if (url.empty()) return;
  if (const std::string kept = keep ? folder_.find(url) : ""; !kept.empty()) return callback(0, kept);
  const std::string temporary = folder_.temporaryFile(url, false);
  if (temporary.empty()) return callback(DownloadFolder::NO_FOLDER, "");

  // Only now, so that a video already there, or a lack of any path, leaves the running download
  // alone.
  StopDown();
  const auto finish = [this, url, keep, callback = std::move(callback)](int code, const std::string& path) {
    // Before the callback, which may start the next download; reset afterwards, that one would be
    // dropped.
    running_.reset();
    callback(code, keep ? folder_.keep(url, code, path) : path);
  };
  running_ = HttpFileDown::create(url, temporary, finish);
  running_->setProgressFunc(std::move(progress));
  running_->async();
}

void NetVideoCache::StopDown() {
  if (running_) running_->stop();
  running_.reset();
}

void NetVideoCache::ClearCache(const std::string& path) {
  folder_.remove(path);
}

void NetVideoCache::ClearAllCache() {
  // Stopped first, as its temporary file lies in one of the folders that are removed.
  StopDown();
  folder_.removeAll();
}
