#pragma once

#include <atomic>

#include "core/Base.h"

class HttpFileDown;

/// Fetches one Android package at a time for the system's installer, whichever screen shows meanwhile. Main thread.
class DownLoadApk {
 public:
  static DownLoadApk* getInstance();

  /// Nothing while one is under way. Only web addresses are taken.
  void startDownload(const std::string& url);
  bool isDownloading() const { return running_ != nullptr; }
  /// The package is there, and is one.
  bool isDownloadFinish() const { return finished_; }
  float getDownloadProgress() const { return finished_ ? 1 : progress_.load(); }
  void setup() const;
  /// Stops the download, and forgets it.
  void reset();

  static std::string getFileName();
  static std::string getTmpFileName() { return getFileName() + ".tmp"; }

 private:
  DownLoadApk();
  void ended(int code);
  void fail();

  RefPtr<HttpFileDown> running_;
  std::atomic<float> progress_ = 0;  // written by the transfer's thread
  bool finished_ = false;
};
