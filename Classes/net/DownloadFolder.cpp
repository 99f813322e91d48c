/*
 * Finds and names the files of a download cache. open() reads the folder into paths_ once, and
 * find() then asks that set first, not the disk. A download gets its path from temporaryFile(),
 * perhaps another from insteadOf() when it can't be written, and ends in keep(), which moves it to
 * the name made from its URL. There is no lock here, so the owner must keep calls from
 * overlapping.
 */
#include "net/DownloadFolder.h"

#include <chrono>
#include <cstdlib>

#include "base/Workers.h"
#include "core/text/Encoding.h"
#include "storage/OldFiles.h"

void DownloadFolder::open() {
  if (isOpen_) return;
  isOpen_ = true;
  folder_ = files::writablePath() + name_ + "/";
  temporaryFolder_ = files::writablePath() + name_ + "Temp/";
  paths_.clear();
  if (files::createFolder(folder_)) {
    for (const std::string& file : files::list(folder_)) paths_.insert(folder_ + file);
    count_ = paths_.size();
    makeRoom();
  } else {
    LOG(ERROR) << "Create Dirtory[" << folder_ << "] Failure";
  }
  // What is left here belongs to downloads that never ended; temporaryFile() makes the folder
  // again when it needs it.
  files::remove(temporaryFolder_);
}

void DownloadFolder::close() {
  isOpen_ = false;
  fullUntil_ = 0;
  if (!memoryFolder_.empty()) files::remove(memoryFolder_);
  memoryFolder_.clear();
  inMemory_.clear();
}

/// More than is needed, so that it is seldom done, and aside: it takes long. find() notices what has gone.
void DownloadFolder::makeRoom() {
  if (count_ <= mostFiles) return;
  // Set before the files are gone, so that the next keep() doesn't start a second removal: 5001
  // files count as 4000 at once, and the next round comes after 1001 more.
  count_ = mostFiles * 4 / 5;
  runAside([folder = folder_, most = count_] { files::removeOldest(folder, most); });
}

std::string DownloadFolder::pathOf(const std::string& url) const {
  return folder_ + MD5(url);
}

std::string DownloadFolder::find(const std::string& url) {
  const auto path = paths_.find(pathOf(url));
  if (path == paths_.end()) return "";
  if (files::size(*path) > 0) {  // a power cut leaves empty ones
    files::touch(*path);
    return *path;
  }
  paths_.erase(path);  // whoever found it broken has deleted it
  return "";
}

std::string DownloadFolder::temporaryFile(const std::string& url, bool isSmall) {
  // Never the same twice: a download that was stopped deletes its file when another of this URL may have begun.
  const std::string name = MD5(url) + std::to_string(std::chrono::steady_clock::now().time_since_epoch().count());
  // While the disk counts as full, memory comes first; if that fails, the folder is still tried.
  if (Clock::milliseconds() < fullUntil_)
    if (std::string path = fileInMemory(name); !path.empty()) return path;
  if (files::createFolder(temporaryFolder_)) return temporaryFolder_ + name;
  return isSmall ? fileInMemory(name) : "";
}

std::string DownloadFolder::insteadOf(const std::string& temporary) {
  if (!temporary.starts_with(temporaryFolder_)) return "";
  // Only the first failure in a full spell deletes, say from 1000 files down to 800. Further ones
  // within the minute just prolong it.
  if (Clock::milliseconds() >= fullUntil_)
    files::removeOldest(folder_, files::list(folder_).size() * 4 / 5);  // settings need room, too
  fullUntil_ = Clock::milliseconds() + 60'000;
  return fileInMemory(temporary.substr(temporaryFolder_.size()));
}

std::string DownloadFolder::fileInMemory(const std::string& name) {
  constexpr size_t most = 200;
  if (memoryFolder_.empty()) {
    std::string folder = "/dev/shm/norvaXXXXXX";
    if (!mkdtemp(folder.data())) return "";
    memoryFolder_ = folder + "/";
  }
  inMemory_.push_back(memoryFolder_ + name);
  // The 201st file pushes out the oldest, even if somebody still has its path.
  if (inMemory_.size() > most) {
    files::remove(inMemory_.front());
    inMemory_.pop_front();
  }
  return inMemory_.back();
}

std::string DownloadFolder::keep(const std::string& url, int code, const std::string& temporary) {
  const std::string path = pathOf(url);
  if (code != 0) return path;
  // A file in memory is never moved into the folder, so find() won't know it and the URL is
  // fetched again next time.
  if (!temporary.starts_with(temporaryFolder_) || !files::rename(temporary, path)) return temporary;
  paths_.insert(path);
  ++count_;
  makeRoom();
  return path;
}

void DownloadFolder::remove(const std::string& path) {
  // Only paths that the cache knows are deleted; any other is ignored.
  if (paths_.erase(path) > 0) files::remove(path);
}

void DownloadFolder::removeAll() {
  paths_.clear();
  count_ = 0;
  for (const std::string& folder : {folder_, temporaryFolder_}) {
    files::remove(folder);
    files::createFolder(folder);
  }
}
