#include "storage/KeyValueStore.h"

#include <fcntl.h>
#include <glog/logging.h>
#include <json/json.h>
#include <unistd.h>

#include <sstream>

#include "storage/Files.h"

namespace engine {

namespace {

/// Whole on the disk before it gets its name, so that a crash or a power cut leaves the old file.
bool writeForOwner(const std::string& path, const std::string& content) {
  const std::string aside = path + ".new";
  const int file = ::open(aside.c_str(), O_WRONLY | O_CREAT | O_TRUNC | O_CLOEXEC, 0600);
  if (file < 0) return false;
  size_t written = 0;
  while (written < content.size()) {
    const ssize_t bytes = ::write(file, content.data() + written, content.size() - written);
    if (bytes <= 0) break;
    written += static_cast<size_t>(bytes);
  }
  const bool whole = written == content.size() && ::fsync(file) == 0;
  ::close(file);
  return whole && files::rename(aside, path);
}

/// Null when it is damaged.
Json::Value parse(const std::string& content) {
  Json::Value root;
  std::istringstream stream(content);
  std::string errors;
  try {
    if (Json::parseFromStream(Json::CharReaderBuilder(), stream, &root, &errors)) return root;
  } catch (const Json::Exception&) {  // nested without end
  }
  return {};
}

}  // namespace

KeyValueStore::KeyValueStore(std::string path) : path_(std::move(path)) {
  const auto content = files::read(path_);
  if (!content) return;
  const Json::Value root = parse(*content);
  if (!root.isObject()) {
    LOG(ERROR) << "The settings are damaged and start anew; the old ones are kept as " << path_ << ".damaged";
    files::rename(path_, path_ + ".damaged");
    return;
  }
  for (const std::string& key : root.getMemberNames()) {
    const Json::Value& value = root[key];
    if (value.isBool())
      entries_[key] = value.asBool();
    else if (value.isInt())
      entries_[key] = value.asInt();
    else if (value.isString())
      entries_[key] = value.asString();
  }
}

KeyValueStore& KeyValueStore::getInstance() {
  static auto* store = new KeyValueStore(files::writablePath() + "settings.json");
  return *store;
}

template <class T>
T KeyValueStore::get(const std::string& key, const T& fallback) const {
  std::lock_guard lock(mutex_);
  const auto entry = entries_.find(key);
  const T* value = entry == entries_.end() ? nullptr : std::get_if<T>(&entry->second);
  return value ? *value : fallback;
}

bool KeyValueStore::getBool(const std::string& key, bool fallback) const {
  return get<bool>(key, fallback);
}
int KeyValueStore::getInt(const std::string& key, int fallback) const {
  return get<int>(key, fallback);
}
std::string KeyValueStore::getString(const std::string& key, const std::string& fallback) const {
  return get<std::string>(key, fallback);
}

void KeyValueStore::set(const std::string& key, Entry value) {
  std::lock_guard lock(mutex_);
  auto [entry, added] = entries_.try_emplace(key, value);
  if (!added && entry->second == value) return;
  entry->second = std::move(value);
  changed_ = true;
}

void KeyValueStore::setBool(const std::string& key, bool value) {
  set(key, value);
}
void KeyValueStore::setInt(const std::string& key, int value) {
  set(key, value);
}
void KeyValueStore::setString(const std::string& key, const std::string& value) {
  set(key, value);
}

void KeyValueStore::remove(const std::string& key) {
  std::lock_guard lock(mutex_);
  changed_ |= entries_.erase(key) > 0;
}

void KeyValueStore::clear() {
  std::lock_guard lock(mutex_);
  changed_ |= !entries_.empty();
  entries_.clear();
}

bool KeyValueStore::flush() {
  std::lock_guard lock(mutex_);
  if (!changed_) return true;
  Json::Value root(Json::objectValue);
  for (const auto& [key, entry] : entries_)
    std::visit([&, &key = key](const auto& value) { root[key] = value; }, entry);
  if (!writeForOwner(path_, root.toStyledString())) {
    LOG(ERROR) << "Cannot write the settings to " << path_;
    return false;
  }
  changed_ = false;
  return true;
}

}  // namespace engine
