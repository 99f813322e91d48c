#include "net/DownloadFolder.h"

#include <chrono>

#include "core/text/Encoding.h"

void DownloadFolder::open() {
  if (isOpen_) return;
  isOpen_ = true;
  folder_ = files::writablePath() + name_ + "/";
  temporaryFolder_ = files::writablePath() + name_ + "Temp/";
  paths_.clear();
  if (files::createFolder(folder_)) {
    for (const std::string& file : files::list(folder_)) paths_.insert(folder_ + file);
  } else {
    LOG(ERROR) << "Create Dirtory[" << folder_ << "] Failure";
  }
  files::remove(temporaryFolder_);
}

std::string DownloadFolder::pathOf(const std::string& url) const {
  return folder_ + MD5(url);
}

std::string DownloadFolder::find(const std::string& url) {
  const auto path = paths_.find(pathOf(url));
  if (path == paths_.end()) return "";
  if (files::exists(*path)) return *path;
  paths_.erase(path);  // whoever found it broken has deleted it
  return "";
}

std::string DownloadFolder::temporaryFile(const std::string& url) const {
  if (!files::createFolder(temporaryFolder_)) return "";
  // Never the same twice: a download that was stopped deletes its file when another of this URL may have begun.
  return temporaryFolder_ + MD5(url) + std::to_string(std::chrono::steady_clock::now().time_since_epoch().count());
}

std::string DownloadFolder::keep(const std::string& url, int code, const std::string& temporary) {
  const std::string path = pathOf(url);
  if (code != 0) return path;
  if (!files::rename(temporary, path)) return temporary;
  paths_.insert(path);
  return path;
}

void DownloadFolder::remove(const std::string& path) {
  if (paths_.erase(path) > 0) files::remove(path);
}

void DownloadFolder::removeAll() {
  paths_.clear();
  for (const std::string& folder : {folder_, temporaryFolder_}) {
    files::remove(folder);
    files::createFolder(folder);
  }
}
