/*
 * Looks up, reads, writes and manages files by means of one shared set of paths. Lookups share its
 * lock, while changes to the paths hold it alone. read, exists and size find their file through
 * fullPath; the functions that write, list, remove or rename take the path as given.
 */
#include "storage/Files.h"

#include <glog/logging.h>

#include <algorithm>
#include <cstdio>
#include <cstdlib>
#include <filesystem>
#include <memory>
#include <mutex>
#include <shared_mutex>

#include "storage/SafeWrite.h"

namespace engine::files {

namespace fs = std::filesystem;

namespace {

struct Paths {
  std::shared_mutex mutex;
  std::string writable;
  std::vector<std::string> search;
  std::vector<std::string> resolutions;
};

// Never destroyed, so threads that still run while the process ends can use it.
Paths& paths() {
  static auto* instance = new Paths;
  return *instance;
}

std::string defaultWritablePath() {
  // One that isn't absolute doesn't count.
  if (const char* data = std::getenv("XDG_DATA_HOME"); data && *data == '/') return std::string(data) + "/norva/";
  const char* home = std::getenv("HOME");
  return std::string(home ? home : "/tmp") + "/.local/share/norva/";
}

// An empty path stays empty, as a slash would turn it into the root folder.
std::string withSlash(std::string path) {
  if (!path.empty() && path.back() != '/') path += '/';
  return path;
}

bool isFile(const std::string& path) {
  std::error_code error;
  return fs::is_regular_file(path, error);
}

}  // namespace

std::string writablePath() {
  {
    // The block ends the shared lock before setWritablePath takes the exclusive one; holding both
    // in one thread would deadlock.
    std::shared_lock lock(paths().mutex);
    if (!paths().writable.empty()) return paths().writable;
  }
  setWritablePath(defaultWritablePath());
  return writablePath();
}

void setWritablePath(const std::string& path) {
  createFolder(path);
  std::error_code error;  // not even a folder, perhaps; whoever writes there will say so
  // Replaces the rights instead of adding to them: a folder with 755 ends up with 700.
  fs::permissions(path, fs::perms::owner_all, error);
  std::unique_lock lock(paths().mutex);
  paths().writable = withSlash(path);
}

void addSearchPath(const std::string& path) {
  static const fs::path program = fs::read_symlink("/proc/self/exe").parent_path();
  std::unique_lock lock(paths().mutex);
  // Below /opt/app, "res" becomes "/opt/app/res/". An absolute path replaces the program's folder
  // when joined, and so stays as it is.
  paths().search.push_back(withSlash(program / path));
}

void addResolutionFolder(const std::string& folder) {
  std::unique_lock lock(paths().mutex);
  paths().resolutions.push_back(withSlash(folder));
}

void clearSearchPaths() {
  std::unique_lock lock(paths().mutex);
  paths().search.clear();
  paths().resolutions.clear();
}

std::string fullPath(const std::string& name) {
  if (name.empty()) return "";
  if (name.front() == '/') return isFile(name) ? name : "";
  std::shared_lock lock(paths().mutex);
  // With search paths /a/ and /b/ and the resolution folder hd/, x.png is tried as /a/hd/x.png,
  // /a/x.png, /b/hd/x.png and /b/x.png, and at last in the working directory.
  for (const std::string& search : paths().search) {
    for (const std::string& resolution : paths().resolutions)
      if (std::string path = search + resolution + name; isFile(path)) return path;
    if (std::string path = search + name; isFile(path)) return path;
  }
  return isFile(name) ? name : "";
}

std::optional<std::string> read(const std::string& name) {
  const std::string path = fullPath(name);
  if (path.empty()) return std::nullopt;
  const std::unique_ptr<FILE, int (*)(FILE*)> file(std::fopen(path.c_str(), "rbe"), std::fclose);
  if (!file) return std::nullopt;
  std::string content;
  // For 100 bytes, 101 are asked for: the read comes up short and marks the end, with no second
  // round. An unknown size of -1 counts as 0.
  size_t room = static_cast<size_t>(std::max<int64_t>(size(path), 0)) + 1;  // one more finds the end
  while (!std::feof(file.get())) {
    const size_t before = content.size();
    content.resize(before + room);
    // Cut back to what really came, which may be less than the room made.
    content.resize(before + std::fread(&content[before], 1, room, file.get()));
    if (std::ferror(file.get())) return std::nullopt;
    room = 4096;  // it grows, or tells no size
  }
  return content;
}

bool write(const std::string& path, std::string_view content) {
  return writeSafely(path, content, Sync::none);
}

// False for a folder, since fullPath accepts only regular files.
bool exists(const std::string& name) {
  return !fullPath(name).empty();
}

bool isFolder(const std::string& path) {
  std::error_code error;
  return fs::is_directory(path, error);
}

int64_t size(const std::string& name) {
  std::error_code error;
  const auto bytes = fs::file_size(fullPath(name), error);
  // A name that isn't found gives an empty path, which fails here and so becomes -1.
  return error ? -1 : static_cast<int64_t>(bytes);
}

std::vector<std::string> list(const std::string& folder) {
  std::vector<std::string> names;
  std::error_code error;
  // Others may remove the folder meanwhile, which a plain loop answers with an exception.
  for (fs::directory_iterator entry(folder, error); !error && entry != fs::directory_iterator(); entry.increment(error))
    names.push_back(entry->path().filename());
  // The system lists entries in no particular order. A folder that can't be opened gives an empty
  // list, and an error midway keeps the names found so far.
  std::sort(names.begin(), names.end());
  return names;
}

bool createFolder(const std::string& path) {
  std::error_code error;
  fs::create_directories(path, error);
  // create_directories returns false for a folder that was there already, so the folder itself is
  // asked.
  return isFolder(path);
}

bool remove(const std::string& path) {
  std::error_code error;
  fs::remove_all(path, error);
  // Also true when there was nothing to remove, which is no error.
  return !error;
}

bool rename(const std::string& from, const std::string& to) {
  std::error_code error;
  // Replaces a file already at the target, but can't move anything to another file system.
  fs::rename(from, to, error);
  if (error) LOG(WARNING) << "Cannot rename " << from << " to " << to << ": " << error.message();
  return !error;
}

}  // namespace engine::files
