/*
 * Collects what a connection reports so that a test can wait for it on another thread. Each
 * message is copied into a list under a lock, and take() sleeps until the type it wants is there.
 */
#pragma once

#include <any>
#include <chrono>
#include <condition_variable>
#include <functional>
#include <mutex>
#include <vector>

#include "streaming/GameServer.h"
#include "streaming/Lobby.h"

namespace DiriziDara {

/// Keeps copies of all messages. `onMessage` runs inside each.
template <class Notify, class Records>
class Recorder : public Notify {
 public:
  using Type = typename Notify::MSG_DATA_TYPE;

  std::function<void(Type type)> onMessage;

  void OnPostMessage(Type type, void* record) override {
    // The copy is made before the lock is taken. A type without a record leaves it empty but is
    // still listed.
    std::any copy;
    VisitRecord<Records>(type, record, [&](auto& value) { copy = value; });
    {
      std::lock_guard lock(mutex_);
      messages_.emplace_back(type, std::move(copy));
    }
    changed_.notify_all();
    // Called after the lock is released, so it may use types() and take(), and the message is
    // already in the list.
    if (onMessage) onMessage(type);
  }

  std::vector<int> types() const {
    std::lock_guard lock(mutex_);
    std::vector<int> types;
    for (const auto& [type, record] : messages_) types.push_back(type);
    return types;
  }

  /// Takes the first message of the type out of the list, waiting for it if need be.
  template <Type type>
  RecordOf<Records, type> take() {
    std::unique_lock lock(mutex_);
    auto found = messages_.end();
    const bool came = changed_.wait_for(lock, std::chrono::seconds(30), [&] {
      found = std::find_if(messages_.begin(), messages_.end(), [](auto& message) { return message.first == type; });
      return found != messages_.end();
    });
    if (!came) throw std::runtime_error("no message " + std::to_string(type));
    auto record = std::any_cast<RecordOf<Records, type>>(std::move(found->second));
    messages_.erase(found);
    return record;
  }

 private:
  mutable std::mutex mutex_;
  std::condition_variable changed_;
  std::vector<std::pair<int, std::any>> messages_;
};

using LobbyRecorder = Recorder<I_NlsNotify, NlsRecords>;
using GameRecorder = Recorder<I_GsNotify, GsRecords>;

}  // namespace DiriziDara
