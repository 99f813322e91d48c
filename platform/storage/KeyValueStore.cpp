#include "storage/KeyValueStore.h"

#include <glog/logging.h>
#include <json/json.h>

#include <algorithm>
#include <atomic>
#include <chrono>
#include <set>
#include <sstream>
#include <thread>

#include "storage/Files.h"
#include "storage/SafeWrite.h"

namespace engine {

namespace {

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

/// Adds what the file holds and `entries` don't. False when there is a file that can't be read.
template <class Entries>
bool readFile(const std::string& path, Entries& entries) {
  const auto content = files::read(path);
  if (!content) return !files::exists(path);
  const Json::Value root = parse(*content);
  if (!root.isObject()) return false;
  for (const std::string& key : root.getMemberNames()) {
    const Json::Value& value = root[key];
    if (value.isBool())
      entries.try_emplace(key, value.asBool());
    else if (value.isInt())
      entries.try_emplace(key, value.asInt());
    else if (value.isString())
      entries.try_emplace(key, value.asString());
  }
  return true;
}

// Both are used by any thread, and while the process ends.
std::mutex& writing() {
  static auto* mutex = new std::mutex;
  return *mutex;
}
/// Files that could not be read. Under the lock above.
std::set<std::string>& unread() {
  static auto* paths = new std::set<std::string>;
  return *paths;
}

std::atomic<const KeyValueStore*> clientsOwn = nullptr;

/// The process ends, and what the thread below would use. Under the lock above.
bool hasEnded = false;

/// Nobody waits for the disk.
void writeSoon() {
  static const int registered = std::atexit([] {
    std::lock_guard lock(writing());
    hasEnded = true;
  });
  static std::atomic<bool> isWaiting = false;
  if (registered != 0) LOG(WARNING) << "The settings may be written while the process ends";
  if (isWaiting.exchange(true)) return;
  std::thread([] {
    std::chrono::milliseconds pause(300);  // a login changes many
    do {
      std::this_thread::sleep_for(pause);
      isWaiting = false;
      if (KeyValueStore::getInstance().flush()) return;
      pause = std::min(2 * pause, std::chrono::milliseconds(10'000));  // the disk may be full for long
    } while (!isWaiting.exchange(true));
  }).detach();
}

}  // namespace

KeyValueStore::KeyValueStore(std::string path) : path_(std::move(path)) {
  if (readFile(path_, entries_)) return;
  LOG(WARNING) << "The settings can't be read: " << path_;
  std::lock_guard lock(writing());
  unread().insert(path_);
}

KeyValueStore& KeyValueStore::getInstance() {
  static auto* store = [] {
    auto* own = new KeyValueStore(files::writablePath() + "settings.json");
    clientsOwn = own;
    return own;
  }();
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
  if (this == clientsOwn) writeSoon();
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
  if (entries_.erase(key) == 0) return;
  changed_ = true;
  if (this == clientsOwn) writeSoon();
}

void KeyValueStore::clear() {
  std::lock_guard lock(mutex_);
  changed_ |= !entries_.empty();
  entries_.clear();
}

bool KeyValueStore::flush() {
  std::lock_guard order(writing());
  if (hasEnded) return false;
  std::unique_lock lock(mutex_);
  if (!changed_) return true;
  // Whatever kept them from being read may have passed; what has changed since stays.
  if (unread().erase(path_) > 0 && !readFile(path_, entries_)) {
    LOG(ERROR) << "The settings start anew; the old ones are kept as " << path_ << ".damaged";
    files::rename(path_, path_ + ".damaged");
  }
  const auto entries = entries_;
  changed_ = false;
  lock.unlock();

  Json::Value root(Json::objectValue);
  for (const auto& [key, entry] : entries) std::visit([&, &key = key](const auto& value) { root[key] = value; }, entry);
  if (writeSafely(path_, root.toStyledString(), Sync::disk)) return true;
  lock.lock();
  changed_ = true;
  return false;
}

}  // namespace engine
