/*
 * Bounds a folder by the age of its files. touch() renews a time of last write, and removeOldest()
 * sorts by that same time, so a touched file outlives the others.
 */
#include "storage/OldFiles.h"

#include <algorithm>
#include <chrono>
#include <filesystem>

#include "storage/Files.h"

namespace engine::files {

namespace fs = std::filesystem;

std::vector<std::string> removeOldest(const std::string& folder, size_t most) {
  std::vector<std::pair<fs::file_time_type, std::string>> found;
  for (std::string& name : list(folder)) {
    // A file that vanishes meanwhile sets the error instead of throwing, and then doesn't count
    // towards the limit.
    std::error_code error;
    const auto time = fs::last_write_time(folder + "/" + name, error);
    if (!error) found.emplace_back(time, std::move(name));
  }
  if (found.size() <= most) return {};
  const auto kept = found.end() - static_cast<ptrdiff_t>(most);
  // A full sort isn't needed: with 5 files and most = 3, kept is at index 2 and the two oldest
  // land before it.
  std::nth_element(found.begin(), kept, found.end());
  std::vector<std::string> gone;
  for (auto file = found.begin(); file != kept; ++file) {
    remove(folder + "/" + file->second);
    gone.push_back(std::move(file->second));
  }
  return gone;
}

void touch(const std::string& path) {
  std::error_code error;
  const auto now = fs::file_time_type::clock::now();
  const auto last = fs::last_write_time(path, error);
  if (!error && now - last > std::chrono::days(1)) fs::last_write_time(path, now, error);
}

}  // namespace engine::files
