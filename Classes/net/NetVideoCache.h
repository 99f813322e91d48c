#pragma once

#include "net/DownloadFolder.h"
#include "net/http/HttpFileDown.h"

/// Videos from the net as files, one download at a time. Main thread.
class NetVideoCache {
 public:
  using Callback = HttpFileDown::CompleteFunc;

  static NetVideoCache* getInstance();
  static void Destroy();

  /// A file that is there is given within the call. Any other request stops the download under way, whose callback
  /// never comes. With `keep` false the video is fetched anew and lasts until the next start.
  void DownloadFile(const std::string& url, long owner, Callback callback, HttpProgress::Func progress, bool keep);
  void StopDown();
  /// Deletes the video with this path.
  void ClearCache(const std::string& path);
  void ClearAllCache();

 private:
  NetVideoCache() = default;
  static NetVideoCache& instance();

  DownloadFolder folder_{"VideoCache"};
  RefPtr<HttpFileDown> running_;
};
