#include "graphics/Missing.h"

#include <glog/logging.h>

#include <algorithm>
#include <mutex>
#include <unordered_set>

namespace engine {

void logMissing(const std::string& name, const std::string& reason) {
  static std::mutex mutex;
  static auto* logged = new std::unordered_set<std::string>;
  std::lock_guard lock(mutex);
  if (!logged->insert(name).second) return;
  std::string line = reason;
  std::ranges::replace(line, '\n', ' ');
  LOG(WARNING) << name << ": " << line;
}

}  // namespace engine
