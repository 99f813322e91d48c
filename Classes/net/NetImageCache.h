#pragma once

#include "net/DownloadFolder.h"
#include "net/UrlWaiters.h"
#include "net/http/HttpProgress.h"

/// Pictures from the net, as files that survive restarts. Any thread.
class NetImageCache : public UrlWaiters {
 public:
  static NetImageCache* getInstance();
  /// Those who wait are never called.
  static void Destroy();

  /// A file that is there is given within the call, others on the main thread. The owner is any number to withdraw by,
  /// usually an address. The progress of the request that starts the download is told on the worker thread.
  ///
  /// With `keep` false the picture is fetched anew; whoever gets the file deletes it. See HttpFileDown::setServers.
  void DownloadFile(const std::string& url, long owner, Callback callback, HttpProgress::Func progress, bool keep,
                    const std::set<std::string>& servers = {});
  /// Opens no folder: views may go after the cache's end.
  static void StopDownloadFile(const std::string& url, long owner) { instance().removeWaiter(url, owner); }
  /// For a node: `DownloadFile(lifetime(), url, callback)` ends with it. Main thread.
  void DownloadFile(Lifetime& owner, const std::string& url, Callback callback);

  /// Pictures that are there are not found any more until the next start.
  void CleanCache();

 private:
  NetImageCache() = default;
  void fetch(const std::string& url, const std::string& temporary, HttpProgress::Func progress, bool keep,
             const std::set<std::string>& servers);
  static NetImageCache& instance();

  DownloadFolder folder_{"ImageCache"};
  std::set<std::string> tooLarge_;  // URLs that aren't asked again until the next start
};
