/*
 * Loads a picture through the shared cache and shows it once its file is there.
 */
#include "ui/AnyImageView.h"

#include "net/NetImageCache.h"

bool AnyImageView::init() {
  if (!ImageView::init()) return false;
  if (showsDefault_) loadTexture("image/norva_default_image.png");
  return true;
}

void AnyImageView::setImageURL(const std::string& url, Callback callback, bool /*keep*/) {
  if (url.empty()) return;
  NetImageCache* cache = NetImageCache::getInstance();
  // The earlier request ends first, or its late answer would put the old picture over the new one.
  if (!url_.empty()) cache->StopDownloadFile(url_, reinterpret_cast<long>(&lifetime()));
  url_ = url;
  cache->DownloadFile(lifetime(), url, [this, callback = std::move(callback)](int code, const std::string& path) {
    if (code == 0) loadTexture(path);
    if (callback) callback(code, path);
  });
}
