#pragma once

#include <chrono>
#include <condition_variable>
#include <functional>
#include <memory>
#include <mutex>
#include <optional>
#include <utility>
#include <variant>
#include <vector>

#include "streaming/Service.h"

namespace DiriziDara {

/// One kind of connection of the ScriptedService. From any thread.
template <class LinkType, class Description, class Request>
class Script {
 public:
  /// What starts are answered with. Nothing: they stay blocked until the test answers through link().
  void setAnswer(std::optional<int> code) {
    std::lock_guard lock(mutex_);
    answer_ = code;
  }
  /// What requests return.
  void setResult(int result) {
    std::lock_guard lock(mutex_);
    result_ = result;
  }
  /// Runs inside each request, to answer it by messages.
  void setReaction(std::function<void(LinkType& link, const Request& request)> reaction) {
    std::lock_guard lock(mutex_);
    reaction_ = std::move(reaction);
  }

  /// The last link started; messages go through it, and lose() breaks it.
  std::shared_ptr<LinkType> link() const {
    std::lock_guard lock(mutex_);
    return link_;
  }
  /// What the starts were asked for, in order.
  std::vector<Description> starts() const {
    std::lock_guard lock(mutex_);
    return starts_;
  }
  std::vector<Request> requests() const {
    std::lock_guard lock(mutex_);
    return requests_;
  }
  /// The requests of one kind: `lobby.requests<lobby::JoinRoom>()`.
  template <class Kind>
  std::vector<Kind> requests() const {
    std::lock_guard lock(mutex_);
    return requestsOf<Kind>();
  }

  // Both wait for what another thread does; false after five seconds.
  bool waitForStarts(size_t count) const {
    return waitUntil([&] { return starts_.size() >= count; });
  }
  template <class Kind>
  bool waitFor(size_t count = 1) const {
    return waitUntil([&] { return requestsOf<Kind>().size() >= count; });
  }

 private:
  friend class ScriptedService;

  void start(std::shared_ptr<LinkType> link, const Description& description) {
    std::lock_guard lock(mutex_);
    link_ = std::move(link);
    starts_.push_back(description);
    if (answer_) link_->answer(*answer_);
    changed_.notify_all();
  }

  int request(LinkType& link, const Request& request) {
    std::unique_lock lock(mutex_);
    requests_.push_back(request);
    changed_.notify_all();
    const int result = result_;
    const auto reaction = reaction_;
    lock.unlock();
    if (reaction) reaction(link, request);
    return result;
  }

  template <class Kind>
  std::vector<Kind> requestsOf() const {
    std::vector<Kind> found;
    for (const Request& request : requests_)
      if (auto* one = std::get_if<Kind>(&request)) found.push_back(*one);
    return found;
  }

  template <class Condition>
  bool waitUntil(Condition condition) const {
    std::unique_lock lock(mutex_);
    return changed_.wait_for(lock, std::chrono::seconds(5), condition);
  }

  mutable std::mutex mutex_;
  mutable std::condition_variable changed_;
  std::optional<int> answer_ = kStarted;
  int result_ = 0;
  std::function<void(LinkType&, const Request&)> reaction_;
  std::shared_ptr<LinkType> link_;
  std::vector<Description> starts_;
  std::vector<Request> requests_;
};

/// For tests: records what the client does and does what the test says.
///
///   auto service = std::make_shared<ScriptedService>();
///   SetService(service);
///   ...
///   service->lobby.link()->send<I_NlsNotify::kQueueInfo>(info);
class ScriptedService : public Service {
 public:
  Script<LobbyLink, NlsConnect::Description, LobbyRequest> lobby;
  Script<GameLink, GsConnect::Description, GameRequest> game;

  void start(std::shared_ptr<LobbyLink> link, const NlsConnect::Description& description) override {
    lobby.start(std::move(link), description);
  }
  int request(LobbyLink& link, const LobbyRequest& request) override { return lobby.request(link, request); }
  void start(std::shared_ptr<GameLink> link, const GsConnect::Description& description) override {
    game.start(std::move(link), description);
  }
  void request(GameLink& link, const GameRequest& request) override { game.request(link, request); }
};

}  // namespace DiriziDara
