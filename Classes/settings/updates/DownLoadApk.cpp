/*
 * Fetches a package into a temporary file, checks it and renames it to the one name that setup()
 * installs from. startDownload() begins, ended() accepts the file or turns to fail(), and either
 * end is announced by an event. reset() brings everything back to idle.
 */
#include "settings/updates/DownLoadApk.h"

#include <boost/algorithm/string/predicate.hpp>

#include "Android/Packages.h"
#include "Android/Toast.h"
#include "core/Analytics.h"
#include "core/events/Settings.h"
#include "core/text/NorvaLanguage.h"
#include "core/text/Texts.h"
#include "net/http/HttpFileDown.h"

DownLoadApk::DownLoadApk() = default;

DownLoadApk* DownLoadApk::getInstance() {
  static auto* instance = new DownLoadApk;
  return instance;
}

std::string DownLoadApk::getFileName() {
  return GetTempDirtory() + "norva-changel-app2-.apk";
}

void DownLoadApk::startDownload(const std::string& url) {
  if (url == address_ && (isDownloading() || finished_)) return;
  clientRequests().atEnd([this] { reset(); }, "package");
  // Before address_ is set, which it clears. A refused address is therefore never kept.
  reset();
  if (!boost::istarts_with(url, "http://") && !boost::istarts_with(url, "https://")) return fail();
  address_ = url;
  tmpFile_ = sf("%s.%d.tmp", getFileName(), ++downloads_);
  running_ = HttpFileDown::create(url, tmpFile_, [this](int code, const std::string&) { ended(code); });
  running_->setProgressFunc([this](int, int, float fraction) { progress_ = std::clamp(fraction, 0.f, 1.f); });
  running_->async();
}

void DownLoadApk::ended(int code) {
  // Cleared first, or the reset() in fail() would stop a transfer that has already ended.
  running_ = nullptr;
  // The rename comes last, so only a file that passed as a package gets the final name.
  if (code != 0 || !isAndroidPackage(files::read(tmpFile_).value_or("")) || !files::rename(tmpFile_, getFileName()))
    return fail();
  finished_ = true;
  emit(events::download_event_downloadfinish);
}

void DownLoadApk::fail() {
  reset();
  files::remove(tmpFile_);
  PopToast(tr("checkupdate_checkupdateprogressdialog_dlfailedtip"));
  emit(events::download_event_downloadfailed);
}

void DownLoadApk::setup() const {
  if (finished_) installLocationApk(getFileName());
}

void DownLoadApk::reset() {
  if (const auto transfer = std::exchange(running_, nullptr)) transfer->stop();
  address_.clear();
  progress_ = 0;
  finished_ = false;
}
