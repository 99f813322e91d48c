/*
 * Keeps the names already logged and one watcher behind a single mutex, so that a missing picture
 * fills one log line however often it is asked for.
 */
#include "graphics/Missing.h"

#include <glog/logging.h>

#include <algorithm>
#include <mutex>
#include <unordered_set>

namespace engine {

namespace {
struct Missing {
  std::mutex mutex;
  std::unordered_set<std::string> logged;
  std::function<void(const std::string&)> watcher;
};
Missing& missing() {
  static auto* missing = new Missing;  // threads may outlive the statics
  return *missing;
}
}  // namespace

void watchMissing(std::function<void(const std::string&)> watcher) {
  std::lock_guard lock(missing().mutex);
  missing().watcher = std::move(watcher);
}

void logMissing(const std::string& name, const std::string& reason) {
  std::lock_guard lock(missing().mutex);
  // Called under the lock, so a watcher must not call logMissing() or watchMissing() itself: the
  // mutex isn't recursive.
  if (missing().watcher) missing().watcher(name);
  if (!missing().logged.insert(name).second) return;
  std::string line = reason;
  std::ranges::replace(line, '\n', ' ');
  LOG(WARNING) << name << ": " << line;
}

}  // namespace engine
