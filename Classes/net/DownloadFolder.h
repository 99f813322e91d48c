#pragma once

#include <set>

#include "core/Base.h"

/// The files of a download cache, named by the digest of their URL: a folder that survives restarts, and beside it one
/// for what is still arriving, which is emptied at every start.
class DownloadFolder {
 public:
  static constexpr int NO_FOLDER = -6;  ///< the result code when temporaryFile() gives nothing

  explicit DownloadFolder(std::string name) : name_(std::move(name)) {}

  /// Looks at what is there. Does nothing the second time.
  void open();
  void close() { isOpen_ = false; }

  /// Empty when there is none, or no longer.
  std::string find(const std::string& url);
  /// A new path for a download. Empty when there can be no folder for it.
  std::string temporaryFile(const std::string& url) const;
  /// Takes a finished download in and gives its path. One that can't be moved is still good where it is.
  std::string keep(const std::string& url, int code, const std::string& temporary);

  /// Finds nothing of what is there until the next start.
  void forgetAll() { paths_.clear(); }
  void remove(const std::string& path);
  void removeAll();

 private:
  std::string pathOf(const std::string& url) const;

  const std::string name_;
  std::string folder_, temporaryFolder_;
  std::set<std::string> paths_;
  bool isOpen_ = false;
};
