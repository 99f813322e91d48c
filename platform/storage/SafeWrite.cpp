/*
 * Replaces a file by writing a new one beside it and renaming that over the old, so a reader never
 * meets half the content. Both lie in the same folder, as a rename doesn't cross file systems.
 */
#include "storage/SafeWrite.h"

#include <fcntl.h>
#include <glog/logging.h>
#include <unistd.h>

#include <atomic>
#include <cerrno>
#include <cstring>

#include "storage/Files.h"

namespace engine {

static bool writeNew(const std::string& path, std::string_view content, Sync sync) {
  // O_EXCL refuses a name that already exists, so content is never mixed into another write's
  // file.
  const int file = ::open(path.c_str(), O_WRONLY | O_CREAT | O_EXCL | O_CLOEXEC, 0600);
  if (file < 0) return false;
  while (!content.empty()) {
    const ssize_t bytes = ::write(file, content.data(), content.size());
    if (bytes < 0 && errno == EINTR) continue;
    if (bytes <= 0) break;
    // write() may take less than asked; of 10 bytes with 4 taken, the next round offers the last
    // 6.
    content.remove_prefix(static_cast<size_t>(bytes));
  }
  const bool whole = content.empty() && (sync == Sync::none || ::fsync(file) == 0);
  // The file is closed even when the content isn't whole, as close() comes first in the condition.
  return ::close(file) == 0 && whole;
}

bool writeSafely(const std::string& path, std::string_view content, Sync sync) {
  // A name of its own for each write: two threads may write the same file.
  static std::atomic<unsigned> counter{0};
  const std::string aside = path + "." + std::to_string(getpid()) + "." + std::to_string(++counter) + ".new";
  if (!writeNew(aside, content, sync))
    LOG(WARNING) << "Cannot write " << path << ": " << std::strerror(errno);
  else if (files::rename(aside, path))
    return true;
  files::remove(aside);
  return false;
}

}  // namespace engine
