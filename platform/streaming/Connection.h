#pragma once

#include <condition_variable>
#include <functional>
#include <memory>
#include <mutex>
#include <string>
#include <vector>

namespace DiriziDara {

class Link;
class Service;

/// Why a start failed. The client has a text for the last two.
enum StartCode : int { kStarted = 0, kStopped = 100086, kTimedOut = 100087, kUnreachable = 100088 };

struct StartAnswer {
  int code = kStopped;
  std::string text;
};

/// What both connections have in common: a start that blocks, requests, and an end that may come from any
/// thread, the one that delivers messages among them.
class Connection {
 public:
  /// `once`: after stop() it can't be started again.
  explicit Connection(bool once = false) : once_(once) {}
  ~Connection() { end(); }

  /// `open` hands the link to the service. A start under way is given up for this one.
  StartAnswer start(std::shared_ptr<Link> link, int timeoutMs, const std::function<void(Service&)>& open);
  /// Runs the call when the link is up; else returns -1.
  int request(const std::function<int(Service&, Link&)>& call);
  /// `last` runs before the end when a link is up or being made.
  void stop(const std::function<void(Service&, Link&)>& last);
  /// Stops for good; waits for a start() under way, and for a message that another thread delivers.
  void end();

 private:
  const bool once_;
  std::mutex mutex_;  // never held while the client is called
  std::condition_variable startEnded_;
  std::shared_ptr<Service> service_;
  std::shared_ptr<Link> link_;
  std::vector<std::shared_ptr<Link>> restarted_;  // earlier links whose message called start()
  int starts_ = 0;
  bool stopped_ = false;
};

}  // namespace DiriziDara
