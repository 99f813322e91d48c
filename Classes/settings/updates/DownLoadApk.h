#pragma once

#include <atomic>

#include "core/Base.h"

class HttpFileDown;

/// Fetches one Android package at a time for the system's installer, whichever screen shows meanwhile. Main thread.
class DownLoadApk {
 public:
  static DownLoadApk* getInstance();

  /// In place of another package; the same one goes on, or waits to be installed. Only web addresses are taken.
  void startDownload(const std::string& url);
  /// Empty while there is none.
  const std::string& getAddress() const { return address_; }
  bool isDownloading() const { return running_ != nullptr; }
  /// The package is there, and is one.
  bool isDownloadFinish() const { return finished_; }
  float getDownloadProgress() const { return finished_ ? 1 : progress_.load(); }
  void setup() const;
  /// Stops the download, and forgets it.
  void reset();

  static std::string getFileName();

 private:
  DownLoadApk();
  void ended(int code);
  void fail();

  std::string address_;
  std::string tmpFile_;  // a new one each time: a transfer that is stopped removes its own a little later
  int downloads_ = 0;
  RefPtr<HttpFileDown> running_;
  std::atomic<float> progress_ = 0;  // written by the transfer's thread
  bool finished_ = false;
};
