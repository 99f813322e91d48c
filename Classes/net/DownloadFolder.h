#pragma once

#include <deque>
#include <set>

#include "core/Base.h"

/// The files of a download cache, named by the digest of their URL: a folder that survives restarts, and beside it one
/// for what is still arriving, which is emptied at every start. Beyond a generous limit those go that were unused for
/// the longest time, and some also when the disk is full: files are then kept in memory, a few at a time.
class DownloadFolder {
 public:
  static constexpr size_t mostFiles = 5000;
  static constexpr int NO_FOLDER = -6;  ///< the result code when temporaryFile() gives nothing

  explicit DownloadFolder(std::string name) : name_(std::move(name)) {}

  /// Looks at what is there. Does nothing the second time.
  void open();
  void close();

  /// Empty when there is none, or no longer.
  std::string find(const std::string& url);
  /// A new path for a download. When there can be no folder for it, a small one gets a path in memory, others none.
  std::string temporaryFile(const std::string& url, bool isSmall);
  /// A path in memory for a download that could not be written, as all get for the next minute. Empty when it was in
  /// memory already.
  std::string insteadOf(const std::string& temporary);
  /// Takes a finished download in and gives its path. One that can't be moved is still good where it is.
  std::string keep(const std::string& url, int code, const std::string& temporary);

  /// Finds nothing of what is there until the next start.
  void forgetAll() { paths_.clear(); }
  void remove(const std::string& path);
  void removeAll();

 private:
  std::string pathOf(const std::string& url) const;
  std::string fileInMemory(const std::string& name);
  void makeRoom();

  const std::string name_;
  std::string folder_, temporaryFolder_;
  std::set<std::string> paths_;  // of what has been deleted, too, until somebody looks for it
  size_t count_ = 0;             // of the files, or somewhat more
  bool isOpen_ = false;
  int64_t fullUntil_ = 0;  // the disk
  std::string memoryFolder_;
  std::deque<std::string> inMemory_;
};
