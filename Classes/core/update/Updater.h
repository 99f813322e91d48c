#pragma once

#include <atomic>

#include "base/Lifetime.h"
#include "core/Base.h"
#include "net/http/HttpFileDown.h"
#include "protocol/WebProtocol4.h"

/// Finds out whether there is a newer client, downloads it and hands it to the system to install. What the user hears
/// of it is up to the screens.
class Updater {
 public:
  static Updater* getInstance();

  /// Asks the service, unless an update is known already. Over Wi-Fi or a cable its package is fetched at once.
  void checkAndDownload();
  bool isChecked() const { return checked_; }
  bool needUpdate() const { return needUpdate_; }
  bool isForceUpdate() const { return forceUpdate_; }
  /// The new version comes from the device's app market.
  bool isMarketUpdate() const { return marketUpdate_; }
  /// Gives 0 when there is a reply, or else why there is none.
  int getCheckResponse(ptc::updateinfo::response& reply) const;

  void startDownload();
  void download();
  bool isDownloading() const { return running_ && downloaded_ > 0 && downloaded_ < total_; }
  /// A question or a download is under way, whether anything has arrived yet or not.
  bool isBusy() const { return checking_ || running_; }
  bool isDownloadFinish();
  float getDownloadProgress() const;
  /// Whether the package is there, whole and the one that the service means.
  bool checkFileMd5();
  void setup();

  /// Forgets what is known of an update, and stops its download.
  void reset();
  void stopDownload() { reset(); }

 private:
  Updater() = default;
  void checked(int code, const ptc::updateinfo::response* reply);
  void downloadEnded(int code, const std::string& path);
  /// After 1, 2, 4 and then every 8 s the rest of the package is asked for, unless the network has become a mobile one.
  /// False once nothing has come for 30 s.
  bool goesOnSoon();
  void announcePackage();
  /// Those of other versions, which a power cut has left.
  void removeOldPackages() const;
  /// Empty when the service's words make no file name.
  std::string packagePath() const;

  Lifetime requests_;
  RefPtr<HttpFileDown> running_;
  ptc::updateinfo::response reply_;
  int checkResult_ = 0;
  bool checking_ = false;
  bool checked_ = false;
  bool needUpdate_ = false;
  bool forceUpdate_ = false;
  bool marketUpdate_ = false;
  // Written while the transfer runs on its own thread.
  std::atomic<int> total_ = 0, downloaded_ = 0;
  // Of a download that breaks off again and again.
  int64_t farthest_ = 0, gotThereAt_ = 0, pause_ = 0;
  bool onMobile_ = false;  // the download began there
};
