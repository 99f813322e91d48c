#pragma once

#include <cstdint>
#include <functional>
#include <memory>
#include <mutex>
#include <string>
#include <vector>

#include "demo/Query.h"
#include "demo/State.h"

namespace demo {

/// What goes wrong with a request.
enum class Fault {
  HangUp,      ///< the connection ends without an answer, and nothing is done
  LoseAnswer,  ///< the same, but only once the service has done what it was asked
  Stall,       ///< nothing is done and no answer comes before endFaults()
  Late,        ///< it is done at once, and the answer tells of that moment, but only comes with endFaults()
  Nonsense,    ///< the answer is not JSON
};

/// Answers as the web API does, on a port of the loopback interface and on a thread of its own. It is of one
/// mind: there is one user, and what he buys he has.
class WebService {
 public:
  /// On this port if it is free.
  explicit WebService(uint16_t port = 0);
  ~WebService();

  /// "http://127.0.0.1:port", without a trailing slash.
  const std::string& url() const { return url_; }

  /// All requests so far, the pictures' too.
  std::vector<Query> queries() const;
  int count() const;
  /// How often an action, "User/login", was asked for.
  int count(const std::string& action) const;
  /// The actions that were asked for and have no row. The service refuses them.
  std::vector<std::string> unknownActions() const;

  /// Reads or changes what the service remembers, between two of its requests:
  /// `web.withState([](demo::State& state) { return state.gold; })`
  template <class Use>
  auto withState(Use use) {
    const std::lock_guard lock(stateMutex_);
    return use(state_);
  }

  /// In place of an action below: whichever of the web API comes next.
  static inline const std::string anyAction = "*";

  /// Spoils the next request of an action. Several calls spoil several.
  void spoilNext(const std::string& action, Fault fault);
  /// Has the next request of an action answered with a refusal, such as -1024 for an expired login.
  void refuseNext(const std::string& action, int code, const std::string& message);
  /// The same with a whole reply, in JSON.
  void answerNext(const std::string& action, const std::string& reply);
  /// Has the true reply changed, on the service's thread.
  void tamperNext(const std::string& action, std::function<std::string(const std::string& reply)> change);
  /// Forgets what was still to be spoiled, and answers what was stalled.
  void endFaults();

 private:
  struct Server;
  std::mutex stateMutex_;
  State state_;
  std::unique_ptr<Server> server_;
  std::string url_;
};

}  // namespace demo
