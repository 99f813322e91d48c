/*
 * Hands each URL to NetImageCache, notes the result codes, and reports once when the last download
 * has ended.
 */
#include "net/MultiNetImageCache.h"

#include <algorithm>

#include "net/NetImageCache.h"

void MultiNetImageCache::AddURL(const std::string& url) {
  if (!url.empty()) urls_.push_back({url});
}

void MultiNetImageCache::perform(Callback callback) {
  // A picture already in the cache ends within the loop below; the extra one keeps the count above
  // zero until all have been started. It also lets an empty batch report 0 of 0.
  const auto pending = std::make_shared<size_t>(urls_.size() + 1);  // one more for this function
  const auto endOne = [this, pending, callback = std::move(callback)] {
    if (--*pending > 0) return;
    const auto successes = std::count_if(urls_.begin(), urls_.end(), [](const URLLRU& url) { return url.code == 0; });
    postToMainThread([callback, successes, total = urls_.size(), batch = std::weak_ptr(batch_)] {
      if (!batch.expired()) callback(static_cast<int>(successes), static_cast<int>(total));
    });
  };
  for (size_t i = 0; i < urls_.size(); ++i) {
    const auto finish = [this, i, endOne](int code, const std::string&) {
      urls_[i].code = code;
      endOne();
    };
    NetImageCache::getInstance()->DownloadFile(urls_[i].url, ownerId(i), finish, nullptr, true);
  }
  endOne();
}

void MultiNetImageCache::Reset() {
  // Withdrawn before the list is cleared, as each callback writes to its index in urls_.
  for (size_t i = 0; i < urls_.size(); ++i) NetImageCache::StopDownloadFile(urls_[i].url, ownerId(i));
  urls_.clear();
  batch_ = std::make_shared<bool>();
}
