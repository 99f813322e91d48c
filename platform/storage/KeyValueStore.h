#pragma once

#include <map>
#include <mutex>
#include <string>
#include <variant>

namespace engine {

/// Settings that survive restarts, and crashes half way through a write. The file is readable by its owner only. Any
/// thread reads a change at once, and none waits for the disk.
class KeyValueStore {
 public:
  /// A file that can't be read now is tried again before the first write, and kept aside if that fails, too.
  explicit KeyValueStore(std::string path);
  /// The client's own, in the writable path. Its changes are written down by themselves a moment later.
  static KeyValueStore& getInstance();

  bool getBool(const std::string& key, bool fallback = false) const;
  int getInt(const std::string& key, int fallback = 0) const;
  std::string getString(const std::string& key, const std::string& fallback = "") const;
  void setBool(const std::string& key, bool value);
  void setInt(const std::string& key, int value);
  void setString(const std::string& key, const std::string& value);
  void remove(const std::string& key);
  /// As after a fresh install.
  void clear();
  /// Writes what has changed; false when the disk refuses.
  bool flush();

 private:
  using Entry = std::variant<bool, int, std::string>;
  template <class T>
  T get(const std::string& key, const T& fallback) const;
  void set(const std::string& key, Entry value);

  const std::string path_;
  mutable std::mutex mutex_;
  std::map<std::string, Entry> entries_;
  bool changed_ = false;
};

}  // namespace engine
