#pragma once

#include <condition_variable>
#include <map>
#include <memory>
#include <mutex>
#include <thread>

#include "streaming/Service.h"
#include "streaming/demo/World.h"

namespace DiriziDara {

/// Stands behind a desktop run: a lobby with queues that move and games that others play. It has no game servers
/// yet, so the one that it hands out can't be reached.
class DemoService : public Service {
 public:
  /// `tick`: let time pass by itself; else only advance() does.
  explicit DemoService(bool tick = true);
  ~DemoService() override;

  void start(std::shared_ptr<LobbyLink> link, const NlsConnect::Description& description) override;
  int request(LobbyLink& link, const LobbyRequest& request) override;
  using Service::request;
  using Service::start;

  void advance(double seconds);

 private:
  class Desk;

  std::mutex mutex_;
  demo::World world_;
  std::map<int, std::shared_ptr<LobbyLink>> users_;  // by account
  std::condition_variable ended_;
  bool end_ = false;
  std::thread ticker_;
};

}  // namespace DiriziDara
